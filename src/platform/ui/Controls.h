#pragma once

#include "platform/base/Event.h"
#include "platform/ui/Pointer.h"
#include "platform/ui/Rectangle.h"

#include <cstdint>
#include <string>
#include <string_view>

namespace Vantor::Platform {

class Control : public Component, public PointerListener {
public:
    bool IsInteractable() const;
    virtual void SetInteractable(bool interactable);
    bool TakesTouches() const;
    uint8_t Handles() const override;
    void OnPointer(PointerKind kind, PointerEvent& event) override;
}; // its own flag and all groups above

class Button : public Control {
public:
    Event<> Clicked;
    bool IsPressed() const;
    void Click();
}; // Click: only while interactable

class CheckBox : public Control {
public:
    Event<bool> Changed;
    bool IsOn() const;
    void SetOn(bool on);
};

class Slider : public Control {
public:
    Event<float> Changed;
    float Min = 0, Max = 1;
    bool WholeNumbers = false;
    float Value() const;
    void SetValue(float value);
    void SetValueSilently(float value);
};

class TextField : public Control {
public:
    Event<std::string> Changed, Submitted;
    std::string Placeholder;
    static bool AnyFocused();
    const std::string& Text() const;
    void SetText(std::string_view text);
    void SetTextSilently(std::string_view text);
};

class ScrollView : public Control {
public:
    Ref<Rectangle> Content, Viewport;
    bool Horizontal = false, Vertical = true;
    Vector2 Normalized() const;
    void SetNormalized(Vector2 place);
    void StopMovement();
}; // x from the left; y: 1 = top, 0 = bottom

} // namespace Vantor::Platform
