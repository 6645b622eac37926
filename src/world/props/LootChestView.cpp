/*
 * Animates a chest's drop, its lid and its reaction to giving loot, with matching sounds and
 * particles. The factory calls Init right after cloning, since every scale animation is relative
 * to the size stored there. The lid turns under its own tween handle, so OpenLid and CloseLid can
 * replace each other's motion without touching the tweens of the whole chest.
 */
#include "world/props/LootChestView.h"

#include "platform/math/Bounds.h"
#include "world/sound/SoundService.h"

namespace Vantor {

static constexpr float OpenLidAngle = 160;

LootChestView& LootChestViewFactory::Create(const LootChestView& prefab, const Pose& pose) {
    LootChestView& view = Clone(prefab, pose);
    view.Init();
    return view;
}

void LootChestView::Appear() {
    _chest->SetLocalScale(_initialScale * 0.6f);
    ScaleTo(*_chest, _initialScale, 0.3f).With(Ease::OutCirc);
    _chest->SetLocalPosition({0, 0.6f, -0.5f});
    // Height and depth move in separate tweens, so that only the fall bounces.
    MoveLocalTo(*_chest, {}, 0.25f, AxisZ);
    MoveLocalTo(*_chest, {}, 0.3f, AxisY).With(Ease::OutBounce);
    _chest->SetLocalRotation(FromEuler({12, 0, 0}));
    TurnLocalTo(*_chest, {}, 0.25f);
    // Fires when the slide and the turn are done, with 0.05 s of the bounce left.
    After(*this, 0.25f, [this] { AppearEffects(); });
}

void LootChestView::AppearEffects() {
    Services::Get<SoundService>().PlayChestDrop();
    _landEffect->Play();
    PlayIdleEffect();
}

void LootChestView::OpenLid() {
    _isOpen = true;
    Services::Get<SoundService>().PlayChestOpen();
    _idleEffect->Stop(true, true);
    _glowEffect->Play();
    _lidTurn.Kill();
    _lidTurn = TurnLocalTo(*_chestLid, {-OpenLidAngle, 0, 0}, 0.4f, Turn::Full).With(Ease::OutBack);
}

Routine LootChestView::CloseLid() {
    // The closing turn adds 160 degrees to the current angle, so the opening one must be completed
    // first: from -160 the lid ends at 0, but from -100 it would end at 60.
    _lidTurn.Kill(true); // after a single reward the lid is still on its way up
    _lidTurn = TurnLocalTo(*_chestLid, {OpenLidAngle, 0, 0}, 0.4f, Turn::AddLocal).With(Ease::OutQuad);
    co_await _lidTurn;
    _isOpen = false;
    _glowEffect->Stop();
}

// Leaves the chest stretched to 1.3 times its height; AnimateLootDrop brings it back to its rest
// size.
Routine LootChestView::AnimateLootPrepare() {
    constexpr Vector3 upStretched{0.9f, 1.3f, 0.9f};
    KillTweens(*_chest);
    ScaleTo(*_chest, _initialScale * upStretched, 0.2f).With(Ease::InQuad);
    co_await Seconds(0.2f);
}

Routine LootChestView::AnimateLootDrop() {
    constexpr Vector3 downSquashed{1.3f, 0.8f, 1.3f};
    KillTweens(*_chest);
    ScaleTo(*_chest, _initialScale * downSquashed, 0.12f).With(Ease::OutQuad);
    co_await Seconds(0.12f);
    // Not awaited: the routine ends while the chest is still settling.
    ScaleTo(*_chest, _initialScale, 0.6f).With(Ease::OutQuad);
}

Box LootChestView::CalculateLocalBounds() const {
    // Corners pass through world space into the chest's own space, so its position and rotation
    // cancel out.
    std::vector<Vector3> corners;
    for (const Ref<MeshRenderer>& renderer : _meshRenderers) {
        Box box = renderer->LocalBounds();
        for (Vector3 corner : {box.Center - box.HalfSize, box.Center + box.HalfSize})
            corners.push_back(GetObject().PointToLocal(renderer->GetObject().PointToWorld(corner)));
    }
    return BoxAround(corners);
}

} // namespace Vantor
