/*
 * Spoils the battle area ba_yard in one way at a time and expects the level check to name the
 * mistake. The slips are made on the built scenes, not in the content files: CheckScenes calls
 * CheckWithAreaSlip, which changes the area and then passes the same scenes on to CheckLevels.
 */
#include "bandits/battle_areas/BattleAreaActivity.h"
#include "checks/level/LevelRules.h"

#include "support/Stage.h"

namespace Vantor {
namespace {

struct AreaSlip {
    void (*Make)(Object& yard);
    std::string_view Problem;
};

// The check is a plain function without a parameter for the slip, so the slip reaches it through
// this pointer, which must be set before CheckScenes is called.
const AreaSlip* areaSlip = nullptr;

void CheckWithAreaSlip(std::span<const BuiltScene> scenes, Problems& problems) {
    std::vector<BattleAreaActivity*> activities;
    for (const BuiltScene& scene : scenes)
        for (const Object* root : scene.Roots) root->FindAllDown(activities, Inactive::Include);
    // The content must hold an area ba_yard, since what FindBy gives is dereferenced at once.
    areaSlip->Make((*FindBy(activities, "ba_yard", &BattleAreaActivity::GetId))->GetObject());
    CheckLevels(scenes, problems);
}

void PutFirstBandit(Object& yard, float x, float z) {
    yard.GetDown<BanditSpawnPoint>(Inactive::Include).GetObject().SetPosition({x, 0, z});
}

using BattleAreaChecks = Stage;

TEST_F(BattleAreaChecks, FindSlipsInTheCity) {
    // The lambdas capture nothing, which lets them convert to the function pointer Make.
    const AreaSlip slips[] = {
        {[](Object& yard) { PutFirstBandit(yard, -67, 55); }, "too near the area's rim"},
        {[](Object& yard) { PutFirstBandit(yard, -54, 58.5f); }, "too near brick_stack"},
        {[](Object& yard) { PutFirstBandit(yard, -48, 62); }, "too near another"},
        {[](Object& yard) { yard.FindChild("chestView")->SetPosition({-54, 0, 55}); }, "the chest of ba_yard stands too near"},
        {[](Object& yard) { yard.FindChild("frame")->SetLocalScale({50, 1, 26}); }, "wider than bandits live"},
        {[](Object& yard) { yard.SetPosition({500, 0, 0}); }, "must lie in one district"},
        {[](Object& yard) { yard.FindChild("layout_1/yard_b")->SetParent(&yard, Keep::World); }, "belongs below a group"},
    };
    for (const AreaSlip& slip : slips) {
        areaSlip = &slip;
        Problems problems = Content::CheckScenes(CheckWithAreaSlip);
        EXPECT_THAT(std::vector(problems.Texts().begin(), problems.Texts().end()), testing::Contains(testing::HasSubstr(slip.Problem)));
    }
}

} // namespace
} // namespace Vantor
