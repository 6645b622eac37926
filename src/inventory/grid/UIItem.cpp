/*
 * Draws a weapon or cloth model into a cell and turns pointer drags into either movement of the
 * cell or scrolling of the list behind it. SetModel stores the model first, because Draw asks the
 * stored one which picture to show. During a drag of its own, the cell follows one finger and
 * raises BeginDrag and EndDrag. With dragging disabled, a propagator receives the same gestures
 * instead.
 */
#include "inventory/grid/UIItem.h"

#include "platform/base/Text.h"
#include "platform/tweens/Tween.h"

#include <algorithm>
#include <cmath>

namespace Vantor {

// The smaller of the two ratios wins, so neither side exceeds the room. A 200 x 100 icon in a room
// of 140 x 112 gets min(0.7, 1.12) = 0.7 and becomes 140 x 70. Without a sprite the old size
// stays.
void ShowIconFitted(Image& image, std::shared_ptr<const Sprite> icon, Vector2 room) {
    image.SetSprite(std::move(icon));
    if (!image.GetSprite()) return;
    Vector2 size(image.WantedWidth(), image.WantedHeight());
    Rectangle::Of(image).SetSize(size * std::min(room.x / size.x, room.y / size.y));
}

// The reference points into the stored variant, so don't keep it across a SetModel. Before the
// first SetModel the variant holds a default weapon model.
const InventoryItemModel& UIItem::Model() const {
    return std::visit([](const auto& model) -> const InventoryItemModel& { return model; }, _model);
}

// Without an icon the face is hidden and the other parts keep their former state; false tells
// SetModel to stop there too.
bool UIItem::Draw(const InventoryItemModel& model) {
    _face->SetActive(model.Icon != nullptr);
    if (!model.Icon) return false;
    _frontStroke->SetColor(model.StrokeColor);
    _backgroundColor->SetRgb(model.BackgroundColor);
    _backgroundGlow->SetRgb(model.BackgroundGlow);
    _respectRoot->SetActive(model.Respect != 0);
    _respectText->SetText(ToText(model.Respect));
    _upgradeArrow->SetActive(model.Upgradable && model.UpgradeButtonEnabled);
    _equippedTextRoot->SetActive(model.Equipped);
    _weaponIcon->SetActive(Weapon());
    _levelText->SetActive(Weapon());
    _clothIcon->SetActive(Cloth());
    SetNotify(model.Notified);
    return true;
}

// A count of 2 shows marks 0 and 1 and hides the rest; a count beyond the list shows them all.
static void ShowFirstMarks(const std::vector<Ref<Object>>& marks, int count) {
    for (int i = 0; i < std::ssize(marks); ++i) marks[i]->SetActive(i < count);
}

void UIItem::SetModel(const WeaponItemModel& model) {
    _model = model;
    GetObject().SetName(model.WeaponId);
    if (!Draw(model)) return;
    _weaponIcon->SetSprite(model.Icon);
    // Levels count from zero: level 4 of maximum 9 reads 5/10.
    _levelText->SetText(Format("LVL  <color=#ffffff><size=30>{0}/{1}</size></color>", model.Level + 1, model.MaxLevel + 1));
    _tierContainer->SetActive(model.Tier > 0);
    ShowFirstMarks(_tierIcons, model.Tier);
    _upgradeContainer->SetActive(model.Tier > 0 || model.UpgradesAtTier > 0);
    ShowFirstMarks(_upgradeDots, model.UpgradesAtTier);
    _exclamationMark->SetActive(model.HasExclamationMark);
}

void UIItem::SetModel(const ClothItemModel& model) {
    _model = model;
    GetObject().SetName(model.VisualId);
    if (!Draw(model)) return;
    ShowIconFitted(*_clothIcon, model.Icon, Vector2(140, 112));
    // The cell may have shown a weapon before, whose marks would otherwise stay on the cloth.
    for (const auto& part : {_tierContainer, _upgradeContainer, _exclamationMark}) part->SetActive(false);
}

void UIItem::SetNotify(bool isNew) {
    // The blinking loops without end, so a repeated call must stop the old tween before it starts
    // another.
    KillTweens(*_notify);
    _notify->SetActive(isNew);
    _blink->SetActive(isNew);
    if (isNew) ScaleTo(*_notify, 0.7f, 0.5f).With(Ease::OutCirc).Looped(-1, Loop::BackAndForth).On(TimeKind::Real);
}

// The buttons hang below the cell. They stand above it where the screen ends, and over what is worn: the bag's own buttons are below that.
void UIItem::ShowSelected(bool showEquipButton, bool showRemoveButton) {
    constexpr float LowestPlace = 260; // canvas units
    const Canvas& canvas = *Canvas::Of(GetObject());
    // The limit is converted to pixels: at 2 pixels per unit it is 520.
    bool isLow = canvas.WorldToPixel(GetObject().Position()).y < LowestPlace * canvas.PixelsPerUnit();
    // Only the sign changes, so repeated calls don't add up: a distance of 90 gives 90 above or
    // -90 below.
    _buttons->SetAnchoredPosition({0, std::copysign(_buttons->AnchoredPosition().y, isLow || !showEquipButton ? 1.0f : -1.0f)});
    _selectedContainer->SetActive(true);
    _equipButton->SetActive(showEquipButton);
    _removeButton->SetActive(showRemoveButton);
    _infoButton->SetActive(Model().UpgradeButtonEnabled);
    if (Model().UpgradeButtonEnabled) _infoButton->SetAutoScale(Model().Upgradable);
}

void UIItem::SetDragEnabled(bool isEnabled) {
    _dragEnabled = isEnabled;
    // The later moves and release of that finger no longer match, so no EndDrag follows.
    _draggingPointer.reset();
}

void UIItem::SetLocked(bool isLocked) {
    _lockedRoot->SetActive(isLocked);
    _respectRoot->SetActive(!isLocked && Model().Respect != 0);
}

void UIItem::PlaySalvageAnimation() {
    _salvageParticles->SetActive(true);
    _salvageParticles->Play();
    ScaleTo(*_face, 0, 0.3f).With(Ease::InBack).On(TimeKind::Real);
}

void UIItem::OnPointer(PointerKind kind, PointerEvent& event) {
    if (!_dragEnabled) return PassOnDrag(kind, event);
    const Canvas& canvas = *Canvas::Of(GetObject());
    if (kind == DragBegin && !_draggingPointer && _selectButton->TakesTouches()) {
        _draggingPointer = event.Pointer;
        BeginDrag.Raise();
        event.Delta = event.Position - event.PressedAt; // catches up with the finger at the first move
    }
    // An empty optional differs from any pointer, so this drops second fingers as well as drags
    // that were not accepted at their start.
    if (_draggingPointer != event.Pointer) return;
    if (kind == DragMove) {
        Rectangle& place = Rectangle::Of(*this);
        place.SetAnchoredPosition(place.AnchoredPosition() + event.Delta / canvas.PixelsPerUnit());
    } else if (kind == DragEnd) {
        // Freed before the event, so the handlers find the drag already over.
        _draggingPointer.reset();
        EndDrag.Raise();
    }
}

void UIItem::PassOnDrag(PointerKind kind, PointerEvent& event) {
    // The list has not seen the press that led to this drag, so it is replayed at the place where
    // the finger went down.
    if (kind == DragBegin) _propagator.emplace(_selectButton->GetObject()).OnPointerDown({.Position = event.PressedAt});
    if (_propagator) _propagator->Propagate(kind, event);
    if (kind == DragEnd) _propagator.reset();
}

} // namespace Vantor
