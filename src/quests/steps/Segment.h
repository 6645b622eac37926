#pragma once

#include "core/Core.h"
#include "platform/math/Math.h"

#include <string>

namespace Vantor {

enum class QuestStatus { Standby, Running, Completed, Failed };

enum class QuestKind { Line, Local }; // the main line and its loop; the quests of businesses and of the day

// A living step. `Init` comes once, long before it runs; `Start` when its turn comes, again after a failure; `Stop` once after each start.
struct ISegment {
    virtual ~ISegment() = default;
    virtual void Init() = 0;
    virtual void Start() = 0;
    virtual void Stop() = 0;
    virtual QuestStatus GetStatus() const = 0; // asked right after the start, then once a frame until it has ended
};

// What a step may offer besides.
struct IQuestsViewHandler {
    virtual ~IQuestsViewHandler() = default;
    virtual std::string GetQuestAnnouncerText() const = 0;
};

struct IDebugSkip { // the lasting effect of a step that is skipped
    virtual ~IDebugSkip() = default;
    virtual void DebugSkip() = 0;
};

template <class T> struct ISegmentDataProvider {
    virtual ~ISegmentDataProvider() = default;
    virtual T GetData() const = 0;
};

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

// Hands on what one step has found out to those behind it.
class SegmentDataHandler {
public:
    void TryGetData(const ISegment& step);
    void TrySetData(ISegment& step) const;

private:
    LatestDeathPointData _latestDeathPoint;
    DungeonCameraLookCompletionData _dungeonCameraLook;
};

} // namespace Vantor
