/*
 * Feeds quests and settings with deliberate slips to the story and level checks, and expects the
 * matching problem text for each slip. The first test builds one chapter from a table of segment
 * texts, puts it with a very short loop into the loaded quest line and runs CheckLevels once over
 * the scenes. The second needs no scenes: it collects what Content::Read and Check report about
 * single records. Both write through const_cast into loaded content, so each change has to be made
 * before the check that should see it. Problems are matched by substring, which ties these tests
 * to the wording of the rules.
 */
#include "activities/daily_quests/DailyQuestsConfig.h"
#include "checks/level/LevelRules.h"
#include "platform/base/Text.h"
#include "story/QuestConfig.h"

#include "support/Stage.h"

namespace Vantor {
namespace {

using StoryRules = Stage;

// Each row becomes one quest of a story in the real city. They are checked in this order, so a row may rely on those above it.
TEST_F(StoryRules, FindStepsThatWouldHangAQuest) {
    // Used twice in one row, so that the second text comes up while the first is still showing.
    const std::string speaks = "QuestNpcShowText {PointId: npc_bo, IsShowing: true}";
    // Ends in a comma and a space, so a row can append its next segment directly.
    const std::string rematch = "StartBattleAreaActivity {Id: ba_yard, LayoutIndex: 1}, ";
    // First the segments of one quest, then a piece of the problem expected for it. A row looks
    // for that one problem and ignores others in the same quest, so the same segments may stand in
    // several rows: EnableDailyQuestsWithTutor daily_first is expected to break two rules. As rows
    // share one story, moving a row can change what has been started, unlocked or spent before it,
    // and with it the problems of the rows below.
    const std::pair<std::string, std::string> slips[] = {
        {"NewLevel", "must switch saving on"},
        {"EnableGameStateAutoSave, EnableGameStateAutoSave", "saving on a second time"},
        {"ActivateStaticNpc car_start", "no QuestNpcSpawnPoint"},
        {"BuildHomeRoom {HomeId: home_1, RoomId: attic}", "names attic"},
        {"AddRemoveConstructs {ConstructIds: [bench_9]}", "no ConstructSpawnPoint"},
        {"SetPlayerWeapon {WeaponToGive: [{WeaponID: sling}]}", "no weapon"},
        {"SetPlayerWeapon {WeaponToGive: [{}]}", "one entry for each slot"},
        {"LootCollectable {Reward: {RewardType: Weapon, Weapon: {WeaponID: sling}}}", "no weapon"},
        {"LootCollectable {Reward: {RewardType: Weapon}}", "names Common , which is no weapon"},
        {"LootCollectable {Reward: {ResourceType: Screw, Amount: 1}}", "a SuckDistance above 0"},
        {"UpgradeAnyWeapon {Tier: 1}", "more than upgrades give"},
        {"IncreaseRank 99", "a rank that all districts together don't give"},
        {"GoToPointByCar {Id: car_start, Position: [-60, 0, 27]}", "its target where no way leads"},
        {"RobberyMissionBattleAreaComplete ba_gone", "names ba_gone"},
        {"SetPlayerCloth {ClothToGive: [{ClothId: toga}]}", "no cloth"},
        {"SprayGraffiti {TargetIds: [wall_gone]}", "names wall_gone"},
        {"PhoneCall", "needs a text"},
        {"PhoneCall {PhoneTexts: [ONE, TWO]}", "plays only its first text"},
        {"UnlockBuilding house_bo, UnlockBuilding house_bo", "unlocks house_bo a second time"},
        {"UnlockDistrict {BusinessIdValues: [bakery, bakery]}", "unlocks bakery a second time"},
        {speaks + ", " + speaks, "earlier text hidden first"},
        {"SetEnabledTransportSpawn car_start, GoToPointByCar car_start", "its car requested before"},
        {"CarTutorial car_start", "requested in the same quest"},
        {"ChangeClothes {Ids: [coat_sea]}", "a cloth that is unlocked"},
        {"UnlockDailyQuests {UnlockedDailyIds: [daily_9]}", "no daily quest"},
        {"EnableDailyQuestsWithTutor daily_paint", "ends with the talents' tutorial"},
        {"EnableDailyQuestsWithTutor daily_first", "pays for the first talent"},
        {"EnableDailyQuestsWithTutor daily_first", "waits for daily_first, which is not unlocked"},

        {"KillBanditGroup {GroupIds: [yard_a]}", "layout of yard_a started before"},
        {"StartBattleAreaActivity ba_yard", "never stops it"},
        {"StartBattleAreaActivity ba_yard", "needs WeaponPanelActivator before"},
        {"StartBattleAreaActivity ba_yard, StopBattleAreaActivity ba_yard, OpenLootChest ba_yard", "its area started before"},
        {"OpenLootChest {BattleAreaId: ba_yard, ChestId: crate}", "no chest"},
        {"CompleteBattleAreaActivity ba_yard", "an area without a door"},
        {rematch + "KillBanditGroupWithWeaponDrop yard_b", "door opened before"},
        {rematch + "AppearBanditGroup yard_b", "from spawning for an earlier step"},
        {"AppearBanditGroup yard_c", "near its hiding place"},
        {"AppearBanditGroup {GroupId: yard_c, HidingPosition: [-54, 0, 57]}", "its hiding place where no way leads"},
        {"WaitForLootCollectable paint_quay, AddOneTimeBattleArea paint_quay", "paint_quay added before"},
        {"StartBattleAreaActivity ba_court", "in use by the one-time segment ba_court"},
        {"WaitForBattleAreaCompletion ba_alley, CompleteBattleAreaActivity ba_alley", "in use by its repeated fight"},
        {"WaitHealthForBattleAreaCompletion {Id: ba_alley, NeedShowBlackScreenInEnd: true}", "a chest behind the black screen"},
        {"DriveTaxi {TransportId: car_taxi}", "Health and MinCarSpeed above 0"},
        {"KillBanditsAndRescueSimple {ActivityId: ba_plaza}", "a captive who can walk"},
        {"KillBanditsAndRescueSimple {ActivityId: ba_plaza}", "a FreeDistance above 0"},
        {"KillBanditsAndRescueShort {Id: ba_plaza, NpcSpawnPointId: npc_captive, CarSpawnPointId: car_taxi}",
            "farther away than the member"},
        {"KillBanditsAndRescueShort {Id: ba_plaza, NpcSpawnPointId: npc_captive, CarSpawnPointId: car_taxi}", "whose member can run"},
        {"PlayTimelineCinematic {ShowBlackScreenBeforePlay: true}", "leaves the screen black"},

        {"TransportDelivery {TransportPointID: car_gone}", "names car_gone"},
        {"TransportDeliveryWithCombat {AreaId: ba_depot, TransportId: car_van}", "a distance at which the bandits get out"},
        {"CargoDelivery car_bakery", "a car whose trunk holds its cargo"},
        {"CargoDelivery {StartPointId: car_cargo, MaxDistanceToCar: 5}", "its pile near the car"},
        {"UnlockDistrict {BusinessIdValues: [biz_gone]}", "no business"},

        {"FarmRespawnableItems {FarmSpawnPointIds: [wood_01]}", "wood_01 to be a manual node"},
        {"FarmRespawnableItems {FarmSpawnPointIds: [box_m1]}", "a bat that breaks box_m1"},
        {"UnlockDistrict {BusinessIdValues: [biz_bakery]}, FarmRespawnableItems {FarmSpawnPointIds: [bread_m1]}",
            "bread_m1, which is in use by"},
        {"LootCollectable {Reward: {RewardType: Bat}}, BuildWorkbench room_bed", "10 Plank, but the nodes in reach give 0"},
        {"UnlockDistrict {NewDistrictStates: [{DistrictId: oldtown, DistrictLockState: Available}]}, BuildWorkbench bench_smelter",
            "6 Metal, but the nodes in reach give 0"},
        {"TakeResource {TakeResourceAmounts: [{Type: Dollar, Amount: 1}]}", "a wait for the same resources"},
        {"UpgradeTool {WorkbenchId: bench_tool, RequiredLevel: 9}", "reaches its level"},
        {"UpgradeTool {WorkbenchId: bench_tool, RequiredLevel: 3}", "a bat that is unlocked"},
        {"ProduceResourceInWorkbench {WorkbenchId: bench_smelter, ResourceType: MetalTier2, ResourceAmount: 1, HasRewardPile: true}",
            "too cheap for its reward pile"},
        {"ProduceResourceInWorkbench {WorkbenchId: bench_smelter, ResourceType: MetalTier2, ResourceAmount: 1}, UpgradeTool {WorkbenchId: "
         "bench_tool, RequiredLevel: 3}",
            "to name its level"},
        {"BringResourceToWorkbench {WorkbenchId: charge_gate, BringResourceType: Plank}", "a carried resource"},
        {"BringResourceToWorkbench {WorkbenchId: charge_gate, ProducingWorkbenchId: room_bed}", "within carrying range"},
    };
    // The text holds two records, the loop and the chapter. Each row becomes a quest named row0,
    // row1 and so on, and this name is what later ties a problem to its row. The comma after the
    // last quest stays in the text, so the reader has to accept it.
    std::string text = "QuestLineLoop {Id: short, RandomQuestsPool: [{Segments: [EnableBanner]}]}\nChapter {Id: slips, Quests: [";
    for (size_t i = 0; i < std::size(slips); ++i) text += "{VisualName: row" + std::to_string(i) + ", Segments: [" + slips[i].first + "]},";
    // Whatever the reader reports stops the test here, because a chapter that was not read
    // properly would make the expectations below meaningless. The slips in the table must
    // therefore be ones that reading alone does not report.
    ASSERT_THAT(Content::Read("slips.txt", text + "]}").Texts(), testing::IsEmpty());
    // Only the first city of the quest line is changed. Its own chapters are replaced rather than
    // extended, so the first row starts with nothing done by earlier quests.
    auto& city = const_cast<QuestLineConfig&>(Content::Only<QuestLineConfig>()).ChaptersByCityIndex[0];
    city.Chapters = {&Content::Get<ChapterConfig>("slips")};
    city.LoopConfig = &Content::Get<QuestLineLoopConfig>("short");
    // Must be set before the scenes are checked, for the row which expects that a daily quest pays
    // for the first talent.
    const_cast<DailyQuestConfig*>(Content::Only<DailyQuestsConfig>().TryGetConfig("daily_first").Config)->RewardAmount = 1;

    // One run covers the whole chapter, so the problems of all rows arrive in one list and have to
    // be told apart by the place they name.
    Problems problems = Content::CheckScenes(CheckLevels);
    // Place and problem must stand in the same line. Otherwise the right text reported for another
    // quest would let a row pass.
    auto isReported = [&](const std::string& place, const std::string& problem) {
        return std::ranges::any_of(
            problems.Texts(), [&](const std::string& line) { return line.contains(place) && line.contains(problem); });
    };
    // The quotation marks belong to the searched place: without them, row1 would also be found in
    // row10 to row19.
    for (size_t i = 0; i < std::size(slips); ++i)
        EXPECT_TRUE(isReported(Format("\"row{0}\"", i), slips[i].second)) << slips[i].first << ": " << slips[i].second;
    // The last three expectations belong to no row. They concern the quest line as a whole and the
    // loop that was put into it.
    EXPECT_TRUE(isReported("the quest line of this level", "needs UnlockBanditDifficulty"));
    // The pool of this loop holds a single quest.
    EXPECT_TRUE(isReported("the loop short", "three quests or more"));
    EXPECT_TRUE(isReported("EnableBanner", "would be forgotten"));
}

// Gathers three slips in one list, so a single loop at the end can look for all of them. Each can
// be seen from its record alone, without a built city.
TEST_F(StoryRules, FindSlipsWithinOneRecord) {
    Problems problems;
    // Both clothes name Body as their part. Unlike the rows above, this slip is expected among the
    // problems of the reading itself.
    problems.Include(Content::Read(
        "twice.txt", "Chapter {Id: twice, Quests: [{Segments: [SetPlayerCloth {ClothToGive: [{BodyPart: Body}, {BodyPart: Body}]}]}]}"));
    auto& dailies = const_cast<DailyQuestsConfig&>(Content::Only<DailyQuestsConfig>());
    // One amount fewer than before leaves a stash reward of the first slot without its amount.
    dailies.DailyConfigsBySlots[0].QuestsAmounts.pop_back();
    // Changes the second slot, so that this slip stays apart from the one in the first. With every
    // quest a one-timer, none is left that could come again.
    for (DailyQuestConfig& daily : dailies.DailyConfigsBySlots[1].Configs) daily.IsOneTimer = true;
    Check(dailies, problems);
    for (const char* text : {"two clothes for one body part", "one amount for each stash reward", "a quest that repeats"})
        EXPECT_THAT(std::vector(problems.Texts().begin(), problems.Texts().end()), testing::Contains(testing::HasSubstr(text)));
}

} // namespace
} // namespace Vantor
