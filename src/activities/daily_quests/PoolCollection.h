#pragma once

#include "activities/daily_quests/DailyQuestsConfig.h"

#include <span>
#include <string>
#include <vector>

namespace Vantor {

// The unlocked quests of one slot. Each is drawn once before any is drawn again.
class DailyQuestPool {
public:
    bool IsEmpty() const { return _availableQuests.empty(); }

    bool Contains(std::string_view id) const { return Vantor::Contains(_availableQuests, id, &DailyQuestConfig::Id); }

    void AddQuest(const DailyQuestConfig& config); // it is drawn next
    void RemoveQuest(const DailyQuestConfig& config);
    const std::string& PopQuest();
    void Shuffle();

private:
    using Quests = std::vector<const DailyQuestConfig*>;

    static int PickNext(DailyQuestType prevType, const Quests& list);

    Quests _availableQuests;
    Quests _currentPool; // the remaining draws; the last is the next
    const DailyQuestConfig* _prevPopped = nullptr;
};

// The pools of all slots. A quest enters its pool once its id and all skills that it needs are unlocked. Rebuilt in every level.
class PoolCollection {
public:
    explicit PoolCollection(const DailyQuestsConfig& config) : _config(config) {}

    void InitFromQuestLine(std::vector<std::string> completedOneTimeQuests);
    void UnlockIds(std::span<const std::string> ids);
    void UnlockType(PlayerSkillType type);
    void CompleteQuest(const std::string& id);
    void Shuffle();

    bool IsEmpty(int slot) const { return _pool[slot].IsEmpty(); }

    const std::string& PopQuest(int slot) { return _pool[slot].PopQuest(); }

private:
    bool TryAddQuestInPool(const std::string& id); // returns false if the quest still needs a skill

    const DailyQuestsConfig& _config;
    std::array<DailyQuestPool, DailySlotCount> _pool;
    std::vector<PlayerSkillType> _unlockedTypes;
    std::vector<std::string> _cachedQuestsId; // unlocked, but waiting for a skill
    std::vector<std::string> _completedOneTimeQuests;
};

} // namespace Vantor
