#include "app/Program.h"
#include "core/Core.h"
#include "platform/data/Content.h"
#include "platform/device/Window.h"
#include "platform/scene/Frame.h"
#include "platform/scene/Scenes.h"
#include "platform/time/Clock.h"
#include "platform/view/Environment.h"
#include "platform/view/drawing/Graphics.h"
#include "platform/view/drawing/Screen.h"
#include "platform/view/drawing/World.h"

#include <benchmark/benchmark.h>

#include <chrono>

using namespace Vantor;

// The street corner with its HUD on whatever draws here, beside a picture of the same size that is only cleared and filled once: that ratio
// does not depend on the machine.

namespace {

void OpenCorner() {
    static bool isOpen = false;
    if (std::exchange(isOpen, true)) return;
    Clock::UseFixedDelta();
    AddAllKinds();
    Content::Load("content");
    SceneOperation opening = Scenes::Load({.Path = "show/corner.txt", .EndsOthers = true});
    while (!opening.IsDone()) App::RunFrame();
    for (int i = 0; i < 60; ++i) App::RunFrame();
}

// One picture with nothing but a color on every pixel, with as many samples.
class Fill {
public:
    Fill(int width, int height, int samples) { _target.Prepare(width, height, samples); }

    void Draw() {
        _target.Begin();
        glDisable(GL_DEPTH_TEST);
        glDisable(GL_CULL_FACE);
        glDisable(GL_BLEND);
        glClearColor(0, 0, 0, 1);
        glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
        _program.Use();
        glBindVertexArray(_nothing);
        glDrawArrays(GL_TRIANGLES, 0, 3);
        _target.Resolve();
    }

private:
    static GLuint MakeArray() {
        GLuint array = 0;
        glGenVertexArrays(1, &array);
        return array;
    }

    Target _target;
    Program _program{"fill",
        "#version 300 es\nvoid main() { gl_Position = vec4(gl_VertexID == 2 ? 3 : -1, gl_VertexID == 1 ? 3 : -1, 0, 1); }",
        "#version 300 es\nprecision mediump float;\nout vec4 color;\nvoid main() { color = vec4(0.3, 0.5, 0.7, 1); }"};
    GLuint _nothing = MakeArray();
};

double Seconds(auto call) {
    auto start = std::chrono::steady_clock::now();
    call();
    glFinish();
    return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
}

void DrawCorner(benchmark::State& state) {
    OpenCorner();
    int width = int(state.range(0)), height = int(state.range(1));
    Window::Use(NoWindow(width, height));
    Environment::Quality = int(state.range(2));
    App::RunFrame();
    DrawScreen();
    Fill fill(width, height, Environment::Quality > 1 ? 4 : 1);
    fill.Draw();
    double filling = 0, drawing = 0;
    for (auto _ : state) {
        double seconds = Seconds(DrawScreen);
        state.SetIterationTime(seconds);
        drawing += seconds;
        filling += Seconds([&] { fill.Draw(); });
    }
    state.counters["fills"] = drawing / filling;
    state.counters["calls"] = Graphics::Calls;
    state.counters["things"] = LastCounts().Things;
    state.counters["casters"] = LastCounts().Casters;
}

} // namespace

BENCHMARK(DrawCorner)
    ->ArgNames({"width", "height", "quality"})
    ->Args({960, 540, 2})
    ->Args({960, 540, 1})
    ->Args({960, 540, 0})
    ->Args({1920, 1080, 2})
    ->Unit(benchmark::kMillisecond)
    ->UseManualTime();
