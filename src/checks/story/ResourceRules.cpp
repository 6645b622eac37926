/*
 * Keeps account of what the story costs in resources and whether the player can have gathered them
 * by then. Steps that take resources hand their price to Pay, which adds it to a total for the
 * whole story and compares that with the sure yield of the nodes in reach. What is in reach
 * depends on the bat, the player's level and the open districts as earlier steps left them, so
 * steps must come in the order of play. The bat's level is itself raised here, by the loot and
 * upgrade steps.
 */
#include "checks/story/StoryChecker.h"
#include "construction/constructs/ConstructConfigs.h"
#include "construction/constructs/ConstructService.h"
#include "construction/constructs/ConstructSpawnPoint.h"
#include "construction/farming/FarmItemConfig.h"
#include "construction/orders/ProduceHaulingOrderBehaviour.h"
#include "core/geometry/VectorExtensions.h"
#include "core/utility/TransformExtensions.h"
#include "economy/talents/TalentsConfig.h"
#include "platform/data/Enums.h"
#include "platform/physics/Collider.h"
#include "player/progress/PlayerLevelUnlockService.h"
#include "quest_steps/farming/FarmConfigs.h"
#include "quest_steps/workbenches/WorkbenchConfigs.h"
#include "quests/resource_lines/RewardPile.h"
#include "story/LastingSteps.h"
#include "story/LootConfigs.h"
#include "world/buildings/AreaChecker.h"
#include "world/districts/DistrictView.h"

#include <algorithm>

