/*
 * Plays the daily quest of each slot as a chain of steps. CreateQuest builds the view model and
 * the steps and starts the first one; Update then polls the current step every frame and moves on,
 * starts over or marks the quest as completed. A completed quest keeps its slot and its last step
 * until StopQuest is called.
 */
#include "activities/daily_quests/QuestsController.h"

#include "platform/base/Text.h"
#include "platform/content/Content.h"

namespace Vantor {

void QuestsController::CreateQuest(int index, const DailyQuestConfig& config, NavigationLayer layer) {
    auto model = Make<QuestViewModel>();
    model->SetTitle(config.QuestViewDescription);
    Segments steps = SegmentFactory::Create(config.Segments, {QuestKind::Local, NavigationType::LocalQuest, layer, model.get()});
    for (const auto& step : steps) {
        if (!step) throw InvalidData(Format("The daily quest {0} has a step that can't be played", config.Id));
        step->Init();
    }
    // The slot is filled after every step has been checked and initialised, so an exception above
    // leaves it as it was.
    Context& quest = _slotContexts[index].emplace(std::move(model), std::move(steps));
    quest.Current().Start();
}

void QuestsController::StopQuest(int index) {
    // The slot must hold a quest, because the optional is dereferenced without a check.
    _slotContexts[index]->Current().Stop();
    _slotContexts[index].reset();
}

void QuestsController::Context::SwitchTo(size_t index) {
    // Current() depends on the index, so the old step has to be stopped before the index changes.
    Current().Stop();
    CurrentSegmentIndex = index;
    Model->HeaderElementModel.reset(); // the count of the step before
    Current().Start();
}

// A step that fails at every start must not do so in each frame.
void QuestsController::Context::TryAgain() {
    constexpr double leastTime = 1; // seconds between two tries
    if (Clock::RealTime() < NextTry) return;
    // NextTry starts at 0, so the first failure restarts the quest without a wait, and later ones
    // at least a second apart.
    NextTry = Clock::RealTime() + leastTime;
    SwitchTo(0);
}

void QuestsController::Update() {
    for (int index = 0; index < DailySlotCount; ++index) {
        auto& quest = _slotContexts[index];
        if (!quest || quest->Completed) continue;
        QuestStatus status = StatusOf(quest->Current());
        if (status == QuestStatus::Completed) SegmentCompleted().Raise(quest->Current());
        if (status == QuestStatus::Failed)
            quest->TryAgain();
        else if (status == QuestStatus::Completed && quest->CurrentSegmentIndex + 1 < quest->Segments.size())
            quest->SwitchTo(quest->CurrentSegmentIndex + 1);
        else if (status == QuestStatus::Completed)
            quest->Completed = true; // its last step stops with the quest
        quest->PrevStatus = GetQuestStatus(index);
    }
}

QuestStatus QuestsController::GetQuestStatus(int index) const {
    const auto& quest = _slotContexts[index];
    if (!quest) return QuestStatus::Failed;
    if (quest->Completed) return QuestStatus::Completed;
    QuestStatus status = StatusOf(quest->Current());
    // Example: a running step ends between two updates. Until Update moves on, PrevStatus still
    // gives Running, so callers don't take the end of a step for the end of the quest.
    return status < QuestStatus::Completed ? status : quest->PrevStatus;
}

} // namespace Vantor
