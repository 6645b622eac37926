/*
 * Creates the workbenches of a level, starts and stops them, and passes calls on to their orders
 * by id. A construct needs both a request, from the saved game, the quest line or another caller,
 * and a spawn point from a scene; whichever comes first is stored until the other arrives.
 * Workbenches start when the player is created, or at once if that has already happened. Calls for
 * an id without a fitting workbench or order change no order and return a neutral value.
 */
#include "construction/constructs/ConstructService.h"

#include "construction/constructs/ClickBuildingBehaviour.h"
#include "construction/constructs/HaulBuildingBehaviour.h"
#include "construction/orders/ProduceCollectableOrderBehaviour.h"
#include "construction/orders/ProduceHaulingOrderBehaviour.h"
#include "construction/orders/StashOrderBehaviour.h"
#include "construction/orders/UpgradeOrderBehaviour.h"
#include "platform/content/Content.h"
#include "platform/scene/Scenes.h"
#include "story/LastingSteps.h"
#include "story/QuestLineStateService.h"

namespace Vantor {

bool ConstructService::IsHauling(ResourceType type) {
    using enum ResourceType;
    // Decides how a type is paid and handed out: those listed are carried by hand, the rest go
    // through the wallet. The content checks use the same list, so a new hauled type must be
    // entered here before a dummy construct can cost it.
    constexpr std::array hauled{Engine, EngineTier2, MetalPlate, MetalPlateTier2, Suspension, Wheel, WheelTier2, CarBattery, Explosive};
    return Contains(hauled, type);
}

void ConstructService::OnStart() { StoreAddedByQuestLine(); }

void ConstructService::StoreAddedByQuestLine() {
    // What the player has built stays, although the story may bring it later now than when it was built.
    for (const WorkbenchState& built : SavedConstructs().WorkbenchStates) AddInteractable(built.Id);
    const auto& questLine = Services::Get<QuestLineStateService>();
    for (const BuildWorkbenchConfig* step : questLine.FindDone<BuildWorkbenchConfig>()) AddInteractable(step->WorkbenchId);
    // Applied after the two loops above, so a finished step that removes a construct or disables
    // it has the last word, even over one the player has built.
    for (const AddRemoveConstructsConfig* step : questLine.FindDone<AddRemoveConstructsConfig>()) Apply(*step);
}

void ConstructService::Apply(const AddRemoveConstructsConfig& step) {
    using Mode = AddRemoveConstructsConfig::Mode;
    for (const std::string& id : step.ConstructIds) {
        switch (step.SelectedMode) {
        case Mode::None: break;
        case Mode::Add: Add(id); break;
        case Mode::Remove: Remove(id); break;
        case Mode::AddInteractable: AddInteractable(id); break;
        case Mode::DisableInteractability: SetInteractable(id, false); break;
        }
    }
}

void ConstructService::AddScene(Scene scene) {
    for (ConstructSpawnPoint* point : scene.Components<ConstructSpawnPoint>(Inactive::Include)) {
        _storedSpawnPoints.emplace_back(point);
        // Only an id that was requested earlier gets its construct now. Other points stay stored
        // until Add asks for them.
        if (!_storedConstructIdToAdd.Remove(point->Id())) continue;
        Add(point->Id());
        // Must follow Add. The id has just left the list of waiting ones, so without a workbench
        // SetInteractable would drop the request.
        if (_storedConstructIdToAddInteractable.Remove(point->Id())) SetInteractable(point->Id(), true);
    }
    // Blocks are set on the orders themselves, so they have to be applied again once a scene may
    // have brought new workbenches.
    RefreshQuestLineBlockers();
}

// Unblocking steps are applied last, so that they override the blocking ones.
void ConstructService::RefreshQuestLineBlockers() {
    const auto& questLine = Services::Get<QuestLineStateService>();
    for (const BuildWorkbenchConfig* step : questLine.FindDone<BuildWorkbenchConfig>()) {
        if (step->HasSkillBlocker) EnableSkillBlock(step->WorkbenchId, step->PlayerSkillType, step->TalentKey, step->TalentTitle);
        if (step->HasCharacterBlocker) SetCharacterLocked(step->WorkbenchId, true);
    }
    for (const BlockOnTalentSkillConfig* step : questLine.FindDone<BlockOnTalentSkillConfig>()) DisableSkillBlock(step->WorkbenchId);
    for (const ActivateStaticNpcConfig* step : questLine.FindDone<ActivateStaticNpcConfig>())
        if (step->DisableCharacterLock) SetCharacterLocked(step->WorkbenchId, false);
}

void ConstructService::OnPlayerCreated(Player&) {
    // From here on Add starts new constructs itself; the loop catches up on those created earlier.
    _started = true;
    for (auto& [id, construct] : _constructsById) construct->Start();
}

// Chooses the two phases of a workbench. A dummy construct is paid by hauling and gets neither a
// building time nor an order; all others are paid by tapping. A room matches none of the branches,
// so its order stays null.
static Own<Workbench> CreateWorkbench(ConstructSpawnPoint& point, const ConstructConfigs& configs) {
    const std::string& id = point.Id();
    // A span into the suite. ClickBuildingBehaviour keeps it, so the suite must outlive the
    // workbench.
    auto cost = configs.GetWorkbenchBuildCost(id);
    std::string_view title = configs.GetWorkbenchTitle(id);
    Own<IOrderBehaviour> order;
    if (const ProduceWorkbenchConfig* produce = configs.TryGetProduceWorkbenchConfig(id)) {
        const auto& icon = Content::Only<ConstructAssets>().GetWorkbenchIcon(id);
        if (produce->CollectablePrikol)
            order = Make<ProduceCollectableOrderBehaviour>(*produce, icon);
        else
            order = Make<ProduceHaulingOrderBehaviour>(*produce, icon);
    } else if (configs.TryGetUpgradeWorkbenchConfig(id)) {
        order = Make<UpgradeOrderBehaviour>(id, configs);
    } else if (configs.IsHaulingConstruction(id)) {
        return Make<Workbench>(point, Make<HaulBuildingBehaviour>(id, cost, title), nullptr);
    } else if (const StashConfig* stash = configs.TryGetStashConfig(id)) {
        order = Make<StashOrderBehaviour>(*stash);
    }
    return Make<Workbench>(point, Make<ClickBuildingBehaviour>(id, cost, configs.GetWorkbenchBuildTime(id), title), std::move(order));
}

void ConstructService::Add(std::string_view id) {
    const ConstructConfigs& configs = GetConstructConfigs();
    // Makes repeated requests harmless: a construct that exists is left as it is, and an unknown
    // id is not stored.
    if (_constructsById.Contains(id) || !configs.IsWorkbenchConfig(id)) return;
    auto stored = std::ranges::find_if(_storedSpawnPoints, [&](const Ref<ConstructSpawnPoint>& point) { return point->Id() == id; });
    if (stored == _storedSpawnPoints.end()) {
        _storedConstructIdToAdd.Add(std::string(id));
        return;
    }
    Workbench& construct = *_constructsById.Add(std::string(id), CreateWorkbench(**stored, configs));
    // A point serves one construct. It leaves the list only after CreateWorkbench has used it, and
    // Remove does not put it back.
    _storedSpawnPoints.erase(stored);
    if (_started) construct.Start();
}

void ConstructService::AddInteractable(std::string_view id) {
    // Add comes first, so that SetInteractable finds either the workbench or the id among the
    // waiting ones.
    Add(id);
    SetInteractable(id, true);
}

void ConstructService::AddRange(std::span<ConstructSpawnPoint* const> points) {
    for (const ConstructSpawnPoint* point : points) Add(point->Id());
}

void ConstructService::Remove(std::string_view id) {
    // Stored requests go too, or a construct removed before its scene arrives would still be
    // created with it.
    _storedConstructIdToAdd.Remove(id);
    _storedConstructIdToAddInteractable.Remove(id);
    // Take empties the place in the map first, so lookups during Stop no longer find the
    // construct. It is destroyed at the end of this statement.
    if (Own<Workbench> construct = _constructsById.Take(id)) construct->Stop();
}

// Without a workbench, a request to enable is remembered only while the id waits for its spawn
// point. Enabling and then disabling a waiting id leaves nothing stored, so it is later added
// without being enabled.
void ConstructService::SetInteractable(std::string_view id, bool interactable) {
    if (Workbench* construct = GetById(id))
        construct->SetInteractable(interactable);
    else if (interactable && _storedConstructIdToAdd.Contains(id))
        _storedConstructIdToAddInteractable.Add(std::string(id));
    else
        _storedConstructIdToAddInteractable.Remove(id);
}

void ConstructService::SetInteractable(std::span<ConstructSpawnPoint* const> points, bool interactable) {
    for (const ConstructSpawnPoint* point : points) SetInteractable(point->Id(), interactable);
}

// Queries

Workbench* ConstructService::GetById(std::string_view id) const {
    const Own<Workbench>* found = _constructsById.Find(id);
    return found ? found->get() : nullptr;
}

// Knows only the points of constructs that exist; a point that is still stored gives null.
ConstructSpawnPoint* ConstructService::TryGetSpawnPoint(std::string_view id) const {
    Workbench* construct = GetById(id);
    return construct ? &construct->SpawnPoint() : nullptr;
}

// The service keeps ownership, so the pointers must not be used after Remove has taken the
// construct.
std::vector<Workbench*> ConstructService::GetAllAddedConstruct() const {
    std::vector<Workbench*> all;
    for (const auto& [id, construct] : _constructsById) all.push_back(construct.get());
    return all;
}

bool ConstructService::IsAnyInteracted() const {
    for (const auto& [id, construct] : _constructsById)
        if (construct->IsInteracted()) return true;
    return false;
}

TimeData ConstructService::GetConstructionTime(std::string_view id) const {
    Workbench* construct = GetById(id);
    // An id without a workbench reads as finished, not as just begun.
    return construct ? construct->BuildingBehaviour().GetTimeData() : TimeData{.Percentage = 1};
}

TimeData ConstructService::GetProducingTime(std::string_view id) const {
    const auto* order = FindOrder<IOrderBehaviour>(id);
    // The same holds for a construct that takes no orders, such as a room.
    return order ? order->GetTimeData() : TimeData{.Percentage = 1};
}

// Orders

template <class T> T* ConstructService::FindOrder(std::string_view id) const {
    Workbench* construct = GetById(id);
    // The cast gives null for an order of another kind as well as for no order at all, so callers
    // need a single test.
    return construct ? dynamic_cast<T*>(construct->OrderBehaviour()) : nullptr;
}

void ConstructService::SetProduceAmount(std::string_view id, int preferredAmount) {
    if (auto* order = FindOrder<IProduceOrderBehaviour>(id)) order->SetProduceAmount(preferredAmount);
}

bool ConstructService::TryConnectOrderToConstruction(
    std::string_view constructionId, std::string_view produceWorkbenchId, int requiredAmount, Vector3 constructionPosition) {
    auto* order = FindOrder<ProduceHaulingOrderBehaviour>(produceWorkbenchId);
    // The construction needs no workbench here, only a saved record. It is looked up without being
    // added, so an unknown id returns false and leaves the order untouched.
    const ConstructionState* construction = SavedConstructs().FindConstructionState(constructionId);
    if (!order || !construction) return false;
    order->ConnectConstruction(*construction, requiredAmount, constructionPosition);
    return true;
}

// Character locks apply to orders whose product flies into the wallet, whereas the skill blocks
// below apply to hauled products. Other kinds ignore the call.
void ConstructService::SetCharacterLocked(std::string_view workbenchId, bool isLocked) {
    if (auto* order = FindOrder<ProduceCollectableOrderBehaviour>(workbenchId)) order->SetCharacterLocked(isLocked);
}

void ConstructService::EnableSkillBlock(
    std::string_view workbenchId, PlayerSkillType skillType, std::string_view key, std::string_view title) {
    if (auto* order = FindOrder<ProduceHaulingOrderBehaviour>(workbenchId)) order->EnableSkillBlock(skillType, key, title);
}

void ConstructService::DisableSkillBlock(std::string_view workbenchId) {
    if (auto* order = FindOrder<ProduceHaulingOrderBehaviour>(workbenchId)) order->DisableSkillBlock();
}

} // namespace Vantor
