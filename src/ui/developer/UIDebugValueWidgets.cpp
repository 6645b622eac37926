/*
 * Keeps developer settings as numbers and moves each change along one path: SetData stores the
 * value, then raises Updated. Every Init goes through InitInternal, which calls the virtual
 * LoadData at once and reports a frame later, so whatever a subclass's LoadData reads must be set
 * before that call. The text field and the slider mirror each other through silent setters, which
 * keeps one change from echoing back as another. Toggles and selections also call their own action
 * on a press and on a reset.
 */
#include "ui/developer/UIDebugValueWidgets.h"

#include "core/services/Delay.h"
#include "core/utility/StringExt.h"
#include "platform/data/Preferences.h"
#include "ui/developer/UIDebugGroup.h"

namespace Vantor {

void UIDebugPersistentWidget::InitInternal(std::string_view name, double initialValue) {
    _label = name;
    _data = _initialValue = initialValue;
    // LoadData falls back on Data(), so the initial value has to be in place first.
    _data = LoadData();
    // The frame's delay lets the creator subscribe to Updated after Init and still receive this
    // first value.
    Services::Get<Delay>().AfterFrame(*this, [this] {
        Updated.Raise(_data);
        RefreshUI();
    });
}

void UIDebugPersistentWidget::SetData(double value) {
    _data = value;
    SaveData();
    Updated.Raise(value);
}

void UIDebugPersistentWidget::Reset() {
    _data = _initialValue;
    Preferences::Delete(Keyword());
}

void UIDebugPersistentWidget::SaveData() { Preferences::Set(Keyword(), static_cast<int>(_data)); }

double UIDebugPersistentWidget::LoadData() const { return Preferences::Get(Keyword(), static_cast<int>(_data)); }

// Numbers

void UIDebugNumberWidget::OnPrepared() {
    _input->Changed.Subscribe(*this, &UIDebugNumberWidget::OnChangeInput);
    _slider->Changed.Subscribe(*this, &UIDebugNumberWidget::OnChangeSlider);
}

void UIDebugNumberWidget::Init(std::string_view name, double initialValue, bool wholeNumbers) {
    _wholeNumbers = wholeNumbers;
    _labelText->SetText(name);
    InitInternal(name, initialValue);
    _slider->SetActive(false);
}

void UIDebugNumberWidget::Init(std::string_view name, double initialValue, bool wholeNumbers, float min, float max, bool needStoreData) {
    // The flag comes before the shorter Init, whose LoadData reads it. That Init also hides the
    // slider, so SetupSlider has to follow and show it; RefreshUI would skip a hidden slider.
    _needStoreData = needStoreData;
    Init(name, initialValue, wholeNumbers);
    SetupSlider(true, wholeNumbers, min, max);
    RefreshUI();
}

void UIDebugNumberWidget::SetupSlider(bool isActive, bool wholeNumbers, float min, float max) {
    _slider->SetActive(isActive);
    if (!isActive) return;
    SetMinMax(min, max);
    _slider->WholeNumbers = wholeNumbers;
}

void UIDebugNumberWidget::SetMinMax(float min, float max) {
    _slider->Min = min;
    _slider->Max = max;
}

void UIDebugNumberWidget::SetValues(float progress, std::string_view text) {
    // The text goes last, so a readable number in it has the final say: 5 and "7" leave 7.
    _slider->SetValue(progress);
    _input->SetText(text);
}

void UIDebugNumberWidget::SaveData() {
    if (!_needStoreData) return;
    _wholeNumbers ? UIDebugPersistentWidget::SaveData() : Preferences::Set(Keyword(), static_cast<float>(Data()));
}

double UIDebugNumberWidget::LoadData() const {
    if (!_needStoreData) return Data();
    return _wholeNumbers ? UIDebugPersistentWidget::LoadData() : Preferences::Get(Keyword(), static_cast<float>(Data()));
}

// The field keeps what was typed, also when that is no number.
void UIDebugNumberWidget::OnChangeInput(const std::string& text) {
    // Both conversions are lifted to an optional double because the conditional operator needs one
    // common type.
    std::optional<double> number =
        _wholeNumbers ? std::optional<double>(TryConvert<int>(text)) : std::optional<double>(TryConvert<float>(text));
    // Text such as abc, or a number that is not finite, leaves the value alone, and the slider is
    // set to that value again.
    if (number && std::isfinite(*number)) SetData(*number);
    RefreshSlider();
}

void UIDebugNumberWidget::OnChangeSlider(float value) {
    // The cut is toward zero: 3.7 becomes 3 and -3.7 becomes -3.
    SetData(_wholeNumbers ? std::trunc(value) : value);
    RefreshInput();
}

void UIDebugNumberWidget::RefreshUI() {
    RefreshInput();
    RefreshSlider();
}

// Only the text is cut, never the value: 12.3456 shows as 12.34, 1234.5 as 1234.
void UIDebugNumberWidget::RefreshInput() {
    std::string text = _wholeNumbers ? ToText(static_cast<int>(Data())) : NumberText(static_cast<float>(Data()));
    size_t point = text.find('.');
    // A point at index 1 to 3 earns a fifth character, so 123.456 shows as 123.4 and does not end
    // in a bare point; at index 4 the cut falls just before the point.
    _input->SetTextSilently(text.substr(0, point >= 1 && point <= 3 ? 5 : 4));
}

void UIDebugNumberWidget::RefreshSlider() {
    // Set silently, or OnChangeSlider would run and store the slider's own reading over a typed
    // value.
    if (_slider->IsActiveSelf()) _slider->SetValueSilently(static_cast<float>(Data()));
}

// Toggles

void UIDebugToggleWidget::Init(std::string_view name, bool initialValue, std::function<void(bool)> act) {
    InitInternal(name, initialValue);
    _action = std::move(act);
    _button->Init(name, [this] {
        // Click flips and stores first, so the action gets the new state. The action must not be
        // empty, since calling an empty std::function throws.
        Click();
        _action(IsOn());
    });
}

void UIDebugToggleWidget::Click() {
    SetData(!IsOn());
    RefreshUI();
}

void UIDebugToggleWidget::Reset() {
    UIDebugPersistentWidget::Reset();
    RefreshUI();
    // The base Reset raises no event, so the action is called here to apply the initial state.
    _action(IsOn());
}

// Selections

static UIDebugGroup& AddGroupOfStyle(UIDebugGroup& parent, UIDebugCollectionSelectWidget::LayoutStyle layoutStyle, std::string_view label) {
    using enum UIDebugCollectionSelectWidget::LayoutStyle;
    switch (layoutStyle) {
    case Vertical: return parent.AddVerticalGroup(label);
    case Horizontal: return parent.AddHorizontalGroup(label, true);
    case Grid: return parent.AddGridGroup(label);
    }
    throw OutOfRange("layoutStyle");
}

void UIDebugCollectionSelectWidget::Init(UIDebugGroup& parentGroup, std::span<const std::string> collection, LayoutStyle layoutStyle,
    std::function<void(int)> act, std::string_view label, int initialIndex) {
    _clickAction = std::move(act);
    _group = AddGroupOfStyle(parentGroup, layoutStyle, label);
    // The buttons come before InitInternal because LoadData checks the stored position against
    // their number.
    CreateButtons(collection);
    InitInternal(label, initialIndex);
}

void UIDebugCollectionSelectWidget::UpdateCollection(std::span<const std::string> collection, std::string_view label) {
    // The list is emptied first, since CreateButtons numbers new entries from its size; old ones
    // left in it would push the first index above 0.
    for (const auto& button : std::exchange(_buttons, {})) button->GetObject().Destroy();
    CreateButtons(collection);
    // A different label means a different key, and a later Reset goes back to entry 0.
    InitInternal(label, 0);
}

void UIDebugCollectionSelectWidget::CreateButtons(std::span<const std::string> collection) {
    for (const std::string& text : collection) {
        // The index is the size before the push, so the first entry gets 0.
        _buttons.push_back(_group->AddEnumButtonWidget(text, [this, index = static_cast<int>(_buttons.size())] {
            _clickAction(index);
            SetData(index);
            RefreshUI();
        }));
    }
}

// A stored position past the entries would reach the action as an index that it cannot use.
double UIDebugCollectionSelectWidget::LoadData() const {
    double stored = UIDebugPersistentWidget::LoadData();
    // With three entries, a stored 3 or -1 gives way to Data(), which still holds the initial
    // index while InitInternal loads.
    return stored >= 0 && stored < static_cast<double>(_buttons.size()) ? stored : Data();
}

void UIDebugCollectionSelectWidget::Reset() {
    UIDebugPersistentWidget::Reset();
    RefreshUI();
    // Click runs the entry's whole handler, so the action is called and the index is stored anew.
    // With no entries nothing is clicked.
    if (auto index = static_cast<size_t>(Data()); index < _buttons.size()) _buttons[index]->Click();
}

void UIDebugCollectionSelectWidget::RefreshUI() {
    for (size_t i = 0; i < _buttons.size(); ++i) _buttons[i]->SetSprite(static_cast<double>(i) == Data());
}

} // namespace Vantor
