/*
 * Plays the bag button's feedback: a new item flies in and sets off the notification, and a press
 * returns the button to its normal state. FlyItemRoutine uses the one fly item in the scene, so it
 * first resets what an earlier flight left behind.
 */
#include "inventory/screen/UIInventoryButton.h"

#include "combat/weapons/WeaponAssets.h"
#include "hud/buttons/PressFeedback.h"
#include "inventory/grid/UIItem.h"
#include "platform/content/Content.h"

namespace Vantor {

void UIInventoryButton::OnPrepared() { _button->Clicked.Subscribe(*this, &UIInventoryButton::OnButtonClicked); }

void UIInventoryButton::OnCreated() {
    _flyItemMoveRoot->SetActive(false);
    _sequenceController->PlayImmediately("Normal");
    StopTutorial();
}

void UIInventoryButton::OnButtonClicked() {
    Click.Raise();
    PlayPressFeedback();
    _sequenceController->Play("Normal");
    _button->SetAutoScale(false);
}

void UIInventoryButton::ActivateNotification() {
    _sequenceController->Play("Notify");
    _button->SetAutoScale(true);
}

Color UIInventoryButton::GetColorFromRarity(Rarity rarity) { return Content::Only<WeaponAssets>().GetButtonGlowColor(rarity); }

Routine UIInventoryButton::FlyItemRoutine(Rarity rarity, std::shared_ptr<const Sprite> icon) {
    constexpr float Hover = 0.45f; // s
    Ref<Object> item = _flyItemMoveRoot;
    Vector3 target = _button->GetObject().Position();
    KillTweens(*item);
    item->SetActive(true);
    // Runs however the routine ends. The item may be destroyed by then, hence the check.
    Undo hide([item] {
        if (item) item->SetActive(false);
    });
    _flyItemGlowImage->SetColor(GetColorFromRarity(rarity));
    ShowIconFitted(*_flyItemIconImage, std::move(icon), Vector2(144, 132));
    item->SetPosition(target + Vector3(1.7f, 0, 0));
    item->SetLocalScale(Vector3(0.3f));
    co_await ScaleTo(*item, 1, 0.35f);
    // The shrinking would last until 0.8 s, but the awaited move ends at 0.7 s and the item is
    // hidden then, at about 0.64 of its width and 0.36 of its height.
    ScaleTo(*item, Vector3(0.3f), 0.35f, AxisX).With(Ease::InQuad).Delayed(Hover);
    ScaleTo(*item, Vector3(0.3f), 0.35f, AxisY).With(Ease::OutQuad).Delayed(Hover);
    co_await MoveTo(*item, target, 0.7f).With(Ease::InBack);
    _flyInEffect->Play();
    ActivateNotification();
}

} // namespace Vantor
