/*
 * Builds a small city of three scene parts from text and checks that CheckLevels finds nothing
 * wrong with it, then breaks it in one place at a time and expects the problem with its file and
 * line. CheckCity serves both: it reads the config and the parts with at most one replacement and
 * returns the problems. As the reports name lines, the line breaks in the texts matter.
 */
#include "checks/level/LevelRules.h"

#include "platform/base/Reset.h"
#include "platform/base/Text.h"
#include "playtest/Kinds.h"

#include <gmock/gmock.h>

namespace Vantor {

namespace {

// The packs overlap from x 19.5 to 20.5. Part 1 belongs only to the first, so its objects must
// stay below 20.5, while part 2 is on in both. The ServicesPack is empty, so the main part has to
// hold the services itself.
constexpr std::string_view Config = R"(
ServicesPack {Id: level} SkyCombination {Id: sky} Material {Id: grass, Family: Ground} Material {Id: stones, Family: Ground}
WorldPreprocess {LevelsPacks: [{PositionMin: [0, 0, 0], PositionMax: [20.5, 0, 10], LevelIndexes: [1, 2]},
    {PositionMin: [19.5, 0, 0], PositionMax: [40, 0, 10], LevelIndexes: [2]}]}
DistrictConfigs {IdBindings: [{DistrictId: a, GangType: Razors, RespectAmount: 1, BossFight: boss}, {DistrictId: b, GangType: Razors, RespectAmount: 1, BossFight: boss}]}
BattleAreaFlow {FlowToCityIndices: [{CityIndex: 1, OneTimeSegments: [{Id: boss, SegmentConfig: OneTimeBattleArea {Id: boss}}]}]}
)";

constexpr std::string_view Main = R"(// Two districts side by side, with a street through the second.
{name: level, SceneRootsProvider: {}, GameplayServicesInitter: {levelType: City, pack: level}, WorldBendController: {}}
{name: services, CoroutineHost: {}, SoundService: {}, HapticManager: {}, LockRenderingService: {}, DayNightCycle: {morningSky: sky, daySky: sky, eveningSky: sky, nightSky: sky}, WaterService: {}, Light: {}}
{name: a, DistrictView: {districtId: a}, children: [{at: [10, 0, 5], scale: [20, 1, 10], AreaChecker: {}}]}
{name: b, DistrictView: {districtId: b}, children: [{at: [30, 0, 5], scale: [20, 1, 10], AreaChecker: {}}]}
{name: home, at: [5, 0, 9], PlayerRespawnPoint: {id: home, isDefault: true}}
{name: pier, at: [35, 0, 5], PlayerRespawnPoint: {id: pier}}
{name: street, at: [30, 0, 5], NavArea: Roads, MeshRenderer: {Mesh: Box, Size: [2, 0.5, 10], Center: [0, -0.25, 0]}}
{name: tile, at: [30, 0, 5], RoadNavigationElement: {size: [2, 6], variants: []}}
{name: ground, layer: Ground, at: [20, -0.5, 5], Collider: {Box: [40, 1, 10]}}
)";

// House covers x 2 to 6 and the lamps stand at 8, 10 and 12. Moved to 6, the first lamp cuts into
// the house; with a step of 0.1 the lamps, 0.3 wide, cut into each other.
constexpr std::string_view First = R"({name: part, SceneRootsProvider: {}}
{name: house, at: [4, 0, 5], Collider: {Box: [4, 3, 4], Center: [0, 1.5, 0]}}
{name: lamp, at: [8, 0, 5], times: 3, step: [2, 0, 0], Collider: {Box: [0.3, 3, 0.3], Center: [0, 1.5, 0]}}
)";

// Lawn ends at x 27, where path begins. Touching is allowed, but path moved to 27 overlaps lawn by
// 1 m at the same height. Crate is turned by 45 degrees, so it reaches about 0.71 to each side: at
// 31.5 it begins at 30.79 and stands on street, which ends at 31.
constexpr std::string_view Second = R"({name: part, SceneRootsProvider: {}}
{name: crate, at: [36, 0, 5], turn: 45, Collider: {Box: [1, 1, 1], Center: [0, 0.5, 0]}}
{name: lawn, at: [25, 0, 5], MeshRenderer: {Mesh: Box, Size: [4, 0.2, 4], Materials: [grass]}}
{name: path, at: [28, 0, 5], MeshRenderer: {Mesh: Box, Size: [2, 0.2, 4], Materials: [stones]}}
{name: camp, at: [38, 0, 5], PlayerRespawnPoint: {id: camp}}
)";

