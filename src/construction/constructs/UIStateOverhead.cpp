/*
 * Plays the clips of an overhead that can be shown, hidden and restyled, keeping what is wanted
 * apart from what has finished playing. Init must come first, as it puts the overhead into its
 * hidden state.
 */
#include "construction/constructs/UIStateOverhead.h"

namespace Vantor {

static constexpr std::string_view HiddenOverheadState = "Hide";

void UIStateOverhead::Init() {
    _sequenceStateController->PlayImmediately(HiddenOverheadState);
    _shouldBeShown = _isShown = false;
}

void UIStateOverhead::Show() {
    if (std::exchange(_shouldBeShown, true)) return;
    BaseRectTransform().SetActive(true);
    Play(_state);
}

void UIStateOverhead::Hide() {
    if (std::exchange(_shouldBeShown, false)) Play(HiddenOverheadState);
}

void UIStateOverhead::SetState(std::string_view state) {
    if (std::exchange(_state, state) != state && _shouldBeShown) Play(state);
}

// IsShown takes the value of ShouldBeShown when the latest clip ends.
void UIStateOverhead::Play(std::string_view state) {
    // If Show follows Hide before the clip ends, the hide's callback holds false against true and
    // is ignored.
    _sequenceStateController->Play(state).OnComplete(*this, [this, isWanted = _shouldBeShown] {
        if (isWanted == _shouldBeShown) _isShown = isWanted;
    });
}

} // namespace Vantor
