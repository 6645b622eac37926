#pragma once

#include "platform/data/Enums.h"
#include "ui/developer/UIDebugValueWidgets.h"

namespace Vantor {

// A page of the developer menu, or a part of one. Its template says whether it is a column, a row or a grid. Services fill it in their
// start hooks; that works the same while the menu is switched off.
class UIDebugGroup final : public UIDebugElement {
public:
    using LayoutStyle = UIDebugCollectionSelectWidget::LayoutStyle;

    UIDebugGroup& AddVerticalGroup(std::string_view label); // the label stands inside the new group
    UIDebugGroup& AddHorizontalGroup(std::string_view label, bool childForceExpandWidth); // the label stands before it
    UIDebugGroup& AddGridGroup(std::string_view label); // likewise

    UIDebugLabelWidget* AddLabel(std::string_view label); // adds nothing for an empty text
    UIDebugLabelWithBGWidget* AddLabelWithBackground(
        std::string_view label, Color backColor); // transparent black keeps the template's color
    UIDebugImageWidget& AddImage(std::shared_ptr<const Sprite> image);
    UIDebugButtonWidget& AddButtonWidget(std::string_view label, std::function<void()> act);
    UIDebugAsyncButtonWidget& AddAsyncButtonWidget(std::string_view label, UIDebugAsyncButtonWidget::Work work, CancellationToken token);
    UIDebugEnumButtonWidget& AddEnumButtonWidget(std::string_view label, std::function<void()> act);

    // These run their action once a frame after their creation, with the stored value. A press on a toggle or a selection runs it twice.
    UIDebugNumberWidget& AddIntWidget(
        std::string_view label, int initial, int min, int max, std::function<void(int)> act, bool needLoadData = false);
    UIDebugNumberWidget& AddFloatWidget(
        std::string_view label, float initial, float min, float max, std::function<void(float)> act, bool needLoadData = false);
    UIDebugToggleWidget& AddToggleWidget(std::string_view label, bool initial, std::function<void(bool)> act);
    UIDebugCollectionSelectWidget& AddCollectionWidget(std::span<const std::string> collection, LayoutStyle layoutStyle,
        std::function<void(int)> act, std::string_view label, int initialIndex = 0);

    template <class T> UIDebugCollectionSelectWidget& AddEnumWidget(
        T initial, LayoutStyle layoutStyle, std::type_identity_t<std::function<void(T)>> act, std::string_view label) {
        std::vector<std::string> names;
        int initialIndex = 0;
        for (auto [value, name] : MembersOf<T>()) {
            if (value == initial) initialIndex = static_cast<int>(names.size());
            names.emplace_back(name);
        }
        auto choose = [act = std::move(act)](int index) { act(MembersOf<T>()[static_cast<size_t>(index)].first); };
        return AddCollectionWidget(names, layoutStyle, choose, label, initialIndex);
    }

    void Reset() override; // resets all widgets in it, at every depth

    static void Describe(Describer<UIDebugGroup>&) {}

private:
    template <class T> T& AddElement(const T* prefab);

    std::vector<Ref<UIDebugElement>> _elements;
};

// The templates that the developer menu is built from.
struct UIDebugWidgetPrefabs {
    const UIDebugNumberWidget* NumberWidgetPrefab = nullptr;
    const UIDebugToggleWidget* ToggleWidgetPrefab = nullptr;
    const UIDebugButtonWidget* ButtonWidgetPrefab = nullptr;
    const UIDebugAsyncButtonWidget* AsyncButtonWidgetPrefab = nullptr;
    const UIDebugEnumButtonWidget* EnumButtonWidgetPrefab = nullptr;
    const UIDebugCollectionSelectWidget* CollectionSelectWidget = nullptr;
    const UIDebugLabelWidget* LabelWidgetPrefab = nullptr;
    const UIDebugLabelWithBGWidget* LabelWithBgWidgetPrefab = nullptr;
    const UIDebugImageWidget* ImageWidgetPrefab = nullptr;
    const UIDebugGroup *VerticalGroupPrefab = nullptr, *HorizontalGroupPrefab = nullptr, *GridGroupPrefab = nullptr;
    const UIDebugGroup* GlobalVerticalGroupPrefab = nullptr; // a page
};

} // namespace Vantor
