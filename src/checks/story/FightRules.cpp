/*
 * Follows the battle areas through a story and reports steps that could not be played: a layout
 * that was never started, an area already in use, a wait for a segment that was not added.
 * BeginFlow has to come first, since it picks the _flow that the later checks read and starts the
 * segments which no step adds. CheckFight, CheckArrival and CheckOneTime then judge steps by what
 * earlier ones left in _quest, _users, _usedGroups and the two sets of segments, so the order of
 * the calls decides the result.
 */
#include "activities/battle_areas/BattleAreaFlowConfig.h"
#include "activities/street_robbery/RobberyItem.h"
#include "bandits/battle_areas/BattleAreaActivity.h"
#include "checks/story/StoryChecker.h"
#include "economy/loot_chests/LootChestsConfig.h"
#include "quest_steps/travel/TravelConfigs.h"
#include "story/FightConfigs.h"
#include "story/LastingSteps.h"
#include "story/LootConfigs.h"
#include "world/buildings/DoorEntrance.h"

#include <algorithm>

namespace Vantor {

// Passes null through, so the result of NeedLayout can be given directly. A door that is switched
// off counts as well.
static const DoorEntrance* DoorOf(const BattleAreaActivity* activity) {
    return activity ? activity->GetObject().FindDown<DoorEntrance>(Inactive::Include) : nullptr;
}

static const BattleAreaActivity* ActivityOfGroup(const BanditSpawnGroup* group) {
    return group ? group->GetObject().FindUp<BattleAreaActivity>(Inactive::Include) : nullptr;
}

// Null means either that the flow has no such segment or that the segment is no fight. Callers
// take both as having no area to claim; StartSegment reports the unknown id itself.
static const OneTimeBattleAreaConfig* FightOfSegment(const FlowToCityIndex& flow, const std::string& id) {
    const OneTimeSegment* segment = FindBy(flow.OneTimeSegments, id, &OneTimeSegment::Id);
    return segment ? segment->SegmentConfig.As<OneTimeBattleAreaConfig>() : nullptr;
}

// Checks the level's one-time and repeated segments, and starts those that no step adds.
void StoryChecker::BeginFlow(int levelIndex, std::span<const QuestOfLine> story) {
    // Keeps _flow valid for a level without a flow: its lists are empty, so the loops below do
    // nothing and any segment that a step names is reported as unknown.
    static const FlowToCityIndex none;
    _flow = &none;
    for (const BattleAreaFlowConfig* flows : Content::All<BattleAreaFlowConfig>())
        if (const FlowToCityIndex* flow = FindBy(flows->FlowToCityIndices, levelIndex, &FlowToCityIndex::CityIndex)) _flow = flow;

    // Collected before any segment starts. If a step adds S2 and the flow holds S1 and S2, only S1
    // starts here; starting S2 as well would make its own step look like a second addition.
    OrderedSet<std::string> addedLater;
    for (const QuestOfLine& entry : story)
        for (const SegmentConfigs* steps : entry.Quest.StepLists())
            for (const Step& step : *steps)
                if (const auto* add = step.As<AddOneTimeBattleAreaConfig>()) addedLater.Add(add->BattleAreaId);

    for (const OneTimeSegment& segment : _flow->OneTimeSegments) {
        _place = "the one-time segment " + segment.Id;
        if (const auto* loot = segment.SegmentConfig.As<OneTimeLootCollectableConfig>()) NeedLoot(loot->Reward, loot->SuckDistance);
        if (const auto* walls = segment.SegmentConfig.As<OneTimeSprayGraffitiConfig>()) NeedWalls(walls->TargetIds);
        if (const auto* fight = segment.SegmentConfig.As<OneTimeBattleAreaConfig>())
            NeedWholeFight(fight->Id, fight->LayoutIndex, fight->ChestId);
        if (!addedLater.Contains(segment.Id)) StartSegment(segment.Id);
    }
    for (const RepeatedBattleAreaConfig& fight : _flow->RepeatedBattleAreas) {
        _place = "the repeated fight " + fight.Id;
        Need(Contains(_flow->OneTimeSegments, fight.AfterCompletedId, &OneTimeSegment::Id), "needs a one-time segment that unlocks it");
        Need(!fight.LayoutIndex.empty(), "needs a layout");
        for (int layout : fight.LayoutIndex) NeedWholeFight(fight.Id, layout, fight.ChestId);
    }
}

// Every level begins without them, so each quest line has its own steps.
void StoryChecker::CheckFightFeatures(const Step& step) {
    // The flags stay set once a step has set them. They are updated before the test below, so the
    // panel step has to come before the first fight, and a later one does not help.
    _hasWeaponPanel |= step.As<WeaponPanelActivatorConfig>() != nullptr;
    _isDifficultyUnlocked |= step.As<UnlockBanditDifficultyConfig>() != nullptr;
    if (!step.As<StartBattleAreaActivityConfig>() && !step.As<CompleteBattleAreaActivityConfig>() &&
        !step.As<AddOneTimeBattleAreaConfig>() && !step.As<RobberyMissionBattleAreaCompleteConfig>())
        return;
    _hasFight = true;
    Need(_hasWeaponPanel, "needs WeaponPanelActivator before: the player sees no ammunition, and can't change the gun");
}

void StoryChecker::CheckFight(const Step& step) {
    CheckFightFeatures(step);
    if (const auto* start = step.As<StartBattleAreaActivityConfig>()) {
        NeedLayout(start->Id, start->LayoutIndex);
        // Must come before the layout is noted: NeedFree looks in StartedLayouts, and would find
        // this very step as the earlier user.
        NeedFree(start->Id);
        _quest.StartedLayouts[start->Id] = start->LayoutIndex;
    }
    if (const auto* stop = step.As<StopBattleAreaActivityConfig>()) {
        // Index 0 asks only that the area exists and has at least one layout. The camp and blocker
        // steps below use it the same way.
        NeedLayout(stop->Id, 0);
        _quest.StartedLayouts.Remove(stop->Id);
    }
    if (const auto* camp = step.As<RobberyMissionBattleAreaCompleteConfig>()) NeedLayout(camp->BattleAreaID, 0);
    if (const auto* blocker = step.As<BattleAreaActivityBlockerConfig>()) NeedLayout(blocker->Id, 0);
    // Remembered for KillBanditGroupWithWeaponDropConfig, which needs the door open at that
    // moment; closing it again takes the id away.
    if (const auto* door = step.As<SetOpenedDoorEntranceConfig>())
        door->IsOpened ? _quest.OpenedDoors.Add(door->Id) : _quest.OpenedDoors.Remove(door->Id);

    if (const auto* fight = step.As<CompleteBattleAreaActivityConfig>()) {
        // The empty chest id stands for a fight without a chest, which NeedChest accepts.
        NeedWholeFight(fight->Id, fight->LayoutIndex, {});
        NeedFree(fight->Id);
    }
    if (const auto* fight = step.As<CompleteBattleAreaActivityLocalQuestConfig>()) {
        NeedWholeFight(fight->Id, fight->LayoutIndex, fight->ChestId);
        NeedFree(fight->Id);
    }
    // An area that was not started gives -1, which equals no real layout. Having another layout
    // started is not enough: with 1 started, a step for layout 0 is reported.
    if (const auto* kill = step.As<KillBattleAreaActivityBanditsConfig>())
        Need(_quest.StartedLayouts.ValueOr(kill->Id, -1) == kill->LayoutIndex, "needs its layout started before");
    if (const auto* kill = step.As<KillBanditGroupConfig>()) {
        Need(!kill->GroupIds.empty(), "needs a group");
        for (const std::string& id : kill->GroupIds) NeedStartedGroup(id);
        if (!kill->CameraAnchorId.empty()) NeedId("CameraAnchor", kill->CameraAnchorId);
    }
    if (const auto* kill = step.As<KillBanditGroupWithWeaponDropConfig>()) {
        NeedStartedGroup(kill->GroupId);
        std::vector<BanditSpawnGroup*> groups = All<BanditSpawnGroup>();
        // FindBy points at an element of groups, which is itself a pointer, so the vector must
        // stay alive while group is used. An unknown group passes the door rule, as
        // NeedStartedGroup has already looked for it.
        BanditSpawnGroup** group = FindBy(groups, kill->GroupId, &BanditSpawnGroup::Id);
        const DoorEntrance* door = group ? DoorOf(ActivityOfGroup(*group)) : nullptr;
        Need(!door || _quest.OpenedDoors.Contains(door->Id()), "needs its area's door opened before");
    }
    if (const auto* chest = step.As<OpenLootChestConfig>()) {
        Need(_quest.StartedLayouts.Contains(chest->BattleAreaId), "needs its area started before");
        NeedChest(chest->ChestId);
    }
}

// The stick is dead until the bandits have arrived, and they spawn only near the player.
void StoryChecker::CheckArrival(const Step& step) {
    constexpr float spawnRange = 25; // metres
    const auto* arrival = step.As<AppearBanditGroupConfig>();
    if (!arrival) return;
    // Asked before NeedStartedGroup, which enters the group in _usedGroups. The other way round,
    // every arrival would be reported as a repeated use.
    Need(!_usedGroups.Contains(arrival->GroupId), "keeps its group from spawning for an earlier step");
    NeedStartedGroup(arrival->GroupId);
    // Only the step directly before counts, and a quest that opens with an arrival fails for lack
    // of one. A walk that ends 25 m from the hiding place passes, one that ends 30 m away does
    // not.
    const auto* walk = _quest.Previous ? _quest.Previous->As<GoToPointConfig>() : nullptr;
    Need(walk && Distance(walk->Position, arrival->HidingPosition) <= spawnRange, "needs a walk to near its hiding place right before");
    NeedWalkable(arrival->HidingPosition, "hiding place");
}

void StoryChecker::CheckOneTime(const Step& step) {
    if (const auto* add = step.As<AddOneTimeBattleAreaConfig>()) StartSegment(add->BattleAreaId);
    if (const auto* wait = step.As<WaitForBattleAreaCompletionConfig>()) AwaitSegment(wait->Id);
    if (const auto* wait = step.As<WaitForLootCollectableConfig>()) AwaitSegment(wait->OneTimeConfigId);
    if (const auto* wait = step.As<WaitHealthForBattleAreaCompletionConfig>()) {
        AwaitSegment(wait->Id);
        NeedThing(wait->TargetGroupId, &BanditSpawnGroup::Id);
        const OneTimeBattleAreaConfig* fight = FightOfSegment(*_flow, wait->Id);
        // A segment that is unknown or no fight passes here, since it has no chest to wait for.
        Need(!wait->NeedShowBlackScreenInEnd || !fight || fight->ChestId.empty(), "would wait for a chest behind the black screen");
    }
    if (const auto* spray = step.As<SprayGraffitiConfig>()) NeedWalls(spray->TargetIds);
}

void StoryChecker::StartSegment(const std::string& id) {
    Need(Contains(_flow->OneTimeSegments, id, &OneTimeSegment::Id), Format("names {0}, which is no one-time segment", id));
    // Add tests and records at once: it gives false when the id was there already.
    Need(_addedSegments.Add(id), Format("adds {0} a second time", id));
    if (const OneTimeBattleAreaConfig* fight = FightOfSegment(*_flow, id)) {
        // The area must be tested before it is claimed on the next line, or the segment would
        // collide with its own claim.
        NeedFree(fight->Id);
        _users[fight->Id] = "the one-time segment " + id;
    }
    StartRepeatedFights(id, false);
}

// After the wait the segment's activity is free, unless a repeated fight takes it for good.
void StoryChecker::AwaitSegment(const std::string& id) {
    Need(_addedSegments.Contains(id), Format("needs the one-time segment {0} added before", id));
    // A second wait for the same segment stops here. Going on would erase the claim that a
    // repeated fight or a side quest may have made on the area since the first wait.
    if (!_awaitedSegments.Add(id)) return;
    // The segment's claim has to go before the repeated fights start, as NeedFree would otherwise
    // find the area still taken by the segment.
    if (const OneTimeBattleAreaConfig* fight = FightOfSegment(*_flow, id)) _users.Remove(fight->Id);
    StartRepeatedFights(id, true);
}

// The player may finish a segment as soon as it is added. Only in the segment's own activity must its repeated fight come after it.
void StoryChecker::StartRepeatedFights(const std::string& segmentId, bool inOwnActivity) {
    const OneTimeBattleAreaConfig* own = FightOfSegment(*_flow, segmentId);
    for (const RepeatedBattleAreaConfig& fight : _flow->RepeatedBattleAreas) {
        // Suppose segment S fights in area A, and repeated fights in A and B follow it.
        // StartSegment passes false and claims B at once; AwaitSegment passes true and claims A.
        // If S is no fight, own is null and all its repeated fights are claimed when it is added.
        if (fight.AfterCompletedId != segmentId || (own && own->Id == fight.Id) != inOwnActivity) continue;
        NeedFree(fight.Id);
        _users[fight.Id] = "its repeated fight";
    }
}

// Of an activity or a node. A side quest comes again and again, so it keeps what it needs.
void StoryChecker::NeedFree(const std::string& id) {
    // A started layout takes precedence over an entry in _users. An empty user means that nobody
    // holds the id.
    std::string user = _quest.StartedLayouts.Contains(id) ? "an earlier step" : _users.ValueOr(id);
    // A side quest may need the same id in several of its steps, because its own claim does not
    // count against it.
    Need(user.empty() || user == _quest.SideUser, Format("needs {0}, which is in use by {1}", id, user));
    // Only side quests leave a claim here. A step of the main story holds its area through
    // StartedLayouts, until a stop step removes it.
    if (!_quest.SideUser.empty()) _users[id] = _quest.SideUser;
}

// Returns the activity even when the index is out of range, so callers must test the index before
// they ask for its groups. Null means that no such area was found.
const BattleAreaActivity* StoryChecker::NeedLayout(const std::string& id, int layoutIndex) {
    const auto* activity = NeedThing(id, &BattleAreaActivity::GetId);
    Need(!activity || (layoutIndex >= 0 && layoutIndex < activity->LayoutCount()), "names a layout that its area does not have");
    return activity;
}

// Such a fight never fails and restarts, so its door would stay shut in front of a player who has died.
void StoryChecker::NeedWholeFight(const std::string& id, int layoutIndex, const std::string& chestId) {
    // A missing area gives null and so has no door, which avoids a second message about the same
    // mistake.
    Need(!DoorOf(NeedLayout(id, layoutIndex)), "needs an area without a door");
    NeedChest(chestId);
}

void StoryChecker::NeedStartedGroup(const std::string& id) {
    // Noted even if the checks below fail, so that CheckArrival can refuse a group that an earlier
    // step has already called for.
    _usedGroups.Add(id);
    const BanditSpawnGroup* group = NeedThing(id, &BanditSpawnGroup::Id);
    const BattleAreaActivity* activity = ActivityOfGroup(group);
    // Without an area above the group there is no layout to compare with.
    if (!activity) return;
    int layout = _quest.StartedLayouts.ValueOr(activity->GetId(), -1);
    // The range test comes first and shields GetGroups from -1, the value for an area that was not
    // started. The group must also belong to the layout that runs: with layout 1 started, a group
    // found only in layout 0 is reported.
    Need(layout >= 0 && layout < activity->LayoutCount() && std::ranges::count(activity->GetGroups(layout), group),
        Format("needs the layout of {0} started before", id));
}

void StoryChecker::NeedChest(const std::string& id) {
    // An empty id means that there is no chest, and is accepted.
    Need(id.empty() || Contains(Content::Only<LootChestsConfig>().GetAllChestIds(), id), Format("names {0}, which is no chest", id));
}

void StoryChecker::NeedWalls(const std::vector<std::string>& ids) {
    Need(!ids.empty(), "needs a wall");
    for (const std::string& id : ids) NeedThing(id, &RobberySpawnPoint::Id);
}

} // namespace Vantor
