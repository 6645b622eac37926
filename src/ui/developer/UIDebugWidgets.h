#pragma once

#include "core/Core.h"
#include "core/utility/TaskResult.h"
#include "platform/time/Task.h"
#include "platform/ui/Controls.h"
#include "platform/ui/Graphic.h"
#include "platform/ui/Layout.h"

namespace Vantor {

// Anything that a group of the developer menu holds.
class UIDebugElement : public Component {
public:
    virtual void Reset() {} // the menu's clear button: forget stored values
};

class UIDebugWidget : public UIDebugElement {
public:
    virtual void RefreshUI() {}
};

class UIDebugLabelWidget : public UIDebugWidget {
public:
    void SetText(std::string_view text) { _label->SetText(text); }

    static void Describe(Describer<UIDebugLabelWidget>& type) { type.Fields<&UIDebugLabelWidget::_label>(); }

private:
    Ref<Label> _label;
};

class UIDebugLabelWithBGWidget final : public UIDebugLabelWidget {
public:
    void SetBackgroundColor(Color color) { _backgroundImage->SetColor(color); }

    static void Describe(Describer<UIDebugLabelWithBGWidget>& type) {
        type.Base<UIDebugLabelWidget>().Fields<&UIDebugLabelWithBGWidget::_backgroundImage>();
    }

private:
    Ref<Image> _backgroundImage;
};

class UIDebugImageWidget final : public UIDebugWidget {
public:
    void Init(std::shared_ptr<const Sprite> image);
    void SetSize(Vector2 size); // the least room that it takes in its group
    void ActivateLayout(bool isActive); // true takes it out of its group's layout; not used in this city

    void SetImage(std::shared_ptr<const Sprite> image) { _image->SetSprite(std::move(image)); }

    void SetColor(Color color) { _image->SetColor(color); }

    void SetBackgroundImage(std::shared_ptr<const Sprite> image) { _backGround->SetSprite(std::move(image)); } // not used in this city

    void SetBackgroundColor(Color color) { _backGround->SetColor(color); }

    static void Describe(Describer<UIDebugImageWidget>& type) {
        type.Fields<&UIDebugImageWidget::_backGround, &UIDebugImageWidget::_image, &UIDebugImageWidget::_layoutElement>();
    }

private:
    Ref<Image> _backGround, _image;
    Ref<LayoutElement> _layoutElement;
};

class UIDebugButtonWidget : public UIDebugWidget {
public:
    void Init(std::string_view name, std::function<void()> act); // replaces earlier listeners
    void AddOnClickListener(std::function<void()> act);

    void SetLabel(std::string_view label) { _buttonName->SetText(label); }

    void Click() { _buttonComponent->Clicked.Raise(); }

    static void Describe(Describer<UIDebugButtonWidget>& type) {
        type.Fields<&UIDebugButtonWidget::_buttonName, &UIDebugButtonWidget::_buttonComponent>();
    }

protected:
    Ref<Label> _buttonName;
    Ref<Button> _buttonComponent;
};

// A button with two looks: one entry of a selection, or the face of a toggle.
class UIDebugEnumButtonWidget final : public UIDebugButtonWidget {
public:
    void SetSprite(bool isToggled) { _buttonComponent->GetObject().Get<Image>().SetSprite(isToggled ? _toggledSprite : _untoggledSprite); }

    static void Describe(Describer<UIDebugEnumButtonWidget>& type) {
        type.Base<UIDebugButtonWidget>().Fields<&UIDebugEnumButtonWidget::_toggledSprite, &UIDebugEnumButtonWidget::_untoggledSprite>();
    }

private:
    std::shared_ptr<const Sprite> _toggledSprite, _untoggledSprite;
};

// A button that shows a loader while its task runs, then a tick or a cross.
class UIDebugAsyncButtonWidget final : public UIDebugButtonWidget {
public:
    using Work = std::function<Task<TaskResult>(CancellationToken)>;

    void Init(std::string_view name, Work work, CancellationToken token);

    static void Describe(Describer<UIDebugAsyncButtonWidget>& type) {
        type.Base<UIDebugButtonWidget>()
            .Fields<&UIDebugAsyncButtonWidget::_loader, &UIDebugAsyncButtonWidget::_tick, &UIDebugAsyncButtonWidget::_cross>();
    }

private:
    Task<> RunAsync();
    void ShowOutcome(Object& mark);

    Ref<Object> _loader, _tick, _cross;
    Work _work;
    CancellationToken _token;
};

// Writes the active scene's name into a label each time it is shown.
class UISceneNameSetter final : public Component {
public:
    void OnEnabled() override;

    static void Describe(Describer<UISceneNameSetter>& type) { type.Fields<&UISceneNameSetter::_sceneName>(); }

private:
    Ref<Label> _sceneName;
};

} // namespace Vantor
