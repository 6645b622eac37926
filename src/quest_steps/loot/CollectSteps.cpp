/*
 * Implements the quest steps in which the player picks something up: a battle area's chest, a
 * dropped backpack or a single reward. The pickup routines share one pattern: spawn the item, mark
 * it, wait until the player is near, then let it fly to the player. Their cleanup is bound to Undo
 * objects, so marks and items vanish also when a step is stopped halfway. The remaining steps only
 * wait for a one-time segment, change rewards or remove the backpack.
 */
#include "quest_steps/loot/CollectSteps.h"

#include "activities/battle_areas/BattleAreaFlowService.h"
#include "activities/battle_areas/LootChestSegmentCore.h"
#include "bandits/battle_areas/BattleAreaActivityDataService.h"
#include "core/persistence/ResourceService.h"
#include "core/utility/StringConstants.h"
#include "economy/collectables/CollectableItem.h"
#include "economy/collectables/CollectablesService.h"
#include "economy/collectables/CollectablesSpawnService.h"
#include "economy/collectables/PlayerCollectablesCollector.h"
#include "hud/switcher/HudVisibilitySwitcher.h"
#include "inventory/InventoryService.h"
#include "inventory/screen/UIInventoryButton.h"
#include "navigation/guidance/GuidanceMark.h"
#include "player/farming/ToolService.h"
#include "player/hub/BackpackObject.h"
#include "ui/root/UISystem.h"
#include "units/character/Player.h"
#include "units/skin/CharacterSkin.h"
#include "world/sound/SoundService.h"

