#pragma once

#include "activities/daily_quests/DailyQuestsConfig.h"
#include "quests/hud/QuestViewModel.h"
#include "quests/steps/SegmentFactory.h"

#include <optional>

namespace Vantor {

// Runs the steps of the quest in each slot. A quest whose step fails starts over.
class QuestsController {
public:
    void CreateQuest(int index, const DailyQuestConfig& config, NavigationLayer layer);
    void StopQuest(int index);
    void Update();

    bool IsEmpty(int index) const { return !_slotContexts[index]; }

    QuestStatus GetQuestStatus(int index) const; // Failed for an empty slot

    QuestViewModel* GetModel(int index) const { return IsEmpty(index) ? nullptr : _slotContexts[index]->Model.get(); }

private:
    struct Context {
        Own<QuestViewModel> Model;
        Vantor::Segments Segments;
        size_t CurrentSegmentIndex = 0;
        QuestStatus PrevStatus = QuestStatus::Standby; // reported while one step has ended and the next has not begun
        double NextTry = 0; // real time
        bool Completed = false;

        ISegment& Current() const { return *Segments[CurrentSegmentIndex]; }

        void SwitchTo(size_t index);
        void TryAgain();
    };

    std::array<std::optional<Context>, DailySlotCount> _slotContexts;
};

} // namespace Vantor
