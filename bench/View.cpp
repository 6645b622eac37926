/*
 * Times the drawing of the city from four places and sets it against a plain full-screen fill on
 * the same device. DrawCity moves the player and camera, lets the program run for a while, then
 * draws city and fill in turn. Only the city's time is reported as the iteration's time; the fill
 * serves for the ratio. The city is built at the first run and shared by all later ones.
 */
#include "City.h"
#include "app/quality/QualityService.h"
#include "cameras/rig/CameraMover.h"
#include "platform/base/Memory.h"
#include "platform/device/Window.h"
#include "platform/view/Environment.h"
#include "platform/view/drawing/Graphics.h"
#include "platform/view/drawing/Screen.h"
#include "platform/view/drawing/World.h"
#include "player/hub/PlayerService.h"

#include <benchmark/benchmark.h>

#include <chrono>

using namespace Vantor;

namespace {

// One picture with nothing but a color on every pixel, with as many samples.
class Fill {
public:
    Fill(int width, int height, int samples) { _target.Prepare(width, height, samples); }

    void Draw() {
        // Sets the state it needs itself, since the city is drawn between two fills and may leave
        // other settings behind.
        _target.Begin();
        glDisable(GL_DEPTH_TEST);
        // The corners run clockwise, which is a back face by default, so culling could drop the
        // only triangle.
        glDisable(GL_CULL_FACE);
        glDisable(GL_BLEND);
        glClearColor(0, 0, 0, 1);
        glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
        _program.Use();
        glBindVertexArray(_nothing);
        // The shader makes the corners (-1, -1), (-1, 3) and (3, -1) from the vertex number. This
        // one triangle covers the whole picture, and no vertex buffer is read.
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
    // Waits until the commands are carried out; without it the clock would show little more than
    // the time to hand them over.
    glFinish();
    return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
}

struct Place {
    const char* Name;
    Vector3 Stands;
};

constexpr Place Places[] = {{"home", {-104, 0, 24}}, {"main street", {-50, 0, 7.5f}}, {"plaza", {30, 0, -10}}, {"dock", {20, 0, -70}}};

// The city with its HUD on whatever draws here, beside a picture of the same size that is only cleared and filled once: that ratio does not
// depend on the machine.
void DrawCity(benchmark::State& state) {
    [[maybe_unused]] static City& city = *new City; // stays until the program ends
    const Place& place = Places[state.range(0)];
    int width = int(state.range(1)), height = int(state.range(2)), quality = int(state.range(3));
    Window::Use(NoWindow(width, height));
    Services::Get<QualityService>().SetQuality(QualityLevel(quality));
    Services::Get<PlayerService>().Teleport(place.Stands, {});
    Services::Get<CameraMover>().ForcePlayerCameraOrientation({place.Stands, FromEuler({0, 90, 0})});
    // Runs after the teleport, so that what the move sets off is not timed.
    for (int i = 0; i < 120; ++i) App::RunFrame();
    DrawScreen();
    Fill fill(width, height, quality > 1 ? 4 : 1);
    // City and fill are both drawn once untimed, which keeps first-use work out of the sums.
    fill.Draw();
    double filling = 0, drawing = 0;
    ptrdiff_t asked = 0;
    for (auto _ : state) {
        // Taken around the city's drawing alone, so the fill's memory is not counted.
        ptrdiff_t before = MemoryTaken();
        double seconds = Seconds(DrawScreen);
        asked += MemoryTaken() - before;
        state.SetIterationTime(seconds);
        drawing += seconds;
        filling += Seconds([&] { fill.Draw(); });
    }
    state.SetLabel(place.Name);
    // City at 30 ms and fill at 2 ms in each iteration give 15.
    state.counters["fills"] = drawing / filling;
    state.counters["calls"] = Graphics::Calls;
    state.counters["triangles"] = Graphics::Triangles;
    state.counters["things"] = LastCounts().Things;
    state.counters["casters"] = LastCounts().Casters;
    state.counters["growth"] = benchmark::Counter(double(asked), benchmark::Counter::kAvgIterations);
}

} // namespace

// Seven runs: the four places at quality 2, the main street at qualities 1 and 0, and the main
// street once more at 1920 by 1080. Manual time makes the library use what SetIterationTime was
// given.
BENCHMARK(DrawCity)
    ->ArgNames({"place", "width", "height", "quality"})
    ->ArgsProduct({{0, 1, 2, 3}, {960}, {540}, {2}})
    ->ArgsProduct({{1}, {960}, {540}, {1, 0}})
    ->Args({1, 1920, 1080, 2})
    ->Unit(benchmark::kMillisecond)
    ->UseManualTime();
