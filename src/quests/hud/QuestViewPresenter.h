#pragma once

#include "quests/hud/UIQuestView.h"

namespace Vantor {

// Copies one model into a quest's row. Its owner calls Update once a frame.
class QuestViewPresenter final : public Owner {
public:
    explicit QuestViewPresenter(UIQuestView& view) : _view(view) {}

    void Observe(QuestViewModel* model) { _model = model; } // may be null; a dirty model is redrawn completely

    QuestViewModel* Observed() const { return _model.Get(); }

    void Update();

    void Show() { Play(_view->AnimateShow()); }

    void Hide() { Play(_view->AnimateHide()); }

    void AnimateNewQuest() { Play(_view->AnimateNewQuest()); }

    void SetTimer(float progress) { _view->SetTimerProgress(progress); }

    void Block() { _view->SetBlocked(); }

    void Unblock() { _view->SetUnblocked(); }

private:
    void Play(Routine animation);

    Ref<UIQuestView> _view;
    Ref<QuestViewModel> _model;
};

} // namespace Vantor
