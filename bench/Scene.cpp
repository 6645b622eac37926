// What the tree of objects costs: frames, moves, copies, searches. Compare within one run.
#include "platform/base/Memory.h"
#include "platform/base/Reset.h"
#include "platform/data/Describe.h"
#include "platform/frame/Frame.h"
#include "platform/scene/Object.h"
#include "platform/scene/Scenes.h"
#include "platform/time/Clock.h"

#include <benchmark/benchmark.h>

using namespace Vantor::Platform;

namespace {

class Plain : public Component {};

class Ticking : public Component {
public:
    int Frames = 0;

    void OnFrame() override { ++Frames; }
};

class Double : public Component {
public:
    int Placed = 0;

    void OnPlaced(uint8_t) override { ++Placed; }
};

class View : public Component {
public:
    Ref<Object> First, Last;
    int Value = 5;

    void OnCreated() override { ++Value; }

    static void Describe(Describer<View>& type) { type.Fields<&View::First, &View::Last, &View::Value>(); }
};

struct World { // a fresh one for each benchmark

    World() {
        ResetPlatform();
        Clock::UseFixedDelta();
    }

    ~World() { ResetPlatform(); }
};

template <class T> void AddMany(int64_t count) {
    for (int64_t i = 0; i < count; ++i) Object::Create("thing").Add<T>();
    for (int i = 0; i < 3; ++i) App::RunFrame();
}

template <class T> void Frame(benchmark::State& state) {
    World world;
    AddMany<T>(state.range(0));
    ptrdiff_t before = MemoryTaken();
    for (auto _ : state) App::RunFrame();
    state.counters["growth"] = static_cast<double>(MemoryTaken() - before);
}

BENCHMARK(Frame<Plain>)->Arg(0)->Arg(20000);
BENCHMARK(Frame<Ticking>)->Arg(1000);

// A character with 60 bones in a chain of 12 limbs: each bone is turned, then each matrix is read.
template <class T> void Skeleton(benchmark::State& state) {
    World world;
    Object& root = Object::Create("root");
    std::vector<Object*> bones;
    for (int limb = 0; limb < 12; ++limb) {
        Object* parent = &root;
        for (int i = 0; i < 5; ++i) bones.push_back(parent = &Object::Create("bone", parent));
        parent->Add<T>();
    }
    float angle = 0;
    for (auto _ : state) {
        root.SetPosition({angle += 0.01f, 0, 0});
        Quaternion turn{0, 0.6f, 0, 0.8f + angle * 1e-6f};
        for (Object* bone : bones) bone->SetLocalRotation(turn);
        for (Object* bone : bones) benchmark::DoNotOptimize(bone->LocalToWorld());
    }
    state.SetItemsProcessed(state.iterations() * static_cast<int64_t>(bones.size()));
}

BENCHMARK(Skeleton<Plain>);
BENCHMARK(Skeleton<Double>);

// A thousand icons of six objects and six components, made and destroyed within a frame.
void CloneIcons(benchmark::State& state) {
    World world;
    AddKinds<Component, View, Plain>();
    Object& icon = Object::CreateOutside("icon");
    View& view = icon.Add<View>();
    for (int i = 0; i < 5; ++i) Object::Create("part", &icon).Add<Plain>();
    view.First = *icon.Children().front();
    view.Last = *icon.Children().back();
    Object& map = Object::Create("map");
    for (auto _ : state) {
        for (int i = 0; i < 1000; ++i) Clone(view, &map);
        state.PauseTiming();
        for (Object* copy : map.Children()) copy->Destroy();
        App::RunFrame();
        state.ResumeTiming();
    }
    state.SetItemsProcessed(state.iterations() * 1000);
}

BENCHMARK(CloneIcons);

void DestroyIcons(benchmark::State& state) {
    World world;
    Object& map = Object::Create("map");
    for (auto _ : state) {
        state.PauseTiming();
        for (int i = 0; i < 1000; ++i) {
            Object& icon = Object::Create("icon", &map);
            for (int k = 0; k < 5; ++k) Object::Create("part", &icon).Add<Plain>();
        }
        state.ResumeTiming();
        for (Object* icon : map.Children()) icon->Destroy();
        App::RunFrame();
    }
    state.SetItemsProcessed(state.iterations() * 1000);
}

BENCHMARK(DestroyIcons);

void FindOnObject(benchmark::State& state) {
    World world;
    Object& object = Object::Create("object");
    object.Add<Plain>();
    object.Add<Ticking>();
    object.Add<Double>();
    object.Add<View>();
    for (auto _ : state) benchmark::DoNotOptimize(object.Find<View>());
}

BENCHMARK(FindOnObject);

// 39 askers of a scene of 20,000 objects in which something has just changed, or nothing.
void AskIndex(benchmark::State& state) {
    World world;
    AddMany<Plain>(20000);
    AddMany<Ticking>(500);
    for (auto _ : state) {
        if (state.range(0)) Object::Create("new").Add<Ticking>();
        for (int i = 0; i < 39; ++i) benchmark::DoNotOptimize(Scenes::Active().Components<Ticking>(Inactive::Skip));
    }
}

BENCHMARK(AskIndex)->Arg(0)->Arg(1)->Iterations(2000);

// A car with 20 objects goes on and off.
void Switch(benchmark::State& state) {
    World world;
    Object& car = Object::Create("car");
    for (int i = 0; i < 20; ++i) Object::Create("part", &car).Add<Ticking>();
    for (auto _ : state) {
        car.SetActive(false);
        car.SetActive(true);
    }
}

BENCHMARK(Switch);

} // namespace
