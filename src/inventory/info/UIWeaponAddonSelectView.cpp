/*
 * Draws the addon sockets of the weapon panel and runs the overlay in which an owned addon is
 * picked. SetModel takes a new list, adds tiles until it fits and clears the selection. Tile
 * clicks go through Select, which redraws the tiles, the large slot and the fit button from the
 * list. The fit button only reports the chosen id; applying it is left to the subscriber.
 */
#include "inventory/info/UIWeaponAddonSelectView.h"

#include "platform/base/Text.h"

namespace Vantor {

void UIAddonWidget::SetModel(const AddonWidgetModel& model) {
    SetActive(model.IsExist);
    if (!model.IsExist) return;
    _icon->SetActive(!model.IsLocked && !model.IsEmpty);
    _lock->SetActive(model.IsLocked);
    _icon->SetSprite(model.Icon);
    _background->SetColor(model.IsLocked ? _lockedColor : model.BackgroundColor);
}

void WeaponAddonSlot::Show(const WeaponAddonModel* addon) {
    _backgroundImage->SetEnabled(addon);
    _iconImage->SetEnabled(addon);
    if (!addon) return;
    _backgroundImage->SetColor(addon->BackgroundColor);
    _iconImage->SetSprite(addon->Icon);
}

void UIWeaponAddonSelectView::Init() {
    // With nothing chosen _selected is -1 and at would throw, so this relies on Select disabling
    // the button in that state.
    _fitButton->Clicked.Subscribe(*this, [this] { RankUpClicked.Raise(_addons.at(_selected).Id); });
    _cancelButton->Clicked.Subscribe(*this, [this] { CloseClicked.Raise(); });
}

void UIWeaponAddonSelectView::AddSlot() {
    int index = int(_slots.size());
    WeaponAddonSlot& slot = Clone(*_slotPrefab, _slotsParent.Get());
    slot.GetObject().SetName(Format("addon_{0}", index));
    // A second click on the selected tile clears the choice. Tiles are never removed, so the
    // captured index stays valid.
    slot.Button().Clicked.Subscribe(*this, [this, index] { Select(index == _selected ? -1 : index); });
    _slots.emplace_back(slot);
}

void UIWeaponAddonSelectView::SetModel(std::vector<WeaponAddonModel> addons) {
    // Tiles are only ever added: with _slotCount 6 and 8 addons there are 8, and a later list of 3
    // leaves 5 of them empty.
    _addons = std::move(addons);
    while (std::ssize(_slots) < std::max(_slotCount, int(_addons.size()))) AddSlot();
    Select(-1);
}

// The selected addon moves out of its tile into the large one.
void UIWeaponAddonSelectView::Select(int index) {
    _selected = index;
    for (int i = 0; i < std::ssize(_slots); ++i) {
        bool isOwned = i < std::ssize(_addons);
        _slots[i]->Show(isOwned && i != index ? &_addons[i] : nullptr);
        // Depends on ownership alone, so the chosen tile, though drawn empty, can still be clicked
        // to undo the choice.
        _slots[i]->Button().SetInteractable(isOwned);
    }
    const WeaponAddonModel* chosen = index >= 0 ? &_addons.at(index) : nullptr;
    _chosenSlot->Show(chosen);
    _statAmount->SetText(chosen ? chosen->ModificationText : "");
    _fitButton->SetInteractable(chosen);
    _fitButton->GetObject().Get<Image>().SetSprite(chosen ? _buttonEnabled : _buttonDisabled);
    _buttonFx->SetActive(chosen);
}

} // namespace Vantor
