#include "app/flow/AutoSaveService.h"

#include "core/persistence/Progress.h"
#include "hud/announcers/UIAnnouncerPanel.h"
#include "platform/time/Clock.h"
#include "story/LastingSteps.h"
#include "story/QuestLineStateService.h"
#include "ui/root/UISystem.h"

namespace Vantor {

static void ShowNotice(std::string_view text) { UISystem::Get<UIAnnouncerPanel>().ShowNotice(text); }

void AutoSaveService::OnAwake() {
    _game = _gameStateService->HoldState();
    _isEnabled = Services::Get<QuestLineStateService>().AreAllDone<EnableGameStateAutoSaveConfig>();
    _isToldOfFailure = _gameStateService->CanNotSave(); // in the last level
}

void AutoSaveService::OnPlayStarted() {
    if (_gameStateService->TakeDamage()) ShowNotice("YOUR SAVED GAME WAS DAMAGED AND PUT ASIDE");
}

void AutoSaveService::SaveGameSoon() {
    if (_isEnabled) _gameStateService->SaveSoon();
}

void AutoSaveService::SaveGameSoon(std::string text) {
    if (_isEnabled) Files::ReplaceSoon(_gameStateService->File(), std::move(text));
}

void AutoSaveService::TellOfFailure() {
    if (_gameStateService->CanNotSave() == _isToldOfFailure) return;
    _isToldOfFailure = !_isToldOfFailure;
    ShowNotice(_isToldOfFailure ? "CAN'T SAVE! IS THE STORAGE FULL?" : "THE GAME IS SAVED AGAIN");
}

// One look at the whole game serves whatever can be earned, bought, built or completed, also in a window that freezes the game.
void AutoSaveService::SaveWhatWasEarned() {
    constexpr double pause = 1.5; // seconds
    if (!_isEnabled || Clock::RealTime() < _nextLook || _gameStateService->HoldState() != _game) return;
    _nextLook = Clock::RealTime() + pause;
    std::string text = WriteJson(*_game);
    int64_t progress = ProgressOf(text);
    if (std::exchange(_savedProgress, progress) != progress) SaveGameSoon(std::move(text));
}

void AutoSaveService::OnUpdate() {
    TellOfFailure();
    SaveWhatWasEarned();
    _timer -= std::chrono::round<std::chrono::milliseconds>(std::chrono::duration<double>(Clock::Delta()));
    if (_timer > std::chrono::milliseconds(0)) return;
    SaveAllSoon();
}

void AutoSaveService::SaveAllSoon() {
    _timer = Cooldown;
    SaveGameSoon();
    _analyticsStateService->SaveSoon();
    _bootStateService->SaveSoon();
}

void AutoSaveService::OnApplicationPause(bool isPaused) {
    if (isPaused) SaveAll();
}

// A failed write, such as on a full disk, must not stop the other saves or the frame. The next autosave tries again.
void AutoSaveService::SaveAll() {
    if (_isEnabled) Guarded("Saving the game", [&] { _gameStateService->Save(); });
    Guarded("Saving the analytics", [&] { _analyticsStateService->Save(); });
    Guarded("Saving the settings", [&] { _bootStateService->Save(); });
}

} // namespace Vantor
