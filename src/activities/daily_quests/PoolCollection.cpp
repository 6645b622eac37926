/*
 * Keeps one pool of drawable daily quests per slot and decides when a quest may enter it. Ids come
 * from finished quest line steps, from completed one-time quests and from direct calls of
 * UnlockIds; an id whose quest still needs a skill waits in _cachedQuestsId until UnlockType tries
 * it again. PopQuest takes from the back of the shuffled draws and refills them from the available
 * quests once they run out.
 */
#include "activities/daily_quests/PoolCollection.h"

#include "platform/base/Random.h"
#include "story/LastingSteps.h"
#include "story/QuestLineStateService.h"

namespace Vantor {

// The pool stores the address of the config, so the config must outlive the pool.
void DailyQuestPool::AddQuest(const DailyQuestConfig& config) {
    _availableQuests.push_back(&config);
    _currentPool.push_back(&config);
}

// After a level start the running quest is also among the remaining draws.
void DailyQuestPool::RemoveQuest(const DailyQuestConfig& config) {
    std::erase(_availableQuests, &config);
    std::erase(_currentPool, &config);
    std::ranges::reverse(_currentPool);
}

const std::string& DailyQuestPool::PopQuest() {
    if (IsEmpty()) throw InvalidOperation("The pool of daily quests is empty");
    // The check above ensures that Shuffle leaves at least one draw, so back() below has an
    // element.
    if (_currentPool.empty()) Shuffle();
    _prevPopped = _currentPool.back();
    _currentPool.pop_back();
    return _prevPopped->Id;
}

// The first pick is drawn last, so no two rounds of three or more quests end with the same one.
void DailyQuestPool::Shuffle() {
    constexpr int MostDraws = 100;
    _currentPool.clear();
    if (IsEmpty()) return;
    Quests left = _availableQuests;
    int index = GameRandom().Below(int(left.size()));
    // A single quest that was also popped last can't be avoided, so the search ends after 100
    // draws, the one above included.
    for (int draws = 1; draws < MostDraws && left[index] == _prevPopped; ++draws) index = GameRandom().Below(int(left.size()));
    for (;; index = PickNext(_currentPool.back()->DailyQuestType, left)) {
        _currentPool.push_back(left[index]);
        left.erase(left.begin() + index);
        if (left.empty()) break;
    }
}

// Prefers a quest of another type.
int DailyQuestPool::PickNext(DailyQuestType prevType, const Quests& list) {
    // Example: the types are A, B, B, the previous one was A and toSkip is 2. Index 0 doesn't
    // count, index 1 lowers toSkip to 1 and index 2 to 0, so 2 is returned. The walk may wrap
    // round; if it finds too few quests of another type, the last line draws one at random.
    int count = int(list.size()), toSkip = GameRandom().Below(count);
    for (int i = 0; i <= 2 * count; ++i) {
        if (list[i % count]->DailyQuestType != prevType) --toSkip;
        if (toSkip < 1) return i % count;
    }
    return GameRandom().Below(count);
}

void PoolCollection::InitFromQuestLine(std::vector<std::string> completedOneTimeQuests) {
    // Stored before the unlocking below, because TryAddQuestInPool uses this list to keep finished
    // one-time quests out.
    _completedOneTimeQuests = std::move(completedOneTimeQuests);
    auto& line = Services::Get<QuestLineStateService>();
    for (const auto* step : line.FindDone<EnableDailyQuestsWithTutorConfig>()) UnlockIds(step->UnlockQuestsIds);
    for (const auto* step : line.FindDone<UnlockDailyQuestsConfig>()) UnlockIds(step->UnlockedDailyIds);
    for (const std::string& id : _completedOneTimeQuests)
        if (auto* quest = _config.TryGetConfig(id).Config) UnlockIds(quest->UnlockDailiesAfter);
}

void PoolCollection::UnlockIds(std::span<const std::string> ids) {
    for (const std::string& id : ids)
        if (!TryAddQuestInPool(id) && !Contains(_cachedQuestsId, id)) _cachedQuestsId.push_back(id);
}

void PoolCollection::UnlockType(PlayerSkillType type) {
    if (Contains(_unlockedTypes, type)) return;
    _unlockedTypes.push_back(type);
    // The cache is emptied first, since UnlockIds appends to it those ids that still lack a skill
    // and must not walk the same vector meanwhile.
    UnlockIds(std::exchange(_cachedQuestsId, {}));
}

bool PoolCollection::TryAddQuestInPool(const std::string& id) {
    auto [slot, quest] = _config.TryGetConfig(id);
    // True means that there is nothing to wait for, so unknown and finished ids are dropped rather
    // than cached.
    if (!quest || Contains(_completedOneTimeQuests, id)) return true;
    if (!std::ranges::all_of(quest->RequiredPlayerSkills, [&](PlayerSkillType skill) { return Contains(_unlockedTypes, skill); }))
        return false;
    if (!_pool[slot].Contains(id)) _pool[slot].AddQuest(*quest);
    return true;
}

void PoolCollection::CompleteQuest(const std::string& id) {
    auto [slot, quest] = _config.TryGetConfig(id);
    if (!quest || !quest->IsOneTimer) return;
    _pool[slot].RemoveQuest(*quest);
    // Recorded before the unlocking, so that a later unlock of this id can't bring the quest back.
    _completedOneTimeQuests.push_back(id);
    UnlockIds(quest->UnlockDailiesAfter);
}

void PoolCollection::Shuffle() {
    for (DailyQuestPool& pool : _pool) pool.Shuffle();
}

} // namespace Vantor