struct Slip {
    int Part;
    // The first occurrence of Right is replaced, and there has to be one: otherwise find gives
    // npos and replace throws. An empty Right leaves the city as it is.
    std::string_view Right, Wrong, Problem; // the problem without the scene's folder and city
};

std::vector<std::string> CheckCity(const Slip& slip) {
    // The same files and ids are read again for each city, so nothing of the one before may
    // remain.
    ResetPlatform();
    Content::Read("config/sounds.txt", "Sound"); // an empty config, which is reported
    for (const std::string& text : Content::Read("config/city.txt", Config).Texts()) ADD_FAILURE() << text;
    int number = 0;
    for (std::string text : {std::string(Main), std::string(First), std::string(Second)}) {
        if (number == slip.Part && !slip.Right.empty()) text.replace(text.find(slip.Right), slip.Right.size(), slip.Wrong);
        // Reading must succeed even with the slip, so that the problem comes from CheckScenes. The
        // number goes up only here, after it was compared with Part.
        Problems problems = Content::Read(Format("scenes/LevelScenes/City_01_{0:00}.txt", number++), text);
        for (const std::string& problem : problems.Texts()) ADD_FAILURE() << problem;
    }
    Problems problems = Content::CheckScenes(CheckLevels);
    return {problems.Texts().begin(), problems.Texts().end()};
}

TEST(LevelRulesTest, EveryMistakeIsNamedWithItsLine) {
    // Done once, so the kinds have to outlast the reset in each CheckCity.
    AddAllKinds();
    EXPECT_THAT(CheckCity({}), testing::IsEmpty());
    const Slip slips[] = {
        {0, "SceneRootsProvider: {}, ", "", "00.txt:1: SceneRootsProvider is missing"},
        {0, "{name: level, ", "{name: level, active: false, ", "00.txt:2: GameplayServicesInitter must be active"},
        {0, "WaterService: {}, ", "", "00.txt:1: WaterService is missing: neither this part nor its pack has one"},
        {0, "districtId: b", "districtId: c", "00.txt:5: DistrictConfigs has no c"},
        {0, "scale: [20, 1, 10]", "scale: [20, 1, 12]", "00.txt:4: no pack holds its point"},
        {0, "id: pier", "id: home", "00.txt:7: there is a second PlayerRespawnPoint home"},
        {0, "at: [35, 0, 5]", "at: [35, 0, 25]", "00.txt:7: must stand in one district"},
        {0, "at: [5, 0, 9]", "at: [25, 0, 5]", "00.txt:6: the default PlayerRespawnPoint must stand in the first pack"},
        {0, "isDefault: true", "isDefault: false", "00.txt:1: there is no default PlayerRespawnPoint"},
        {1, "at: [4, 0, 5]", "at: [24, 0, 5]", "01.txt:2: house stands where part 1 is off"},
        {1, "at: [8, 0, 5]", "at: [6, 0, 5]", "01.txt:3: lamp stands in house (scenes/LevelScenes/City_01_01.txt:2)"},
        {1, "step: [2, 0, 0]", "step: [0.1, 0, 0]", "01.txt:3: lamp stands in lamp (scenes/LevelScenes/City_01_01.txt:3)"},
        {2, "at: [36, 0, 5]", "at: [31.5, 0, 5]", "02.txt:2: crate stands on street (scenes/LevelScenes/City_01_00.txt:8)"},
        {2, "at: [38, 0, 5]", "at: [15, 0, 5]", "02.txt:5: camp belongs to part 1"},
        {2, "PlayerRespawnPoint: {id: camp}", "SingleUnlockLootChestSpawnPoint: {id: camp}", "02.txt:5: a once-only chest must be active"},
        {2, "at: [28, 0, 5]", "at: [27, 0, 5]", "02.txt:4: path lies in one plane with lawn (scenes/LevelScenes/City_01_02.txt:3)"},
    };
    for (const Slip& slip : slips)
        EXPECT_THAT(CheckCity(slip), testing::Contains(testing::StartsWith("scenes/LevelScenes/City_01_" + std::string(slip.Problem))));
}

} // namespace

} // namespace Vantor
