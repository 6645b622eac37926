/*
 * Turns touches and typed letters into widget state and events. A tap or drag reaches OnPointer,
 * which acts if the widget takes touches; the value setters store the value, redraw through Show
 * and raise Changed if it differs, while the silent ones leave out the event. The text fields
 * share one keyboard holder, kept in Focused(), to which TakeTyped passes the letters of each
 * frame.
 */
#include "platform/ui/Controls.h"

#include "platform/base/Text.h"
#include "platform/device/Input.h"
#include "platform/ui/RichText.h"
#include "platform/ui/Surroundings.h"

#include <algorithm>
#include <cmath>

namespace Vantor::Platform {

bool Control::TakesTouches() const { return _isInteractable && IsEnabled() && Surroundings(GetObject()).IsInteractable; }

void Control::SetInteractable(bool interactable) {
    _isInteractable = interactable;
    // Stays true when the widget is switched on again, so a touch that lasts through an off and on
    // still counts as interrupted.
    WasOff |= !interactable;
}

void Button::Click() {
    if (TakesTouches()) Clicked.Raise();
}

void Button::OnPointer(PointerKind kind, PointerEvent& event) {
    if (kind == PointerClick && !event.Secondary) Click();
}

void CheckBox::SetOn(bool on) {
    if (on == _isOn) return;
    _isOn = on;
    Show();
    Changed.Raise(on);
}

void CheckBox::Show() {
    if (_mark) _mark->SetEnabled(_isOn);
}

void CheckBox::OnPointer(PointerKind kind, PointerEvent& event) {
    if (kind == PointerClick && !event.Secondary && TakesTouches()) SetOn(!_isOn);
}

void Slider::SetValueSilently(float value) {
    if (WholeNumbers) value = std::round(value);
    // Min may be above Max for a reversed slider, but std::clamp needs its bounds in order. With
    // Min 10 and Max 0, the value 7 stays 7, and Show gets (7 - 10) / (0 - 10) = 0.3.
    _value = std::clamp(value, std::min(Min, Max), std::max(Min, Max));
    Show();
}

void Slider::SetValue(float value) {
    float before = _value;
    SetValueSilently(value);
    if (_value != before) Changed.Raise(_value);
}

void Slider::Show() {
    float share = Max == Min ? 0 : (_value - Min) / (Max - Min);
    if (_bar) _bar->SetFilled(share);
    if (_handle) _handle->SetAnchors({share, _handle->AnchorMin().y}, {share, _handle->AnchorMax().y});
}

void Slider::OnPointer(PointerKind kind, PointerEvent& event) {
    if (kind == DragBegin || kind == DragEnd || !TakesTouches()) return;
    const Rectangle& place = Rectangle::Of(*this);
    std::optional<Vector2> point = place.FromScreen(event.Position);
    Rect local = place.Local();
    if (point && local.Size.x > 0) SetValue(Lerp(Min, Max, Clamp01((point->x - local.Min.x) / local.Size.x)));
}

static Ref<TextField>& Focused() {
    static Ref<TextField> focused;
    return focused;
}

bool TextField::AnyFocused() { return bool(Focused()); }

void TextField::GiveKeysTo(Ref<TextField> field) {
    // Must come before the swap, while Focused() is still the old holder: a second tap on the same
    // field ends the selection, so typing then adds to the text. After the swap, `field` is the
    // old holder.
    if (field) field->_isSelected = field != Focused();
    std::swap(Focused(), field);
    for (const Ref<TextField>& changed : {field, Focused()})
        if (changed) changed->Show();
}

void TextField::SetTextSilently(std::string_view text) {
    if (text == _text) return;
    _text = text;
    Show();
}

void TextField::SetText(std::string_view text) {
    if (text == _text) return;
    SetTextSilently(text);
    Changed.Raise(_text);
}

void TextField::Show() {
    constexpr float Faint = 0.5f;
    if (!_line) return;
    bool hasKeys = Focused() == Ref(this), isReplaced = hasKeys && _isSelected;
    _line->SetText(Format("{0}{1}{2}", Literal(_text), hasKeys ? "|" : "", _text.empty() ? Literal(Placeholder) : ""));
    _line->SetAlpha(_text.empty() || isReplaced ? Faint : 1);
}

void TextField::Focus() {
    if (TakesTouches()) GiveKeysTo(*this);
}

void TextField::OnPointer(PointerKind kind, PointerEvent&) {
    if (kind == PointerClick) Focus();
}

// Applies each letter separately, because a Changed handler may shorten the text.
void TextField::TakeTyped() {
    Ref<TextField> field = Focused();
    if (!field) return;
    bool isTouchedElsewhere = std::ranges::any_of(Input::Pointers(), [&](const Touch& touch) {
        const Canvas* canvas = Canvas::Of(field->GetObject());
        return touch.Phase == TouchPhase::Began && canvas && !Rectangle::Of(*field).ContainsWorld(canvas->PixelToWorld(touch.Position));
    });
    auto submit = [&field] {
        // The keys are given up before the event, so a field that a handler focuses keeps them.
        GiveKeysTo(nullptr);
        field->Submitted.Raise(field->Text());
    };
    if (isTouchedElsewhere || !field->IsActiveInTree() || !field->TakesTouches()) return submit(); // its window may be closing
    std::string_view typed = Input::Typed();
    while (!typed.empty() && field) {
        std::string_view letter = FirstCharacters(typed, 1);
        typed.remove_prefix(letter.size());
        if (letter != "\n" && letter != "\b" && !CanShow(letter)) continue;
        // The first letter that gets this far ends the selection; letters that cannot be shown
        // leave it alone. Enter submits the selected text unchanged.
        bool isReplaced = std::exchange(field->_isSelected, false);
        if (letter == "\n") return submit();
        std::string text = isReplaced ? "" : field->Text();
        // Removes one whole character, not one byte: "né" has three bytes and becomes "n". The max
        // keeps 0 - 1 from wrapping around when the text is empty.
        if (letter == "\b")
            text.resize(FirstCharacters(text, std::max<size_t>(CountCharacters(text), 1) - 1).size());
        else
            text += letter;
        field->SetText(text);
    }
}

} // namespace Vantor::Platform
