#pragma once

#include "activities/daily_quests/UIDailyQuestsView.h"
#include "hud/buttons/UIDailyQuestsButton.h"

namespace Vantor {

// Shows the model in the daily window and on its HUD button, and passes the player's taps on.
class DailyQuestPopupPresenter final : public Owner {
public:
    explicit DailyQuestPopupPresenter(const DailyQuestsConfig& config);

    Event<int> QuestClicked;
    Event<> HeaderClicked, SkipClicked;

    void SetModel(DailyQuestPopupModel& model, bool immediately);
    void Update();
    void Open();
    void Close();

    bool IsOpened() const { return !_view->IsHided(); }

    void SetTutorialHandActive() { _button->StartTutorial(); } // not used in this city

private:
    void OnOpen();
    void OnQuestClick(int index);
    void OnHeaderClick();
    void RefreshHeader(bool immediately);
    void RefreshSlot(int index, bool immediately);
    void RefreshTexts(int index);
    void RefreshNotifications();
    bool IsNew(int index) const;

    const DailyQuestsConfig& _config;
    Ref<UIDailyQuestsView> _view;
    Ref<UIDailyQuestsButton> _button;
    DailyQuestPopupModel* _model = nullptr;
    Undo _hiddenOverheads;
    std::array<DailyQuestPopupSlotModel, DailySlotCount> _prevSlots; // as of the last notification refresh
    DailyQuestPopupModel::State _prevStashState = DailyQuestPopupModel::State::InProgress;
    int _stashCurrentProgress = 0, _stashTakenCount = 0; // as the header shows them
};

} // namespace Vantor
