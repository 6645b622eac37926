#pragma once

#include "core/time/SystemClock.h"
#include "core/utility/TimeSpanExtensions.h"
#include "platform/data/Type.h"
#include "platform/scene/Object.h"
#include "quests/business/BusinessesConfig.h"
#include "quests/steps/SegmentFactory.h"

#include <algorithm>

namespace Vantor {

// One run of a business's job, with initialised steps of its own.
struct LocalQuest {
    std::string Id, Title, Description;
    std::string RewardLootChestId; // not used in this city
    int RewardLootChestLevel = 0; // not used in this city
    Vantor::Segments Segments;
    QuestViewModel* Model = nullptr; // its row, which outlives it

    static LocalQuest Create(const BusinessesConfig::BusinessBinding& binding, int rewardLootChestLevel, const SegmentContext& context);
};

// Runs the steps of a local quest in order. A failed step is started again, without limit.
class LocalQuestFlow final : public Owner {
public:
    Routine Run(LocalQuest quest); // stopping the routine also stops the running step

    QuestStatus CurrentStatus() const { return _currentStatus; }

    void DebugSkipQuest() { _isSkipped = true; }

private:
    QuestStatus _currentStatus = QuestStatus::Standby;
    bool _isSkipped = false;
};

// Counts down on the wall clock. Not used in this city.
class LocalQuestRollTimer {
public:
    LocalQuestRollTimer(UtcTime start, const IClock& clock, TimeSpan duration) : _start(start), _clock(clock), _duration(duration) {}

    TimeSpan GetTimeRemaining() const {
        return _isCompleted ? TimeSpan{} : std::max(TimeSpan{}, _duration - std::chrono::duration_cast<TimeSpan>(_clock.UtcNow() - _start));
    }

    void SetCompleted() { _isCompleted = true; }

private:
    UtcTime _start;
    const IClock& _clock;
    TimeSpan _duration;
    bool _isCompleted = false;
};

// Marks the place of a local quest's reward chest. Not used in this city.
class LocalQuestChestSpawnPoint final : public Component {
public:
    Vector3 Position() const { return GetObject().Position(); }

    Quaternion Rotation() const { return GetObject().Rotation(); }

    static void Describe(Describer<LocalQuestChestSpawnPoint>&) {}
};

} // namespace Vantor
