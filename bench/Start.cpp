#include "app/Program.h"
#include "app/scenes/LoadingViewService.h"
#include "core/utility/Layers.h"
#include "platform/base/Reset.h"
#include "platform/data/Content.h"
#include "platform/data/Files.h"
#include "platform/scene/Frame.h"
#include "platform/scene/Scenes.h"
#include "platform/time/Clock.h"

#include <benchmark/benchmark.h>

// From the program's start to the moment when the black screen has lifted from the city.

namespace Vantor {

static bool IsCitySeen() {
    return Services::HasAny(ServiceLifetime::Gameplay) && !Services::Get<LoadingViewService>().IsBlackScreenActive();
}

static void StartOfTheGame(benchmark::State& state) {
    static const bool isSetUp = (AddAllKinds(), true);
    (void)isSetUp;
    std::filesystem::path saves = std::filesystem::temp_directory_path() / "vantor_bench_start";
    int64_t frames = 0;
    for (auto _ : state) {
        Clock::UseFixedDelta();
        SetUpLayers();
        std::filesystem::create_directories(saves);
        Files::SetFolders(saves, "content");
        Content::Load("content");
        SceneOperation boot = Scenes::Load({.Path = "Boot.txt", .EndsOthers = true});
        while (!IsCitySeen()) App::RunFrame();
        frames = Clock::Frame();
        ResetPlatform();
        std::filesystem::remove_all(saves);
    }
    state.counters["frames"] = static_cast<double>(frames);
}

BENCHMARK(StartOfTheGame)->Unit(benchmark::kMillisecond);

} // namespace Vantor
