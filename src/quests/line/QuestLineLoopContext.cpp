#include "quests/line/QuestLineLoopContext.h"

#include "activities/races/RaceConfigs.h"
#include "quest_steps/deliveries/DeliveryConfigs.h"
#include "quest_steps/fights/FightConfigs.h"

#include <algorithm>
#include <numeric>

namespace Vantor {

static std::vector<int> PoolPositions(size_t count) {
    std::vector<int> positions(count);
    std::iota(positions.begin(), positions.end(), 0);
    return positions;
}

// The area in which a quest's bandits wait, or nothing.
static std::string_view FightAreaOf(const QuestConfig& quest) {
    for (const auto& step : quest.PreSegments)
        if (const auto* fight = step.As<StartBattleAreaActivityConfig>()) return fight->Id;
    for (const auto& step : quest.Segments)
        if (const auto* ambush = step.As<TransportDeliveryWithCombatConfig>()) return ambush->AreaId;
    return {};
}

static bool IsRace(const QuestConfig& quest) {
    return std::ranges::any_of(quest.Segments, [](const auto& step) { return step.template As<WaitForRacingConfig>() != nullptr; });
}

QuestLineLoopContext::QuestLineLoopContext(
    LevelQuestLineLoopState& loopState, std::span<const QuestConfig> randomConfigs, SegmentContext context)
    : _loopState(loopState),
      _randomConfigs(randomConfigs),
      _context(std::move(context)),
      _questIndexRandomizer(NonRepeatSize, PoolPositions(randomConfigs.size())) {
    std::optional<int> current;
    for (int index : _loopState.RandomQuestIndexHistory) {
        if (index < 0 || index >= std::ssize(_randomConfigs)) continue;
        _questIndexRandomizer.UseValue(index);
        current = index;
    }
    if (!_randomConfigs.empty()) InitQuest(current ? *current : YieldRandomQuestIndex());
}

int QuestLineLoopContext::YieldRandomQuestIndex() {
    auto& history = _loopState.RandomQuestIndexHistory;
    // After a fight the player still stands there and opens the chest: new bandits must not appear around it.
    int last = history.empty() ? -1 : history[history.size() - 1];
    std::string_view area = last >= 0 && last < std::ssize(_randomConfigs) ? FightAreaOf(_randomConfigs[size_t(last)]) : "";
    // The races of the city only open for a quest, and by mere luck one could stay away for hours.
    bool isRaceDue = _loopState.CompletedQuestCount % QuestsPerRace == 1;
    const int* wanted = _questIndexRandomizer.TryYield([&](int position) {
        const QuestConfig& quest = _randomConfigs[size_t(position)];
        return IsRace(quest) == isRaceDue && (area.empty() || FightAreaOf(quest) != area);
    });
    int index = wanted ? *wanted : _questIndexRandomizer.Yield();
    history.Add(index);
    while (int(history.size()) > NonRepeatSize) history.RemoveAt(0);
    return index;
}

void QuestLineLoopContext::IncrementQuest() { InitQuest(YieldRandomQuestIndex()); }

} // namespace Vantor
