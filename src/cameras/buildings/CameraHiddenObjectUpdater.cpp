#include "cameras/buildings/CameraHiddenObjectUpdater.h"

#include "bandits/behaviour/IBanditNpcBehaviour.h"
#include "bandits/spawning/BanditsNpcService.h"
#include "cameras/buildings/CameraHiddenObjectsService.h"
#include "cameras/buildings/CharacterEnteredBuildingTracker.h"
#include "core/geometry/DDraw.h"
#include "core/utility/Fading.h"
#include "platform/physics/Collider.h"
#include "platform/time/Clock.h"
#include "transport/seats/CharacterTransportService.h"
#include "units/character/Character.h"
#include "units/feedback/CharacterOutline.h"
#include "units/model/CharacterUnitService.h"
#include "vehicles/body/Car.h"
#include "world/rendering/MainCameraService.h"

namespace Vantor {

void CameraHiddenObjectUpdater::Update() {
    UpdateSilhouette();
    ClearLens();
    ClearViewOfOwnCar();
    if (!_isEnabled) return;
    Vector3 swing = SwingOfCamera();
    FindBetween(swing, 1, _between);
    auto isGone = [&](const Ref<IHiddenObject>& thing) { return !Contains(_between, thing); };
    if (std::ranges::any_of(_hidden, isGone)) { // at the edge of the sight a house would flip back and forth with every step
        FindBetween(swing, _config.Hold, _nearly);
        std::ranges::copy_if(
            _hidden, std::back_inserter(_between), [&](const auto& thing) { return isGone(thing) && Contains(_nearly, thing); });
    }
    bool isInCar = IsPlayerInCar(), hasChangedSeat = std::exchange(_wasInCar, isInCar) != isInCar; // a driver sees the feet of posts
    for (const Ref<IHiddenObject>& thing : _hidden)
        if (thing && !Contains(_between, thing) && thing.Get() != _tracker.EnteredBuilding()) thing->Show();
    for (const Ref<IHiddenObject>& thing : _between)
        if (hasChangedSeat || !Contains(_hidden, thing)) thing->Hide();
    std::swap(_hidden, _between);
}

// Cars stay solid, so what they hide of the player shows as a silhouette.
void CameraHiddenObjectUpdater::UpdateSilhouette() {
    constexpr float ToLegs = 0.7f; // metres below the point that shots aim at
    Vector3 eye = Services::Get<MainCameraService>().CameraTransform().Position();
    Vector3 way = _player.HitRoot().Position() - WorldUp * ToLegs - eye;
    bool isOnFoot = !IsPlayerInCar();
    bool isBehindCar = isOnFoot && DDraw::Raycast(eye, way, way.Length(), MaskOf(Layer::Cars), Triggers::Skip);
    auto& silhouette = *_player.Get<CharacterSilhouette>();
    if (isBehindCar)
        silhouette.EnableSilhouette(_config.Silhouette);
    else
        silhouette.DisableSilhouette();
}

// For what may be back in the pool, where no fade goes on.
static void ShowAtOnce(const Component& thing) {
    StopFading(thing.GetObject());
    SetVisibility(thing.GetObject(), 1);
}

// In a film the camera flies low, and the face of a passer-by could fill the picture.
void CameraHiddenObjectUpdater::ClearLens() {
    constexpr float near = 4.5f, seconds = 0.2f; // metres from the camera to their feet
    static std::vector<Character*> people; // reused: this runs in every frame
    Vector3 eye = Services::Get<MainCameraService>().CameraTransform().Position();
    Services::Get<CharacterUnitService>().GetAllCharactersInRangeByRole(eye, near, UnitRole::Neutral, people);
    std::erase_if(_beforeLens, [](const Ref<Character>& person) {
        if (person && Contains(people, person.Get())) return false;
        if (person) ShowAtOnce(*person);
        return true;
    });
    for (Character* person : people) {
        if (Contains(_beforeLens, person, &Ref<Character>::Get)) continue;
        _beforeLens.emplace_back(*person);
        FadeTo(person->GetObject(), 0, seconds);
    }
}

// A van behind the player's car, or before it while the player reverses, turns see-through.
void CameraHiddenObjectUpdater::ClearViewOfOwnCar() {
    constexpr float glass = 0.3f, seconds = 0.25f, above = 0.8f; // share, s, m
    const Car* own = Services::Get<CharacterTransportService>().TryGetTransport(_player);
    Car* found = nullptr;
    if (own) {
        Vector3 eye = Services::Get<MainCameraService>().CameraTransform().Position(), way = own->GetPosition() + WorldUp * above - eye;
        auto hit = DDraw::Raycast(eye, way, way.Length(), MaskOf(Layer::Cars), Triggers::Skip);
        found = hit ? hit->What->GetObject().FindUp<Car>(Inactive::Include) : nullptr;
    }
    if (found == own) found = nullptr;
    if (found == _beforeOwnCar.Get()) return;
    if (_beforeOwnCar) {
        if (_beforeOwnCar->IsActiveInTree())
            FadeTo(_beforeOwnCar->GetObject(), 1, seconds);
        else
            ShowAtOnce(*_beforeOwnCar);
    }
    _beforeOwnCar = found;
    if (found) FadeTo(found->GetObject(), glass, seconds);
}

// The line ends before its target, so a wall that somebody only runs along or stands in front of stays as it is.
static Vector3 EndBefore(Vector3 target, Vector3 eye, float radius) { return target - Normalize(target - eye) * (2 * radius); }

// Characters who attack the player are kept visible, too.
void CameraHiddenObjectUpdater::FindBeforeAttackers(Vector3 eye, float widening, std::vector<Ref<IHiddenObject>>& into) const {
    constexpr float reach = 20; // metres; beyond it nobody attacks
    const auto& things = Services::Get<CameraHiddenObjectsService>();
    Vector3 ahead = Services::Get<MainCameraService>().CameraTransform().Forward();
    for (const auto& [point, context] : Services::Get<BanditsNpcService>().SpawnedContexts()) {
        if (context.IsDeathStarted() || !context.Behaviour->IsAggroed()) continue;
        Vector3 attacker = context.Character->HitRoot().Position();
        if (Distance(attacker, _player.Position()) > reach || Dot(attacker - eye, ahead) < 0) continue;
        things.FindAlong(eye, EndBefore(attacker, eye, _config.CastRadius), _config.CastRadius * widening, _config.CastMask, into);
    }
}

// In m/s, seen from the player; zero unless it is fast. A jump is no swing.
Vector3 CameraHiddenObjectUpdater::SwingOfCamera() {
    constexpr float fast = 4; // m/s
    Vector3 fromPlayer = Services::Get<MainCameraService>().CameraTransform().Position() - _player.HitRoot().Position();
    Vector3 swing = (fromPlayer - std::exchange(_fromPlayer, fromPlayer)) / std::max(Clock::Delta(), 1e-3f);
    return swing.Length() > fast && swing.Length() < 10 * fast ? swing : Vector3();
}

void CameraHiddenObjectUpdater::FindBetween(Vector3 swing, float widening, std::vector<Ref<IHiddenObject>>& into) const {
    Vector3 eye = Services::Get<MainCameraService>().CameraTransform().Position(), player = _player.HitRoot().Position();
    float radius = IsPlayerInCar() ? _config.CastRadiusInCar : _config.CastRadius;
    Vector3 end = EndBefore(player, eye, radius);
    into.clear();
    const auto& things = Services::Get<CameraHiddenObjectsService>();
    things.FindAlong(eye, end, radius * widening, _config.CastMask, into);
    things.FindAlong(eye, (eye + end) / 2, _config.CastRadiusAtCamera * widening, _config.CastMask, into);
    constexpr float beforeLens = 3; // metres: in a film the player may be far away
    things.FindAlong(eye, eye + Normalize(end - eye) * beforeLens, _config.CastRadiusAtLens * widening, MaskOf(Layer::Props), into);
    FindBeforeAttackers(eye, widening, into);
    things.FindKeptHidden(into);

    // A camera that swings round the player can pass through a house, which must be gone by then.
    constexpr float foresight = 0.35f; // s
    if (swing != Vector3()) things.FindAlong(eye + swing * foresight, end, radius * widening, _config.CastMask, into);
    std::erase(into, Ref<IHiddenObject>(_tracker.EnteredBuilding()));
}

} // namespace Vantor
