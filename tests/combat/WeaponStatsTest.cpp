/*
 * Checks the numbers that WeaponStatsCalculator derives from a weapon's rarity, addons, level and
 * upgrade, and the lookups in the catalogues behind it. Most tests use a small catalogue built in
 * the fixture, where Pistol names the gun and its addons and Calculator reads the figures of
 * Burst. The last test runs on the real content instead, so it can fail when the game's guns are
 * changed.
 */
#include "combat/weapons/WeaponStatsCalculator.h"

#include "combat/weapons/WeaponAssets.h"
#include "combat/weapons/WeaponModificationsConfig.h"

#include "support/Stage.h"

#include <set>

using namespace Vantor;

namespace {

using Stats = WeaponStatsCalculator;

// A catalogue of its own, so that tuning the game's guns does not move these numbers.
class WeaponStatsTest : public testing::Test {
protected:
    static WeaponSpecification Pistol(Rarity rarity = Rarity::Common, std::initializer_list<const char*> addons = {}) {
        WeaponSpecification weapon{.WeaponID = "weapon_pistol", .Rarity = rarity};
        for (const char* addon : addons) weapon.AddonsIds.Add({addon});
        return weapon;
    }

    // One burst takes 0.5 of aiming, two gaps of 0.1 and a cooldown of 1, together 1.7 seconds.
    // Three shots of 10 in that time give 17.6 per second, which rounds to the 18 expected below.
    WeaponConfig Burst{.Id = "weapon_pistol",
        .AttackerConfig = {.AttackDistance = 10,
            .ShotsAmount = 3,
            .ReferenceDamage = 10,
            .AimingTime = 0.5f,
            .TimeBetweenShots = 0.1f,
            .AttackCooldown = 1,
            .MagazineCapacity = 10,
            .ReloadTime = 2},
        .RarityVariations = {{.Rarity = Rarity::Common}, {.Rarity = Rarity::Rare, .StatModifications = {{StatType::Damage, 0, 77}}}}};
    WeaponConfig NeverDrawn{.Id = "weapon_secret", .RarityVariations = {{.Rarity = Rarity::Common}}};
    // The entries point to the two configs above, so those must be declared first and live as
    // long. A test that changes Burst also changes what Calculator returns.
    WeaponConfigCollection Weapons{.ConfigsWithChance = {{&Burst, 1}, {&NeverDrawn, 0}}};
    WeaponAddonConfigCollection Addons{{
        {.Id = "drum", .StatMultiplication = {{StatType::MagazineSize, 0.5f}, {StatType::Accuracy, 3}}},
        {.Id = "stub", .StatMultiplication = {{StatType::MagazineSize, -0.5f}}},
        {.Id = "scope",
            .Rarity = Rarity::Rare,
            .StatModifications = {{StatType::AttackDistance, 1}, {StatType::Accuracy, 0, 4}},
            .StatMultiplication = {{StatType::AttackDistance, 0.5f}}},
    }};
    Stats Calculator{Weapons, Addons};
};

TEST_F(WeaponStatsTest, DamageAndHealthGrowByTheSameSteps) {
    std::vector<int> damage;
    for (int steps = 0; steps <= 8; ++steps) damage.push_back(Stats::Calculate(10, steps));
    EXPECT_THAT(damage, testing::ElementsAre(10, 11, 12, 14, 15, 16, 17, 19, 20));
    EXPECT_EQ(Stats::Calculate(100, 1), 107);
    EXPECT_EQ(Stats::CalculateSteps(1, 0, Rarity::Legendary), 21);
    // A rarity that does not exist yields a damage of 1 and no exception.
    EXPECT_EQ(Stats::CalculateDamage(10, 3, 0, Rarity(9)), 1);
    EXPECT_EQ(Calculator.CalculateEnemyHealth(30, 2, 1, Rarity::Common), 42);
}

TEST_F(WeaponStatsTest, VariationsReplaceThenAddonsMultiplyThenAdd) {
    struct Case {
        StatType Stat;
        WeaponSpecification Weapon;
        NumberWrapper Expected;
    };

    // The two scopes compound to 10 * 1.5 * 1.5 = 22.5 and then add 1 each, hence 24.5; adding
    // first would give 27. Accuracy starts at 0, so the drum multiplies nothing and only the 4 of
    // the scope remains.
    const Case cases[] = {
        {StatType::Damage, Pistol(Rarity::Rare), 77},
        {StatType::MagazineSize, Pistol(Rarity::Common, {"drum", "drum"}), 11}, // a multiplier adds 1 at most
        {StatType::MagazineSize, Pistol(Rarity::Common, {"stub", ""}), 5},
        {StatType::Accuracy, Pistol(Rarity::Common, {"drum", "scope"}), 4},
        {StatType::AttackDistance, Pistol(Rarity::Common, {"scope", "scope"}), 24.5f},
        {StatType::Dps, Pistol(), 18},
        {StatType::Dps, Pistol(Rarity::Rare), 136},
    };
    for (const Case& each : cases) EXPECT_EQ(Calculator.Get(each.Stat, each.Weapon), each.Expected) << NameOf(each.Stat);
    EXPECT_THROW(Calculator.Get(StatType(15), Pistol()), OutOfRange);
    // The pistol has no Epic variation, and asking for its stats throws, while GetModification
    // answers None for the same gap.
    EXPECT_THROW(Calculator.Get(StatType::Damage, Pistol(Rarity::Epic)), KeyNotFound);
}

TEST_F(WeaponStatsTest, DamagePerSecond) {
    PlayerAttackerStaticConfig& base = Burst.AttackerConfig;
    EXPECT_EQ(base.GetDps(10), 18);
    base.MagazineCapacity = 30;
    // Thirty rounds are ten bursts of 1.7 seconds plus 2 for the reload, 19 in all, and 60 / 19 is
    // 3.158.
    EXPECT_NEAR(base.GetMagazinePerMinute(), 3.158f, 0.001f);
    EXPECT_FLOAT_EQ(base.GetReloadingDps(10), 300 / 19.0f);
    base.ProjectilesPerShot = 2;
    EXPECT_EQ(base.GetDps(10), 35);
    // Two pellets give 35.3 per second, and the three shots multiplied in once more make 105.9.
    EXPECT_EQ(Calculator.GetDps(Pistol()), 106); // with pellets the shots count twice
}

TEST_F(WeaponStatsTest, PowerPricesAndSalvage) {
    WeaponSpecification weapon{.Level = 3, .Upgrade = 7, .Rarity = Rarity::Uncommon};
    EXPECT_EQ(Stats::GetCombatPower(weapon), 16);
    EXPECT_EQ(Stats::GetTier(weapon), 1);
    EXPECT_EQ(Stats::GetUpgradesAtTier(weapon), 2);
    EXPECT_EQ(Stats::CalculatePriceForUpgrade(weapon).Blueprints, 8); // 8.5 goes to the even neighbour
    // The seven upgrades cost 49 together, and 33 of that come back on top of the 9.
    EXPECT_EQ(Stats::CalculateWeaponSalvageResources(weapon).Blueprints, 9 + 33); // 6 + 6 + 6 + 7 + 8 + 8 + 8 were spent
    EXPECT_TRUE(Stats::UpgradeExist(weapon));
    weapon.Upgrade = 10;
    EXPECT_FALSE(Stats::UpgradeExist(weapon));
    // Several weapons count for less than their sum, here 14 and not 19, while a single one counts
    // in full.
    EXPECT_EQ(Stats::GetTotalCombatPower(std::vector{10, 4, 5}), 14);
    EXPECT_EQ(Stats::GetTotalCombatPower(std::vector{7}), 7);
    EXPECT_EQ(Calculator.GetAddonCombatPower({"scope"}), 6);
}

TEST_F(WeaponStatsTest, CatalogueLookups) {
    // Both guns have a Common variation, but the one with chance 0 is left out.
    EXPECT_EQ(Weapons.GetWeapons(Rarity::Common).size(), 1u);
    EXPECT_EQ(Weapons.GetModification("weapon_pistol", Rarity::Epic).first, WeaponModificationType::None);
    EXPECT_EQ(Addons.GetImprovementAmount({"scope"}), NumberWrapper(0.5f));
    // An empty config has no entry for the power and answers 0.
    EXPECT_EQ(WeaponModificationsConfig().GetIgnitionModificationDps(WeaponModificationPower::High), 0);
}

TEST(WeaponAssetsTest, APreviewReplacesOnlyTheListedMaterials) {
    auto street = std::make_shared<Material>(), preview = std::make_shared<Material>(), other = std::make_shared<Material>();
    WeaponAssets assets{.UIMaterialReplacementSetup = {{{street, preview}}}};
    EXPECT_EQ(assets.GetUIReplacementMaterialOrDefault(street), preview);
    EXPECT_EQ(assets.GetUIReplacementMaterialOrDefault(other), other);
}

using WeaponContentTest = Stage;

TEST_F(WeaponContentTest, RewardsCanGiveEveryModification) {
    std::set<WeaponModificationType> found;
    for (auto [rarity, name] : MembersOf<Rarity>())
        for (const auto& entry : Content::Only<WeaponConfigCollection>().GetWeapons(rarity))
            found.insert(entry.Config->GetModification(rarity));
    for (auto [type, name] : MembersOf<WeaponModificationType>()) EXPECT_TRUE(found.contains(type)) << name;
}

} // namespace
