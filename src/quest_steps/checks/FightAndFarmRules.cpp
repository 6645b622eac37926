/*
 * Checks the quest steps of one level against the objects in its built scene and reports each
 * broken rule as a problem. Check finds the city and its one-time segments first, then takes the
 * quests in the order of their line and hands each step to four groups of rules. The Need methods
 * do the lookups and the reporting, and a failed rule does not stop the run. Between steps the
 * class remembers which layouts are running, for one quest, and which segments have been waited
 * for, for the whole run.
 */
#include "quest_steps/checks/FightAndFarmRules.h"

#include "activities/street_robbery/RobberyItem.h"
#include "app/scenes/AppScenes.h"
#include "bandits/battle_areas/BattleAreaActivity.h"
#include "bandits/battle_areas/flow/BattleAreaFlowConfig.h"
#include "construction/constructs/ConstructConfigs.h"
#include "construction/constructs/ConstructService.h"
#include "construction/constructs/ConstructSpawnPoint.h"
#include "construction/farming/FarmItemConfig.h"
#include "core/persistence/QuestStates.h"
#include "platform/base/Text.h"
#include "quest_steps/LastingSteps.h"
#include "quest_steps/farming/FarmConfigs.h"
#include "quest_steps/fights/FightConfigs.h"
#include "quest_steps/loot/LootConfigs.h"
#include "quest_steps/travel/TravelConfigs.h"
#include "quest_steps/workbenches/WorkbenchConfigs.h"
#include "quests/line/QuestConfig.h"

#include <algorithm>
#include <filesystem>

namespace Vantor {

namespace {

// Made for a single run: _awaited is not cleared, so a second Check on the same object would start
// with the waits of the first. The scenes and the problem list are borrowed and must outlive it.
class FightAndFarmRules {
public:
    using Step = OneOf<ISegmentConfig>;

    FightAndFarmRules(std::span<const BuiltScene* const> parts, Problems& problems) : _parts(parts), _problems(problems) {}

    // The parts must not be empty, because the first one gives the level its name and is the place
    // of every problem.
    void Check() {
        // The level is looked up by file name without folder and extension, so a path like "a/b.c"
        // is looked up as "b".
        int city = AppScenes::FindLevelIndex(std::filesystem::path(_parts.front()->File).stem().string());
        // Without a flow for this city _segments stays empty, and then each segment that a step
        // names is reported. If several configs have a flow for the city, the last one counts.
        for (const BattleAreaFlowConfig* flows : Content::All<BattleAreaFlowConfig>())
            if (const FlowToCityIndex* flow = FindBy(flows->FlowToCityIndices, city, &FlowToCityIndex::CityIndex))
                _segments = flow->OneTimeSegments;
        for (const OneTimeSegment& segment : _segments) {
            // _place must be set before any rule runs, as Need begins its message with it.
            _place = "the one-time segment " + segment.Id;
            if (const auto* walls = segment.SegmentConfig.As<OneTimeSprayGraffitiConfig>()) NeedWalls(walls->TargetIds);
        }
        for (const QuestLineConfig* line : Content::All<QuestLineConfig>())
            for (const QuestOfLine& entry : ListQuests(line->GetCityChapters(city), {})) CheckQuest(entry.Quest);
    }

private:
    void CheckQuest(const QuestConfig& quest) {
        _started.clear(); // a quest that is taken up again begins without running fights
        // Carried across the three lists, so the last of PreSegments is the previous step of the
        // first of Segments. It starts as null for each quest, so a quest's first step has none.
        const Step* previous = nullptr;
        for (const SegmentConfigs* list : {&quest.PreSegments, &quest.Segments, &quest.PostSegments})
            for (const Step& step : *list) {
                _place = Format("{0} of the quest \"{1}\"", step.Kind().KindName(), quest.VisualName);
                CheckFight(step, previous);
                CheckOneTime(step);
                CheckFarming(step, previous);
                CheckWorkbench(step);
                // Set only after the rules have run, since they need the step before this one.
                previous = &step;
            }
    }

