/*
 * Builds the model of the cloth info panel and opens or closes the panel. Titles, icons and stats
 * come from the cloth assets, colours from the weapon stats config, and the worn marks from the
 * saved game. _isOpened follows the calls made here, and InfoPresenter reads it to decide which
 * panel to close.
 */
#include "inventory/info/ClothInfoPresenter.h"

#include "combat/weapons/WeaponAssets.h"
#include "core/persistence/StateServices.h"
#include "platform/content/Content.h"
#include "units/skin/ClothAssets.h"

namespace Vantor {

ClothInfoPresenter::ClothInfoPresenter(UIClothInfoView& view) : _view(view) {
    view.CloseClicked.Subscribe(*this, &ClothInfoPresenter::HandleCloseRequest);
}

// Looks up the outfit's piece for one body part. It counts as worn only if that very piece is
// equipped there; another cloth on the same part does not count.
static ClothInfoModel::SlotIcon GetSlotIcon(BodyPartType part, const ClothOutfit& outfit) {
    const auto& assets = Content::Only<ClothAssets>();
    const std::string* found = FindBy(outfit.ClothIds, part, [&](const std::string& id) { return assets.GetClothData(id).BodyPartsType; });
    std::string piece = found ? *found : "";
    const ClothState* worn = SavedGame().InventoryState.EquippedClothes.Find(part);
    return {found && worn && worn->VisualId == piece, assets.GetClothData(piece).Icon.value_or(nullptr), assets.GetBackground(piece)};
}

ClothInfoModel ClothInfoPresenter::CreateModel(std::string_view clothId) {
    const auto& assets = Content::Only<ClothAssets>();
    const auto& colors = Content::Only<WeaponStatsVisualConfig>();
    const ClothData& data = assets.GetClothData(clothId);
    ClothInfoModel model{.ClothTitle = data.Title,
        .ClothIcon = data.Icon.value_or(nullptr),
        .ClothBackgroundColor = colors.GetRarityColor(data.Tier, false),
        .ClothHeaderColor = colors.GetRarityHeaderColor(data.Tier, false),
        .ClothHeaderGlowColor = colors.GetRarityHeaderColor(data.Tier, true),
        .Health = data.Hp,
        .Armor = data.Armor,
        .Respect = data.Respect};
    // A cloth without an outfit leaves the outfit fields at their defaults, with no slots added.
    if (const ClothOutfit* outfit = assets.GetClothOutfit(clothId)) {
        model.OutfitName = outfit->Title;
        model.OutfitRespectBonus = outfit->RespectBonus;
        for (BodyPartType part : {BodyPartType::Head, BodyPartType::Body, BodyPartType::Legs})
            model.OutfitSlots.Add(part, GetSlotIcon(part, *outfit));
    }
    return model;
}

void ClothInfoPresenter::Open(std::string_view clothId) {
    // Sets the model and the flag before the view's own Open runs.
    OpenInstantly(clothId);
    _view->Open();
}

void ClothInfoPresenter::OpenInstantly(std::string_view clothId) {
    _view->SetUI(CreateModel(clothId));
    _view->OpenInstantly();
    _isOpened = true;
}

void ClothInfoPresenter::CloseInstantly() {
    _view->CloseInstantly();
    _isOpened = false;
}

void ClothInfoPresenter::HandleCloseRequest() {
    _view->CloseWithAnimation();
    // Cleared while the closing animation may still run, so InfoPresenter won't cut it short with
    // CloseInstantly.
    _isOpened = false;
}

} // namespace Vantor
