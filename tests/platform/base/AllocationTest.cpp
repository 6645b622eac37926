#include "platform/base/BlockPool.h"
#include "platform/base/Event.h"
#include "platform/base/Log.h"
#include "platform/base/Pool.h"
#include "platform/base/PoolUse.h"
#include "platform/base/Random.h"
#include "platform/base/Tables.h"

#include <gtest/gtest.h>

#include <thread>

using namespace Vantor::Platform;

namespace {

struct Car : Owner {
    int Heard = 0;

    void Hear(int value) { Heard += value; }
};

// A steady frame must not allocate, whichever of these features it uses.
TEST(AllocationTest, ASteadyFrameAllocatesNothing) {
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
    frame();
    size_t before = PoolGrowth();
    for (int i = 0; i < 10; ++i) frame();
    EXPECT_EQ(PoolGrowth(), before);
    EXPECT_EQ(car->Heard, 22);
    Slots::FreeEnded();
}

// What is taken after something has appeared, and not given back, comes from the reserve.
TEST(AllocationTest, TheReserveServesEverySizeMoreThanOnce) {
    std::vector<std::string> taken;
    taken.reserve(100);
    BlockPool::StockUp();
    size_t before = PoolGrowth();
    for (size_t size : {20, 100, 399, 815, 2071, 6144, 20'000, 60'000})
        for (int i = 0; i < 2; ++i) taken.emplace_back(size, 'x');
    EXPECT_EQ(PoolGrowth(), before);
    while (PoolGrowth() == before) taken.emplace_back(60'000, 'x'); // the reserve is used up
    BlockPool::StockUp();
    before = PoolGrowth();
    taken.emplace_back(60'000, 'x');
    EXPECT_EQ(PoolGrowth(), before);
}

// A saved game is written and freed in the background. Its memory must not be replaced by new memory each time.
TEST(AllocationTest, WhatAnotherThreadGivesBackFillsTheReserve) {
    std::vector<std::string> taken;
    taken.reserve(1000);
    BlockPool::StockUp();
    for (size_t before = PoolGrowth(); PoolGrowth() == before;) taken.emplace_back(60'000, 'x'); // the reserve is used up
    std::thread([&] { taken.clear(); }).join();
    size_t before = PoolGrowth();
    BlockPool::StockUp();
    EXPECT_EQ(PoolGrowth(), before);
}

} // namespace