    void CheckFight(const Step& step, const Step* previous) {
        if (const auto* start = step.As<StartBattleAreaActivityConfig>()) {
            NeedLayout(start->Id, start->LayoutIndex);
            // Recorded even if the layout does not exist, so a later kill step with the same index
            // adds no second problem. Starting the same activity again replaces its layout.
            _started[start->Id] = start->LayoutIndex;
        }
        if (const auto* stop = step.As<StopBattleAreaActivityConfig>()) {
            // The step names no layout, so asking for layout 0 comes down to this: the area exists
            // and has at least one layout.
            NeedLayout(stop->Id, 0);
            _started.Remove(stop->Id);
        }
        if (const auto* blocker = step.As<BattleAreaActivityBlockerConfig>()) NeedLayout(blocker->Id, 0);
        // This fight is not entered in _started, so it does not serve as the start that the kill
        // and chest rules ask for.
        if (const auto* fight = step.As<CompleteBattleAreaActivityConfig>()) NeedLayout(fight->Id, fight->LayoutIndex);
        // -1 stands for an area that is not running. If layout 1 was started and the step wants
        // layout 0, that is a problem too.
        if (const auto* kill = step.As<KillBattleAreaActivityBanditsConfig>())
            Need(_started.ValueOr(kill->Id, -1) == kill->LayoutIndex, "needs its layout started before");
        if (const auto* chest = step.As<OpenLootChestConfig>())
            Need(_started.Contains(chest->BattleAreaId), "needs its area started before");
        if (const auto* kill = step.As<KillBanditGroupConfig>()) {
            Need(!kill->GroupIds.empty(), "needs a group");
            for (const std::string& id : kill->GroupIds) NeedStartedGroup(id);
        }
        if (const auto* kill = step.As<KillBanditGroupWithWeaponDropConfig>()) NeedStartedGroup(kill->GroupId);
        if (const auto* arrival = step.As<AppearBanditGroupConfig>()) {
            constexpr float spawnRange = 25; // metres
            NeedStartedGroup(arrival->GroupId);
            // Only the step directly before counts: a walk with another step in between fails, and
            // so does an arrival that opens the quest. A distance of exactly 25 m passes.
            const auto* walk = previous ? previous->As<GoToPointConfig>() : nullptr;
            Need(walk && Distance(walk->Position, arrival->HidingPosition) <= spawnRange,
                "needs a walk to near its hiding place right before");
        }
    }

    void CheckOneTime(const Step& step) {
        if (const auto* add = step.As<AddOneTimeBattleAreaConfig>()) {
            NeedSegment(add->BattleAreaId);
            // Since _awaited lives on from quest to quest, adding a segment is also a problem when
            // an earlier quest has waited for it.
            Need(!_awaited.Contains(add->BattleAreaId), "comes after a step that waits for its segment");
        }
        if (const auto* wait = step.As<WaitForBattleAreaCompletionConfig>()) Await(wait->Id);
        if (const auto* wait = step.As<WaitForLootCollectableConfig>()) Await(wait->OneTimeConfigId);
        if (const auto* wait = step.As<WaitHealthForBattleAreaCompletionConfig>()) {
            Await(wait->Id);
            NeedThing(wait->TargetGroupId, &BanditSpawnGroup::Id);
        }
        if (const auto* spray = step.As<SprayGraffitiConfig>()) NeedWalls(spray->TargetIds);
    }

    void CheckFarming(const Step& step, const Step* previous) {
        if (const auto* farm = step.As<FarmRespawnableItemsConfig>()) NeedNodes(farm->FarmSpawnPointIds, true);
        if (const auto* farm = step.As<FarmSpecificItemsConfig>()) {
            NeedNodes(farm->FarmSpawnPointIds, false);
            NeedThing(farm->CentralFarm, &FarmSpawnPoint::Id);
        }
        if (const auto* gather = step.As<WaitForResourceGatherConfig>()) Need(!gather->Resources.empty(), "needs a resource");
        if (const auto* take = step.As<TakeResourceConfig>()) {
            const auto* gather = previous ? previous->As<WaitForResourceGatherConfig>() : nullptr;
            // The lists are compared entry by entry, so the order matters: a wait for 5 of A and 3
            // of B does not match a payment of 3 of B and 5 of A.
            auto isSame = [](ResourceAmount a, ResourceAmount b) { return a.Type == b.Type && a.Amount == b.Amount; };
            Need(gather && std::ranges::equal(gather->Resources, take->TakeResourceAmounts, isSame),
                "needs a wait for the same resources right before");
        }
    }

