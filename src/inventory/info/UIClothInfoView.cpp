/*
 * Fills the cloth panel from a ClothInfoModel and turns its glow on every frame. SetUI writes the
 * item's picture, colours and stats, and calls SetOutfit only if the model lists outfit slots;
 * otherwise the outfit block is switched off with its old contents. No copy of the model is kept,
 * so a change shows only after another SetUI.
 */
#include "inventory/info/UIClothInfoView.h"

#include "platform/base/Text.h"
#include "platform/time/Clock.h"

namespace Vantor {

void UIClothSlot::SetIcon(std::shared_ptr<const Sprite> sprite) {
    _icon->SetActive(bool(sprite));
    _emptyBackground->SetActive(!sprite);
    _icon->SetAlpha(1);
    // Moved last: both tests above read the pointer, and a moved-from shared_ptr is null.
    _icon->SetSprite(std::move(sprite));
}

void UIClothInfoView::OnFrame() {
    constexpr float GlowRotationSpeed = 40; // degrees a second
    Object& glow = _glow->GetObject();
    // Scaling by the frame's length keeps the speed independent of the frame rate: a frame of 0.02
    // seconds turns the glow by 0.8 degrees.
    glow.SetLocalRotation(glow.LocalRotation() * FromEuler({0, 0, GlowRotationSpeed * Clock::RealDelta()}));
}

void UIClothInfoView::SetUI(const ClothInfoModel& model) {
    _clothIcon->SetSprite(model.ClothIcon);
    _clothIcon->SetEnabled(bool(model.ClothIcon));
    _titleText->SetText(model.ClothTitle);
    _panelBack->SetRgb(model.ClothBackgroundColor);
    _panelFront->SetRgb(model.ClothBackgroundColor);
    _panelTip->SetColor(model.ClothBackgroundColor);
    _header->SetColor(model.ClothHeaderColor);
    _glow->SetColor(model.ClothHeaderGlowColor);
    _healthText->SetText(Format("+{0}", model.Health));
    _armorText->SetText(Format("+{0}", model.Armor));
    _respectText->SetText(ToText(model.Respect));
    _outfitsBase->SetActive(!model.OutfitSlots.empty());
    if (!model.OutfitSlots.empty()) SetOutfit(model);
}

void UIClothInfoView::SetOutfit(const ClothInfoModel& model) {
    // With 2 of 4 pieces worn the text gets 2 and 4, the lock and the find text show, and the
    // bonus is dimmed.
    auto worn = std::ranges::count_if(model.OutfitSlots, [](const auto& slot) { return slot.Value.IsAvailable; });
    bool isComplete = worn == std::ssize(model.OutfitSlots);
    _lock->SetActive(!isComplete);
    _findText->SetActive(!isComplete);
    _outfitInfoText->SetText(Format(_outfitInfoFormat, model.OutfitName, worn, model.OutfitSlots.size()));
    _bonus->SetAlpha(isComplete ? 1 : _unavailableBonusAlpha);
    _bonusText->SetText(Format("+{0}", model.OutfitRespectBonus));
    // Going through the tiles rather than the model's slots hides the tiles of body parts that
    // this outfit doesn't use.
    for (const auto& [part, tile] : _clothSlotsUI) {
        const ClothInfoModel::SlotIcon* slot = model.OutfitSlots.Find(part);
        tile->SetActive(slot);
        if (!slot) continue;
        tile->SetIcon(slot->Icon);
        tile->GetObject().Get<Image>().SetColor(slot->BackgroundColor);
        tile->GetObject().Get<AlphaGroup>().SetAlpha(slot->IsAvailable ? 1 : _unavailableSlotAlpha);
    }
}

} // namespace Vantor
