/*
 * Registers small services in the static registry and checks how keys, lifetimes and hooks behave
 * together. The first tests match a table of makers against an order of names; the others register
 * directly and then call Awake, Update or Clear for one lifetime. Plain notes each hook it hears
 * in a shared list, which makes the order of calls comparable.
 */
#include "core/services/Services.h"
#include "core/services/Hooks.h"
#include "core/services/ServiceMakers.h"
#include "platform/base/Log.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <set>

using namespace Vantor;
using testing::ElementsAre;

namespace {

// Filled by all Plain objects in the order their hooks run, and emptied before each test by SetUp.
std::vector<std::string> hookCalls;

struct INamed : IService {
    virtual std::string Name() const = 0;
};

struct IOther : IService {};

// INamed and IOther each bring their own IService base, so one Plain can stand under two keys, and
// a reference to one interface reaches the other only through a dynamic_cast.
struct Plain : Owner, INamed, IOther, IAwake, IUpdate, IDestroy {
    explicit Plain(std::string name) : _name(std::move(name)) {}

    std::string Name() const override { return _name; }

    void OnAwake() override { hookCalls.push_back(_name + " awake"); }

    void OnUpdate() override { hookCalls.push_back(_name + " update"); }

    void Destroy() override { hookCalls.push_back(_name + " destroy"); }

