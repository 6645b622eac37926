/*
 * Fills the rival's profile window and animates its opening and closing. Both directions share one
 * routine, which scales the root and fades the group together between a closed state and the full
 * size. The window object is reused, so each showing replaces the previous contents.
 */
#include "city_life/bots/UIBotProfileView.h"

#include "inventory/grid/InventoryUtils.h"
#include "platform/base/Text.h"
#include "platform/tweens/Movement.h"

namespace Vantor {

void UIBotProfileView::OnCreated() {
    _localScaleBackup = _scaleRoot->LocalScale();
    // The window starts in its closed state, so that the first opening animates from the same
    // scale and alpha as later ones.
    _scaleRoot->SetLocalScale(_localScaleBackup * ClosedScale);
    _canvasGroup->SetAlpha(0);
    for (const Ref<Button>& button : _closeButtons) button->Clicked.Subscribe(*this, [this] { CloseButtonClick.Raise(); });
    SetActive(false);
}

void UIBotProfileView::SetModel(const BotProfileModel& model) {
    // The model needs an entry for each slot of the view, even an empty one, because at() fails on
    // a missing index. Entries beyond the slots are ignored.
    for (size_t index = 0; index < _equippedWeaponSlots.size(); ++index) {
        UISlot& slot = *_equippedWeaponSlots[index];
        InventoryUtils::ClearSlot(slot);
        if (const WeaponItemModel& weapon = model.EquippedWeapons.at(index); weapon.Icon)
            InventoryUtils::InstantiateItem(*_itemPrefab, slot, weapon);
    }
    for (auto [part, slot] : {std::pair(BodyPartType::Head, _hatSlot), {BodyPartType::Body, _bodySlot}, {BodyPartType::Legs, _legsSlot}}) {
        InventoryUtils::ClearSlot(*slot);
        if (const ClothItemModel* cloth = model.EquippedClothes.Find(part)) InventoryUtils::InstantiateItem(*_itemPrefab, *slot, *cloth);
    }
    _nicknameLabel->SetText(model.Nickname);
    _respectIconImage->SetSprite(model.RespectRankIconSprite);
    _totalRespectLabel->SetText(ToText(model.TotalRespect));
}

Routine UIBotProfileView::ShowRoutine(const BotProfileModel& model, UICharacterCamera& characterCamera) {
    // This method is no coroutine itself, so the model is read during the call and need not
    // outlive it.
    SetModel(model);
    _characterRotator->SetTransform(characterCamera.RotateContainer());
    _characterRotator->GetObject().Get<CameraImage>().SetImage(characterCamera.Picture());
    return AnimateActivationRoutine(true);
}

Routine UIBotProfileView::AnimateActivationRoutine(bool isActive) {
    constexpr float duration = 0.5f; // s
    if (isActive) SetActive(true);
    Sequence animation(*this);
    animation
        .Append(
            ScaleTo(*_scaleRoot, _localScaleBackup * (isActive ? 1 : ClosedScale), duration).With(isActive ? Ease::OutBack : Ease::InBack))
        .Join(FadeTo(*_canvasGroup, isActive ? 1 : 0, duration));
    co_await animation;
    // The object is switched off only after the wait; earlier, the closing animation would not be
    // seen.
    if (!isActive) SetActive(false);
}

} // namespace Vantor
