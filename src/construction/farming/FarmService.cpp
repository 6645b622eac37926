/*
 * Joins the spawner, the blocker zones and the presenter, and answers the bat, cars and quests.
 * Events of the spawner keep the other two in step: a level switch locks the zones again and gives
 * the presenter its new node list, and a broken node leaves that list. The frame update spawns
 * requested nodes, tries to unlock zones and refreshes what is visible. Quest queries mostly read
 * the preprocessed item list and the saved game instead of spawned views. Farming is off while at
 * least one ban is held.
 */
#include "construction/farming/FarmService.h"

#include "bandits/battle_areas/BattleAreaService.h"
#include "construction/farming/FarmBlockerService.h"
#include "construction/farming/FarmNavigationPresenter.h"
#include "construction/farming/FarmSpawner.h"
#include "core/persistence/StateServices.h"
#include "platform/base/Text.h"
#include "platform/time/Clock.h"
#include "units/character/Player.h"
#include "units/model/FarmUnitService.h"
#include "world/streaming/LevelPreprocessConfig.h"

namespace Vantor {

static const auto& AllFarmItems() { return Services::Get<LevelPreprocessConfig>().FarmItemPreprocessConfigs; }

// The bans are declared after the spawner, so it already exists when their callback runs.
FarmService::FarmService()
    : _blockers(Make<FarmBlockerService>()),
      _spawner(Make<FarmSpawner>()),
      _farmingBans([this](bool isBanned) { _spawner->SetFarmable(!isBanned); }) {}

FarmService::~FarmService() = default;

void FarmService::OnStart() {
    Services::Get<BattleAreaService>().AddBattleAreaHandler(*this);
    // The outline and culling calls go straight to the presenter, so they must come after this.
    // AddScene does not use it and may come earlier.
    _presenter = Make<FarmNavigationPresenter>();
    _spawner->SwitchStarted.Subscribe(*_blockers, &FarmBlockerService::ResetBlockerZones);
    // The switch takes several frames, and unlock passes can run in between. The second reset
    // drops what they found while nodes were only partly switched.
    _spawner->SwitchEnded.Subscribe(*_blockers, &FarmBlockerService::ResetBlockerZones);
    _spawner->SwitchEnded.Subscribe(*_presenter, &FarmNavigationPresenter::FillContext);
    _spawner->NodeBroken.Subscribe(*_presenter, &FarmNavigationPresenter::OnDeath);
}

void FarmService::OnPlayerCreated(Player& player) { _player = player; }

void FarmService::OnUpdate() {
    constexpr int spawnEvery = 10, unlockEvery = 75, cycle = 30; // frames
    constexpr float unlockFrom = 12; // seconds into the level
    // Until the player exists, requested nodes are not spawned either; their ids wait in the
    // spawner.
    if (!_player) return;
    if (Clock::Frame() % spawnEvery == 0) _spawner->TrySpawnCachedItems();
    if (Clock::LevelTime() > unlockFrom && Clock::Frame() % unlockEvery == 0) _blockers->TryUnlockZones();
    _presenter->Update(_player->GetObject().Position(), !_farmingBans.Any());
    _presenter->SetCycleStep(cycle); // the first update looks at all nodes at once
}

void FarmService::AddScene(Scene scene) {
    _spawner->AddScene(scene);
    _blockers->AddBlockerZones(scene);
}

void FarmService::SetSceneActive(Scene scene, bool isActive) { _spawner->SetSceneFarmActive(scene, isActive); }

// Passing true takes no ban, so it cannot lift one that another caller still holds.
Undo FarmService::SetFarmable(bool farmable) { return _farmingBans.TakeIf(!farmable); }

// For the bat and for cars

void FarmService::FindTargets(std::vector<Ref<FarmUnitView>>& hitTargets, const FarmSearch& search) const {
    if (!_farmingBans.Any()) _spawner->FindTargets(hitTargets, search);
}

void FarmService::FindTargetsFast(std::vector<Ref<Object>>& hitTargets, const FarmSearch& search) const {
    if (!_farmingBans.Any()) FarmSpawner::FindTargetsFast(hitTargets, search);
}

// The target must be a node that the spawner created, since its config is looked up by view and
// used without a test.
int FarmService::GetLevel(const FarmUnitView& target) const { return _spawner->ConfigOf(target).ItemLevel(); }

int FarmService::GetMinLevel(std::span<const Ref<FarmUnitView>> targets) const {
    int least = 10000;
    for (const Ref<FarmUnitView>& target : targets) least = std::min(least, GetLevel(*target));
    return least;
}

std::optional<ResourceType> FarmService::TryGetRewardResourceType(
    const FarmUnitView& target, std::span<const ResourceType> bonusDamageTypes) const {
    const FarmItemConfig& config = _spawner->ConfigOf(target);
    // Which reward a random node will drop is not known before it breaks.
    if (config.PickRandom) return std::nullopt;
    // The order of bonusDamageTypes decides: if the node gives both of two listed types, the one
    // listed first is returned.
    for (ResourceType type : bonusDamageTypes)
        if (Contains(config.Rewards, type, &Reward::ResourceType)) return type;
    return std::nullopt;
}

// For quests

bool FarmService::IsFarmable(ResourceType resourceType) const {
    return std::ranges::any_of(AllFarmItems(), [&](const auto& item) { return item.Config->IsSourceOf(resourceType); });
}

void FarmService::GetNearTargets(ResourceType resourceType, std::vector<FarmTarget>& targets, int maxLevel) const {
    if (_farmingBans.Any()) return;
    for (const auto& item : AllFarmItems()) {
        // Item levels count from 0, so a maxLevel of 1 admits nodes with RequiredBat 1 and 2 but
        // not 3.
        if (item.Config->ItemLevel() > maxLevel || !item.Config->IsSourceOf(resourceType)) continue;
        // A manual node is never saved as broken, so only its view tells whether it stands. For
        // the others the saved game is enough, which keeps nodes of switched-off level parts in
        // the result.
        if (item.ManualSpawn ? IsFarmedSpawnable(item.Id) : IsFarmed(item.Id)) continue;
        if (_blockers->IsAvailable(item.SpawnPosition)) targets.push_back({item.SpawnPosition, item.Config->PointerHeightOffset});
    }
}

FarmTarget FarmService::GetFarmSpawnPoint(std::string_view id) const {
    const auto* item = FindBy(AllFarmItems(), id, &LevelPreprocessConfig::FarmItemPreprocessConfig::Id);
    if (!item) throw InvalidOperation(Format("There is no resource node {0}", id));
    return {item->SpawnPosition, item->Config->PointerHeightOffset};
}

bool FarmService::IsFarmed(std::string_view id) const { return SavedGame().CollectablesState.IsFarmCollected(id); }

void FarmService::SpawnFarmItems(std::span<const std::string> ids) { _spawner->SpawnFarmItems(ids); }

// Needs the player to exist, because distances are measured from there. The node appears with a
// later spawn pass, not within this call.
void FarmService::RenewSource(ResourceType resourceType, int maxLevel) {
    constexpr float unseen = 25; // m
    if (_farmingBans.Any() || resourceType == ResourceType::Dollar) return; // a safe is the pay for a task
    const std::string* nearest = nullptr;
    float least = INFINITY;
    for (const auto& item : AllFarmItems()) {
        if (!item.ManualSpawn || item.Config->ItemLevel() > maxLevel || !item.Config->IsSourceOf(resourceType)) continue;
        float distance = Distance(item.SpawnPosition, _player->Position());
        // With nodes at 20, 40 and 30 m, the first is too near to appear unseen, the second is
        // taken, and the third replaces it. At equal distance the earlier one stays.
        if (distance <= unseen || distance >= least || !_blockers->IsAvailable(item.SpawnPosition)) continue;
        least = distance;
        nearest = &item.Id;
    }
    // Passes a span of one id. The spawner copies the string, so the pointer is not needed after
    // the call.
    if (nearest) SpawnFarmItems({nearest, 1});
}

FarmUnitView* FarmService::FindNode(std::string_view id) const { return _spawner->FindNode(id); }

bool FarmService::IsFarmedSpawnable(std::string_view id) const {
    const FarmUnitView* view = FindNode(id);
    // A broken node can keep its view for a short time, so a view alone does not prove that the
    // node stands.
    return IsFarmed(id) || !view || Services::Get<FarmUnitService>().IsDead(*view);
}

void FarmService::SetOutlinesNormal(ResourceType type) { _presenter->SetAllNormal(type); }

void FarmService::SetOutlinesYellow(ResourceType type, int toolLevel) { _presenter->SetYellowUpToLevel(type, toolLevel); }

void FarmService::SetIgnoreDistance(bool ignore) { _presenter->SetIgnoreDistance(ignore); }

void FarmService::SetCullEnabled(const std::string& id, bool enabled) { _presenter->SetCullEnabled(id, enabled); }

} // namespace Vantor
