/*
 * Checks which way a race rival steers to get back to its path, and how the profiles of bots are
 * scored and generated. The steering is computed from a list of points and a position alone, so
 * its test does without the stage that the profile tests use.
 */
#include "support/Stage.h"

#include "activities/races/RaceCarControlBehaviour.h"
#include "city_life/bots/BotProfile.h"
#include "core/geometry/VectorExtensions.h"

namespace Vantor {

TEST(RaceDrivingTest, ARivalSteersBackOntoItsPath) {
    const Vector3 northwards[] = {{0, 0, 0}, {0, 0, 29}};
    // Metres to the right of the path, and degrees to the left of its direction.
    for (auto [aside, angle] : {std::pair(0.f, 1.f), {5, 45.25f}, {10, 60}, {25, 60}, {-10, -60}}) {
        // The angle back to the path grows with the distance, from 45.25 degrees at 5 m to 60 at
        // 10 m, and stays at 60 for 25 m. On the left side it changes its sign.
        Vector2 direction = MoveByPathState::GetPolylineDirection(northwards, {aside, 0, 10});
        EXPECT_LT(Distance(direction, Rotate({0, 1}, angle)), 1e-3f) << aside;
    }
    // Too far from the path there is no direction at all, which a zero vector expresses.
    EXPECT_EQ(MoveByPathState::GetPolylineDirection(northwards, {101, 0, 10}), Vector2());
}

using BotProfileTest = Stage;

TEST_F(BotProfileTest, RespectCountsWeaponsAndClothes) {
    BotProfile profile;
    profile.WeaponSlotSpecs = {
        WeaponSpecification{"weapon_smg", 3, 0, 0, Rarity::Rare}, std::nullopt, WeaponSpecification{"weapon_pistol", 1}};
    profile.EquippedClothIds.Add(BodyPartType::Body, "coat_sea");
    profile.EquippedClothIds.Add(BodyPartType::Legs, "unknown");
    // No term stands for the empty slot or for the cloth that can't be found.
    EXPECT_EQ(BotProfileGenerator::CalculateRespect(profile), 14 + 2 + 3);
}

TEST_F(BotProfileTest, ProfilesKeepToTheirTier) {
    BotsConfig config{.TierBindings = {{1, {"coat_sea", "jacket_red", "jeans_plain"}, {"weapon_smg"}, {{Rarity::Rare, 1}},
                          {{GangType::Razors, 1}}, {{4, 1}}}}};
    // With one weapon, one rarity and one level to choose from, the held weapon is fully known in
    // advance, although the draw is random.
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

} // namespace Vantor
