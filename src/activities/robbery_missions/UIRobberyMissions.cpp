/*
 * Displays the offered missions with a countdown and records which one the player picks. The view
 * reports clicks as events; the presenter closes the list or stores the index, which the service
 * polls. Showing and hiding also switch the rest of the HUD off and on.
 */
#include "activities/robbery_missions/UIRobberyMissions.h"

#include "hud/switcher/HudVisibilitySwitcher.h"
#include "ui/widgets/Rows.h"

namespace Vantor {

void UIRobberyMissionsElement::SetModel(const RobberyMissionElementModel& model) {
    _icon->SetSprite(model.Icon);
    _scenery->SetSprite(model.Scenery);
    _level->SetText(model.Level);
    _title->SetText(model.Title);
    _powerRequired->SetText(std::to_string(model.PowerRequired));
    _reward->SetText(std::to_string(model.RewardAmount));
    _completeIcon->SetActive(model.IsCompleted);
    _background->SetActive(!model.IsCompleted);
    _button->SetInteractable(!model.IsCompleted);
    _canvasGroup->SetAlpha(model.IsCompleted ? 0.2f : 1);
}

void UIRobberyMissions::OnPrepared() {
    // The capture copies the index and then advances it, so each handler keeps its own number: the
    // first row raises 0, the second 1. These numbers are positions in the saved offer.
    for (int index = 0; const auto& element : _missionElements)
        element->Button().Clicked.Subscribe(*this, [this, mission = index++] { ClickedMission.Raise(mission); });
    for (const auto& button : {_closeButton, _bgButton}) button->Clicked.Subscribe(*this, [this] { Closed.Raise(); });
}

void UIRobberyMissions::SetModel(std::span<const RobberyMissionElementModel> models) { FillRows(_missionElements, models); }

void UIRobberyMissions::SetTimer(TimeSpan time) {
    int seconds = int(std::chrono::duration_cast<std::chrono::seconds>(time).count());
    // The text is rebuilt only when the whole second changes; 1790 seconds give 29:50. The initial
    // -1 lets a first value of 0 through.
    if (std::exchange(_shownSeconds, seconds) != seconds) _timer->SetText(Format("{0:00}:{1:00}", seconds / 60 % 60, seconds % 60));
}

RobberyMissionPresenter::RobberyMissionPresenter(UIRobberyMissions& view) : _view(view) {
    view.Closed.Subscribe(*this, [this] { HideMissions(); });
    view.ClickedMission.Subscribe(*this, [this](int index) { _loadMissionIndex = index; });
}

void RobberyMissionPresenter::ShowMissions(std::span<const RobberyMissionElementModel> models) {
    Services::Get<HudVisibilitySwitcher>().StartTemporaryInvisibility(true);
    _view->SetActive(true);
    _view->SetModel(models);
    _isShowed = true;
    _canShow = false;
}

void RobberyMissionPresenter::HideMissions() {
    // Paired with the call in ShowMissions, using the same argument.
    Services::Get<HudVisibilitySwitcher>().StopTemporaryInvisibility(true);
    _view->SetActive(false);
    _isShowed = false;
}

} // namespace Vantor
