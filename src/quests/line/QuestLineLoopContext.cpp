/*
 * Picks random quests by index and keeps the saved history in step with the randomizer. The
 * constructor replays that history, so the picks of an earlier session count as recent ones.
 */
#include "quests/line/QuestLineLoopContext.h"

#include <numeric>

namespace Vantor {

static std::vector<int> PoolPositions(size_t count) {
    std::vector<int> positions(count);
    std::iota(positions.begin(), positions.end(), 0);
    return positions;
}

QuestLineLoopContext::QuestLineLoopContext(
    LevelQuestLineLoopState& loopState, std::span<const QuestConfig> randomConfigs, SegmentContext context)
    : _loopState(loopState),
      _randomConfigs(randomConfigs),
      _context(std::move(context)),
      _questIndexRandomizer(NonRepeatSize, PoolPositions(randomConfigs.size())) {
    std::optional<int> current;
    for (int index : _loopState.RandomQuestIndexHistory) {
        // The pool may have shrunk since the save.
        if (index < 0 || index >= std::ssize(_randomConfigs)) continue;
        _questIndexRandomizer.UseValue(index);
        current = index;
    }
    // The last usable entry is built without a new draw, so the history stays as it is.
    if (!_randomConfigs.empty()) InitQuest(current ? *current : YieldRandomQuestIndex());
}

int QuestLineLoopContext::YieldRandomQuestIndex() {
    auto& history = _loopState.RandomQuestIndexHistory;
    int index = _questIndexRandomizer.Yield();
    // With a history of 4, 1 and a pick of 3, the list becomes 4, 1, 3 and is cut to 1, 3.
    history.Add(index);
    while (int(history.size()) > NonRepeatSize) history.RemoveAt(0);
    return index;
}

void QuestLineLoopContext::IncrementQuest() { InitQuest(YieldRandomQuestIndex()); }

} // namespace Vantor
