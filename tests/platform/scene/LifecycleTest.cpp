#include "Probe.h"
#include "platform/scene/Frame.h"
#include "platform/time/Clock.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

using namespace Vantor::Platform;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

using Calls = std::vector<std::string>;

class LifecycleTest : public testing::Test {
protected:
    void SetUp() override {
        Clock::UseFixedDelta();
        Probe::Then = nullptr;
        Probe::Calls.clear();
    }

    void TearDown() override { Probe::Then = nullptr; }

    static Probe& Make(std::string name, Object* parent = nullptr) { return Object::Create(std::move(name), parent).Add<Probe>(); }
};

TEST_F(LifecycleTest, OneFrameCallsInOrder) {
    Object& car = Make("car").GetObject();
    EXPECT_EQ(Probe::TakeCalls(), (Calls{"car.prepared", "car.created", "car.enabled"}));
    for (int i = 0; i < 2; ++i) App::RunFrame(); // the first step is due in the second frame
    EXPECT_EQ(Probe::TakeCalls(), (Calls{"car.started", "car.frame", "car.late", "car.step", "car.frame", "car.late"}));

    Ref<Object> ref = car;
    car.Destroy();
    EXPECT_FALSE(ref);
    EXPECT_THAT(Probe::TakeCalls(), IsEmpty());
    App::RunFrame();
    EXPECT_EQ(Probe::TakeCalls(), (Calls{"car.disabled", "car.destroyed"}));
}

} // namespace
