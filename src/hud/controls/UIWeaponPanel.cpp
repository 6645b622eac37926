/*
 * Runs the weapon row, which is either open or folded onto one slot. Taps and number keys meet in
 * OnWeaponButtonClick, which opens a folded row or reports the slot. Folding and opening first
 * clear running tweens in BeginLayoutChange, then slide to a layout derived from the one Init
 * stored, so Init must run before the first fold. _unsquished, _isMoving and _squishable together
 * decide in RefreshButtons which fold button shows.
 */
#include "hud/controls/UIWeaponPanel.h"

#include "hud/buttons/PressFeedback.h"
#include "platform/device/Input.h"
#include "platform/tweens/Movement.h"

#include <algorithm>

namespace Vantor {

static constexpr float WeaponPanelMoveTime = 0.5f; // s

void UIWeaponPanel::OnPrepared() {
    // One flag per slot; OnFrame indexes this list, so it needs its size first.
    _sentHoldEvent.resize(_weaponButtons.size());
    for (int slot = 0; slot < SlotCount(); ++slot) Slot(slot).Clicked.Subscribe(*this, [this, slot] { OnWeaponButtonClick(slot); });
    RaiseWithPressFeedback(*_buttonSquish, *this, SquishClicked);
    RaiseWithPressFeedback(*_buttonUnsquish, *this, UnsquishClicked);
    DisableTutorial();
}

// Must be called while the row is open and at rest, since both the folded layout and the way back
// are computed from these values.
void UIWeaponPanel::Init() { _original = {_panelRT->AnchoredPosition(), _backgroundRT->AnchoredPosition(), _backgroundRT->SizeDelta()}; }

// Input

void UIWeaponPanel::OnWeaponButtonClick(int slotIndex) {
    // A tap on the folded row asks for it to open and does not report the slot.
    if (!_unsquished) return UnsquishClicked.Raise();
    Clicked.Raise(slotIndex);
    DisableTutorialIfNeeded(slotIndex);
}

void UIWeaponPanel::OnFrame() {
    for (int slot = 0; slot < SlotCount(); ++slot) {
        // Letting go rearms the slot, so one long press raises Held once.
        if (!Slot(slot).Holding()) _sentHoldEvent[slot] = false;
        if (!Slot(slot).Holding() || _sentHoldEvent[slot] || Slot(slot).HoldTimer() <= _holdTime) continue;
        _sentHoldEvent[slot] = true;
        Held.Raise(slot);
    }
}

void UIWeaponPanel::UpdateInput() {
    constexpr Key SlotStartKeyCodes[] = {Key::Digit1, Key::F1, Key::Keypad1};
    constexpr int keysInRow = 6;
    if (!_isInteractable) return;
    // Adding the slot to the first key relies on consecutive key codes in a row: slot 2 answers to
    // 3, F3 and keypad 3. The first key found ends the search, so one call taps at most one slot.
    for (Key first : SlotStartKeyCodes)
        for (int slot = 0; slot < std::min(SlotCount(), keysInRow); ++slot)
            if (Input::KeyWentDown(Key(std::to_underlying(first) + slot))) return OnWeaponButtonClick(slot);
}

void UIWeaponPanel::SetInteractable(bool isInteractable) {
    FadingHudElement::SetInteractable(isInteractable);
    _isInteractable = isInteractable;
    for (const Ref<UIWeaponPanelElement>& slot : _weaponButtons) slot->SetInteractable(isInteractable);
    _buttonSquish->SetInteractable(isInteractable);
    _buttonUnsquish->SetInteractable(isInteractable);
}

// Slots

void UIWeaponPanel::SetState(int slotIndex, State state) {
    if (state == State::Chosen) DisableTutorialIfNeeded(slotIndex);
    // A folded row shows its selected slot in the plain active form, and folds onto the newly
    // chosen one at once.
    bool squishesOntoIt = state == State::Chosen && !_unsquished;
    Slot(slotIndex).SetState(squishesOntoIt ? State::Active : state);
    if (squishesOntoIt) SquishPanelInstantly(slotIndex);
}

void UIWeaponPanel::AnimateState(int slotIndex, State state) {
    if (state == State::Chosen) DisableTutorialIfNeeded(slotIndex);
    Slot(slotIndex).AnimateState(state);
}

void UIWeaponPanel::TryAnimateSelect(int slotIndex) {
    DisableTutorialIfNeeded(slotIndex);
    Slot(slotIndex).TryAnimateSelect();
}

void UIWeaponPanel::EnableTutorial(int tutorialSlotIndex) {
    _tutorialSlotIndex = tutorialSlotIndex;
    _tapTutorialRoot->SetPosition(Slot(tutorialSlotIndex).GetObject().Position());
    _tapTutorialRoot->SetActive(true);
}

void UIWeaponPanel::DisableTutorialIfNeeded(int slotIndex) {
    if (slotIndex == _tutorialSlotIndex) DisableTutorial();
}

// Squishing

void UIWeaponPanel::Squish(int selectedSlotIndex) {
    int slot = std::max(selectedSlotIndex, 0);
    _unsquished = false;
    Slot(slot).TryDeselectInstantly();
    // The other slots fade within half the slide, 0.25 s, and are gone before the background
    // closes.
    BeginLayoutChange(slot, WeaponPanelMoveTime / 2);
    _backgroundRT->GetObject().SetLocalScale(Vector3(1));
    AnimateLayout(SquishedLayout(slot));
    // Waits until the slide is over, then shrinks the background to 0.9; the fold buttons are
    // placed again on each update to stay on their pivot.
    ScaleTo(*_backgroundRT, SquishedBackgroundScale, 0.5f).Delayed(WeaponPanelMoveTime).OnUpdate(*this, [this] { PlaceButtons(); });
}

void UIWeaponPanel::Unsquish(int selectedSlotIndex) {
    _unsquished = true;
    Slot(std::max(selectedSlotIndex, 0)).TrySelectInstantly();
    // -1 unfolds the whole row, whatever slot is selected.
    BeginLayoutChange(-1, WeaponPanelMoveTime);
    AnimateLayout(_original);
    ScaleTo(*_backgroundRT, 1, 0.3f).With(Ease::OutBack).Delayed(WeaponPanelMoveTime).OnUpdate(*this, [this] { PlaceButtons(); });
}

void UIWeaponPanel::HideInstantly(int selectedSlotIndex) {
    int slot = std::max(selectedSlotIndex, 0);
    _unsquished = false;
    Slot(slot).TryDeselectInstantly();
    SquishPanelInstantly(slot);
}

void UIWeaponPanel::SquishPanelInstantly(int slotIndex) {
    BeginLayoutChange(slotIndex, 0);
    Layout layout = SquishedLayout(slotIndex);
    _panelRT->SetAnchoredPosition(layout.PanelPosition);
    _backgroundRT->SetAnchoredPosition(layout.BackgroundPosition);
    _backgroundRT->SetSizeDelta(layout.BackgroundSize);
    _backgroundRT->GetObject().SetLocalScale(Vector3(SquishedBackgroundScale));
    // Cleared by hand, because this path starts no slide whose completion would do it, and an
    // interrupted one may have left it set.
    _isMoving = false;
    RefreshButtons();
}

// Kills the running tweens and hides every slot except `onlySlot`; a negative index shows them all.
void UIWeaponPanel::BeginLayoutChange(int onlySlot, float seconds) {
    KillTweens(*_panelRT);
    KillTweens(*_backgroundRT);
    KillTweens(_backgroundRT->GetObject());
    for (int slot = 0; slot < SlotCount(); ++slot) Slot(slot).SetFolded(onlySlot >= 0 && slot != onlySlot, seconds);
}

// The row slides until the slot stands at the panel's left edge, and the background closes around it there.
auto UIWeaponPanel::SquishedLayout(int slotIndex) -> Layout {
    Rectangle& slot = Slot(slotIndex).MainTransform();
    Vector2 panelNow = _panelRT->AnchoredPosition(), backgroundNow = _backgroundRT->AnchoredPosition();
    // Puts the slot's centre half its width from the origin: a slot 100 wide at x = 250 shifts the
    // panel by 50 - 250 = -200 from its open position.
    Layout layout{.PanelPosition = _original.PanelPosition + Vector2(slot.Size().x / 2 - slot.AnchoredPosition().x, 0),
        .BackgroundSize = slot.Size()};
    // The panel and background are really moved for a moment, so that the background's anchored
    // position over the slot can be read back. Both return to where they were before the method
    // ends, and an animation can start from there.
    _panelRT->SetAnchoredPosition(layout.PanelPosition);
    _backgroundRT->GetObject().SetPosition(slot.GetObject().Position());
    layout.BackgroundPosition = _backgroundRT->AnchoredPosition();
    _panelRT->SetAnchoredPosition(panelNow);
    _backgroundRT->SetAnchoredPosition(backgroundNow);
    return layout;
}

void UIWeaponPanel::AnimateLayout(const Layout& layout) {
    // Hides both fold buttons until the slide completes, so they can't be pressed halfway.
    _isMoving = true;
    RefreshButtons();
    SlideTo(*_panelRT, layout.PanelPosition, WeaponPanelMoveTime).With(Ease::InOutQuad);
    ResizeTo(*_backgroundRT, layout.BackgroundSize, WeaponPanelMoveTime).With(Ease::InOutQuad);
    SlideTo(*_backgroundRT, layout.BackgroundPosition, WeaponPanelMoveTime).With(Ease::InOutQuad).OnComplete(*this, [this] {
        _isMoving = false;
        RefreshButtons();
    });
}

void UIWeaponPanel::SetSquishable(bool isSquishable) {
    _squishable = isSquishable;
    RefreshButtons();
}

void UIWeaponPanel::RefreshButtons() {
    _buttonSquish->SetActive(_squishable && !_isMoving && _unsquished);
    _buttonUnsquish->SetActive(_squishable && !_isMoving && !_unsquished);
    PlaceButtons();
}

// Moves each button's parent, because the press animation moves the button itself.
void UIWeaponPanel::PlaceButtons() {
    for (UIButton* button : {&*_buttonSquish, &*_buttonUnsquish}) button->GetObject().Parent()->SetPosition(_squishButtonPivot->Position());
}

// Fly-in, showing and hiding

void UIWeaponPanel::AnimateWeaponFlyIn(int index) { ScaleTo(Slot(index), 1, 0.5f).With(Ease::OutElastic); }

Routine UIWeaponPanel::FlyInRoutine(int slotIndex, Color color, std::shared_ptr<const Sprite> icon) {
    constexpr float hover = 0.45f; // s
    Ref<Object> item = _flyItemMoveRoot;
    Vector3 slot = Slot(slotIndex).GetObject().Position();
    item->SetActive(true);
    // Deactivates the item when the routine ends or is stopped early. It holds its own reference
    // and checks it, as the item may be gone by then.
    Undo hide([item] {
        if (item) item->SetActive(false);
    });
    _flyItemGlowImage->SetColor(color);
    _flyItemIconImage->SetSprite(std::move(icon));
    item->SetPosition(slot + WorldUp * 1.7f);
    item->SetLocalScale(Vector3(0.3f));
    co_await ScaleTo(*item, 1, 0.35f);
    // Both axes shrink together but with different easing, which squashes the item on its way. The
    // shrinking takes the first half of the 0.7 s flight, as both wait for the same hover.
    ScaleTo(*item, Vector3(0.5f), 0.35f, AxisX).With(Ease::InQuad).Delayed(hover);
    ScaleTo(*item, Vector3(0.5f), 0.35f, AxisY).With(Ease::OutQuad).Delayed(hover);
    co_await MoveTo(*item, slot, 0.7f).With(Ease::InBack).Delayed(hover);
}

void UIWeaponPanel::Show() {
    // Repeated calls change nothing; as _shown starts true, Show has an effect only after a Hide.
    if (std::exchange(_shown, true)) return;
    KillTweens(GetObject());
    SetActive(true);
    To<float>(GetObject(), [this] { return Alpha(); }, [this](float alpha) { SetAlpha(alpha); }, 1, 0.3f);
    ScaleTo(*this, 1, 0.3f);
}

void UIWeaponPanel::Hide() {
    if (!std::exchange(_shown, false)) return;
    KillTweens(GetObject());
    To<float>(GetObject(), [this] { return Alpha(); }, [this](float alpha) { SetAlpha(alpha); }, 0, 0.3f);
    // Deactivated on completion, so that the shrinking stays visible.
    ScaleTo(*this, 0.3f, 0.3f).OnComplete(*this, [this] { SetActive(false); });
}

} // namespace Vantor
