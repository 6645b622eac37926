#pragma once

#include "ui/developer/UIDebugWidgets.h"

namespace Vantor {

class UIDebugGroup;

// A widget that keeps a value in the preferences, under "k" and its label. One frame after its creation it reports the stored value, which
// is how developer settings come back at each level start. Every kind of value is held as a number: a toggle as 0 or 1, a selection as
// the position of its entry.
class UIDebugPersistentWidget : public UIDebugWidget {
public:
    Event<double> Updated;

    std::string Keyword() const { return "k" + _label; }

    double Data() const { return _data; }

    void SetData(double value); // stores and reports it
    void Reset() override;

protected:
    void InitInternal(std::string_view name, double initialValue);
    virtual void SaveData();
    virtual double LoadData() const;

private:
    std::string _label;
    double _data = 0, _initialValue = 0;
};

// A caption, a text field and an optional slider for a whole or fractional number.
class UIDebugNumberWidget final : public UIDebugPersistentWidget {
public:
    void Init(std::string_view name, double initialValue, bool wholeNumbers); // without a slider
    void Init(std::string_view name, double initialValue, bool wholeNumbers, float min, float max, bool needStoreData = false);
    void SetupSlider(bool isActive, bool wholeNumbers, float min, float max);
    void SetMinMax(float min, float max);
    void SetValues(float progress, std::string_view text); // as if the user had moved the slider and then typed
    void RefreshUI() override;

    void OnPrepared() override;

    static void Describe(Describer<UIDebugNumberWidget>& type) {
        type.Fields<&UIDebugNumberWidget::_labelText, &UIDebugNumberWidget::_input, &UIDebugNumberWidget::_slider>();
    }

private:
    void SaveData() override;
    double LoadData() const override;
    void OnChangeInput(const std::string& text);
    void OnChangeSlider(float value);
    void RefreshInput();
    void RefreshSlider();

    Ref<Label> _labelText;
    Ref<TextField> _input;
    Ref<Slider> _slider;
    bool _wholeNumbers = false, _needStoreData = false;
};

class UIDebugToggleWidget final : public UIDebugPersistentWidget {
public:
    void Init(std::string_view name, bool initialValue, std::function<void(bool)> act);
    void Click();
    void Reset() override;

    void RefreshUI() override { _button->SetSprite(IsOn()); }

    static void Describe(Describer<UIDebugToggleWidget>& type) { type.Fields<&UIDebugToggleWidget::_button>(); }

private:
    bool IsOn() const { return Data() == 1; }

    Ref<UIDebugEnumButtonWidget> _button;
    std::function<void(bool)> _action;
};

// One button for each of some texts, in a sub-group next to the widget. It also serves enumerations, by the names of their members.
class UIDebugCollectionSelectWidget final : public UIDebugPersistentWidget {
public:
    enum class LayoutStyle { Vertical, Horizontal, Grid };

    void Init(UIDebugGroup& parentGroup, std::span<const std::string> collection, LayoutStyle layoutStyle, std::function<void(int)> act,
        std::string_view label, int initialIndex = 0);
    void UpdateCollection(std::span<const std::string> collection, std::string_view label);
    void Reset() override;
    void RefreshUI() override;

    static void Describe(Describer<UIDebugCollectionSelectWidget>&) {}

private:
    double LoadData() const override;
    void CreateButtons(std::span<const std::string> collection);

    Ref<UIDebugGroup> _group;
    std::vector<Ref<UIDebugEnumButtonWidget>> _buttons;
    std::function<void(int)> _clickAction;
};

} // namespace Vantor
