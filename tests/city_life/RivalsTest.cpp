#include "support/Stage.h"

#include "city_life/bots/BotArea.h"
#include "city_life/bots/BotProfile.h"
#include "city_life/bots/BotStatusBar.h"
#include "city_life/driving/RaceCarControlBehaviour.h"
#include "core/geometry/VectorExtensions.h"
#include "world/districts/DistrictService.h"
#include "world/rendering/MainCameraService.h"

namespace Vantor {

TEST(RaceDrivingTest, ARivalSteersBackOntoItsPath) {
    const Vector3 northwards[] = {{0, 0, 0}, {0, 0, 29}};
    // Metres to the right of the path, and degrees to the left of its direction.
    for (auto [aside, angle] : {std::pair(0.f, 1.f), {5, 45.25f}, {10, 60}, {25, 60}, {-10, -60}}) {
        Vector2 direction = MoveByPathState::GetPolylineDirection(northwards, {aside, 0, 10});
        EXPECT_LT(Distance(direction, Rotate({0, 1}, angle)), 1e-3f) << aside;
    }
    EXPECT_EQ(MoveByPathState::GetPolylineDirection(northwards, {101, 0, 10}), Vector2());
}

using BotProfileTest = Stage;

TEST_F(BotProfileTest, RespectCountsWeaponsAndClothes) {
    BotProfile profile;
    profile.WeaponSlotSpecs = {
        WeaponSpecification{"weapon_smg", 3, 0, 0, Rarity::Rare}, std::nullopt, WeaponSpecification{"weapon_pistol", 1}};
    profile.EquippedClothIds.Add(BodyPartType::Body, "coat_sea");
    profile.EquippedClothIds.Add(BodyPartType::Legs, "unknown");
    EXPECT_EQ(BotProfileGenerator::CalculateRespect(profile), 14 + 2 + 3);
}

TEST_F(BotProfileTest, ProfilesKeepToTheirTier) {
    BotsConfig config{.TierBindings = {{1, {"coat_sea", "jacket_red", "jeans_plain"}, {"weapon_smg"}, {{Rarity::Rare, 1}},
                          {{GangType::Razors, 1}}, {{4, 1}}}}};
    BotProfileGenerator generator(config);
    for (int i = 0; i < 50; ++i) {
        BotProfile profile = generator.Generate();
        EXPECT_THAT(profile.Nickname, testing::MatchesRegex("[A-Z][a-z]+0[0-9]{4}|[A-Z]{3,6}"));
        EXPECT_FALSE(profile.EquippedClothIds.Contains(BodyPartType::Head));
        EXPECT_EQ(profile.EquippedClothIds.Get(BodyPartType::Legs), "jeans_plain");
        ASSERT_EQ(profile.WeaponSlotSpecs.size(), 4u);
        const WeaponSpecification& held = profile.WeaponSlotSpecs.at(profile.SelectedEquippedWeaponIndex).value();
        EXPECT_TRUE(held.IsSameAs({"weapon_smg", 4, 0, 0, Rarity::Rare, {}}));
    }
}

using BotAreaTest = Stage;

TEST_F(BotAreaTest, AreasWaitUntilTheirDistrictOpens) {
    AddCity(1, 0);
    AddPart(1, 1, "{name: part, SceneRootsProvider: {}} {DistrictView: {districtId: harbor}, children: [{AreaChecker: {}}]}");
    Boot();
    Object::Create("area").Add<BotArea>();
    BotAreaStorage areas;
    EXPECT_EQ(areas.GetOpenAreas(BotAreaKind::Interest).size(), 0u);
    Services::Get<DistrictService>().SetState("harbor", DistrictLockState::Available);
    EXPECT_EQ(areas.GetOpenAreas(BotAreaKind::Interest).size(), 1u);
}

using BotStatusBarTest = Stage;

TEST_F(BotStatusBarTest, OnlyNamesThatCanBeReadShow) {
    AddCity(1, 0);
    Boot();
    Object& camera = Services::Get<MainCameraService>().CameraTransform();
    // Ahead, right behind that one, beside them, and too far away
    std::vector<Object*> plates;
    for (Vector3 place : {Vector3(0, 0, 14), Vector3(0.5f, 0, 16), Vector3(6, 0, 16), Vector3(-12, 0, 30)}) {
        plates.push_back(&Clone(*Content::Only<BotAssets>().StatusBarPrefab, &camera).GetObject());
        plates.back()->SetLocalPosition(place);
    }
    auto shown = [&] {
        std::vector<bool> areShown;
        for (const Object* plate : plates) areShown.push_back(plate->LocalScale().x > 0.9f);
        return areShown;
    };
    for (int frame = 0; frame < 30; ++frame) App::RunFrame();
    EXPECT_THAT(shown(), testing::ElementsAre(true, false, true, false));
    plates[0]->SetActive(false);
    for (int frame = 0; frame < 30; ++frame) App::RunFrame();
    EXPECT_THAT(shown(), testing::ElementsAre(true, true, true, false));
}

} // namespace Vantor
