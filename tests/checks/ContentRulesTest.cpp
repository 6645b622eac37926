/*
 * Checks that mistakes in the game's own content are reported in the expected words. Each test
 * lists slips; ExpectReported writes them all into one copy of the content folder, loads it,
 * checks its scenes if loading found nothing, and looks for each expected problem among the
 * reports. Because the slips of a test share one copy, they build on each other: a later one sees
 * the files as the earlier ones left them, and one edit can answer for several expected problems.
 */
#include "checks/level/LevelRules.h"

#include "support/Stage.h"

#include <regex>

namespace Vantor {
namespace {

// One edit of the game's own content: the first match of a pattern in a file is replaced.
struct ContentSlip {
    // Pattern is a regular expression, so the braces and brackets of the content format are
    // escaped in it. Replacement goes in as plain text, so $1 has no special meaning there. With
    // an empty Pattern, Replacement is appended to the file instead. Problem need only be a part
    // of the reported text.
    std::string File, Pattern, Replacement, Problem;
};

class ContentRules : public Stage {
protected:
    // Makes all slips in one copy of the content, which is then checked once.
    void ExpectReported(std::span<const ContentSlip> slips) {
        // Lies below Saves, which SetUp creates first, because a recursive copy makes the target
        // folder but not its missing parents.
        std::filesystem::path copy = Saves / "content";
        // The source path is relative, so the test has to run in the folder that holds content.
        std::filesystem::copy("content", copy, std::filesystem::copy_options::recursive);
        for (const ContentSlip& slip : slips) {
            // Read anew for every slip: config/bandits.txt, for instance, is changed three times
            // in one test, and the last pattern is searched in the result of the first two.
            std::string text = Files::Read(copy / slip.File);
            std::smatch match;
            // Tested first, because an empty expression would match at position 0 and put the text
            // at the front of the file. The newline keeps appended slips on lines of their own. A
            // pattern that matches nothing counts as a failure, but the other slips are still made
            // and checked.
            if (slip.Pattern.empty())
                text += slip.Replacement + "\n";
            else if (std::regex_search(text, match, std::regex(slip.Pattern)))
                text.replace(match.position(), match.length(), slip.Replacement);
            else
                ADD_FAILURE() << slip.File << " has no " << slip.Pattern;
            // The stream is a temporary that closes at the end of this statement, so the next Read
            // or the load below finds the whole text on disk.
            std::ofstream(copy / slip.File) << text;
        }
        Problems problems = Content::Load(copy);
        // A single slip that Load reports keeps the scenes from being checked and would hide all
        // those that only CheckLevels can find, so the two sorts cannot share a table.
        if (problems.Texts().empty()) problems = Content::CheckScenes(CheckLevels);
        for (const ContentSlip& slip : slips) {
            // Only a report for each slip is asked for; further problems, such as side effects of
            // a slip, do not fail the test.
            auto isIt = [&](const std::string& text) { return text.contains(slip.Problem); };
            EXPECT_TRUE(std::ranges::any_of(problems.Texts(), isIt)) << slip.Replacement << " is not reported as: " << slip.Problem;
        }
        // Prints every problem that was found, which shows how a message is worded when the
        // expected one is missing.
        if (HasFailure())
            for (const std::string& text : problems.Texts()) std::puts(text.c_str());
    }

