/*
 * Checks what a Type knows about a class at run time: its name, fields, rank and methods, how to
 * copy it, and how to look up a value by a path. The classes Vehicle, Taxi and OldTaxi build on
 * one another, and their Describe functions supply all of this. The fixture registers them first,
 * because copying described fields and finding a kind by name depend on it. Plain and Forgotten
 * stay unregistered to show both sides of that rule.
 */
#include "platform/data/Type.h"

#include "platform/content/ObjectNodes.h"
#include "platform/data/Describe.h"
#include "platform/data/Facts.h"
#include "platform/scene/Object.h"

#include <gmock/gmock.h>

namespace Vantor::Platform {

namespace {

using testing::ElementsAre;

enum class Gang : uint8_t { None, Razors, Moretti, Player = 7 };
enum class Step { Back = -1, Stay, On };

// Contains a list of itself, so describing it must not require its own description to be complete.
struct Reward {
    int Dollars = 10;
    std::vector<Reward> More;
};

struct Marker {}; // a base without fields

struct Goal : Marker {
    std::string Title;
    Gang Of = Gang::Razors;
};

// Its reference lies one struct deep, which shows that copying also redirects references inside
// nested values.
struct Engine {
    float Power = 100;
    Ref<Object> Starter;
};

class Vehicle : public Component {
public:
    float Mass() const { return _mass; }

    void SetMass(float mass) { _mass = mass, ++Writes; }

    void Honk(int times, std::string_view tone) { Honks.emplace_back(times, tone); }

    const Reward& GetReward() const { return _reward; }

    // Keys lose the leading underscore, and a getter loses its Get, so _engine becomes "engine"
    // and GetReward becomes "Reward". Mass is copied through its setter instead of the field.
    // Whatever is not listed, such as Honks and RunTimeOnly, stays behind in a copy.
    static void Describe(Describer<Vehicle>& type) {
        type.Fields<&Vehicle::_engine>()
            .Optional<&Vehicle::_wheels, &Vehicle::Partner>()
            .Property<&Vehicle::Mass, &Vehicle::SetMass>()
            .View<&Vehicle::GetReward>()
            .Methods<&Vehicle::Honk>()
            .Rank(3);
    }

    std::vector<std::pair<int, std::string>> Honks;
    Ref<Vehicle> Partner;
    int Writes = 0, RunTimeOnly = 0;

private:
    Engine _engine;
    std::vector<Ref<Object>> _wheels;
    float _mass = 1;
    Reward _reward;

    // Defined inside the class, these friends are found only through their argument, yet that
    // works for derived classes too. They open the private fields to the tests.
    friend Engine& EngineOf(Vehicle& vehicle) { return vehicle._engine; }

    friend std::vector<Ref<Object>>& WheelsOf(Vehicle& vehicle) { return vehicle._wheels; }
};

class IPaid {
public:
    virtual ~IPaid() = default;
    int Fare = 5;
};

// IPaid comes first and has data, so a pointer to a Taxi is not a pointer to its Vehicle. Field
// access, copying and method calls all have to shift the address. Fare stays undescribed because
// Describe names only Vehicle as a base.
class Taxi : public IPaid, public Vehicle { // the base is not at offset 0
public:
    static void Describe(Describer<Taxi>& type) { type.Fields<&Taxi::Sign>().Base<Vehicle>(); }

    std::string Sign = "TAXI";
};

// Inherits the Describe of Taxi and with it the rank 3, but has a name and a Type of its own.
class OldTaxi : public Taxi {}; // describes nothing of its own

class Plain : public Component {};

// Describes a field but is missing from AddKinds, so copying it has to throw instead of silently
// losing Count.
class Forgotten : public Component {
public:
    static void Describe(Describer<Forgotten>& type) { type.Fields<&Forgotten::Count>(); }

