#include "quests/phone/IncomingQuestPresenter.h"

#include "cameras/scripted/CameraAnchorService.h"
#include "hud/switcher/HudVisibilitySwitcher.h"
#include "platform/device/Input.h"
#include "ui/overheads/UIOverheadSystem.h"
#include "ui/root/UISystem.h"

#include <utility>

namespace Vantor {

Routine IncomingQuestPresenter::PresentRoutine(std::string phoneText, bool showsRow) {
    Ref<UIPhoneMessageView> phone = _phoneMessageView;
    while (phone->InUse.Any()) co_await NextFrame();
    Undo inUse = phone->InUse.Take();
    RoutineHandle message = StartRoutine(MessageRoutine(std::move(phoneText)));
    Undo stop([message] { message.Stop(); });
    StartRoutine(GiveWayToTaps(message));
    co_await message;
    if (showsRow) co_await _questView->AnimateShow();
}

Routine IncomingQuestPresenter::MessageRoutine(std::string phoneText) {
    Ref<UIPhoneMessageView> phone = _phoneMessageView;
    Ref hud = Services::Get<HudVisibilitySwitcher>();
    Ref overheads = UISystem::Get<UIOverheadSystem>();
    bool isRead = false;
    hud->StartTemporaryInvisibility(true);
    Undo restore([&] { // also runs if the calling step is stopped during the message
        if (!hud || !overheads || !phone) return;
        overheads->SetAutoHideOverheadsVisible(true);
        hud->SetVisible(HudElementType::Minimap, true, true);
        hud->StopTemporaryInvisibility(true);
        if (!isRead) phone->SetToDefault();
    });
    co_await phone->NotifyRoutine(_questKind);
    overheads->SetAutoHideOverheadsVisible(false);
    co_await phone->ShowRoutineWithoutClick(std::vector<std::string>(1, phoneText));
    isRead = true;
    restore.Now();
    co_await phone->FlyIn(_questView->GetFlyInPosition());
}

// A finger that stays down longer steers.
Routine IncomingQuestPresenter::GiveWayToTaps(RoutineHandle message) {
    constexpr double longestTap = 0.5; // seconds
    Ref hud = Services::Get<HudVisibilitySwitcher>();
    Ref<Button> pressed;
    int finger = 0;
    double pressedAt = 0;
    for (; message.IsRunning(); co_await NextFrame()) {
        for (const Touch& touch : Input::Pointers()) {
            if (touch.Phase == TouchPhase::Began && touch.Id != Input::RightButton) {
                pressed = hud->FindHiddenButton(touch.Position);
                finger = touch.Id;
                pressedAt = Clock::RealTime();
            } else if (touch.Phase == TouchPhase::Ended && touch.Id == finger && pressed) {
                Ref<Button> tapped = std::exchange(pressed, nullptr);
                if (Clock::RealTime() - pressedAt > longestTap || hud->FindHiddenButton(touch.Position) != tapped.Get()) continue;
                if (Services::Get<CameraAnchorService>().CameraFlying()) continue; // the message waits for its end, and is still unread
                message.Stop();
                _phoneMessageView->SetToDefault();
                hud->StopTemporaryInvisibility(false);
                tapped->Click();
                co_return;
            }
        }
    }
}

Routine IncomingQuestPresenter::ShowRowRoutine() {
    Services::Get<HudVisibilitySwitcher>().SetVisible(HudElementType::Minimap, true, true);
    co_await _questView->AnimateShow();
}

} // namespace Vantor
