#include "activities/races/CompetitiveRaceService.h"
#include "platform/data/Describe.h"
#include "quest_steps/Kinds.h"
#include "quests/steps/SegmentFactory.h"

namespace Vantor {

namespace {

// Sets a race up and reports its status. The race begins only when a WaitForRacing step allows it.
struct CompetitiveRaceLocalQuest final : Segment<CompetitiveRaceLocalQuestConfig> {
    using Segment::Segment;

    void Start() override {
        _races->StartRace(_config.TrackId);
        Play(_races->RaceRoutine(_config, _context.Layer, _context.Type));
    }

    void Stop() override {
        StopRoutines();
        _races->StopRace(_config.TrackId);
    }

    QuestStatus GetStatus() const override { return _races->Status(); }

    Uses<CompetitiveRaceService> _races;
};

// Lets any prepared race start, until one is completed. A failed race can therefore be driven again.
struct WaitForRacing final : RoutineSegment<WaitForRacingConfig> {
    using RoutineSegment::RoutineSegment;

    void Init() override {
        _races->RaceCompleted.Subscribe(*this, [this] { _isCompleted = true; });
    }

    Routine Run() override {
        for (_isCompleted = false; !_isCompleted; co_await NextFrame()) _races->AllowRace();
    }

    Uses<CompetitiveRaceService> _races;
    bool _isCompleted = false;
};

} // namespace

void AddRaceSteps() {
    AddKinds<ISegmentConfig, CompetitiveRaceLocalQuestConfig, WaitForRacingConfig>();
    AddSegments<CompetitiveRaceLocalQuest, WaitForRacing>();
}

} // namespace Vantor