    // Reads no content itself. ExpectReported does that, and needs the kinds, the layers and the
    // Saves folder in place.
    void SetUp() override {
        AddAllKinds();
        SetUpLayers();
        std::filesystem::create_directories(Saves);
    }
};

// An empty text adds just a newline. Such an entry expects one more problem from a slip above it,
// as when one CarMovement is wrong in two ways.
ContentSlip Added(std::string text, std::string problem) { return {"config/world.txt", "", std::move(text), std::move(problem)}; }

// The text becomes part of a scene, so its coordinates are places in the city and have to suit
// what already stands there.
ContentSlip Placed(std::string text, std::string problem) { // in the old town
    return {"scenes/LevelScenes/City_01_01.txt", "", std::move(text), std::move(problem)};
}

TEST_F(ContentRules, FindUnknownNamesAndWrongFormats) {
    // Places in braces go wrong both ways: "LV {0}" becomes "LV {0}/{1}" and has one too many,
    // "{0}/{1}" becomes "{0}" and has one too few. A renamed id is reported from the other end:
    // once wood_01 is called wood_1, what still refers to wood_01 finds nothing, so the problem
    // names the old id.
    const ContentSlip slips[] = {
        Added("Wepon {Id: sling}", "there is no kind Wepon"),
        Added("Weapon {Id: sling, Weight: 3}", "has no Weight"),
        Added("Weapon {Id: weapon_pistol}", "a second Weapon weapon_pistol"),
        Added("{name: slip_1, from: gone}", "there is no template gone"),
        Added("{name: slip_2, TaxiTargetPoint: {}}", "passengerFinalPoint"),
        {"ui/hud_buttons.txt", "LV \\{0\\}", "LV {0}/{1}", "has the place {1}, which nothing fills"},
        {"ui/map.txt", "\\{0\\}/\\{1\\}", "{0}", "lacks the place {1}"},
        {"quests/chapter_4.txt", "CargoDelivery \\{", "CargoDelivery {LoadedCargoString: \"ON BOARD {0}\", ",
            "BOARD {0}\" lacks the place {1}"},
        {"templates/city/farming.txt", "id: wood_01", "id: wood_1", "there is no FarmSpawnPoint wood_01"},
        {"templates/city/offers.txt", "id: weapon_1", "id: weapon_9", "there is no RewardOfferSpawnPoint weapon_1"},

        // References that are left out: in a record, in one that it holds, and in a component.
        Added("CarExplosion {Id: slip}", "CarExplosion.ExplosionPrefab: this reference must not be empty"),
        Added("Transport {SceneCarConfigs: [{CarPrefab: car_small, Config: {}}]}", "SceneCarConfigBinding.Config: this reference"),
        {"ui/businesses.txt", "Fill: row/first/progress, ", "", "Segment.Fill: this reference must not be empty"},
        Added("{name: slip_point, CitizenSpawnPoint: {}}", "CitizenSpawnPoint.characterPrefab: this reference"),
    };
    ExpectReported(slips);
}

// Many slips work by leaving something out: a record is added with little more than its kind or
// Id, and the check must miss what belongs in it. Others rename one entry of a table, as Type:
// Police to Type: Enemy, which leaves Police without an entry. Near the end are ids that must stay
// the same: a renamed quest is reported twice, as daily_delivery that is gone and as daily_drive
// that is new.
TEST_F(ContentRules, FindWrongValuesInRecords) {
    // Some of the numbers: the gears fail twice, the first because its two speeds are left equal,
    // the last because its only point, [0, 1], ends at 1 and not at 0. The level differences [0,
    // 1] and [5, 6] leave out 2 to 4. PercentageRange begins at 0.1, so 0 to 0.1 is not covered.
    // When the cost of 8 Screw turns into 8 Plank, bench_tool has Plank twice.
    const ContentSlip slips[] = {
        // Lists that are drawn from, and tables by an enum.
        {"templates/passengers.txt", "PassengerPrefabs: \\[[^\\]]*\\]", "PassengerPrefabs: []", "must name a passenger"},
        Added("LootChests {FreeChestConfigBindings: [{Id: slip}]}", "a chest needs one band at least"), // its Config is left out
        Added("NpcModifierConfigPool {Id: slip}", "the perks of at least one level"),
        Added("{name: slip_paint, CarColorChooser: {renderers: [], materials: []}}", "a car needs a paint"),
        {"config/sound_service.txt", "SoundCar: \\[[^\\]]*\\],?", "", "an entry has no SoundCar"},
        {"config/car_sounds.txt", "HonkSounds: \\[[^\\]]*\\]", "HonkSounds: []", "a car needs a horn"},
        Added("QualityService", "QualityLevels: has no Low"),
        {"ui/resource_icons.txt", "\n    Dollar: \\{W[^}]*\\},", "", "Dollar has no icons"},
        {"config/guidance.txt", "Type: Police", "Type: Enemy", "VisualData: has no Police"},
        Added("RarityColors", "lacks Legendary"),
        Added("RespectAssets", "one more than there are ranks"),
        Added("BanditKillRewards", "Razors has no table"),
        Added("WorldPreprocess", "no level could begin"),
        Added("Bots {TierBindings: [{Weight: 0}]}", "a tier with a weight above 0"),
        {"config/farming.txt", "\\{Icon: icon_bat_wood[^}]*\\},", "", "a bat for each level"},

        // Clips.
        Added("AnimationClip {Id: slip, Length: 1, Events: [{Method: Sneeze}]}", "no component has a method Sneeze"),
        Added("{name: slip_person, CharacterAnimator: {}, Animator: {Controller: slip}} AnimationController {Id: slip}",
            "lacks the parameter \"Run value\""),
        Added("TweenSequenceClip1 {Id: slip} {name: slip_clip, TweenSequenceController: {clipPairs: [{Name: Show, Clip: slip, "
              "SceneObjectStates: [{SceneObject: .}]}]}}",
            "needs an element without delay"),

        // Numbers.
        Added("Camera {PlayerFollower: {LockOnTime: 0}}", "LockOffTime must be above 0"),
        Added("CarMovement {Id: slip, Gears: [{}, {AccelerationFromSpeed: [[0, 1]]}]}", "MinSpeed and MaxSpeed of a gear must differ"),
        Added("", "last gear must end at 0"),
        Added("Bandit {Id: slip, FollowConfig: {OptimalAttackDistance: 9}, AttackStates: [DashNpcAttackState]}",
            "below the reach of DashNpcAttackState"),
        Added("", "FollowConfig: ReferenceSpeed must be above 0"),
        Added("BanditReward {Id: slip, RewardByLevel: [{MinLevel: 2}, {MinLevel: 1}]}", "must ascend by MinLevel"),
        {"config/bandits.txt", "TickPeriod: [0-9.]+", "TickPeriod: 0", "TickPeriod: must be above 0"},
        {"config/bandits.txt", "TimesForFullHealth: \\d+", "TimesForFullHealth: 0", "TimesForFullHealth: must be at least 1"},
        {"config/constructs.txt", "UpgradeTimeSeconds: \\d+", "UpgradeTimeSeconds: 0", "UpgradeTimeSeconds must be above 0"},
        {"config/talents.txt", "DamageCoefficient: [0-9.]+", "DamageCoefficient: 1", "saves the best bat no swing"},
        {"config/city_life.txt", "PanicRunDistance: \\d+", "PanicRunDistance: 1", "PanicRunDistance must be more than 1"},
        {"config/rewards.txt", "AmountRange: \\[\\d+", "AmountRange: [999", "the smaller number comes first"},
        Added("BanditDifficulty {HardnessDifficultyBindings: [{CombatPowerLevelDifference: [0, 1]}, {CombatPowerLevelDifference: [5, 6]}]}",
            "begin right above the one before"),
        {"ui/cloth_shop.txt", "buttonOffsetY: \\d+", "buttonOffsetY: 0", "buttonOffsetY: must not be 0"},
        {"ui/cloth_shop.txt", "LEVEL \\{0\\}", "LOCKED", "\"LOCKED\" lacks the place {0}"},
        Added("RewardPile {RoundToAmount: 0}", "RoundToAmount: must be 1 or more"),
        {"templates/items.txt", "airFriction: [0-9.]+", "airFriction: 1", "or the item never arrives"},
        {"templates/nodes.txt", "PercentageRange: \\[0,", "PercentageRange: [0.1,", "must cover all of 0 to 1"},

        // Guns, people and talents.
        {"config/weapons.txt", "MagazineSize, AmountInt", "MagazineSize, AmountFloat", "MagazineSize is changed by its AmountInt"},
        {"config/bandits.txt", ", FinishDistanceThreshold: [0-9.]+", "", "FinishDistanceThreshold must be above 0"},
        {"config/people.txt", "Path: rootBone/hips/chest,", "Path: rootBone/hips/breast,", "has no rootBone/hips/breast"},
        {"config/clothes.txt", "Icon: icon_cap_red,?", "", "cap_red needs an Icon"},
        {"config/talents.txt", "\\{Type: BatAttackSpeed, Title[^}]*\\},", "", "need a BatAttackSpeed"},
        {"animation/human_climbing.txt", "Method: ClimbLowBoxEnd", "Method: SideStep", "calls ClimbLowBoxEnd"},
        {"animation/human_gestures.txt", "Method: BatEnd", "Method: SideStep", "calls BatStart, but not BatEnd"},
        {"templates/city/offers.txt", "WeaponID: weapon_rifle", "WeaponID: weapon_sling", "there is no Uncommon weapon_sling"},
        {"config/weapons.txt", ", HeistGood\\]", "]", "the tiers 0 to 5 need one each"},
        {"ui/talents.txt", ", Big: \\{[^}]*\\}", "", "has no cell for a Big talent"},
        {"ui/map.txt", "GangType: Moretti, ", "", "has no color for Moretti"},
        {"config/constructs.txt", "Type: Screw, Amount: 8\\}", "Type: Plank, Amount: 8}", "bench_tool costs Plank twice"},

        // Cars, doors, clothes, constructs and what saves rely on.
        Added("{name: slip_car, from: car_small}", "has no config for slip_car"),
        Added("{name: slip_door, DoorEntrance: {doors: [{DoorObject: ., OpenPoint: .}]}}", "each leaf needs an OpenPoint, and a collider"),
        Added("ClothShop", "is in an outfit and has no price"),
        Added("ConstructConfigs {Id: slip}", "the same constructs as the first suite"),
        Added("", "has no view"),
        {"quests/daily.txt", "SMASH \\{0\\}", "SMASH {1}", "has the place {1}, which nothing fills"},
        {"config/weapons.txt", "Id: scope_1", "Id: scope_2", "scope_1 is gone"},
        {"quests/daily.txt", "Id: daily_delivery", "Id: daily_drive", "daily_delivery is gone"},
        Added("", "daily_drive is new"),
        {"quests/chapter_2.txt", "\\{VisualName:", "{VisualName: NEW}, {VisualName:", "add quests at the end of a chapter"},
    };
    ExpectReported(slips);
}

// The placed objects all stand in the scene at the same time. The box of 1 at -90, 90 is there for
// the taxi point 5 m away, which needs 7 m free, but it also stands 0.5 m from the chest at -90,
// 91, which needs 2 m. Moving or removing one entry can therefore change what is reported for
// another.
TEST_F(ContentRules, FindSlipsInTheCity) {
    // Some of the numbers: the parked car is 3 m from the taxi point at -95, 90. The walk points
    // at x -50 and -54 have a box between them at -52. The 40 cars on twin would need 40 times 20,
    // or 800 m of lane. The ParkourObject is 2.5 high, and its top may lie at 2.1 at most.
    // Renaming room_bed to room_shed gives two problems, a second room_shed and a missing
    // room_bed, and the empty entry after it expects the latter.
    const ContentSlip slips[] = {
        {"templates/level.txt", "name: HapticManager,", "name: HapticManager, active: false,", "HapticManager of its pack must be active"},
        {"templates/level.txt", "name: sun,", "name: sun, layer: UI,", "Light is missing"},
        {"ui/views.txt", "joystick,", "joystick, joystick,", "has a second UIJoystick"},
        {"ui/views.txt", " minimap,", "", "lacks the view minimap"},
        Added("{name: slip_badge, from: inventory_bat, TweenSequenceController: {clipPairs: []}}",
            "slip_badge: UIInventoryBat.tweenSequenceController has no clip or state Show"),
        {"ui/parts.txt", "Name: Show, Clip: window_show", "Name: Open, Clip: window_show",
            "settings_view: ShowHideController.sequenceController has no clip or state Show"},
        {"ui/daily.txt", "Name: InProgress", "Name: Filling", "UIDailyQuestHeader.states has no clip or state InProgress"},
        {"ui/constructs.txt", "EnterClipName: Show", "EnterClipName: Pop", "names the clip Pop, which its controller lacks"},
        {"templates/story_people.txt", "Name: Appear", "Name: Enter", "NPCPresentationView3d.animator has no clip or state Appear"},
        Added("{name: slip_label, Label: \"{0} LEFT\"}", "slip_label: \"{0} LEFT\" has the place {0}"),
        {"quests/chapter_4.txt", "Title: \"CLEAR THE DOCK", "Title: \"CLEAR {0} DOCKS", "Title: \"CLEAR {0} DOCKS\" has the place {0}"},
        {"quests/loop.txt", "steel_m1, steel_m2, steel_m3", "steel_m1", "needs 16 Metal from the quest's own nodes"},
        {"config/saved_ids.txt", "wood_02, ", "", "wood_02 is new"},
        {"config/saved_ids.txt", "find_beach, ", "", "find_beach is new"},
        {"templates/city/home.txt", "roomId: room_bed", "roomId: room_shed", "a second RoomView room_shed"},
        Added("", "room_bed is no room of a home"),
        {"templates/city/constructs.txt", "Point: stash_1", "Point: bench_tool", "the construct stash_1 has no place"},
        {"config/world.txt", "RespectAmount: \\d+", "RespectAmount: 0", "has no oldtown with a RespectAmount"},
        {"config/missions.txt", "cine_island", "cine_isle", "cine_isle is no film"},
        {"ui/map.txt", "DistrictId: market", "DistrictId: bazaar", "districtBindings of the world map lack it"},
        {"config/player.txt", "SceneObjectToUnlocks: \\{", "SceneObjectToUnlocks: {gate: 2, ", "SceneObjectToUnlocks names gate"},

        Placed("{at: [0, 0, 300], SceneObjectById: {id: far}}", "at 0, 300 must stand in one district"),
        Placed("{at: [-18, 0, 50], box: 2}", "at -18, 50 stands on a border"),
        Placed("{name: post, at: [-82, 0, 30], box: 0.6}", "post stands within 1.5 m of lane_north"),
        Placed("{at: [-95, 0, 90], TaxiTargetPoint: {passengerFinalPoint: .}} {at: [-90, 0, 90], box: 1}", "at -95, 90 needs 7 m free"),
        Placed("{at: [-95, 0, 90], TaxiTargetPoint: {passengerFinalPoint: .}} {at: [-95, 0, 87], TrafficTransportSpawnPoint: {config: "
               "parked_car}}",
            "at -95, 90 is where another car stands"),
        Placed("{at: [-104, 0, 24], TrafficTransportSpawnPoint: {config: parked_car}}", "the player would stand up in a car"),
        Placed("{at: [-90, 0, 91], SingleUnlockLootChestSpawnPoint: {id: slip, chestId: chest_street}}", "at -90, 91 needs 2 m of room"),
        Placed("{at: [-44, 0, 30], TaxiPassengerPoint: {}}", "at -44, 30 cannot be reached on foot"),
        Placed(
            "{at: [-28, 0, -20], FarmSpawnPoint: {id: slip, config: box_wood, manualSpawn: true}}", "at -28, -20 stands inside house_bo"),
        Placed("{at: [-70, 0, 7.5], BotArea: Exit}", "a BotArea belongs in the main part"),
        Placed("{at: [-100, 0, -70], box: [1, 2.5, 1], ParkourObject: {}}", "needs a top between 0.99 and 2.1"),
        Placed("{from: surface_asphalt, layer: Ground, at: [-100, -9, 0], Collider: {Box: 1}}", "must be on the layer TagLayer"),
        Placed("{at: [-100, 0, 0], scale: [1, 0, 1], AreaChecker: {}}", "has a scale of 0"),
        Placed("{from: road_tile_bend, at: [-110, 0, -60]}", "at -110, -60 lies on no road"),
        Placed("{at: [-110, 0, -70], NavArea: Roads, MeshRenderer: {Mesh: Box}}", "is a road without road tiles"),
        Placed("{children: [{at: [-50, 0, 7.5], WalkPoint: {}}, {at: [-54, 0, 7.5], WalkPoint: {}}]} {at: [-52, 0, 8], box: [0.5, 2, 5]}",
            "the pavement has a gap"),
        Placed("{children: [{name: twin, from: lane_outer, at: [1, 0, 0]}, {at: [-86, 0, 0], turn: 180, times: 40, "
               "TrafficTransportSpawnPoint: {config: traffic_car, spline: ../twin}}]}",
            "twin needs 20 m for each"),
        Added("", "comes within 1.5 m of"),
        Placed("{children: [{name: astray, from: lane_south, at: [0, 0, -20]}, {at: [-81, 0, -60], TrafficTransportSpawnPoint: {config: "
               "traffic_car, spline: ../astray}}]}",
            "astray leaves the road"),
        {"templates/city/traffic.txt", "south_box, at: \\[-81, 0, -[0-9.]+", "south_box, at: [-81, 0, -8", "must end before the crossing"},
        {"templates/city/buildings.txt", "state: AlwaysClosed", "state: AvailableForHeist", "needs an AreaWithOverhead in front of it"},

        // The story.
        {"quests/chapter_3.txt", "IsActive: false, Points: race_streets", "IsActive: false, SpawnPointIds: [t12]",
            "WaitForRacing of the quest \"ENTER THE RACE\" needs the traffic point t11 switched off"},
        {"quests/loop.txt", "IsActive: true, Points: race_streets", "IsActive: true, SpawnPointIds: [t12]",
            "leaves t11 off after its race"},
        {"quests/loop.txt", "pay_m14", "wreck_m4", "SMASH SCRAP CARS FOR MONEY\" gives the player nothing"},
        {"quests/daily.txt", "Id: ba_plaza", "Id: ba_dock", "needs ba_dock, which is in use by its repeated fight"},
        {"config/player.txt", "fence_lvl: \\d", "fence_lvl: 20", "Metal, but the nodes in reach give"},
    };
    ExpectReported(slips);
}

} // namespace
} // namespace Vantor
