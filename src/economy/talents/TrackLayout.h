#pragma once

#include "core/Core.h"
#include "platform/data/Type.h"
#include "platform/tweens/Tween.h"
#include "platform/ui/Rectangle.h"

#include <span>
#include <vector>

// The pieces that the talent screen's track is laid out with. Each is a member of a view.
namespace Vantor {

enum class TrackAxis { Horizontal, Vertical };

// Stacks cells of any size along one axis, from the left or from the bottom.
class RectLayoutBuilder {
public:
    void AddElement(Rectangle& rect, float size);
    void Build();

    void Clear() { _elements.clear(); } // the rectangles stay where they are; not used in this city

    float GetPosition(int index) const { return _elements.at(size_t(index)).Position; }

    float GetSize(int index) const { return _elements.at(size_t(index)).Size; }

    float GetNormalizedPosition(int index) const { return GetPosition(index) / _length; } // not used in this city

    float Space() const { return _space; }

    float Length() const { return _length; }

    static void Describe(Describer<RectLayoutBuilder>& type) {
        type.Fields<&RectLayoutBuilder::_rootRect, &RectLayoutBuilder::_axis, &RectLayoutBuilder::_padings, &RectLayoutBuilder::_space>();
    }

private:
    struct Element {
        Ref<Rectangle> Rect;
        float Size = 0, Position = 0; // Position: of its middle
    };

    Ref<Rectangle> _rootRect;
    TrackAxis _axis = TrackAxis::Vertical;
    Vector2 _padings; // canvas units before the first cell and after the last
    float _space = 0;
    std::vector<Element> _elements;
    float _length = 0;
};

// Moves parts of a cell into layers that all cells share, so that they are drawn above or below the track's fill.
struct TargetLayerHandler {
    Ref<Rectangle> RootRect;
    std::vector<std::vector<Ref<Rectangle>>> TargetLayers;

    void SetLayers(std::span<const Ref<Object>> layers) const;
};

// A bar that is filled by moving its anchors.
struct TargetSlider {
    Ref<Rectangle> RectTransform;
    TrackAxis Axis = TrackAxis::Vertical;
    bool IsReverseBar = false, IsReverseValue = false;

    void SetValue(float value) const;
};

// Sets or tweens one value on several TargetSliders.
class TargetSliderHandler {
public:
    float GetValue() const { return _value; } // not used in this city

    void SetValue(float value);
    Tween DoValue(Owner& view, float value, float duration);

    static void Describe(Describer<TargetSliderHandler>& type) { type.Fields<&TargetSliderHandler::_targetSliders>(); }

private:
    std::vector<TargetSlider> _targetSliders;
    float _value = 0;
};

} // namespace Vantor