    int Count = 0;
};

class TypeTest : public testing::Test {
protected:
    TypeTest() { AddKinds<Component, Vehicle, Taxi, OldTaxi>(); }
};

template <class T> std::vector<std::string> KeysOf(T& thing) {
    std::vector<std::string> keys;
    Described<T>().EachField(&thing, [&](std::string_view key, const Type&, void*) { keys.emplace_back(key); });
    return keys;
}

} // namespace

TEST_F(TypeTest, KnowsNamesAndFields) {
    Taxi taxi;
    Goal goal;
    const Vehicle& vehicle = taxi;
    // The reference is to a Vehicle, but the type comes from the object itself.
    EXPECT_EQ(TypeOf(vehicle).Name(), "Taxi");
    EXPECT_EQ(&TypeOf(vehicle), &TypeOf<Taxi>());
    EXPECT_NE(TypeOf<Taxi>().Number(), TypeOf<Vehicle>().Number());
    EXPECT_EQ(TypeOf<OldTaxi>().Rank(), 3);
    // Without a Rank in its description a class is placed far behind those that have one.
    EXPECT_GT(TypeOf<Plain>().Rank(), 1000);
    EXPECT_EQ(FindComponentKind("Taxi"), &TypeOf<Taxi>());
    EXPECT_EQ(FindComponentKind("Bicycle"), nullptr);
    EXPECT_THAT(KeysOf(taxi), ElementsAre("Sign", "engine", "wheels", "Partner", "Mass", "Reward"));
    EXPECT_THAT(KeysOf(goal), ElementsAre("Title", "Of"));
    EXPECT_EQ(NameOf(Gang::Player), "Player");
    EXPECT_EQ(NameOf(static_cast<Gang>(5)), "");
    EXPECT_EQ(ValueOf<Step>("Back"), Step::Back);
    EXPECT_EQ(ValueOf<Step>("Sideways"), std::nullopt);
}

TEST_F(TypeTest, CopiesWhatIsDescribedAndTurnsReferencesIntoTheCopy) {
    Object &inside = Object::Create("wheel"), &outside = Object::Create("road"), &copied = Object::Create("wheel");
    // Returns the counterpart inside the copy, or nullptr for things outside it, whose references
    // then stay as they are. That is why Partner still points to the original afterwards.
    auto inCopy = [&](Owner* thing) -> Owner* { return thing == &inside ? &copied : nullptr; };
    OldTaxi original, copy;
    original.Sign = "FREE";
    original.Fare = 9;
    original.RunTimeOnly = 4;
    original.SetMass(900);
    original.Partner = &original;
    EngineOf(original) = {250, inside};
    WheelsOf(original) = {inside, outside};
    TypeOf(original).CopyFields(&copy, &original, inCopy);
    EXPECT_EQ(copy.Sign, "FREE");
    // 5 is the default: the 9 was set in IPaid, which is not described.
    EXPECT_EQ(copy.Fare, 5);
    EXPECT_EQ(copy.RunTimeOnly, 0);
    EXPECT_EQ(copy.Mass(), 900);
    EXPECT_EQ(copy.Partner.Get(), &original);
    EXPECT_EQ(EngineOf(copy).Power, 250);
    EXPECT_EQ(EngineOf(copy).Starter.Get(), &copied);
    EXPECT_THAT(WheelsOf(copy), ElementsAre(Ref(copied), Ref(outside)));

    Plain plain, other;
    TypeOf<Plain>().CopyFields(&other, &plain, inCopy); // nothing to copy, so it need not be registered
    Forgotten forgotten, lost;
    EXPECT_THROW(TypeOf<Forgotten>().CopyFields(&lost, &forgotten, inCopy), InvalidOperation);
}

TEST_F(TypeTest, CallsMethodsByName) {
    OldTaxi taxi;
    const Type& type = TypeOf(taxi);
    EXPECT_TRUE(type.HasMethod("Honk", 2));
    // A method is matched by its name together with the number of arguments.
    EXPECT_FALSE(type.HasMethod("Honk", 1));
    // Arguments arrive as text and are converted to the parameter types: "3" becomes an int,
    // "three" cannot.
    std::vector<std::string> with = {"3", "low"}, wrong = {"three", "low"};
    type.CallMethod(&taxi, "Honk", with);
    EXPECT_THAT(taxi.Honks, ElementsAre(std::pair(3, "low")));
    EXPECT_THROW(type.CallMethod(&taxi, "Honk", wrong), ArgumentError);
    EXPECT_THROW(type.CallMethod(&taxi, "Fly", {}), KeyNotFound);
}

TEST_F(TypeTest, TellsFactsByPath) {
    OldTaxi taxi;
    WheelsOf(taxi).resize(4);
    const Vehicle& vehicle = taxi;
    EXPECT_EQ(FactOf(vehicle, "Sign"), Fact("TAXI"));
    EXPECT_EQ(FactOf(vehicle, "engine.Power"), Fact(100.0));
    // A list as a whole tells its size, while a number in the path picks one item; 7 is beyond the
    // four wheels and gives nothing.
    EXPECT_EQ(FactOf(vehicle, "wheels"), Fact(4.0));
    EXPECT_EQ(FactOf(vehicle, "Reward.Dollars"), Fact(10.0));
    EXPECT_EQ(FactOf(vehicle, "engine.Color"), std::nullopt);
    EXPECT_EQ(FactOf(vehicle, "wheels.7.Name"), std::nullopt);

    struct Save {
        OrderedMap<Gang, Reward> Rewards;
        std::optional<Goal> Now;
        Vector3 Position{1, 2, 3};
    } save;

    Described<Save>();
    // Both new rewards hold their default of 10 dollars, which the path below reads from the
    // second.
    save.Rewards[Gang::Moretti].More.resize(2);
    EXPECT_EQ(FactOf(save, "Rewards.Moretti.More.1.Dollars"), Fact(10.0));
    EXPECT_EQ(FactOf(save, "Rewards.Razors.Dollars"), std::nullopt);
    EXPECT_EQ(FactOf(save, "Now.Of"), std::nullopt);
    // An empty optional tells nothing. Once filled, its fields can be reached, and an enum is told
    // by name.
    save.Now.emplace();
    EXPECT_EQ(FactOf(save, "Now.Of"), Fact("Razors"));
    EXPECT_EQ(FactOf(save, "Position.z"), Fact(3.0));
}

} // namespace Vantor::Platform
