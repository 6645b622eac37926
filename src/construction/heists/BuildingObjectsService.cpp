/*
 * Fills heist buildings with loot and hands out the rewards when it is taken. A reset removes the
 * old objects, draws a new layout, shuffles its spawn points into the building's bag and clones
 * prefabs at the points drawn from it. From then on _standing ties each clone to its building,
 * point, hand and pointer, and the queries, hands and pointers all work from that map. Objects
 * leave it through Forget, both on a reset and on a pickup, and the caller of Forget destroys the
 * object itself.
 */
#include "construction/heists/BuildingObjectsService.h"

#include "core/geometry/VectorExtensions.h"
#include "core/utility/ArrayExtensions.h"
#include "core/utility/OutlineActivator.h"
#include "economy/collectables/CollectablesService.h"
#include "navigation/guidance/NavigationPointerView.h"
#include "navigation/guidance/NavigationPointersService.h"
#include "platform/tweens/Tween.h"
#include "platform/view/Renderers.h"
#include "ui/overheads/OverheadWidgets.h"
#include "ui/overheads/UIOverheadSystem.h"
#include "ui/root/UISystem.h"
#include "units/character/Player.h"
#include "units/feedback/OutlinesPack.h"

namespace Vantor {

// ResetLayout also enters the building in _availableSpawnPoints, the map that
// ResetAllBuildingsLayout goes through. A building in another state gets no entry here and stays
// out of such resets.
void BuildingObjectsService::AddScene(Scene scene) {
    for (Building* building : FindAllPlaced<Building>(scene)) {
        auto* layouts = building->GetObject().Find<BuildingObjects>();
        if (!layouts) continue;
        if (building->State() == BuildingState::AvailableForHeist)
            ResetLayout(*building);
        else
            layouts->DeactivateAllLayers();
    }
}

// Laying out

void BuildingObjectsService::ResetAllBuildingsLayout() {
    // ResetLayout writes to the map that this loop walks. Each building is already a key there, so
    // its bag is replaced and no entry is added.
    for (const auto& [building, bag] : _availableSpawnPoints) ResetLayout(*building);
}

// The old objects go first because SpawnObjects only adds to what stands, and the layout is drawn
// before spawning because the points come from it.
void BuildingObjectsService::ResetLayout(Building& building) {
    TryResetSpawnObjects(building);
    SetRandomObjectLayer(building, _objectLayerType);
    SpawnObjects(building);
}

// The index is drawn before the layout is switched on and its points are read, so both use the new
// draw. SpawnObjects goes by _objectLayerType, so the type given here has to match that field if
// objects are to be spawned afterwards.
void BuildingObjectsService::SetRandomObjectLayer(Building& building, BuildingObjectLayerType type) {
    auto& layouts = building.GetObject().Get<BuildingObjects>();
    layouts.UpdateRandomLayer();
    layouts.ActivateLayer(type);
    ResetAvailableSpawnPoints(building, type);
}

void BuildingObjectsService::ResetAvailableSpawnPoints(Building& building, BuildingObjectLayerType type) {
    Shuffle(_availableSpawnPoints[building] = building.GetObject().Get<BuildingObjects>().GetCurrentSpawnPoints(type));
}

// Example with 5 points and 3 objects: the first call takes 3 and leaves 2. The next takes those
// 2, refills the bag with 5, strikes out the 2 already chosen and draws 1 more, which leaves 2.
// The building must have a bag, and an amount above the layout's point count yields fewer points
// than asked for.
BuildingObjectsService::SpawnPoints BuildingObjectsService::GetRandomPointsToSpawn(Building& building, size_t amount) {
    SpawnPoints chosen, &bag = _availableSpawnPoints.Get(building);
    auto draw = [&] {
        auto end = bag.begin() + std::ptrdiff_t(std::min(bag.size(), amount - chosen.size()));
        chosen.insert(chosen.end(), bag.begin(), end);
        bag.erase(bag.begin(), end);
    };
    draw();
    if (chosen.size() == amount) return chosen;
    ResetAvailableSpawnPoints(building, _objectLayerType);
    // Without this a refilled bag could give a point that was already chosen, and two objects
    // would stand on it.
    for (const auto& point : chosen) std::erase(bag, point);
    draw();
    return chosen;
}

void BuildingObjectsService::SpawnObjects(Building& building) {
    // A negative count must not get past here, because the cast to size_t below would make it
    // huge.
    if (_config.SpawnObjectsCount < 1 || !_availableSpawnPoints.Contains(building)) return;
    // Caps the amount by the whole layout and not by what is left in the bag: 3 objects wanted and
    // 2 points give 2 objects.
    size_t pointCount = building.GetObject().Get<BuildingObjects>().GetCurrentSpawnPoints(_objectLayerType).size();
    auto& overheads = UISystem::Get<UIOverheadSystem>();
    std::vector<Ref<Renderer>> renderers;
    for (const auto& point : GetRandomPointsToSpawn(building, std::min(size_t(_config.SpawnObjectsCount), pointCount))) {
        Object& object = Clone(*point->Config().Prefab, &point->GetObject());
        renderers.push_back(object.GetDown<MeshRenderer>(Inactive::Include));
        auto* hand = overheads.Add<UIHandOverhead>(object, WorldUp * point->Config().RewardYOffset);
        overheads.PushToFront(*hand);
        // The entry has to exist before SetPointed, which looks the object up in _standing.
        // Buildings stay in _pointedBuildings across resets, so new objects get their pointers
        // here.
        _standing.Add(object, StandingObject{building, point, hand});
        SetPointed(object, _pointedBuildings.Contains(building));
    }
    const auto& outlines = Content::Only<OutlinesPack>();
    bool isTutorial = _objectLayerType != BuildingObjectLayerType::Default;
    OutlineActivator(std::move(renderers), isTutorial ? outlines.TutorialBuildingObject : outlines.BuildingObject).SetEnabledDefault(true);
}

void BuildingObjectsService::TryResetSpawnObjects(const Building& building) {
    // ObjectsIn returns a separate list, so Forget can take entries out of _standing during the
    // loop.
    for (const Ref<Object>& object : ObjectsIn(building)) {
        Forget(*object);
        object->Destroy();
    }
}

void BuildingObjectsService::Forget(Object& object) {
    // The pointer goes first, while the entry that holds it still exists; Take then removes the
    // entry.
    SetPointed(object, false);
    UISystem::Get<UIOverheadSystem>().HideAndRemove(*_standing.Take(object).Hand);
}

// Picking up

std::vector<Ref<Object>> BuildingObjectsService::ObjectsIn(const Building& building) const {
    std::vector<Ref<Object>> objects;
    for (const auto& [object, standing] : _standing)
        if (standing.House.Get() == &building) objects.push_back(object);
    return objects;
}

void BuildingObjectsService::GetNearObjects(const Building& building, const Object& player, std::vector<Ref<Object>>& buffer) const {
    buffer.clear();
    // Height is left out of the distance, so an object on a high shelf counts as near when the
    // player stands below it.
    for (const auto& [object, standing] : _standing)
        if (standing.House.Get() == &building && Flat(object->Position() - player.Position()).Length() < _config.PlayerCollectRange)
            buffer.push_back(object);
}

// Objects are picked up together, so the slowest decides: 2 and 3.5 seconds give 3.5, and no
// objects give 0.
float BuildingObjectsService::GetPickupDuration(Objects objects) const {
    float longest = 0;
    for (const Ref<Object>& object : objects) longest = std::max(longest, _standing.Get(object).Point->Config().CollectDuration);
    return longest;
}

int BuildingObjectsService::GetMaxProgress(const Building& building) const {
    int goods = 0;
    for (const Ref<Object>& object : ObjectsIn(building))
        goods += GetTotalResourceAmount(_standing.Get(object).Point->Config().CollectReward, ResourceType::HeistGood);
    return goods;
}

void BuildingObjectsService::PickupObjects(Objects objects) {
    for (const Ref<Object>& object : objects) PickupObject(*object);
}

void BuildingObjectsService::PickupObject(Object& object) {
    constexpr float hideSeconds = 0.5f, endScale = 0.3f;
    // Refers to the spawn point itself and not to the map entry, so it can still be used after
    // Forget has removed the entry.
    const BuildingObjectSpawnPoint& point = *_standing.Get(object).Point;
    // From here on the object no longer counts as near or standing, although it stays visible
    // until the tween has ended.
    Forget(object);
    std::vector<Collider*> colliders;
    object.FindAllDown(colliders, Inactive::Include);
    for (Collider* collider : colliders) collider->SetEnabled(false);
    ScaleTo(object, endScale, hideSeconds).With(Ease::InBack).OnComplete(object, [&object] { object.Destroy(); });

    // Starts from the point because the object itself is shrinking and about to be destroyed.
    Vector3 from = point.GetObject().Position() + WorldUp * point.Config().RewardYOffset;
    Vector3 direction = Normalize(Services::Get<Player>().OverheadBubbleAnchor().Position() - from);
    for (const Reward& reward : point.Config().CollectReward)
        Services::Get<CollectablesService>().CreateFreeRewardWithAttractionDelay({.Reward = reward,
            .Position = from,
            .BatchCount = reward.Amount,
            .ItemSpreadSpeed = 5,
            .ItemAngularSpeed = 6.5f,
            .MoveDirection = direction,
            .SpreadAngle = 90});
}

// Hands and pointers

void BuildingObjectsService::ShowBuildingHandOverheads(const Building& building) { ShowObjectHands(ObjectsIn(building)); }

void BuildingObjectsService::HideBuildingHandOverheads(const Building& building) { HideObjectsHands(ObjectsIn(building)); }

void BuildingObjectsService::ShowObjectHands(Objects objects) {
    constexpr float maxDistance = 15; // m
    for (const Ref<Object>& object : objects) UISystem::Get<UIOverheadSystem>().ShowWithAutoHide(*_standing.Get(object).Hand, maxDistance);
}

void BuildingObjectsService::HideObjectsHands(Objects objects) {
    for (const Ref<Object>& object : objects) UISystem::Get<UIOverheadSystem>().Hide(*_standing.Get(object).Hand);
}

void BuildingObjectsService::SetBuildingObjectsPointed(Building& building, bool isPointed) {
    // Goes on only if the set changed, so repeating the same value does not rebuild the pointers.
    // A building without objects is remembered too, for later spawns.
    if (!(isPointed ? _pointedBuildings.Add(building) : _pointedBuildings.Remove(building))) return;
    for (const Ref<Object>& object : ObjectsIn(building)) SetPointed(*object, isPointed);
}

void BuildingObjectsService::SetPointed(Object& object, bool isPointed) {
    StandingObject& standing = _standing.Get(object);
    auto& pointers = Services::Get<NavigationPointersService>();
    // An old pointer is removed even when a new one follows, so an object has at most one.
    if (standing.Pointer) pointers.HideAndDestroyPointer(*std::exchange(standing.Pointer, nullptr));
    if (!isPointed) return;
    standing.Pointer = pointers.InstantiateObjectPointer(
        NavigationType::QuestLine, object, standing.Point->GetObject(), -standing.Point->Config().PointerOffset);
}

} // namespace Vantor
