/*
 * Checks the rules of health and death: what a hit or a heal changes, who hears of it and in which
 * order, and who can be found, stunned or pushed. Hits and heals go in through UnitService, while
 * units are created and asked about through CharacterUnitService. A character has to get its unit
 * before it can be hit. The last test replaces the game's random source to make the throw of a
 * dying body predictable.
 */
#include "platform/base/Random.h"
#include "platform/base/Text.h"

#include "support/Street.h"

using namespace Vantor;
using testing::ElementsAre;

namespace {

class UnitTest : public Street {
protected:
    static Citizen& AddUnit(Vector3 place = {}, UnitRole role = UnitRole::Neutral) {
        Citizen& person = AddPerson(place);
        Units().CreateNpcCharacterUnit(person, role, 100, {});
        return person;
    }

    static void Hit(Character& receiver, float damage, DamageType type = DamageType::Projectile) {
        Services::Get<UnitService>().TakeDamage({.Receiver = receiver, .Damage = damage, .Type = type});
    }

    static void Heal(Character& receiver, float value) { Services::Get<UnitService>().Heal({.Receiver = receiver, .Value = value}); }
};

TEST_F(UnitTest, AHitIsToldToAllInTheirOrder) {
    std::vector<std::string> told;
    Citizen& person = AddPerson();
    auto addListeners = [&](CharacterUnit& unit) {
        unit.HealthChanged.Subscribe(person,
            [&](const HealthChangedContext& change) { told.push_back(Format("{0} {1}", change.Delta, change.NewHealthPercentage)); });
        unit.Died.Subscribe(person, [&] {
            told.push_back("died");
            EXPECT_TRUE(person.IsEnabled()); // stunned after the caller's listeners have run
            Units().RemoveUnit(person); // while the hit's events are still being raised
        });
    };
    // The listeners are passed in along with the creation, so they are subscribed before the first
    // hit.
    Units().CreateNpcCharacterUnit(person, UnitRole::Enemy, 100, addListeners);
    Units().HealthChanged.Subscribe(person, [&](Character&, float health) { told.push_back(Format("now {0}", health)); });
    Units().Died.Subscribe(person, [&] { told.push_back("all hear it"); });
    // A character has at most one unit, so a second creation is refused.
    EXPECT_THROW(Units().CreateNpcCharacterUnit(person, UnitRole::Enemy, 100, {}), ArgumentError);

    // A quarter of the damage is held back: 40 takes 30 and leaves 70, the heal makes it 75, and
    // 400 takes 300, which stops at 0.
    Units().SetDamageReducement(person, 0.25f);
    Hit(person, 40);
    Heal(person, 5);
    Hit(person, 400);
    // The change is told as it was dealt, -40 and not -30, but the health as it is after the
    // reduction. On a health change the unit's own listeners hear it before those of the service,
    // on a death after them.
    EXPECT_THAT(told, ElementsAre("-40 0.7", "now 70", "5 0.75", "now 75", "-400 0", "now 0", "all hear it", "died"));
    EXPECT_FALSE(person.IsEnabled());
    EXPECT_FALSE(Services::Get<UnitService>().IsExist(&person));
    EXPECT_FALSE(Services::Get<UnitService>().IsExist(nullptr));
    // The unit was removed in the middle of its last hit, so another hit finds none and throws.
    EXPECT_THROW(Hit(person, 1), InvalidOperation);
}

TEST_F(UnitTest, TheDeadStayDeadUntilTheyAreSetAlive) {
    Citizen& person = AddUnit();
    Hit(person, 100);
    EXPECT_TRUE(Units().IsDead(person));
    // Neither hits nor heals reach the dead, so health stays at 0.
    Hit(person, 5);
    Heal(person, 50);
    EXPECT_EQ(Units().GetHealth(person), 0);
    // Reviving fills up the health but keeps the death context. SetAlive is what ends the death,
    // so the two steps are checked one after the other.
    Units().Revive(person);
    EXPECT_EQ(Units().GetHealth(person), 100);
    EXPECT_TRUE(Units().TryGetDeathContext(person));
    Units().SetAlive(person);
    EXPECT_FALSE(Units().IsDead(person));

    Units().ChangeHealth(person, 0); // does not kill
    EXPECT_FALSE(Units().IsDead(person));
}

TEST_F(UnitTest, HitsMayBeChangedOnTheirWay) {
    Citizen& person = AddUnit();
    Owner armor, spikes;
    // The listeners change the hit in the order they subscribed: (20 - 10) * 2 takes 20, while the
    // other order would take 30. Without the armor it is 20 * 2, and 80 falls to 40.
    Units().HitIsComing.Subscribe(armor, [](DamageContext& hit) { hit.Damage -= 10; });
    Units().HitIsComing.Subscribe(spikes, [](DamageContext& hit) { hit.Damage *= 2; });
    Hit(person, 20);
    EXPECT_EQ(Units().GetHealth(person), 80);
    Units().HitIsComing.Unsubscribe(armor);
    Hit(person, 20);
    EXPECT_EQ(Units().GetHealth(person), 40);
}

TEST_F(UnitTest, FindsCharactersInRange) {
    Citizen& near = AddUnit({3, 0, 0}, UnitRole::Enemy);
    Citizen& far = AddUnit({10, 0, 0}, UnitRole::Enemy);
    Citizen& friendly = AddUnit({1, 0, 0}, UnitRole::Friendly);
    std::vector<Character*> found;
    // Measured from the height of the body, so that near is exactly 3 m away and lies on the
    // border of the range.
    Vector3 here = near.Position() - Vector3(3, 0, 0);
    // This query includes the border, so near is found. The friendly one is closer but has another
    // role.
    Units().GetAllCharactersInRangeByRole(here, 3, UnitRole::Enemy, found);
    EXPECT_THAT(found, ElementsAre(&near));
    Units().GetAllCharactersInRange(here, 3, found); // this query excludes the border
    EXPECT_THAT(found, ElementsAre(&friendly));
    Units().GetAllCharacters(found);
    // The characters come in the order their units were created. The list is reused, and no
    // earlier finds remain in it.
    EXPECT_THAT(found, ElementsAre(&near, &far, &friendly));
}

TEST_F(UnitTest, ThePlayerIsNotStunnedByDeath) {
    Citizen& player = AddPerson();
    int revived = 0;
    Units().CreatePlayerUnit(player, 100, [&](CharacterUnit& unit) { unit.Revived.Subscribe(player, [&] { ++revived; }); });
    Hit(player, 100);
    // An NPC is disabled by its death, the player stays enabled.
    EXPECT_TRUE(player.IsEnabled());
    Units().Revive(player);
    EXPECT_EQ(revived, 1);
}

TEST_F(UnitTest, OnlyBanditsCanBePushed) {
    Citizen& citizen = AddUnit();
    auto& bandit = AddPerson<Bandit>({5, 0, 0}, "bandit");
    Units().CreateNpcCharacterUnit(bandit, UnitRole::Enemy, 100, {});
    for (Character* receiver : {(Character*)&citizen, (Character*)&bandit}) Services::Get<UnitService>().Push(*receiver, {70, 0, 0});
    EXPECT_EQ(citizen.PhysicsBody()->Velocity(), Vector3());
    // A push of 70 gives the bandit a speed of 1 along x. The citizen got the same push and does
    // not move.
    EXPECT_EQ(bandit.PhysicsBody()->Velocity(), Vector3(1, 0, 0));
}

TEST_F(UnitTest, TheKillingHitThrowsTheBody) {
    // Hands out a fixed list of numbers instead of random ones. The list needs a value for each
    // draw that is made.
    class Draws : public RandomSource {
    public:
        Draws() : RandomSource(1) {}

        uint64_t Next() override { return _values[_next++]; }

        std::vector<uint64_t> _values;
        size_t _next = 0;
    } draws;

    SetGameRandom(&draws);
    draws._values = {0, ~0ull, 0, ~0ull, ~0ull}; // the rare weak fall; the lowest and the highest throw
    DamageContext hit{.Impulse = {10, 0, 0}};
    // The first context takes one value, the weak fall: 10 becomes 3.5 with a lift of 2. The other
    // two take two values each, one to decide against the weak fall and one for the lift, which
    // goes from 3 to 9 while the push stays 10.
    EXPECT_LT(Distance(DeathContext(hit).Impulse, {3.5f, 2, 0}), 0.001f);
    EXPECT_LT(Distance(DeathContext(hit).Impulse, {10, 3, 0}), 0.001f);
    EXPECT_LT(Distance(DeathContext(hit).Impulse, {10, 9, 0}), 0.001f);
    // The source is a local object, so the game must let go of it before the test ends.
    SetGameRandom(nullptr);
}

} // namespace
