#pragma once

#include "core/Core.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/Graphic.h"
#include "platform/ui/Rectangle.h"
#include "ui/root/UIElement.h"
#include "ui/widgets/UIButton.h"

#include <string>

namespace Vantor {

// Skips a cinematic dialog. It can be pressed only once it has faded in, so that a stray tap skips nothing.
class UISkipButton final : public UIElement {
public:
    Event<> SkipClicked;

    void Init();
    void Appear();
    void OnSkipClicked();

    static void Describe(Describer<UISkipButton>& type) {
        type.Fields<&UISkipButton::_skipButtonCanvasGroup, &UISkipButton::_skipButton>();
    }

private:
    void Vanish();

    Ref<AlphaGroup> _skipButtonCanvasGroup;
    Ref<UIButton> _skipButton;
};

// A button whose press is polled. Not used in this city.
class UIPlayButton final : public UIElement {
public:
    bool Pressed = false; // the view never clears it

    void OnCreated() override;

    static void Describe(Describer<UIPlayButton>& type) { type.Fields<&UIPlayButton::_button>(); }

private:
    Ref<Button> _button;
};

// Keeps a second label right after a first, centred one. Not used in this city.
class UpdateTextPosition final : public Component {
public:
    void OnFrame() override;

    static void Describe(Describer<UpdateTextPosition>& type) {
        type.Fields<&UpdateTextPosition::_textA, &UpdateTextPosition::_textB, &UpdateTextPosition::_spacing>();
    }

private:
    Ref<Label> _textA;
    Ref<Rectangle> _textB;
    float _spacing = 10; // canvas units
    std::string _measuredText;
    float _measuredWidth = 0;
};

} // namespace Vantor
