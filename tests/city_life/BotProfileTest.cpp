/*
 * Checks how a bot's respect is summed up and that generated profiles use only what their tier
 * offers. Profiles are filled by hand for the sum and drawn from a small config for the rest.
 */
#include "support/Stage.h"

#include "city_life/bots/BotProfile.h"

namespace Vantor {

using BotProfileTest = Stage;

TEST_F(BotProfileTest, RespectCountsWeaponsAndClothes) {
    BotProfile profile;
    profile.WeaponSlotSpecs = {
        WeaponSpecification{"weapon_smg", 3, 0, 0, Rarity::Rare}, std::nullopt, WeaponSpecification{"weapon_pistol", 1}};
    profile.EquippedClothIds.Add(BodyPartType::Body, "coat_sea");
    profile.EquippedClothIds.Add(BodyPartType::Legs, "unknown");
    // Two weapons and one cloth give the three terms; the empty slot and the id unknown add
    // nothing.
    EXPECT_EQ(BotProfileGenerator::CalculateRespect(profile), 14 + 2 + 3);
}

TEST_F(BotProfileTest, ProfilesKeepToTheirTier) {
    BotsConfig config{.TierBindings = {{1, {"coat_sea", "jacket_red", "jeans_plain"}, {"weapon_smg"}, {{Rarity::Rare, 1}},
                          {{GangType::Razors, 1}}, {{4, 1}}}}};
    BotProfileGenerator generator(config);
    // Profiles are drawn at random, so one alone would prove little.
    for (int i = 0; i < 50; ++i) {
        BotProfile profile = generator.Generate();
        EXPECT_THAT(profile.Nickname, testing::MatchesRegex("[A-Z][a-z]+0[0-9]{4}|[A-Z]{3,6}"));
        EXPECT_FALSE(profile.EquippedClothIds.Contains(BodyPartType::Head));
        EXPECT_EQ(profile.EquippedClothIds.Get(BodyPartType::Legs), "jeans_plain");
        ASSERT_EQ(profile.WeaponSlotSpecs.size(), 4u);
        // Throws if the selected index is out of range or its slot is empty.
        const WeaponSpecification& held = profile.WeaponSlotSpecs.at(profile.SelectedEquippedWeaponIndex).value();
        EXPECT_TRUE(held.IsSameAs({"weapon_smg", 4, 0, 0, Rarity::Rare, {}}));
    }
}

} // namespace Vantor
