/*
 * Fills a group of the developer menu with widgets cloned from the prefabs in
 * UIDebugWidgetPrefabs. The Add methods go through AddElement, which places the clone under this
 * group and records it for Reset; they then set the widget up and return it. Number, toggle and
 * collection widgets report through Updated as a double, which a small adapter turns into the type
 * that the caller's function takes.
 */
#include "ui/developer/UIDebugGroup.h"

#include "platform/content/Content.h"

namespace Vantor {

static const UIDebugWidgetPrefabs& DebugPrefabs() { return Content::Only<UIDebugWidgetPrefabs>(); }

// Cloning and recording belong together: a widget made without this step would be on the screen
// but out of Reset's reach.
template <class T> T& UIDebugGroup::AddElement(const T* prefab) {
    T& element = Clone(*prefab, &GetObject());
    _elements.push_back(element);
    return element;
}

// Counting by index survives growth of _elements. The reference is copied, so it stays valid if
// the vector moves its storage, and empty ones are skipped.
void UIDebugGroup::Reset() {
    for (size_t i = 0; i < _elements.size(); ++i) // an action may add more
        if (Ref<UIDebugElement> element = _elements[i]) element->Reset();
}

UIDebugGroup& UIDebugGroup::AddVerticalGroup(std::string_view label) {
    UIDebugGroup& group = AddElement(DebugPrefabs().VerticalGroupPrefab);
    // This label goes inside the new group. Horizontal and grid groups put theirs in front, where
    // it does not become an item of the row or grid.
    group.AddLabel(label);
    return group;
}

UIDebugGroup& UIDebugGroup::AddHorizontalGroup(std::string_view label, bool childForceExpandWidth) {
    AddLabel(label);
    UIDebugGroup& group = AddElement(DebugPrefabs().HorizontalGroupPrefab);
    auto& layout = group.GetObject().Get<LayoutGroup>();
    // The rule is changed in a copy and set back whole, so its other settings stay as the prefab
    // has them.
    LayoutRule rule = layout.Rule();
    rule.ExpandsWidth = childForceExpandWidth;
    layout.SetRule(rule);
    return group;
}

UIDebugGroup& UIDebugGroup::AddGridGroup(std::string_view label) {
    AddLabel(label);
    return AddElement(DebugPrefabs().GridGroupPrefab);
}

UIDebugLabelWidget* UIDebugGroup::AddLabel(std::string_view label) {
    // No text means no widget, so callers must expect null. The group methods use this to leave
    // out their heading.
    if (label.empty()) return nullptr;
    auto& widget = AddElement(DebugPrefabs().LabelWidgetPrefab);
    widget.SetText(label);
    return &widget;
}

UIDebugLabelWithBGWidget* UIDebugGroup::AddLabelWithBackground(std::string_view label, Color backColor) {
    if (label.empty()) return nullptr;
    auto& widget = AddElement(DebugPrefabs().LabelWithBgWidgetPrefab);
    widget.SetText(label);
    // A colour that packs to 0 counts as not given and leaves the prefab's background as it is.
    if (Packed(backColor) != 0) widget.SetBackgroundColor(backColor);
    return &widget;
}

UIDebugImageWidget& UIDebugGroup::AddImage(std::shared_ptr<const Sprite> image) {
    auto& widget = AddElement(DebugPrefabs().ImageWidgetPrefab);
    widget.Init(std::move(image));
    return widget;
}

UIDebugButtonWidget& UIDebugGroup::AddButtonWidget(std::string_view label, std::function<void()> act) {
    auto& widget = AddElement(DebugPrefabs().ButtonWidgetPrefab);
    widget.Init(label, std::move(act));
    return widget;
}

UIDebugAsyncButtonWidget& UIDebugGroup::AddAsyncButtonWidget(
    std::string_view label, UIDebugAsyncButtonWidget::Work work, CancellationToken token) {
    auto& widget = AddElement(DebugPrefabs().AsyncButtonWidgetPrefab);
    widget.Init(label, std::move(work), std::move(token));
    return widget;
}

UIDebugEnumButtonWidget& UIDebugGroup::AddEnumButtonWidget(std::string_view label, std::function<void()> act) {
    auto& widget = AddElement(DebugPrefabs().EnumButtonWidgetPrefab);
    widget.Init(label, std::move(act));
    return widget;
}

UIDebugNumberWidget& UIDebugGroup::AddIntWidget(
    std::string_view label, int initial, int min, int max, std::function<void(int)> act, bool needLoadData) {
    auto& widget = AddElement(DebugPrefabs().NumberWidgetPrefab);
    // Both number widgets share one prefab, and the true marks whole numbers. The bounds travel as
    // float, which holds integers exactly up to 16777216.
    widget.Init(label, initial, true, static_cast<float>(min), static_cast<float>(max), needLoadData);
    // Subscribed after Init, so a value raised during Init would not reach act. The cast drops a
    // fraction: 2.9 gives 2.
    widget.Updated.Subscribe(widget, [act = std::move(act)](double value) { act(static_cast<int>(value)); });
    return widget;
}

UIDebugNumberWidget& UIDebugGroup::AddFloatWidget(
    std::string_view label, float initial, float min, float max, std::function<void(float)> act, bool needLoadData) {
    auto& widget = AddElement(DebugPrefabs().NumberWidgetPrefab);
    widget.Init(label, initial, false, min, max, needLoadData);
    widget.Updated.Subscribe(widget, [act = std::move(act)](double value) { act(static_cast<float>(value)); });
    return widget;
}

UIDebugToggleWidget& UIDebugGroup::AddToggleWidget(std::string_view label, bool initial, std::function<void(bool)> act) {
    auto& widget = AddElement(DebugPrefabs().ToggleWidgetPrefab);
    // The function is needed twice, so Init gets it before the next line moves it away.
    widget.Init(label, initial, act);
    // On travels as exactly 1; another value reads as off.
    widget.Updated.Subscribe(widget, [act = std::move(act)](double value) { act(value == 1); });
    return widget;
}

UIDebugCollectionSelectWidget& UIDebugGroup::AddCollectionWidget(std::span<const std::string> collection, LayoutStyle layoutStyle,
    std::function<void(int)> act, std::string_view label, int initialIndex) {
    auto& widget = AddElement(DebugPrefabs().CollectionSelectWidget);
    widget.Init(*this, collection, layoutStyle, act, label, initialIndex);
    // The chosen index comes as a double, so 3.0 calls act(3).
    widget.Updated.Subscribe(widget, [act = std::move(act)](double index) { act(static_cast<int>(index)); });
    return widget;
}

} // namespace Vantor