namespace Vantor {

// What breaking the node is sure to give, in the poorest balance set.
static int SureYield(const FarmSpawnPoint& node, ResourceType type) {
    const FarmItemConfig& config = node.Config();
    // A random pick guarantees no single reward. The test for an empty list must also stay ahead
    // of the minimum below, which is undefined for an empty range.
    if (config.PickRandom || config.HealthAndDropConfigs.empty()) return 0;
    int amount = 0;
    for (const Reward& reward : config.Rewards) amount += reward.IsResource() && reward.ResourceType == type ? reward.Amount : 0;
    // Rewards of the same type add up before the smallest drop multiplies them: entries of 2 and 3
    // with drops of 4 and 6 give 5 * 4 = 20.
    return amount * std::ranges::min(config.HealthAndDropConfigs, {}, &FarmItemConfig::HealthAndDropConfig::DropAmount).DropAmount;
}

void StoryChecker::CheckFarming(const Step& step) {
    // Taking the maximum keeps a bat that was already upgraded from falling back to level 1.
    if (const auto* loot = step.As<LootCollectableConfig>(); loot && loot->Reward.RewardType == RewardType::Bat)
        _batLevel = std::max(_batLevel, 1);
    if (const auto* farm = step.As<FarmRespawnableItemsConfig>()) {
        NeedNodes(farm->FarmSpawnPointIds, true);
        for (const std::string& id : farm->FarmSpawnPointIds) NeedFree(id); // or one swing would do two jobs
        for (const FarmSpawnPoint* node : All<FarmSpawnPoint>())
            if (Contains(farm->FarmSpawnPointIds, node->Id()))
                for (const Reward& reward : node->Config().Rewards)
                    if (reward.IsResource()) _quest.Brought[reward.ResourceType] += SureYield(*node, reward.ResourceType);
    }
    if (const auto* farm = step.As<FarmSpecificItemsConfig>()) {
        NeedNodes(farm->FarmSpawnPointIds, false);
        NeedId("FarmSpawnPoint", farm->CentralFarm);
    }
    if (const auto* culling = step.As<SetFarmCullingItemsConfig>()) NeedIds("FarmSpawnPoint", culling->FarmSpawnPointIds);
    if (const auto* gather = step.As<WaitForResourceGatherConfig>()) {
        Need(!gather->Resources.empty(), "needs a resource");
        // The first call tests the price against the nodes in reach, and the second takes it off
        // the total again. With 120 paid and 50 asked for, the total goes to 170 and back to 120.
        // The step that really takes the resources charges them for good.
        Pay(gather->Resources);
        Pay(gather->Resources, -1); // they are only held
    }
    if (const auto* take = step.As<TakeResourceConfig>()) {
        // Previous is empty at a quest's first step, so the wait has to stand in the same quest.
        // The lists must also agree in order, since they are compared pair by pair.
        const auto* gather = _quest.Previous ? _quest.Previous->As<WaitForResourceGatherConfig>() : nullptr;
        auto isSame = [](ResourceAmount a, ResourceAmount b) { return a.Type == b.Type && a.Amount == b.Amount; };
        Need(gather && std::ranges::equal(gather->Resources, take->TakeResourceAmounts, isSame),
            "needs a wait for the same resources right before");
        Pay(take->TakeResourceAmounts);
    }
}

void StoryChecker::CheckWorkbench(const Step& step) {
    auto needSkill = [this](PlayerSkillType skill) {
        Need(Content::Only<TalentsConfig>().FindSkill(skill).has_value(), "needs a talent that unlocks its skill");
    };
    auto checkPile = [this](const auto& config, std::span<const ResourceAmount> price, int times = 1) {
        int least = Content::Only<RewardPileConfig>().MinResourcesToReward;
        // One cost that is large enough will do. With a least amount of 10, a cost of 4 passes for
        // three products (12) and fails for two (8).
        Need(!config.HasRewardPile || std::ranges::any_of(price, [&](const ResourceAmount& cost) { return cost.Amount * times >= least; }),
            "is too cheap for its reward pile ever to appear");
    };
    if (const auto* constructs = step.As<AddRemoveConstructsConfig>()) NeedIds("ConstructSpawnPoint", constructs->ConstructIds);
    if (const auto* npc = step.As<ActivateStaticNpcConfig>(); npc && npc->DisableCharacterLock)
        NeedId("ConstructSpawnPoint", npc->WorkbenchId);
    if (const auto* block = step.As<BlockOnTalentSkillConfig>()) {
        if (!block->WorkbenchId.empty()) NeedId("ConstructSpawnPoint", block->WorkbenchId);
        needSkill(block->SkillType);
    }
    if (const auto* build = step.As<BuildWorkbenchConfig>()) {
        NeedId("ConstructSpawnPoint", build->WorkbenchId);
        if (build->HasSkillBlocker) needSkill(build->PlayerSkillType);
        Pay(_prices.GetWorkbenchBuildCost(build->WorkbenchId));
        checkPile(*build, _prices.GetWorkbenchBuildCost(build->WorkbenchId));
    }
    if (const auto* upgrade = step.As<UpgradeToolConfig>()) {
        // Each entry of ToolUpgradeConfigs leads one level up from level 1, so 4 entries reach
        // level 5. A workbench whose own maximum is 3 still stops at 3.
        int reach = std::min(_prices.GetUpgradeLevelMax(upgrade->WorkbenchId), int(_prices.ToolUpgradeConfigs.size()) + 1);
        Need(upgrade->RequiredLevel <= reach, "needs a workbench that reaches its level");
        // A level that has no entry in ToolUnlocks counts as unlocked from player level 1.
        Need(Content::Only<PlayerLevelUnlockConfig>().ToolUnlocks.ValueOr(upgrade->RequiredLevel, 1) <= _playerLevel,
            "needs a bat that is unlocked at the player's level");
        Need(_batLevel > 0, "needs the bat picked up before");
        // Every level skipped on the way is charged too: from bat 1 to level 3 the prices at 1 and
        // 2 are paid. Without a bat nothing is charged, and the cap at reach keeps the lookup
        // within the upgrade table.
        for (; _batLevel > 0 && _batLevel < std::min(upgrade->RequiredLevel, reach); ++_batLevel)
            Pay(_prices.GetUpgradeResourcesNeeded(_batLevel));
        const auto* produce = _quest.Previous ? _quest.Previous->As<ProduceResourceInWorkbenchConfig>() : nullptr;
        Need(!produce || produce->ForToolLevel == upgrade->RequiredLevel,
            "needs the production before it to name its level, or a restart asks for the product again");
        // Prices are looked up by the level that is left behind, so the last upgrade's price
        // stands at RequiredLevel - 1. Level 1 has no such price.
        if (upgrade->RequiredLevel > 1 && upgrade->RequiredLevel <= reach)
            checkPile(*upgrade, _prices.GetUpgradeResourcesNeeded(upgrade->RequiredLevel - 1));
    }
    if (const auto* produce = step.As<ProduceResourceInWorkbenchConfig>()) {
        const auto* producer = _prices.TryGetProduceWorkbenchConfig(produce->WorkbenchId);
        Need(producer && producer->ProduceResourceType == produce->ResourceType, "needs a workbench that makes its resource");
        if (!produce->ConverterMode) NeedId("ConstructSpawnPoint", produce->ConstructingWorkbenchId);
        if (producer) {
            Pay(producer->ProduceResourcesNeeded, produce->ResourceAmount);
            // Brought holds only what this quest's farming steps yielded up to here, so in a
            // repeated quest they must come before the production. Four products at 3 each need
            // 12.
            for (auto [type, amount] : producer->ProduceResourcesNeeded) // the city's other nodes are broken one day
                Need(!_quest.IsRepeated || _quest.Brought.ValueOr(type, 0) >= amount * produce->ResourceAmount,
                    Format("needs {0} {1} from the quest's own nodes", amount * produce->ResourceAmount, NameOf(type)));
            checkPile(*produce, producer->ProduceResourcesNeeded, produce->ResourceAmount);
        }
    }
    if (const auto* bring = step.As<BringResourceToWorkbenchConfig>()) {
        auto cost = _prices.GetWorkbenchBuildCost(bring->WorkbenchId);
        Need(ConstructService::IsHauling(bring->BringResourceType) && Contains(cost, bring->BringResourceType, &ResourceAmount::Type),
            "needs a carried resource of the construction's cost");
        const auto* site = NeedThing(bring->WorkbenchId, &ConstructSpawnPoint::Id);
        const auto* producer = NeedThing(bring->ProducingWorkbenchId, &ConstructSpawnPoint::Id);
        // A site or producer that was not found is already reported, so the distance is left
        // alone. With a DropDistance of 10 they must stand less than 20 apart.
        Need(!site || !producer ||
                 Distance(site->GetObject().Position(), producer->GetObject().Position()) < 2 * ProduceHaulingOrderBehaviour::DropDistance,
            "needs its producer within carrying range");
    }
}

void StoryChecker::NeedNodes(const std::vector<std::string>& ids, bool areManual) {
    Need(!ids.empty(), "needs a node");
    for (const std::string& id : ids) {
        const auto* node = NeedThing(id, &FarmSpawnPoint::Id);
        // An unknown node is already reported, and there is nothing more to ask of it.
        if (!node) continue;
        Need(node->ManualSpawn() == areManual, Format("needs {0} to be a {1} node", id, areManual ? "manual" : "normal"));
        Need(FindFenceLevel(*node) <= _playerLevel, Format("needs {0}, which is still behind a level fence", id));
        Need(node->Config().RequiredBat <= _batLevel, Format("needs a bat that breaks {0}", id));
    }
}

// The player's level at which the last fence on the shortest way to the node falls.
int StoryChecker::FindFenceLevel(const FarmSpawnPoint& node) {
    constexpr float stride = 0.5f; // metres
    // The way and the fences don't change as the story goes on, so the level found once for a node
    // holds for later steps and spares another search.
    if (const int* known = _fenceLevels.Find(&node)) return *known;
    std::vector<Vector3> way = _level.FindWayFromStart(node.GetObject().Position());
    // Walks along each leg in steps of half a metre, half a metre above the way, and calls the
    // fence crossed when a sample comes within 0.25 m of its box. A leg of no length takes no
    // sample, so a zero vector is never normalized. A collider without a box counts as not
    // crossed.
    auto isCrossed = [&](const Collider* fence) {
        for (size_t i = 1; i < way.size() && fence->LocalBox(); ++i)
            for (float along = 0; along < Distance(way[i - 1], way[i]); along += stride)
                if (DistanceToBox(*fence, way[i - 1] + Normalize(way[i] - way[i - 1]) * along + WorldUp * 0.5f) < stride / 2) return true;
        return false;
    };
    int level = 1;
    // The highest of the crossed fences decides: with fences that fall at 3 and 5 the node opens
    // at 5. One crossed collider is enough for a fence, and a fence without an entry counts as
    // level 1.
    for (const PlayerLevelUnlockObject* fence : All<PlayerLevelUnlockObject>())
        if (std::ranges::any_of(AllBelow<Collider>(*fence), isCrossed))
            level = std::max(level, Content::Only<PlayerLevelUnlockConfig>().SceneObjectToUnlocks.ValueOr(fence->Id(), 1));
    return _fenceLevels[&node] = level;
}

// Broken nodes never come back, so those in reach must pay for everything so far. Resources that no node is sure to give come from
// elsewhere, and are not counted.
void StoryChecker::Pay(std::span<const ResourceAmount> price, int times) {
    // Gathered anew at each call, because steps open and lock districts between payments.
    std::vector<Rect> grounds;
    for (const DistrictView* district : All<DistrictView>())
        if (_openDistricts.Contains(district->DistrictId()))
            for (const AreaChecker* area : district->Areas()) grounds.push_back(ToXZ(area->GetBounds()));
    auto isInReach = [&](const FarmSpawnPoint& node) {
        return node.Config().RequiredBat <= _batLevel && FindFenceLevel(node) <= _playerLevel &&
               std::ranges::any_of(grounds, [&](const Rect& ground) { return ground.Contains(ToXZ(node.GetObject().Position())); });
    };
    for (auto [type, amount] : price) {
        // The total runs over the whole story, not just this price. With 40 paid before, a price
        // of 15 taken twice makes 70, which fails if the nodes in reach give 60, even if the level
        // holds 100.
        int paid = _paid[type] += amount * times, inLevel = 0, inReach = 0;
        for (const FarmSpawnPoint* node : All<FarmSpawnPoint>()) {
            // Manual nodes count as nothing here; CheckFarming enters their yield in Brought for
            // the quest that uses them.
            int yield = node->ManualSpawn() ? 0 : SureYield(*node, type);
            inLevel += yield;
            if (isInReach(*node)) inReach += yield;
        }
        // A negative times only gives back what was charged, so it has nothing to prove.
        Need(times < 0 || inLevel == 0 || paid <= inReach,
            Format("brings the story's need to {0} {1}, but the nodes in reach give {2}", paid, NameOf(type), inReach));
    }
}

} // namespace Vantor
