/*
 * Spoils one thing in the built city at a time and expects the level check to notice. A slip joins
 * a function that finds an object, one that moves, turns or extends it, and a piece of the
 * expected problem. The test points streetSlip at the current slip and passes CheckWithStreetSlip
 * to Content::CheckScenes; that function spoils the scenes it is given and then runs CheckLevels
 * on the same scenes. The pointer therefore has to be set before each run.
 */
#include "checks/level/LevelRules.h"
#include "city_life/driving/TrafficLights.h"
#include "city_life/population/CitizenSpawnPoint.h"
#include "transport/spawning/TrafficTransportSpawnPoint.h"
#include "world/streaming/WalkPointService.h"

#include "support/Stage.h"

namespace Vantor {
namespace {

// The first thing of its kind in the shipped city.
template <class T> Object& FirstPlaced(std::span<const BuiltScene> scenes) {
    std::vector<T*> found;
    for (const BuiltScene& scene : scenes)
        if (scene.File.contains("City_01"))
            for (const Object* root : scene.Roots) root->FindAllDown(found, Inactive::Include);
    // Only types derived from IBezierPoint have this filter compiled in. It drops points without a
    // spline, so the one returned belongs to a line.
    if constexpr (std::derived_from<T, IBezierPoint>) std::erase_if(found, [](const T* point) { return !point->TryGetSpline(); });
    // Throws if nothing was found, so a city without such a thing fails the test instead of
    // reading past the end.
    return found.at(0)->GetObject();
}

Object& FirstStanding(std::span<const BuiltScene> scenes) { // a citizen without a walk
    std::vector<CitizenSpawnPoint*> found;
    for (const BuiltScene& scene : scenes)
        if (scene.File.contains("City_01"))
            for (const Object* root : scene.Roots) root->FindAllDown(found, Inactive::Include);
    // The result is dereferenced at once, so the city must contain at least one citizen without a
    // walk speed.
    return (*std::ranges::find_if(found, [](const CitizenSpawnPoint* point) { return !point->HasWalkSpeed(); }))->GetObject();
}

struct StreetSlip {
    Object& (*Find)(std::span<const BuiltScene> scenes);
    void (*Make)(Object& thing);
    std::string_view Problem;
};

// The check takes only scenes and problems, so the slip reaches it through this pointer.
const StreetSlip* streetSlip = nullptr;

void CheckWithStreetSlip(std::span<const BuiltScene> scenes, Problems& problems) {
    streetSlip->Make(streetSlip->Find(scenes));
    CheckLevels(scenes, problems);
}

using StreetChecks = Stage;

TEST_F(StreetChecks, FindSlipsInTheCity) {
    constexpr auto car = FirstPlaced<TrafficTransportSpawnPoint>; // on West Street, heading north
    // The last slip adds a WalkPoint beside the existing ones; the others move or turn what they
    // find.
    const StreetSlip slips[] = {
        {car, [](Object& point) { point.SetPosition({-78, 0, 40}); }, "must lie on its lane"},
        {car, [](Object& point) { point.SetForward({0, 0, -1}); }, "must face along its lane"},
        {car, [](Object& point) { point.SetPosition({-81, 0, -20}); }, "lies in a stop box"},
        {FirstPlaced<TrafficLightSingle>, [](Object& light) { light.FindChild("light_box")->SetForward({1, 0, 1}); }, "along an axis"},
        {FirstPlaced<CitizenSpawnPoint>, [](Object& point) { point.SetPosition({500, 0, 0}); }, "outside every district"},
        {FirstStanding, [](Object& point) { point.SetPosition({43.5f, 0, 97}); }, "where the car of a quest comes"},
        {FirstPlaced<WalkPoint>, [](Object& point) { point.SetPosition({20, 0, 8}); }, "leaves its district"},
        {FirstPlaced<WalkPoint>, [](Object& point) { point.Parent()->Children().back()->Add<WalkPoint>(); }, "as many points as the walk"},
    };
    for (const StreetSlip& slip : slips) {
        streetSlip = &slip;
        Problems problems = Content::CheckScenes(CheckWithStreetSlip);
        // Other problems may appear too, since one moved object can break several rules.
        EXPECT_THAT(std::vector(problems.Texts().begin(), problems.Texts().end()), testing::Contains(testing::HasSubstr(slip.Problem)));
    }
}

} // namespace
} // namespace Vantor
