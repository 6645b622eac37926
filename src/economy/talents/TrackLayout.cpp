/*
 * Places cells end to end along one axis, hands parts of a cell to shared layers, and fills bars
 * by moving their anchors. RectLayoutBuilder gathers rectangles and sizes in AddElement, and Build
 * turns them into middle positions and a total length, so both are out of date after an addition
 * until Build runs again. TargetSliderHandler keeps one clamped value and passes it to its
 * sliders, whether it is set at once or by the steps of a tween.
 */
#include "economy/talents/TrackLayout.h"

namespace Vantor {

void RectLayoutBuilder::AddElement(Rectangle& rect, float size) {
    rect.GetObject().SetParent(&_rootRect->GetObject(), Keep::Local);
    _elements.push_back({rect, size});
}

void RectLayoutBuilder::Build() {
    bool isVertical = _axis == TrackAxis::Vertical;
    float cursor = _padings.x;
    // With paddings 10 and 20, space 5 and sizes 100 and 50, the middles land at 60 and 140 and
    // the length is 185.
    for (Element& element : _elements) {
        element.Position = cursor + element.Size / 2;
        // The last element is recognised by its address, so the loop has to run over references,
        // not copies.
        cursor += element.Size + (&element == &_elements.back() ? 0 : _space);
    }
    _length = cursor + _padings.y;

    Vector2 size = _rootRect->Size();
    (isVertical ? size.y : size.x) = _length;
    _rootRect->SetSize(size);
    for (const Element& element : _elements)
        element.Rect->SetAnchoredPosition(isVertical ? Vector2(0, element.Position) : Vector2(element.Position, 0));
}

void TargetLayerHandler::SetLayers(std::span<const Ref<Object>> layers) const {
    // The shorter list decides: layers without parts, or parts without a layer, are left alone.
    for (size_t i = 0; i < std::min(layers.size(), TargetLayers.size()); ++i) {
        for (const Ref<Rectangle>& part : TargetLayers[i]) {
            part->GetObject().SetParent(layers[i].Get(), Keep::Local); // not Keep::World: the closed window may have no size
            part->GetObject().SetLocalScale(Vector3(1));
            part->SetAnchors(RootRect->AnchorMin(), RootRect->AnchorMax());
            part->SetAnchoredPosition(RootRect->AnchoredPosition());
        }
    }
}

void TargetSlider::SetValue(float value) const {
    // The value is flipped before the bar's direction is applied. With both flags set, 0.3 becomes
    // 0.7 and the bar spans 0.3 to 1.
    if (IsReverseValue) value = 1 - value;
    Vector2 min(0), max(1);
    float Vector2::* along = Axis == TrackAxis::Vertical ? &Vector2::y : &Vector2::x;
    if (IsReverseBar)
        min.*along = 1 - value;
    else
        max.*along = value;
    RectTransform->SetAnchors(min, max);
}

void TargetSliderHandler::SetValue(float value) {
    _value = Clamp01(value);
    for (const TargetSlider& slider : _targetSliders) slider.SetValue(_value);
}

Tween TargetSliderHandler::DoValue(Owner& view, float value, float duration) {
    return To<float>(view, [this] { return _value; }, [this](float now) { SetValue(now); }, value, duration);
}

} // namespace Vantor
