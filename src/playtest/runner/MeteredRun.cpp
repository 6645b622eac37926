/*
 * Runs a script in this process while a meter measures only the game's own code. The program asks
 * IsDone between frames, which closes the last frame with its kind and opens the next one. Within
 * a frame, the scheduler's calls before and after each routine turn pause the meter for routines
 * from playtest/. Resume and Pause also compare counters across each measured span, and that
 * decides the kind of the frame.
 */
#include "playtest/runner/MeteredRun.h"

#include "online/analytics/AnalyticsService.h"
#include "platform/base/Slots.h"
#include "platform/data/Files.h"
#include "platform/time/Scheduler.h"
#include "playtest/Kinds.h"
#include "playtest/runner/ScriptedRun.h"
#include "world/levels/LoadingViewService.h"
#include "world/streaming/LevelStreamingService.h"

#include <array>
#include <unistd.h>

namespace Vantor {

namespace {

class MeteredDriver final : public IProgramDriver, IRoutineWatcher {
public:
    explicit MeteredDriver(IFrameMeter& meter) : _meter(meter) { scheduler.SetWatcher(this); }

    // Without this the scheduler would be left with a pointer to a destroyed driver.
    ~MeteredDriver() override { scheduler.SetWatcher(nullptr); }

    void TakeOver(Options&) override {}

    void Prepare(Options& options) override { _run.Prepare(options); }

    void Start() override { _run.Start(); }

    bool IsDone() override { // asked between frames
        // The first call finds no frame to close, so the meter gets no EndFrame for the time
        // before the first frame.
        if (std::exchange(_isInFrame, false)) {
            Pause();
            bool isSeen = Services::HasAny(ServiceLifetime::Gameplay) && !Services::Get<LoadingViewService>().IsBlackScreenActive();
            // The first kind that fits wins: a frame that both spawned something and sent an event
            // is Spawning.
            _meter.EndFrame(!isSeen        ? FrameKind::Loading
                            : _hasSpawned  ? FrameKind::Spawning
                            : _hasReported ? FrameKind::Reporting
                                           : FrameKind::Steady);
        }
        if (_run.IsDone()) return true;
        _isInFrame = true;
        _hasSpawned = _hasReported = false;
        Resume();
        return false;
    }

    bool Finish() override { return _run.Finish(); }

private:
    void BeforeTurn(const char* file) override {
        _isInPlaytest = _isInFrame && IsPlaytest(file);
        if (_isInPlaytest) Pause();
    }

    void AfterTurn() override {
        if (_isInPlaytest) Resume();
    }

    bool IsPlaytest(const char* file) { // cached, since this runs on the meter
        // The hash is of the pointer, not the text. Files that share a slot just push each other
        // out and are looked at again, so the cache never allocates.
        auto& [known, isPlaytest] = _files[std::hash<const char*>()(file) % _files.size()];
        if (std::exchange(known, file) != file) isPlaytest = std::string_view(file).contains("playtest/");
        return isPlaytest;
    }

    void Resume() {
        _hasSpawned |= IsPartAppearing();
        // Taken anew at each Resume, so what playtest routines spawn or send while the meter is
        // paused does not mark the frame.
        _spawns = Slots::Spawns();
        _reports = Reports();
        _meter.Resume();
    }

    void Pause() {
        _meter.Pause();
        // Added up with |=, since a frame can have several measured spans. The counting stays
        // outside the meter: after Pause here, before Resume above.
        _hasSpawned |= Slots::Spawns() != _spawns || IsPartAppearing();
        _hasReported |= Reports() != _reports;
    }

    static bool IsPartAppearing() {
        const auto* streaming = Services::TryGet<LevelStreamingService>();
        return streaming && streaming->IsLoading();
    }

    static uint64_t Reports() {
        const auto* analytics = Services::TryGet<AnalyticsService>();
        return Files::Replacements() + (analytics ? analytics->SentEvents() : 0);
    }

    IFrameMeter& _meter;
    ScriptedRun _run{nullptr}; // without arguments: the script cannot restart the program
    std::array<std::pair<const char*, bool>, 1021> _files{};
    uint64_t _spawns = 0, _reports = 0;
    bool _isInFrame = false, _isInPlaytest = false, _hasSpawned = false, _hasReported = false;
};

} // namespace

bool PlayMetered(const std::filesystem::path& script, uint32_t seed, IFrameMeter& meter) {
    AddAllKinds();
    // The process id keeps runs that go on at the same time out of each other's saves.
    std::filesystem::path saves = std::filesystem::temp_directory_path() / ("vantor_metered." + std::to_string(getpid()));
    MeteredDriver driver(meter);
    int result = RunProgram({.IsHeadless = true, .Script = script, .SaveFolder = saves, .ContentFolder = "content", .Seed = seed}, driver);
    std::filesystem::remove_all(saves);
    return result == 0;
}

} // namespace Vantor
