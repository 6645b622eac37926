#pragma once

#include "quests/steps/SegmentFactory.h"

#include <string>

namespace Vantor {

// Remembers how many steps of a job are done. Neither the end of the game nor a trip to an island takes them away.
class SavedSteps {
public:
    explicit SavedSteps(const std::string& jobId) : _id("steps_" + jobId) {}

    size_t FindFirst(const Segments& steps) const; // where the job goes on
    void SetDone(size_t count) const; // 0 when the whole job is done

private:
    std::string _id; // in the saved game
};

} // namespace Vantor
