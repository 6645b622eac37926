/*
 * Counts game time down in each frame and, when it runs out, asks the state services to save soon,
 * while a pause or quit saves at once. It also watches whether the game can be saved and reports
 * only the changes.
 */
#include "online/cloud/AutoSaveService.h"

#include "hud/announcers/UIAnnouncerPanel.h"
#include "platform/time/Clock.h"
#include "story/LastingSteps.h"
#include "story/QuestLineStateService.h"
#include "ui/root/UISystem.h"
#include "world/levels/LoadingViewService.h"

namespace Vantor {

void AutoSaveService::OnAwake() {
    _isEnabled = Services::Get<QuestLineStateService>().AreAllDone<EnableGameStateAutoSaveConfig>();
    _isToldOfFailure = _gameStateService->CanNotSave(); // in the last level
}

void AutoSaveService::TellOfFailure() {
    // Under a black screen the flag stays as it is, so the change is still noticed and told in a
    // later frame.
    if (_gameStateService->CanNotSave() == _isToldOfFailure || Services::Get<LoadingViewService>().IsBlackScreenActive()) return;
    _isToldOfFailure = !_isToldOfFailure;
    if (_isToldOfFailure)
        UISystem::Get<UIAnnouncerPanel>().ShowCannotSave();
    else
        Log("The game is saved again");
}

void AutoSaveService::OnUpdate() {
    TellOfFailure();
    _timer -= std::chrono::round<std::chrono::milliseconds>(std::chrono::duration<double>(Clock::Delta()));
    if (_timer > std::chrono::milliseconds(0)) return;
    // Starts again from the full minute and drops the overshoot: a frame of 180 s takes the timer
    // from 60000 to -120000 ms and causes one round of saves, not three.
    _timer = Cooldown;
    if (_isEnabled) _gameStateService->SaveSoon();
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
