#pragma once

#include "hud/buttons/NotifyingHudButton.h"

namespace Vantor {

// Opens the daily window. Its badge shows while a reward or a new quest is waiting.
class UIDailyQuestsButton final : public NotifyingHudButton {
public:
    void StartTutorial() { _tutorialHand->SetActive(true); }

    void StopTutorial() { _tutorialHand->SetActive(false); }

    static void Describe(Describer<UIDailyQuestsButton>& type) {
        type.Base<NotifyingHudButton>().Fields<&UIDailyQuestsButton::_tutorialHand>();
    }

private:
    Ref<Object> _tutorialHand;
};

} // namespace Vantor
