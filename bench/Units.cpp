/*
 * Times people in the running program: making and removing one, whole frames with many of them,
 * and a hit on one. Prepare sets up the program once, and all benchmarks share that world. Each
 * one therefore removes the people it added, or they would burden the frames of the next.
 */
#include "platform/base/Memory.h"
#include "platform/content/Content.h"
#include "platform/frame/Frame.h"
#include "platform/time/Clock.h"
#include "playtest/Kinds.h"
#include "units/character/Humanoids.h"
#include "units/model/UnitService.h"
#include "units/skin/CharacterSkin.h"

#include <benchmark/benchmark.h>

using namespace Vantor;

static void Prepare() {
    // The initializer of a static runs once, so later calls do nothing. Its order matters: kinds
    // come before the content that uses them, and templates before their clones.
    [[maybe_unused]] static bool isReady = [] {
        AddAllKinds();
        Content::Load("content");
        Content::Read("templates/street.txt", R"(
            {name: street, layer: Ground, Collider: {Box: [1000, 1, 1000], Center: [0, -0.5, 0]}}
            {name: services, ShowServices: {pack: show}, children: [{from: camera_rig}]})");
        Clock::UseFixedDelta();
        Clone(Content::Get<Object>("street"));
        Clone(Content::Get<Object>("services"));
        return true;
    }();
}

static Citizen& AddPerson(int number) {
    // Ten to a row, 2 apart: number 23 stands at x 6, z 4.
    auto& person = Clone(Content::Get<Object>("citizen"), Pose{{float(number % 10) * 2, 0, float(number / 10) * 2}}).Get<Citizen>();
    person.Init();
    Services::Get<CharacterUnitService>().CreateNpcCharacterUnit(person, UnitRole::Neutral, 1e6f, {});
    return person;
}

static void Remove(Citizen& person) {
    // The service lets go of the unit while its object still exists.
    Services::Get<CharacterUnitService>().RemoveUnit(person);
    person.RootSceneObject().DestroyNow();
}

static void MakePerson(benchmark::State& state) {
    Prepare();
    // The person is gone before the next is made, so place 0 is free in each iteration.
    for (auto _ : state) Remove(AddPerson(0));
}

// A frame of the whole program, with so many people who stand about, or lie about as ragdolls.
static void FrameOfPeople(benchmark::State& state, bool haveFallen) {
    Prepare();
    std::vector<Citizen*> people;
    for (int i = 0; i < state.range(0); ++i) people.push_back(&AddPerson(i));
    if (haveFallen)
        for (Citizen* person : people) person->Skin().ToRagdoll({0, 1, 5});
    // What making or toppling people sets off gets 30 frames to settle before time and memory are
    // measured.
    for (int i = 0; i < 30; ++i) App::RunFrame();
    ptrdiff_t before = MemoryTaken();
    for (auto _ : state) App::RunFrame();
    state.counters["growth"] = benchmark::Counter(double(MemoryTaken() - before), benchmark::Counter::kAvgIterations);
    for (Citizen* person : people) Remove(*person);
}

// With the frame in which it happens.
static void TakeHit(benchmark::State& state) {
    Prepare();
    Citizen& person = AddPerson(0);
    Services::Get<HealthBarService>().CreateBandit(person, 1, BanditFeatureFlags::None);
    for (auto _ : state) {
        Services::Get<UnitService>().TakeDamage({.Receiver = person, .Damage = 1});
        App::RunFrame();
    }
    Remove(person);
}

BENCHMARK(MakePerson)->Unit(benchmark::kMicrosecond);
// With 0 people it gives the cost of the bare frame, to be subtracted from that with 40.
BENCHMARK_CAPTURE(FrameOfPeople, standing, false)->Arg(0)->Arg(40)->Unit(benchmark::kMicrosecond);
// The fixed count makes each run time the same stretch of the fall, frames 31 to 230. A count
// chosen by the library could reach far into the time when the bodies lie still.
BENCHMARK_CAPTURE(FrameOfPeople, falling, true)->Arg(20)->Iterations(200)->Unit(benchmark::kMicrosecond);
BENCHMARK(TakeHit)->Unit(benchmark::kMicrosecond);
