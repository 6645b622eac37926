#include "activities/daily_quests/QuestsController.h"

#include "core/persistence/StateServices.h"
#include "platform/base/Text.h"

namespace Vantor {

static CollectablesState& Counts() { return SavedGame().CollectablesState; }

// The step at which a saved quest goes on: the first one, if a later step needs what it puts into the world.
static size_t FindFirstStep(const Segments& steps, const std::string& savedId) {
    size_t done = size_t(std::clamp(Counts().GetPointCollectionCount(savedId), 0, int(steps.size()) - 1));
    bool canSkip = std::all_of(steps.begin(), steps.begin() + long(done), [](const auto& step) { return step->LeavesNothing(); });
    return canSkip ? done : 0;
}

void QuestsController::CreateQuest(int index, const DailyQuestConfig& config, NavigationLayer layer) {
    auto model = Make<QuestViewModel>();
    model->SetTitle(config.QuestViewDescription);
    Segments steps = SegmentFactory::Create(config.Segments, {QuestKind::Local, NavigationType::LocalQuest, layer, model.get()});
    for (const auto& step : steps) {
        if (!step) throw InvalidData(Format("The daily quest {0} has a step that can't be played", config.Id));
        step->Init();
    }
    std::string savedId = "steps_" + config.Id;
    size_t first = FindFirstStep(steps, savedId);
    steps.at(first)->Start();
    _slotContexts[index] = Context{std::move(model), std::move(steps), std::move(savedId), first};
}

void QuestsController::StopQuest(int index) {
    _slotContexts[index]->Current().Stop();
    _slotContexts[index].reset();
}

void QuestsController::Context::SwitchTo(size_t index) {
    Current().Stop();
    CurrentSegmentIndex = index;
    Counts().PointCollectionCount[SavedId] = int(index);
    Current().Start();
}

void QuestsController::Update() {
    for (int index = 0; index < DailySlotCount; ++index) {
        auto& quest = _slotContexts[index];
        if (!quest || quest->Completed) continue;
        QuestStatus status = StatusOf(quest->Current());
        if (status == QuestStatus::Completed) SegmentCompleted().Raise(quest->Current());
        if (status == QuestStatus::Failed)
            quest->SwitchTo(0);
        else if (status == QuestStatus::Completed && quest->CurrentSegmentIndex + 1 < quest->Segments.size())
            quest->SwitchTo(quest->CurrentSegmentIndex + 1);
        else if (status == QuestStatus::Completed) {
            quest->Completed = true; // its last step stops with the quest
            if (quest->CurrentSegmentIndex > 0) Counts().ResetCollectionCount(quest->SavedId);
        }
        quest->PrevStatus = GetQuestStatus(index);
    }
}

QuestStatus QuestsController::GetQuestStatus(int index) const {
    const auto& quest = _slotContexts[index];
    if (!quest) return QuestStatus::Failed;
    if (quest->Completed) return QuestStatus::Completed;
    QuestStatus status = StatusOf(quest->Current());
    return status < QuestStatus::Completed ? status : quest->PrevStatus;
}

} // namespace Vantor
