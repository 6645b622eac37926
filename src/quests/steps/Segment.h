#pragma once

#include "core/Core.h"
#include "navigation/guidance/NavigationLayer.h"
#include "platform/math/Math.h"
#include "story/QuestKind.h"

#include <string_view>

namespace Vantor {

enum class QuestStatus { Standby, Running, Completed, Failed };

// A quest step at run time. Its runner calls `Init` once, `Start` for each run (also after a failure), and `Stop` once after each start.
struct ISegment {
    virtual ~ISegment() = default;
    virtual void Init() = 0;
    virtual void Start() = 0;
    virtual void Stop() = 0;
    virtual QuestStatus GetStatus() const = 0; // polled right after the start, then once a frame until it has ended

    virtual bool HasError() const { return false; } // its routine has ended by an error
};

// What the runners go by. A step that an error has ended counts as failed, so that its quest begins anew instead of waiting for ever.
inline QuestStatus StatusOf(const ISegment& step) { return step.HasError() ? QuestStatus::Failed : step.GetStatus(); }

class QuestViewModel;

// What the runner of a quest hands to each of its steps.
struct SegmentContext {
    QuestKind Kind = QuestKind::Line;
    NavigationType Type = NavigationType::QuestLine; // the look of the step's guidance
    NavigationLayer Layer;
    QuestViewModel* Model = nullptr; // the quest's row; it outlives the step. Null for a step that is only skipped

    void SetQuestText(std::string_view text) const; // does nothing without a model
};

// The base of the step classes. A step's routines end with `Stop`; start those that must outlive it on the CoroutineHost.
template <class C> class Segment : public Owner, public ISegment {
public:
    using Config = C;

    Segment(const C& config, const SegmentContext& context) : _config(config), _context(context) {}

    void Init() override {}

    void Stop() override { StopRoutines(); }

    QuestStatus GetStatus() const override { return _status; }

    bool HasError() const final { return _main.HasFailed(); }

protected:
    void Play(Routine main) { _main = StartRoutine(std::move(main)); } // the routine that the step consists of

    const C& _config;
    const SegmentContext _context;
    QuestStatus _status = QuestStatus::Standby;

private:
    RoutineHandle _main;
};

// A step that does all of its work in `Start`.
template <class C> class InstantSegment : public Segment<C> {
public:
    using Segment<C>::Segment;

    void Start() final {
        Act();
        this->_status = QuestStatus::Completed;
    }

protected:
    virtual void Act() = 0;
};

// A step that runs as long as its routine. The routine may change the status meanwhile, and may end as Failed.
template <class C> class RoutineSegment : public Segment<C> {
public:
    using Segment<C>::Segment;

    void Start() override { this->Play(RunToEnd()); }

protected:
    virtual Routine Run() = 0;

private:
    Routine RunToEnd() {
        this->_status = QuestStatus::Running;
        co_await Run();
        if (this->_status != QuestStatus::Failed) this->_status = QuestStatus::Completed;
    }
};

// Implemented by steps that have a text for the quest's row.
struct IQuestsViewHandler {
    virtual ~IQuestsViewHandler() = default;
    virtual std::string_view GetQuestAnnouncerText() const = 0;
};

struct IDebugSkip { // applies the lasting effect of a skipped step
    virtual ~IDebugSkip() = default;
    virtual void DebugSkip() = 0;
};

// A step that leaves a result for later steps; see SegmentDataHandler.
template <class T> struct ISegmentDataProvider {
    virtual ~ISegmentDataProvider() = default;
    virtual T GetData() const = 0;
};

// A step that is given an earlier step's result before it starts.
template <class T> struct ISegmentDataReceiver {
    virtual ~ISegmentDataReceiver() = default;
    virtual void SetData(T data) = 0;
};

struct LatestDeathPointData {
    Vector3 Value;
};

struct DungeonCameraLookCompletionData {
    bool IsCompleted = false;
};

// Keeps the results of completed steps and passes them to later steps.
class SegmentDataHandler {
public:
    void TryGetData(const ISegment& step);
    void TrySetData(ISegment& step) const;

private:
    LatestDeathPointData _latestDeathPoint;
    DungeonCameraLookCompletionData _dungeonCameraLook;
};

} // namespace Vantor
