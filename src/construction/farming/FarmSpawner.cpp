/*
 * Creates node views at their spawn points, connects them to sound, rewards and the saved game,
 * and keeps each point paired with its view in one list. Ordinary nodes appear as their scene is
 * added, unless they are saved as broken; manual ones wait without a view until their id is
 * requested and a spawn pass runs. A routine switches the nodes of a level part over several
 * frames, between SwitchStarted and SwitchEnded, which hands on the whole list. The searches for
 * targets ask physics instead of that list.
 */
#include "construction/farming/FarmSpawner.h"

#include "construction/farming/FarmRewardGenerator.h"
#include "core/geometry/DDraw.h"
#include "core/geometry/VectorExtensions.h"
#include "core/persistence/StateServices.h"
#include "core/services/CoroutineHost.h"
#include "core/utility/LayerMasks.h"
#include "economy/world_items/GoldBatService.h"
#include "player/combat/DamageFeedback.h"
#include "units/model/FarmUnitService.h"
#include "world/sound/SoundService.h"

namespace Vantor {

static bool IsSavedAsBroken(const FarmSpawnPoint& point) { return SavedGame().CollectablesState.IsFarmCollected(point.Id()); }

void FarmSpawner::AddScene(Scene scene) {
    for (FarmSpawnPoint* point : scene.Components<FarmSpawnPoint>(Inactive::Include)) {
        // The point is listed without a view, so that a later spawn pass can find it by id.
        if (point->ManualSpawn())
            _nodes.push_back({point, nullptr});
        else if (!IsSavedAsBroken(*point))
            _nodes.push_back({point, CreateFarmItem(*point)});
    }
}

FarmUnitView& FarmSpawner::CreateFarmItem(FarmSpawnPoint& point) {
    constexpr float volume = 0.5f;
    const FarmItemConfig& config = point.Config();
    FarmUnitView& view = Clone(*config.View, point.GetObject().GetPose());
    _units->CreateFarmUnit(view, config.Balance().MaxHealth, [&](FarmUnit& unit) {
        unit.HealthChanged.Subscribe(view, DamageFeedback{Haptic::LightImpact});
        // The reference leads to the config that the point refers to, not to a local copy, so the
        // handler can use it after this method has returned.
        unit.HealthChanged.Subscribe(view, [&config](FarmUnitView& node, const HealthChangedContext& change) {
            // Only a loss of health makes the sound, not a rise.
            if (change.Delta < 0) Services::Get<SoundService>().PlayFarmSound(node.Position(), config.FarmSound, volume);
        });
        unit.Died.Subscribe(point, [this, &view](FarmSpawnPoint& at) {
            // The rewards come first because this call also saves an ordinary node as broken;
            // listeners to NodeBroken then already find it marked.
            FarmRewardGenerator::OnDeath(at, view.Position());
            Services::Get<GoldBatService>().OnFarmDeath(at);
            NodeBroken.Raise(at);
            Services::Get<SoundService>().PlayFarmSound(view.Position(), at.Config().DestructionSound, volume);
        });
    });
    // A node created while farming is banned starts without an outline.
    view.SetOutline(_farmable);
    // ConfigOf relies on this entry for each view.
    _configs.Add(view, &config);
    return view;
}

void FarmSpawner::TrySpawnCachedItems() {
    if (_cachedSpawnIds.empty()) return;
    // The view is tested first, so an id is used up only when its node can be created. The id of a
    // node that still stands stays in the list until the view is gone.
    for (FarmNode& node : _nodes)
        if (!node.View && std::erase(_cachedSpawnIds, node.Point->Id())) node.View = CreateFarmItem(*node.Point);
}

void FarmSpawner::SetSceneFarmActive(Scene scene, bool isEnabled) {
    // The earlier switch is ended first, so that two routines do not work on the list at once.
    _enableRoutine.Finish();
    _enableRoutine = Services::Get<CoroutineHost>().StartRoutine(SwitchRoutine(scene, isEnabled));
}

Routine FarmSpawner::SwitchRoutine(Scene scene, bool isEnabled) {
    constexpr int perFrame = 32;
    SwitchStarted.Raise();
    int switched = 0;
    // An index stays valid when the list grows and moves between two frames; an iterator would
    // not.
    for (size_t i = 0; i < _nodes.size(); ++i) { // another part may add nodes meanwhile
        auto [point, view] = _nodes[i];
        // What passes is an ordinary node that is not broken. It has had its view since AddScene,
        // so the view is used without a test.
        if (point->ManualSpawn() || point->GetObject().GetScene() != scene || IsSavedAsBroken(*point)) continue;
        view->SetSceneEnabled(isEnabled);
        // With 100 nodes the routine pauses after 32, 64 and 96, and once more before SwitchEnded.
        if (++switched % perFrame == 0) co_await NextFrame();
    }
    co_await NextFrame();
    SwitchEnded.Raise(_nodes);
}

void FarmSpawner::SetFarmable(bool farmable) {
    _farmable = farmable;
    for (const FarmNode& node : _nodes)
        if (node.View) node.View->SetOutline(farmable);
}

FarmUnitView* FarmSpawner::FindNode(std::string_view id) const {
    const FarmNode* node = FindBy(_nodes, id, [](const FarmNode& other) -> std::string_view { return other.Point->Id(); });
    // Null stands both for an unknown id and for a point whose node is not there now.
    return node ? node->View.Get() : nullptr;
}

void FarmSpawner::FindTargetsFast(std::vector<Ref<Object>>& hitTargets, const FarmSearch& search) {
    // One buffer serves all calls and limits a search to 100 colliders.
    static std::array<Ref<Collider>, 100> buffer;
    hitTargets.clear();
    for (const Ref<Collider>& collider :
        Physics::Overlap(Shape::Sphere(search.Distance), {search.Position}, LayerMasks::Farmable, buffer)) {
        float angle = SignedAngle(ToXZ(search.Forward, 0), Flat(collider->GetObject().Position() - search.Position), WorldUp);
        // Both limits are excluded, and AngleStart must be the smaller: from -60 to 60, an object
        // at 59 degrees counts and one at 60 does not. The object's position decides, not its
        // width.
        if (search.AngleStart < angle && angle < search.AngleEnd) hitTargets.emplace_back(collider->GetObject());
    }
}

void FarmSpawner::FindTargets(std::vector<Ref<FarmUnitView>>& hitTargets, const FarmSearch& search) const {
    constexpr int rays = 15;
    static std::array<Hit, 50> buffer;
    hitTargets.clear();
    // One overlap test spares the 15 rays when no node is in range; the list is already empty by
    // then.
    if (!Physics::Touches(Shape::Sphere(search.Distance), {search.Position}, LayerMasks::Farmable)) return;
    for (int i = 0; i < rays; ++i) {
        // Dividing by one less than the number of rays puts a ray on each edge: from -70 to 70
        // they stand 10 degrees apart, with ray 0 at -70, ray 7 at 0 and ray 14 at 70.
        float angle = search.AngleStart + ShorterTurn(search.AngleStart, search.AngleEnd) * i / (rays - 1);
        Vector3 way = ToXZ(Rotate(search.Forward, angle), 0);
        for (const Hit& hit : DDraw::RaycastAllNonAlloc(search.Position, way, buffer, search.Distance, LayerMasks::Farmable)) {
            auto* view = hit.Find<FarmUnitView>();
            // Several rays can hit the same node, so it is added at its first hit only.
            if (_units->IsAlive(view) && !Contains(hitTargets, Ref(*view))) hitTargets.emplace_back(view);
        }
    }
}

} // namespace Vantor
