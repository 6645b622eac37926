/*
 * Times the ways from text or code to living objects: reading a level's text into nodes, making as
 * many objects by hand, opening the level as a scene, and cloning a template. Where objects are
 * made, the timer is paused while they are cleared away, so only the making counts. Those
 * benchmarks end by resetting the platform, and the ones that need kinds and templates add them
 * anew.
 */
#include "platform/content/Content.h"

#include "platform/base/Reset.h"
#include "platform/base/Text.h"
#include "platform/data/Describe.h"
#include "platform/frame/Frame.h"
#include "platform/scene/Scenes.h"
#include "platform/time/Clock.h"

#include <benchmark/benchmark.h>

#include <algorithm>
#include <chrono>

using namespace Vantor::Platform;

namespace {

struct Solid : Component {
    Vector3 Size;
    float Mass = 1;
    std::string Material;

    static void Describe(Describer<Solid>& type) { type.Fields<&Solid::Size, &Solid::Mass, &Solid::Material>(); }
};

// The templates here give no body or parts in the text of a Prop, but have children of these
// names. Keep the names of fields and children in step.
struct Prop : Component {
    Ref<Solid> body;
    std::vector<Ref<Solid>> parts;
    int Points = 0;

    static void Describe(Describer<Prop>& type) { type.Fields<&Prop::body, &Prop::Points>().Optional<&Prop::parts>(); }
};

// Has to run before the level part is opened, since its objects are copied from crate and wall by
// name.
void ReadTemplates() {
    AddKinds<Component, Solid, Prop>();
    Content::Read("templates/props.txt", R"(
{name: crate, Prop: {Points: 3}, children: [{name: body, Solid: {Size: [1, 1, 1], Mass: 20, Material: wood}}]}
{name: wall, Solid: {Size: [4, 3, 0.2], Material: brick}}
)");
}

// 3,000 objects: crates of two objects each, walls, and posts that are no copies.
std::string LevelPart() {
    std::string text = "{name: part, children: [\n";
    // Each round adds a crate with its body, a wall and a post, four objects, so 750 rounds make
    // 3,000 beside the root. The last entry also ends in a comma, which the reader has to accept
    // before the closing bracket.
    for (int i = 0; i < 750; ++i) {
        text += Format("{from: crate, name: crate_{0}, at: [{0}, 0, 2.5], turn: 90}, {from: wall, at: [{0}, 0, 7]},\n", i);
        text += Format("{name: post_{0}, at: [{0}, 1, 1], Solid: {Size: [0.1, 2, 0.1], Material: steel}},\n", i);
    }
    return text + "]}";
}

void ReadText(benchmark::State& state) {
    std::string text = LevelPart();
    // Only the tree of nodes is built here, and nothing is made from it, so crate and wall need
    // not be known yet.
    for (auto _ : state) benchmark::DoNotOptimize(NodeTree(text).Things().data());
    state.SetBytesProcessed(static_cast<int64_t>(state.iterations() * text.size()));
}

BENCHMARK(ReadText)->Unit(benchmark::kMicrosecond);

// As many objects made by code: what opening a file is to be compared with.
void MakeByCode(benchmark::State& state) {
    for (auto _ : state) {
        Object& part = Object::CreateOutside("part");
        // A flat list under one root, each with one Solid, whereas the crates of the level part
        // have a child.
        for (int i = 0; i < 3000; ++i) {
            Object& thing = Object::Create("post", &part);
            thing.SetLocalPosition({static_cast<float>(i), 1, 1});
            auto& shape = thing.Add<Solid>();
            shape.Size = {0.1f, 2, 0.1f};
            shape.Material = "steel";
        }
        state.PauseTiming();
        part.DestroyNow();
        App::RunFrame();
        state.ResumeTiming();
    }
    ResetPlatform();
}

BENCHMARK(MakeByCode)->Unit(benchmark::kMicrosecond);

void OpenLevelPart(benchmark::State& state) {
    Clock::UseFixedDelta(1 / 60.0f);
    ReadTemplates();
    Content::Read("scenes/part.txt", LevelPart());
    double longest = 0;
    for (auto _ : state) {
        SceneOperation load = Scenes::Load({.Path = "part.txt"});
        // The load goes on while frames run. The longest frame is kept over all rounds; the call
        // that starts the load is not part of it.
        while (!load.IsDone()) {
            auto start = std::chrono::steady_clock::now();
            App::RunFrame();
            longest = std::max(longest, std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count());
        }
        state.PauseTiming();
        if (load.HasFailed()) state.SkipWithError("the scene did not open");
        // The scene has to be gone before the next round opens the same path again.
        SceneOperation unload = Scenes::Unload({"part.txt"});
        while (!unload.IsDone()) App::RunFrame();
        state.ResumeTiming();
    }
    state.counters["longest frame, ms"] = longest;
    ResetPlatform();
}

BENCHMARK(OpenLevelPart)->Unit(benchmark::kMicrosecond);

// A view of 50 components, one of which points at all others.
void CloneTemplate(benchmark::State& state) {
    AddKinds<Component, Solid, Prop>();
    std::string text = "{name: view, Prop: {}, children: [{name: body, Solid: {}}, {name: parts, children: [\n";
    // With the Prop and the Solid of the body, these 48 make the 50 components.
    for (int i = 0; i < 48; ++i) text += "{name: part, Solid: {Size: 1, Material: steel}},\n";
    Content::Read("templates/view.txt", text + "]}]}");
    const Object& view = Content::Get<Object>("view");
    for (auto _ : state) {
        Object& copy = Clone(view);
        state.PauseTiming();
        copy.DestroyNow();
        App::RunFrame();
        state.ResumeTiming();
    }
    ResetPlatform();
}

BENCHMARK(CloneTemplate)->Unit(benchmark::kMicrosecond);

} // namespace
