/*
 * Reads and writes one job's number of finished steps in the saved collection counts, under the
 * key built by the constructor.
 */
#include "quests/steps/SavedSteps.h"

#include "core/persistence/StateServices.h"

namespace Vantor {

static CollectablesState& Counts() { return SavedGame().CollectablesState; }

size_t SavedSteps::FindFirst(const Segments& steps) const { return FindStepToResume(steps, Counts().GetPointCollectionCount(_id)); }

void SavedSteps::SetDone(size_t count) const {
    // An unchanged count is not written again, so repeating a call leaves the map as it was.
    if (Counts().GetPointCollectionCount(_id) != int(count)) Counts().PointCollectionCount[_id] = int(count);
}

void SavedSteps::Pass(ISegment& step, size_t done) const {
    if (auto* saving = dynamic_cast<ISavesProgress*>(&step)) saving->ForgetProgress();
    SetDone(done);
}

} // namespace Vantor
