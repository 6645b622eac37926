/*
 * Redraws the title and timer when the model is marked dirty, and the step text and header line on
 * each update.
 */
#include "quests/hud/QuestViewPresenter.h"

namespace Vantor {

void QuestViewPresenter::Update() {
    if (!_model || !_view) return;
    QuestViewModel& model = *_model;
    UIQuestHeader& header = _view->Header();
    if (model.IsDirty) {
        header.SetQuestText(model.Title());
        _view->SetTimerActive(model.IsTimerShowing());
        header.SetTimerTime(model.TimerTime());
        header.SetTimerProgress(model.TimerProgress());
        // Cleared after the copy, so the next write to the model triggers another redraw.
        model.SetUpdatedState();
    }
    header.SetStepText(model.QuestText);
    header.SubElement().SetActive(model.HeaderElementModel.has_value());
    if (model.HeaderElementModel) header.SubElement().SetModel(*model.HeaderElementModel);
}

void QuestViewPresenter::Play(Routine animation) {
    // Ends the running animation first, so that a show and a hide never animate the row together.
    StopRoutines();
    StartRoutine(std::move(animation));
}

} // namespace Vantor
