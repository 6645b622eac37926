#include "ui/widgets/ShowHideController.h"

namespace Vantor {

void ShowHideController::Play(std::string_view clip, State during, State after) {
    _state = during;
    // While it fades out, its buttons must not hold a finger that means to steer.
    if (auto* group = _sequenceController->GetObject().Find<AlphaGroup>()) group->SetInteractable(during == State::Showing);
    _sequenceController->Play(clip).OnComplete(*_sequenceController, [this, during, after] {
        if (_state == during) _state = after; // unless the opposite call came meanwhile
    });
}

Routine WaitClickButton(Ref<Button> button) {
    Owner listener; // ends with the routine
    bool isClicked = false;
    button->Clicked.Subscribe(listener, [&isClicked] { isClicked = true; });
    co_await Until([&] { return isClicked || !button; });
}

} // namespace Vantor
