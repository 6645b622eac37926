#pragma once

#include "quests/steps/SegmentFactory.h"

#include <string>

namespace Vantor {

// A step that saves how far the player has come in it. It forgets that only when its job saves that the step is done, so every save
// knows what has been paid.
struct ISavesProgress {
    virtual ~ISavesProgress() = default;
    virtual void ForgetProgress() = 0;
};

// Remembers how many steps of a job are done. Neither the end of the game nor a trip to an island takes them away.
class SavedSteps {
public:
    explicit SavedSteps(const std::string& jobId) : _id("steps_" + jobId) {}

    size_t FindFirst(const Segments& steps) const; // where the job goes on
    void SetDone(size_t count) const; // 0 when the whole job is done
    void Pass(ISegment& step, size_t done) const; // also forgets how far the player came in this step

private:
    std::string _id; // in the saved game
};

} // namespace Vantor
