#pragma once

#include "platform/base/Event.h"
#include "platform/ui/Graphic.h"
#include "platform/ui/Pointer.h"
#include "platform/ui/Rectangle.h"

#include <cstdint>
#include <string>
#include <string_view>

namespace Vantor::Platform {

// The base of touchable widgets. It gets pointer events also while it is not interactable, so that it can show a refusal.
class Control : public Component, public PointerListener {
public:
    static void Describe(Describer<Control>& type);

    bool IsInteractable() const { return _isInteractable; }

    virtual void SetInteractable(bool interactable);

    bool TakesTouches() const; // checks its own flag and all groups above

    uint8_t Handles() const override { return PointerDown | PointerUp | PointerClick | PointerExit; }

    void OnPointer(PointerKind, PointerEvent&) override {}

    void OnDisabled() override { WasOff = true; } // overrides must call it too

    bool WasOff = false; // it was disabled since the touch began, so it will not click

private:
    bool _isInteractable = true;
};

// Raises Clicked when it is tapped.
class Button : public Control {
public:
    static void Describe(Describer<Button>& type);
    Event<> Clicked;

    void Click(); // acts like a tap; ignored unless it is interactable

    void OnPointer(PointerKind kind, PointerEvent& event) override;
};

// A switch that a tap toggles.
class CheckBox : public Control {
public:
    static void Describe(Describer<CheckBox>& type);
    Event<bool> Changed;

    bool IsOn() const { return _isOn; }

    void SetOn(bool on);

    void OnPrepared() override { Show(); }

    void OnPointer(PointerKind kind, PointerEvent& event) override;

private:
    void Show();

    Ref<Graphic> _mark; // shown while it is on
    bool _isOn = false;
};

// A horizontal slider, set by a touch anywhere on it.
class Slider : public Control {
public:
    static void Describe(Describer<Slider>& type);
    Event<float> Changed;
    float Min = 0, Max = 1;
    bool WholeNumbers = false;

    float Value() const { return _value; }

    void SetValue(float value);
    void SetValueSilently(float value);

    void OnPrepared() override { Show(); }

    uint8_t Handles() const override { return PointerDown | DragBegin | DragMove | DragEnd; }

    void OnPointer(PointerKind kind, PointerEvent& event) override;

private:
    void Show();

    Ref<Image> _bar; // filled up to the value
    Ref<Rectangle> _handle; // stands at the value
    float _value = 0;
};

// A line of text that the player types. A tap gives it the keyboard focus; a tap elsewhere or Enter ends that.
class TextField : public Control {
public:
    static void Describe(Describer<TextField>& type);
    Event<std::string> Changed, Submitted;
    std::string Placeholder;
    static bool AnyFocused();

    const std::string& Text() const { return _text; }

    void SetText(std::string_view text);
    void SetTextSilently(std::string_view text);
    void Focus(); // acts like a tap

    void OnPrepared() override { Show(); }

    void OnPointer(PointerKind kind, PointerEvent& event) override;
    static void TakeTyped(); // once a frame

private:
    static void GiveKeysTo(Ref<TextField> field); // null gives the keyboard back to the game
    void Show();

    Ref<Label> _line;
    std::string _text;
    bool _isSelected = false; // just focused: the first letter typed replaces the text
};

// Shows part of a larger content. A drag scrolls it, and it glides on after release.
class ScrollView : public Control {
public:
    static void Describe(Describer<ScrollView>& type);
    Ref<Rectangle> Content, Viewport;
    bool Horizontal = false, Vertical = true;

    Vector2 Normalized() const; // x from the left; y: 1 = top, 0 = bottom
    void SetNormalized(Vector2 place); // content that fits the viewport does not move

    void StopMovement() { _speed = Vector2(); }

    uint8_t Handles() const override { return PointerDown | DragBegin | DragMove | DragEnd; }

    void OnPointer(PointerKind kind, PointerEvent& event) override;
    static void GlideAll(); // once a frame

private:
    struct Range { // where the content's lower left corner may be, in the viewport's frame
        Vector2 Now, Low, High;
    };

    Range Measure() const;
    void MoveTo(Vector2 corner, const Range& range);
    void MoveBy(Vector2 step); // clamped to the range
    void Glide();

    Vector2 _speed; // units a second
    double _movedAt = 0; // real time
    bool _isHeld = false;
};

} // namespace Vantor::Platform
