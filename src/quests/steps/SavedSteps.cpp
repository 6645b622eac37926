#include "quests/steps/SavedSteps.h"

#include "core/persistence/StateServices.h"

#include <algorithm>

namespace Vantor {

static CollectablesState& Counts() { return SavedGame().CollectablesState; }

size_t SavedSteps::FindFirst(const Segments& steps) const {
    if (steps.empty()) return 0;
    int done = std::clamp(Counts().GetPointCollectionCount(_id), 0, int(steps.size()) - 1);
    bool canSkip = std::all_of(steps.begin(), steps.begin() + done, [](const auto& step) { return step->LeavesNothing(); });
    return canSkip ? size_t(done) : 0;
}

void SavedSteps::SetDone(size_t count) const {
    if (Counts().GetPointCollectionCount(_id) != int(count)) Counts().PointCollectionCount[_id] = int(count);
}

} // namespace Vantor
