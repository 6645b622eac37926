/*
 * Runs one frame's worth of events, maps, lists, random numbers and pooling again and again and
 * compares the memory in use before and after. What a frame takes and frees again does not count;
 * what stays behind does.
 */
#include "platform/base/Event.h"
#include "platform/base/Log.h"
#include "platform/base/Memory.h"
#include "platform/base/Pool.h"
#include "platform/base/Random.h"
#include "platform/base/Tables.h"

#include <gtest/gtest.h>

using namespace Vantor::Platform;

namespace {

struct Car : Owner {
    int Heard = 0;

    void Hear(int value) { Heard += value; }
};

// A steady frame must give back what it takes, whichever of these features it uses.
TEST(AllocationTest, ASteadyFrameKeepsNoMemory) {
    Own<Car> car = Make<Car>();
    Event<int> event;
    event.Subscribe(*car, &Car::Hear);
    event.Subscribe(*car, [&car](int value) { car->Hear(value); });
    OrderedMap<std::string, int> byName;
    OrderedMap<Ref<Car>, int> byCar;
    SavedList<int> list;
    ObjectPool<Car> pool({.Create = [&] { return car.get(); }});

    auto frame = [&] {
        Scope scope("Frame");
        Guarded("Raising", [&event, &car, &byCar] {
            event.Raise(1);
            ++byCar[*car];
        });
        std::vector<int> scratch;
        for (int i = 0; i < 100; ++i) scratch.push_back(GameRandom().Below(5));
        std::string_view name = "a name too long to lie inside the text itself";
        if (!byName.Contains(name)) byName[std::string(name)] = 1;
        byCar.Remove(*car);
        list.Add(3);
        list.RemoveAt(0);
        pool.Release(pool.Get());
    };
    // The first frames may keep memory, since lists grow, the pool makes its entry and byName
    // stores its one key. Measuring starts after that.
    for (int i = 0; i < 3; ++i) frame();
    size_t before = MemoryInUse();
    for (int i = 0; i < 10; ++i) frame();
    EXPECT_LE(MemoryInUse(), before);
    // Both subscriptions add 1 in each of the 3 + 10 frames, which makes 26 and proves that the
    // events were really raised.
    EXPECT_EQ(car->Heard, 26);
    Slots::FreeEnded();
}

} // namespace
