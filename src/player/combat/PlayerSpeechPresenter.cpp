/*
 * Shows lines of speech above an anchor, each with its own overhead and routine, so several can be
 * up at once. _overheads lists those not yet hiding, which is what Hide has to break off.
 */
#include "player/combat/PlayerSpeechPresenter.h"

#include "ui/root/UISystem.h"

namespace Vantor {

PlayerSpeechPresenter::PlayerSpeechPresenter(Object& overheadAnchor)
    : _overheadAnchor(overheadAnchor), _overheadSystem(UISystem::Get<UIOverheadSystem>()) {}

void PlayerSpeechPresenter::Show(std::string_view text) {
    auto* overhead = _overheadSystem->Add<UICharacterSpeechOverhead>(*_overheadAnchor);
    overhead->SetText(text);
    Routine present = PresentRoutine(*overhead);
    // Entered before the start, since the routine removes the entry itself; the handle is taken
    // before the move.
    _overheads.Add(*overhead, present.Handle());
    Services::Get<CoroutineHost>().StartRoutine(std::move(present));
}

Routine PlayerSpeechPresenter::PresentRoutine(Ref<UICharacterSpeechOverhead> overhead) {
    constexpr float reading = 3; // seconds
    co_await _overheadSystem->ShowRoutine(overhead);
    co_await Seconds(reading);
    // Removed before hiding begins, so that Hide does not hide it a second time.
    _overheads.Remove(*overhead);
    co_await _overheadSystem->HideAndRemoveRoutine(overhead);
}

void PlayerSpeechPresenter::Hide() {
    for (const auto& [overhead, presentation] : std::exchange(_overheads, {})) {
        presentation.Stop();
        _overheadSystem->HideAndRemove(*overhead);
    }
}

} // namespace Vantor
