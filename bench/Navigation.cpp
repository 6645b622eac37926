#include "platform/navigation/Navigation.h"
#include "platform/navigation/Baking.h"
#include "platform/navigation/Kinds.h"
#include "platform/navigation/NavAgent.h"
#include "platform/navigation/NavObstacle.h"
#include "platform/navigation/NavSurface.h"
#include "platform/frame/Frame.h"
#include "platform/time/Clock.h"

#include <benchmark/benchmark.h>

#include <memory>
#include <vector>

// A city of 240 x 240 m: blocks of houses between roads 12 m wide with sidewalks, and 60 cars parked along them.
using namespace Vantor::Platform;

namespace {

constexpr float Half = 120, Block = 40, Road = 12, Sidewalk = 3;
constexpr uint8_t Roads = 3, Sidewalks = 4;

void Pave(NavSource& city, Vector3 from, Vector3 to, uint8_t area) {
    Vector3 left(from.x, from.y, to.z), right(to.x, from.y, from.z);
    city.Ground.push_back({from, left, to, area});
    city.Ground.push_back({from, to, right, area});
}

NavSource Streets() {
    NavSource city;
    Pave(city, {-Half, 0, -Half}, {Half, 0, Half}, Roads);
    for (float x = -Half; x < Half; x += Block) {
        for (float z = -Half; z < Half; z += Block) {
            Vector3 least(x + Road / 2, 0.15f, z + Road / 2), most(x + Block - Road / 2, 0.15f, z + Block - Road / 2);
            Pave(city, least, most, Sidewalks);
            Vector3 middle = (least + most) / 2, size = (most - least) / 2 - Vector3(Sidewalk, 0, Sidewalk);
            for (float side : {-1.0f, 1.0f}) // two houses with an alley between them
                city.Solids.push_back({{middle + Vector3(side * (size.x / 2 + 1), 3, 0)}, {size.x / 2 - 1, 3, size.z}});
        }
    }
    return city;
}

struct Play {
    Play() {
        AddNavigationKinds();
        Clock::UseFixedDelta(0.02f);
        Object::Create("level").Add<NavSurface>().SetMesh(std::make_shared<BakedMesh>(BakeMesh(Streets())));
        for (int i = 0; i < 60; ++i) {
            Vector3 place(static_cast<float>(i % 6) * Block - Half + 5, 0.7f, static_cast<float>(i / 6) * 20 - 90);
            auto& car = Object::Create("car", Pose{place}).Add<NavObstacle>();
            car.Size = {1.9f, 1.4f, 4.2f};
            Cars.push_back(&car);
        }
        App::RunFrame();
    }

    std::vector<NavObstacle*> Cars;

    static Play& Get() {
        static Play play;
        return play;
    }
};

void Bake(benchmark::State& state) {
    NavSource city = Streets();
    for (auto _ : state) benchmark::DoNotOptimize(BakeMesh(city));
}

void OpenLevel(benchmark::State& state) {
    auto mesh = std::make_shared<BakedMesh>(BakeMesh(Streets()));
    for (auto _ : state) {
        Object& level = Object::Create("level");
        level.Add<NavSurface>().SetMesh(mesh);
        level.DestroyNow();
    }
}

void RouteAcross(benchmark::State& state) {
    Play::Get();
    std::vector<Vector3> corners;
    for (auto _ : state) Navigation::FindPath({-118, 0, -118}, {118, 0, 118}, {}, corners);
    state.counters["metres"] = PathLength(corners);
    state.counters["corners"] = static_cast<double>(corners.size());
}

void RouteOnRoads(benchmark::State& state) {
    Play::Get();
    std::vector<Vector3> corners;
    for (auto _ : state) Navigation::FindPath({-118, 0, -118}, {118, 0, 80}, {.Areas = 1u << Roads}, corners);
    state.counters["metres"] = PathLength(corners);
}

void NearestPoint(benchmark::State& state) {
    Play::Get();
    for (auto _ : state) benchmark::DoNotOptimize(Navigation::Nearest({1, 0.5f, 1}, 10));
}

void NearestFromAHouse(benchmark::State& state) {
    Play::Get();
    for (auto _ : state) benchmark::DoNotOptimize(Navigation::Nearest({-27, 0, 20}, 100));
}

void SwitchObstacle(benchmark::State& state) {
    NavObstacle& car = *Play::Get().Cars[20];
    for (auto _ : state) {
        car.SetEnabled(!car.IsEnabled());
        App::RunFrame();
    }
}

// Each chases something that moves, so each looks for its way anew four times a second.
void Agents(benchmark::State& state) {
    Play::Get();
    std::vector<NavAgent*> agents;
    for (int i = 0; i < state.range(0); ++i) {
        Vector3 place(static_cast<float>(i % 8) * 26 - 100, 0, static_cast<float>(i / 8) * 40 - 80);
        agents.push_back(&Object::Create("agent", Pose{place}).Add<NavAgent>());
    }
    float time = 0;
    for (auto _ : state) {
        time += 0.02f;
        for (NavAgent* agent : agents) agent->SetDestination({10 * std::sin(time), 0, 10 * std::cos(time)});
        App::RunFrame();
    }
    for (NavAgent* agent : agents) agent->GetObject().DestroyNow();
}

BENCHMARK(Bake)->Unit(benchmark::kMillisecond);
BENCHMARK(OpenLevel)->Unit(benchmark::kMillisecond);
BENCHMARK(RouteAcross)->Unit(benchmark::kMicrosecond);
BENCHMARK(RouteOnRoads)->Unit(benchmark::kMicrosecond);
BENCHMARK(NearestPoint);
BENCHMARK(NearestFromAHouse);
BENCHMARK(SwitchObstacle)->Unit(benchmark::kMicrosecond);
BENCHMARK(Agents)->Arg(0)->Arg(40)->Unit(benchmark::kMicrosecond);

} // namespace
