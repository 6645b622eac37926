/*
 * Plays one message from start to end: the outer routine waits for the phone and holds it, while
 * the inner one rings, types and flies, with the HUD hidden from before the ring until the text
 * has been read.
 */
#include "quests/phone/IncomingQuestPresenter.h"

#include "hud/switcher/HudVisibilitySwitcher.h"
#include "ui/overheads/UIOverheadSystem.h"
#include "ui/root/UISystem.h"

namespace Vantor {

Routine IncomingQuestPresenter::PresentRoutine(std::string phoneText, bool showsRow) {
    Ref<UIPhoneMessageView> phone = _phoneMessageView;
    while (phone->InUse.Any()) co_await NextFrame();
    // There is no wait between the check and the take, so two presenters cannot both get the
    // phone. It is released only after the row has appeared.
    Undo inUse = phone->InUse.Take();
    co_await MessageRoutine(std::move(phoneText));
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
    // Set before the restore runs, or SetToDefault would hide the phone that FlyIn still animates.
    isRead = true;
    restore.Now();
    co_await phone->FlyIn(_questView->GetFlyInPosition());
}

} // namespace Vantor
