/*
 * Places a minimap icon anew in each late frame, once there is a player. The icon first takes the
 * minimap camera's rotation, then rides above its circle if it has one, and is then held inside
 * the map if it clamps. Clamping runs last, so its position and scale win over those of the
 * circle. OnPrepared saves the icon's local position and scale, and the clamping and bouncing code
 * goes back to these, so it has to run before them.
 */
#include "hud/minimap/MinimapIcon.h"

#include "core/utility/TintFading.h"
#include "units/character/Player.h"
#include "world/rendering/CameraSceneSetup.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace Vantor {

void MinimapIcon::OnPrepared() {
    _iconLocalPositionBackup = _icon->GetObject().LocalPosition();
    _iconLocalScaleBackup = _icon->GetObject().LocalScale();
}

void MinimapIcon::SetRenderersEnabled(bool isEnabled) {
    _icon->SetEnabled(isEnabled);
    if (_circle) _circle->SetEnabled(isEnabled);
}

void MinimapIcon::SetClampToViewportEdge(bool clamps) {
    _clampToViewportEdge = clamps;
    if (clamps) return;
    // ClampToEdge moves and scales the icon every frame. Once it stops, nothing else would bring
    // an icon without a circle back to its own place.
    _icon->GetObject().SetLocalPosition(_iconLocalPositionBackup);
    _icon->GetObject().SetLocalScale(_iconLocalScaleBackup);
}

void MinimapIcon::SetBouncing(bool isBouncing) {
    // A call that changes nothing leaves here, so a running bounce does not start over.
    if (std::exchange(_isBouncing, isBouncing) == isBouncing) return;
    Object& icon = _icon->GetObject();
    KillTweens(icon);
    // A killed bounce can leave the scale anywhere between 1 and 1.4 times the saved one, so both
    // the next bounce and the resting icon start from the saved scale.
    icon.SetLocalScale(_iconLocalScaleBackup);
    if (isBouncing) ScaleTo(icon, _iconLocalScaleBackup * 1.4f, 0.3f).With(Ease::InOutQuad).Looped(-1, Loop::BackAndForth).BoundTo(*this);
}

void MinimapIcon::OnLateFrame() {
    const auto* player = Services::TryGet<Player>(); // a level's parts load before its services exist
    if (!player) return;
    const Camera& camera = Services::Get<CameraSceneSetup>().MinimapCamera();
    _icon->GetObject().SetRotation(camera.GetObject().Rotation());
    if (_circle) RideOnCircle(camera);
    if (_clampToViewportEdge) ClampToEdge(camera, player->Position());
}

void MinimapIcon::RideOnCircle(const Camera& camera) {
    constexpr float rim = 0.05f;
    SpriteRenderer& icon = *_icon;
    Vector3 place = camera.WorldToViewport(_circle->GetObject().Position());
    bool isFading = std::min(place.x, place.y) < rim || std::max(place.x, place.y) > 1 - rim;
    // The tween starts only in the frame in which the circle crosses the rim. Starting it every
    // frame would keep the fade at its beginning.
    if (std::exchange(_fading, isFading) != isFading) {
        KillTweens(icon);
        FadeTo(icon, isFading ? 0 : 1, isFading ? 0.35f : 0.25f).With(isFading ? Ease::OutCirc : Ease::InCirc);
    }
    // The shift comes after the rim test, so the circle's own place decides about fading, not the
    // raised icon's.
    place.y += _iconShiftY;
    Vector3 half(_iconSize, 0, _iconSize);
    icon.GetObject().SetPosition(camera.ViewportToWorld(place));
    icon.GetObject().SetLocalScale(Vector3(Distance(camera.ViewportToWorld(place - half), camera.ViewportToWorld(place + half))));
}

void MinimapIcon::ClampToEdge(const Camera& camera, Vector3 player) {
    Object& icon = _icon->GetObject();
    Vector3 place = camera.WorldToViewport(GetObject().Position());
    if (place.z < camera.NearPlane) place = -place;
    float depth = camera.WorldToViewport(player).z;

    Vector3 middle = camera.ViewportToWorld({0.5f, 0.5f, depth}); // the icon has one size anywhere at that depth
    Vector3 corner = camera.WorldToViewport(middle + icon.VectorToWorld(_icon->LocalBounds().HalfSize));
    // The cap of 0.5 keeps the lower bound of the clamps below from passing the upper one, which
    // std::clamp does not allow. A half width of 0.1 keeps x between 0.1 and 0.9; an icon wider
    // than the map is pinned to the middle.
    float halfX = std::min(std::abs(corner.x - 0.5f), 0.5f), halfY = std::min(std::abs(corner.y - 0.5f), 0.5f);
    icon.SetPosition(camera.ViewportToWorld({std::clamp(place.x, halfX, 1 - halfX), std::clamp(place.y, halfY, 1 - halfY), depth}));
    // While the icon bounces, the tween owns the scale, and writing it here would cancel the
    // bounce.
    if (_isBouncing) return;
    float offset = Vector2(std::max(std::abs(place.x - 0.5f) - 0.5f, 0.0f), place.y - 0.5f).Length();
    icon.SetLocalScale(_iconLocalScaleBackup * _viewportEdgeOffsetScale.At(offset));
}

} // namespace Vantor
