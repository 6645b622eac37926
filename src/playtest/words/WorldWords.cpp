/*
 * Gives playtest scripts their words for the world: facts that a script can read, and commands and
 * actions that change the time, the weather and the quality. AddWorldWords registers them by name,
 * and each one looks up its service when it is used, not when it is registered.
 */
#include "playtest/words/Words.h"

#include "app/quality/QualityService.h"
#include "cameras/weather/CameraFxService.h"
#include "core/utility/StringExt.h"
#include "platform/data/Enums.h"
#include "playtest/runner/GameFacts.h"
#include "playtest/runner/ScriptRunner.h"
#include "world/day_night/DayNightCycleProvider.h"
#include "world/streaming/LevelPreprocessConfig.h"
#include "world/streaming/LevelStreamingService.h"

namespace Vantor {

static std::string ShownParts() { // "0 1"
    std::vector<int> parts;
    for (const auto& part : Services::Get<LevelPreprocessConfig>().PartBindings) {
        if (Services::Get<LevelStreamingService>().IsLevelPartLoaded(part.PartIndex)) parts.push_back(part.PartIndex);
    }
    return Join(parts, " ");
}

static Routine SetTime(std::string hour) { // "time 21": the clock stands still then, and the lamps have had time to follow
    // std::stof reads a leading number, so "21.5" is accepted, and text without a number throws
    // before the clock is touched.
    Services::Get<IDayNightCycleProvider>().SetTimeOfDay(std::stof(hour));
    co_await Seconds(6);
}

void AddWorldWords() {
    GameFacts::Add("parts.shown", [] { return ShownParts(); });
    GameFacts::Add("time.hour", [] { return Services::Get<IDayNightCycleProvider>().GetCurrentTimeOfDay(); });
    ScriptRunner::AddCommand("time", SetTime);
    ScriptRunner::AddAction("rain", [](const std::string&) { Services::Get<CameraFxService>().Begin(CameraFxType::Rain); });
    ScriptRunner::AddAction("quality", [](const std::string& name) {
        std::optional<QualityLevel> level = ValueOf<QualityLevel>(name);
        // An unknown name leaves level empty, and the throw keeps it from being dereferenced
        // below.
        if (!level) throw InvalidData("\"quality\" takes Low, Medium or High");
        Services::Get<QualityService>().SetQuality(*level);
    });
}

} // namespace Vantor