namespace Vantor {

static Player& Collector() { return Services::Get<Player>(); }

// Chest

std::string_view OpenLootChest::GetQuestAnnouncerText() const { return StringConstants::GetTheChest; }

Routine OpenLootChest::Run() {
    BattleAreaActivityHandle activity = Services::Get<BattleAreaActivityDataService>().GetActivityHandle(_config.BattleAreaId);
    _status = QuestStatus::Standby;
    // Without a chest the step ends before the quest text changes, so the player is never told to
    // get one.
    if (_config.ChestId.empty()) co_return;
    _context.SetQuestText(StringConstants::GetTheChest);
    co_await LootChestSegmentCore::Loot(activity, _config.ChestId, _config.Level);
    if (!_config.IsTutorial) co_return;
    Services::Get<HudVisibilitySwitcher>().SetVisible(HudElementType::InventoryButton, true, true);
    UISystem::Get<UIInventoryButton>().SetActive(true);
}

// Backpack

Routine DropAndLootBackpack::Run() {
    constexpr float throwSpeed = 10, spin = 60, reach = 1.75f; // m/s, rad/s, m
    constexpr float flight = 0.7f, shown = 1; // seconds
    constexpr float lift = 0.3f; // m: the points lie on the ground, and the item's origin is its middle
    _status = QuestStatus::Standby;
    Vector3 target = _config.ItemDropTargetPosition;
    // A zero death point means that no bandit has died. The item then appears at the target, as it
    // does when it is not dropped by an enemy.
    Vector3 origin = _config.DropFromEnemy && _deathPoint != Vector3() ? _deathPoint : target;
    Ref<CollectableItem> item = Clone(*_config.DroppedItem, Pose{origin + WorldUp * lift});
    GuidanceMark mark;
    // Has to stand after the item and the mark, since it refers to both and locals are destroyed
    // in reverse order. It also removes the item after a normal pickup, when the backpack has
    // taken its place.
    Undo clear([&] {
        mark.Remove();
        if (item) item->GetObject().Destroy();
    });
    if (_config.DropFromEnemy) {
        // The throw is weaker for a near target. With a suck distance of 3 m, a target 3 m away
        // gives a share of 0.5 and 5 m/s, and from 6 m on the full 10 m/s. A suck distance of 0
        // gives no throw and avoids a division by zero.
        float share = _config.SuckDistance > 0 ? Clamp01(Distance(origin, target) / (2 * _config.SuckDistance)) : 0;
        item->SetStartPhysics(Normalize(target - origin) * (throwSpeed * share), WorldUp * spin);
        // The mark is placed only after the flight, because it takes the item's position at that
        // moment.
        co_await Seconds(flight);
    }

    item->StartFx();
    mark = GuidanceMark(_context.Layer, "Backpack_target", item->Position());
    mark.ShowPointer(_context.Type, item->PointerYOffset());
    mark.StartGuiding(_context.Type);
    // Keeps the item in view for a second even if the player already stands next to it. Afterwards
    // the mark follows the item each frame, as physics may still move it.
    co_await Seconds(shown);
    for (; Distance(Collector().Position(), item->Position()) > reach; co_await NextFrame()) mark.MoveTo(item->Position());

    _status = QuestStatus::Running;
    mark.Remove();
    co_await Services::Get<PlayerCollectablesCollector>().AttractRoutine(*item, 0);
    Services::Get<SoundService>().PlayResourceCollected(item->Position());
    // Attached to the spine bone, so the backpack moves with the body. DestroyBackpack later looks
    // for it below the player.
    Clone(*_config.BackpackItem, &Collector().Skin().SpineBone());
}

void DestroyBackpack::Act() {
    // Does nothing if the player has no active backpack, so the step can also run without an
    // earlier pickup.
    if (auto* backpack = Collector().GetObject().FindDown<BackpackObject>(Inactive::Skip)) backpack->GetObject().Destroy();
}

// Collectables

Routine LootCollectable::Run() {
    auto& collectables = Services::Get<CollectablesService>();
    bool isBat = _config.Reward.RewardType == RewardType::Bat;
    // A bat is handed over as a tool: tools are disabled while it lies there, and AddTool follows
    // once it has been collected.
    if (isBat) Services::Get<ToolService>().Disable();
    // The spread speed of 0 keeps the item at its spawn position, which the wait below measures
    // against instead of the item itself. Taking element 0 relies on the reward yielding at least
    // one item.
    CollectableRewardItem loot =
        collectables.CreateManualFlightReward({.Reward = _config.Reward, .Position = _config.SpawnPosition, .ItemSpreadSpeed = 0}).at(0);
    loot.Item->StartFx();
    GuidanceMark mark(_context.Layer, "LootCollectable_target", loot.Item->Position());
    Undo clear([&] {
        mark.Remove();
        collectables.ClearItem(loot);
    });
    mark.ShowPointer(_context.Type, loot.Item->PointerYOffset());
    mark.StartGuiding(_context.Type);
    while (Distance(Collector().Position(), _config.SpawnPosition) > _config.SuckDistance) co_await NextFrame();

    mark.Remove();
    co_await collectables.ManualFlightCollectRoutine(loot, 0, true);
    Services::Get<SoundService>().PlayWeaponCollected(Collector().Position());
    if (isBat) Services::Get<ToolService>().AddTool();
}

// Adds the reward straight to the resources or the inventory, since a skipped step has no item to
// collect.
void LootCollectable::DebugSkip() {
    const Reward& reward = _config.Reward;
    if (reward.IsResource()) Services::Get<ResourceService>().Add(reward.ResourceType, reward.Amount);
    if (reward.IsWeapon()) Services::Get<InventoryService>().AddWeapon(reward.Weapon);
}

void WaitForLootCollectable::Start() { Services::Get<BattleAreaFlowService>().SetFarNavigationEnabled(_config.OneTimeConfigId, true); }

QuestStatus WaitForLootCollectable::GetStatus() const {
    return Services::Get<BattleAreaFlowService>().IsCompleted(_config.OneTimeConfigId) ? QuestStatus::Completed : QuestStatus::Running;
}

void WaitForLootCollectable::DebugSkip() { BattleAreaFlowService::SaveAsCompleted(_config.OneTimeConfigId); }

void SetCollectableReward::Act() {
    // All the points get the same reward. The result of each attempt is ignored, so an id that
    // fails does not keep the others from being set.
    for (const std::string& id : _config.RewardSpawnPointIds) Services::Get<CollectablesSpawnService>().TrySetReward(id, _config.NewReward);
}

} // namespace Vantor