    void CheckWorkbench(const Step& step) {
        if (const auto* build = step.As<BuildWorkbenchConfig>()) NeedThing(build->WorkbenchId, &ConstructSpawnPoint::Id);
        // The highest level itself is allowed: with a maximum of 3, a required level of 3 passes
        // and 4 is a problem.
        if (const auto* upgrade = step.As<UpgradeToolConfig>())
            Need(upgrade->RequiredLevel <= GetConstructConfigs(0).GetUpgradeLevelMax(upgrade->WorkbenchId),
                "needs a workbench that reaches its level");
        if (const auto* produce = step.As<ProduceResourceInWorkbenchConfig>()) {
            const auto* producer = GetConstructConfigs(0).TryGetProduceWorkbenchConfig(produce->WorkbenchId);
            Need(producer && producer->ProduceResourceType == produce->ResourceType, "needs a workbench that makes its resource");
        }
        if (const auto* bring = step.As<BringResourceToWorkbenchConfig>()) {
            auto cost = GetConstructConfigs(0).GetWorkbenchBuildCost(bring->WorkbenchId);
            // Only the type has to occur in the cost; the amounts are not compared.
            Need(ConstructService::IsHauling(bring->BringResourceType) && Contains(cost, bring->BringResourceType, &ResourceAmount::Type),
                "needs a carried resource of the construction's cost");
        }
    }

    void Need(bool holds, std::string_view text) {
        if (!holds) _problems.AddAt(_parts.front()->File, 1, Format("{0} {1}", _place, text));
    }

    // Searches all parts, with inactive objects included, so a thing that is switched off in the
    // scene still counts as present. The result is null after a problem has been reported.
    // Otherwise it points to the scene's object and not into the local list, which is gone on
    // return.
    template <class T> const T* NeedThing(const std::string& id, const std::string& (T::*getId)() const) {
        std::vector<T*> things;
        for (const BuiltScene* part : _parts)
            for (const Object* root : part->Roots) root->FindAllDown(things, Inactive::Include);
        T** found = FindBy(things, id, getId);
        Need(found, Format("names {0}, which this level does not have", id));
        return found ? *found : nullptr;
    }

    // A missing area gives one problem and no second one about its layout. With two layouts, 0 and
    // 1 pass, while 2 and -1 do not.
    void NeedLayout(const std::string& id, int layoutIndex) {
        if (const auto* activity = NeedThing(id, &BattleAreaActivity::GetId))
            Need(layoutIndex >= 0 && layoutIndex < activity->LayoutCount(), "names a layout that its area does not have");
    }

    void NeedStartedGroup(const std::string& id) {
        const BanditSpawnGroup* group = NeedThing(id, &BanditSpawnGroup::Id);
        const auto* activity = group ? group->GetObject().FindUp<BattleAreaActivity>(Inactive::Include) : nullptr;
        // A group that was not found has already been reported by NeedThing.
        if (!activity) return;
        int layout = _started.ValueOr(activity->GetId(), -1);
        // The range is tested first because GetGroups must not be asked for layout -1, which is
        // what an area that is not running gives. The group itself must then be in the running
        // layout, so starting another layout of the same area is not enough.
        Need(layout >= 0 && layout < activity->LayoutCount() && std::ranges::count(activity->GetGroups(layout), group),
            Format("needs the layout of {0} started before", id));
    }

    void NeedSegment(const std::string& id) {
        Need(Contains(_segments, id, &OneTimeSegment::Id), Format("names {0}, which is no one-time segment", id));
    }

    void Await(const std::string& id) {
        NeedSegment(id);
        _awaited.Add(id);
    }

    void NeedWalls(const std::vector<std::string>& ids) {
        Need(!ids.empty(), "needs a wall");
        for (const std::string& id : ids) NeedThing(id, &RobberySpawnPoint::Id);
    }

    void NeedNodes(const std::vector<std::string>& ids, bool areManual) {
        Need(!ids.empty(), "needs a node");
        // The kind is checked only for nodes that exist, so one wrong id gives one problem.
        for (const std::string& id : ids)
            if (const auto* node = NeedThing(id, &FarmSpawnPoint::Id))
                Need(node->ManualSpawn() == areManual, Format("needs {0} to be a {1} node", id, areManual ? "manual" : "normal"));
    }

    std::span<const BuiltScene* const> _parts;
    Problems& _problems;
    // A view into the flow config, not a copy.
    std::span<const OneTimeSegment> _segments;
    std::string _place; // of the step that is being checked
    OrderedMap<std::string, int> _started; // the running layout of each activity
    OrderedSet<std::string> _awaited;
};

} // namespace

void CheckFightAndFarmSteps(std::span<const BuiltScene* const> parts, Problems& problems) { FightAndFarmRules(parts, problems).Check(); }

} // namespace Vantor