    std::string _name;
};

// Each N makes a separate type and so a separate key, and N is also the name in the list:
// Numbered<2> notes "2 update".
template <int N> struct Numbered : Plain {
    Numbered() : Plain(std::to_string(N)) {}
};

struct Throwing : Owner, IService, IUpdate {
    void OnUpdate() override { throw InvalidOperation("no"); }
};

class ServicesTest : public testing::Test {
protected:
    void SetUp() override { hookCalls.clear(); }
};

TEST_F(ServicesTest, TheOrderAndTheFactoriesMustNameTheSameServices) {
    ServiceMakers makers;
    makers.Add<Throwing>();
    makers.Omit<IOther>();
    auto registerAll = [&](std::vector<std::string_view> order) { makers.Register(order, ServiceLifetime::Gameplay); };
    // An omitted service must still be named in the order, so leaving out IOther is an error. The
    // next order fails for the opposite reason: INamed is named but was neither added nor omitted.
    EXPECT_THROW(registerAll({"Throwing"}), InvalidOperation);
    EXPECT_THROW(registerAll({"INamed", "IOther", "Throwing"}), InvalidOperation);
    registerAll({"IOther", "Throwing"});
    EXPECT_TRUE(Services::TryGet<Throwing>());
    EXPECT_FALSE(Services::TryGet<IOther>());
}

struct First : Owner, IService {};

// The list states which services have to stand before this one in an order.
struct Second : Owner, IService {
    using ComesAfter = ServiceList<First>;
};

TEST_F(ServicesTest, AWrongOrderNamesThePair) {
    ServiceMakers makers;
    makers.Add<Second>();
    makers.Add<Throwing>();
    makers.Add<First>();
    // A plain try is used because the text matters too; ADD_FAILURE is reached only if nothing was
    // thrown.
    try {
        makers.Register(std::vector<std::string_view>{"Throwing", "Second", "First"}, ServiceLifetime::Gameplay);
        ADD_FAILURE();
    } catch (const InvalidOperation& error) {
        EXPECT_STREQ(error.what(), "Second must come after First in the order of services");
    }
    // Throwing stood first and broke no rule, yet it must not be registered either: the whole
    // order is checked before the first service is made.
    EXPECT_FALSE(Services::HasAny(ServiceLifetime::Gameplay));
    std::set<std::vector<std::string_view>> orders;
    // Three names have six orders, and First stands before Second in half of them. Fifty seeds
    // must find all three, and Register must accept each one.
    for (unsigned seed = 0; seed < 50; ++seed) orders.insert(makers.Shuffled(std::vector<std::string_view>{"Throwing", "First", "Second"}, seed));
    EXPECT_EQ(orders.size(), 3);
    for (const auto& order : orders) makers.Register(order, ServiceLifetime::Gameplay);
}

TEST_F(ServicesTest, AreFoundUnderTheirKeyAloneAndCalledInOrder) {
    Services::Register<Numbered<1>>(Make<Numbered<1>>(), ServiceLifetime::App);
    Services::Register<INamed>(Make<Numbered<2>>(), ServiceLifetime::Gameplay);
    Services::Register<Numbered<3>>(Make<Numbered<3>>(), ServiceLifetime::App);

    EXPECT_EQ(Services::Get<INamed>().Name(), "2");
    // The object is a Numbered<2>, but only the key it was registered under finds it.
    EXPECT_EQ(Services::TryGet<Numbered<2>>(), nullptr);
    EXPECT_THROW(Services::Get<Numbered<2>>(), KeyNotFound);

    // Services 1 and 3 share a lifetime and are called in the order of registration, although 2
    // was registered between them.
    Services::Awake(ServiceLifetime::App);
    Services::Update(ServiceLifetime::Gameplay);
    EXPECT_THAT(hookCalls, ElementsAre("1 awake", "3 awake", "2 update"));
}

TEST_F(ServicesTest, AKeyStaysWithItsFirstServiceAndLifetime) {
    Services::Register<INamed>(Make<Numbered<1>>(), ServiceLifetime::App);
    // The second registration has no effect, not even through its lifetime: clearing Gameplay
    // leaves service 1 in place, and updating Gameplay calls nobody.
    Services::Register<INamed>(Make<Numbered<2>>(), ServiceLifetime::Gameplay);
    Services::Clear(ServiceLifetime::Gameplay);
    EXPECT_EQ(Services::Get<INamed>().Name(), "1");
    Services::Update(ServiceLifetime::Gameplay);
    EXPECT_TRUE(hookCalls.empty());
}

TEST_F(ServicesTest, OneObjectUnderTwoKeysHearsEachHookOnce) {
    Services::Register<INamed>(Make<Numbered<1>>(), ServiceLifetime::App);
    // This form takes a reference to the object that the first key already holds, so no second
    // service comes into being.
    Services::Register<IOther>(dynamic_cast<Plain&>(Services::Get<INamed>()), ServiceLifetime::App);
    Services::Update(ServiceLifetime::App);
    EXPECT_THAT(hookCalls, ElementsAre("1 update"));
    // The two interfaces are different subobjects, so both are cast to Plain before their
    // addresses are compared.
    EXPECT_EQ(dynamic_cast<Plain*>(&Services::Get<INamed>()), dynamic_cast<Plain*>(&Services::Get<IOther>()));
}

TEST_F(ServicesTest, AnErrorEndsItsPassAndTheNextOneStartsAtTheTop) {
    Services::Register<Numbered<1>>(Make<Numbered<1>>(), ServiceLifetime::App);
    Services::Register<Throwing>(Make<Throwing>(), ServiceLifetime::App);
    Services::Register<Numbered<2>>(Make<Numbered<2>>(), ServiceLifetime::App);
    // The first pass ends at Throwing and never reaches 2. The second pass starts with 1 again
    // instead of going on where the error happened, which gives "1 update" twice.
    EXPECT_THROW(Services::Update(ServiceLifetime::App), InvalidOperation);
    EXPECT_THROW(Services::Update(ServiceLifetime::App), InvalidOperation);
    EXPECT_THAT(hookCalls, ElementsAre("1 update", "1 update"));
}

struct Meddling : Owner, IService, IUpdate {
    // Registers into the very lifetime whose update is running.
    void OnUpdate() override { Services::Register<Numbered<9>>(Make<Numbered<9>>(), ServiceLifetime::App); }
};

TEST_F(ServicesTest, TheListsMayNotChangeDuringTheirOwnPass) {
    Services::Register<Meddling>(Make<Meddling>(), ServiceLifetime::App);
    EXPECT_THROW(Services::Update(ServiceLifetime::App), InvalidOperation);
}

TEST_F(ServicesTest, WhatIsClearedIsGoneAtOnceAndCanBeRegisteredAnew) {
    Services::Register<INamed>(Make<Numbered<1>>(), ServiceLifetime::Gameplay);
    // The Ref turns empty when its object is destroyed, so it shows that Clear destroys the
    // service at once.
    Ref<INamed> old = Services::Get<INamed>();
    Services::Clear(ServiceLifetime::Gameplay);
    EXPECT_FALSE(old);
    EXPECT_FALSE(Services::HasAny(ServiceLifetime::Gameplay));
    // A key normally stays with its first service, but clearing has freed this one.
    Services::Register<INamed>(Make<Numbered<2>>(), ServiceLifetime::Gameplay);
    EXPECT_EQ(Services::Get<INamed>().Name(), "2");
}

} // namespace
