#pragma once

#include "platform/scene/Object.h"

#include <array>
#include <cstdint>
#include <optional>

namespace Vantor::Platform {

template <class T> class Describer;
enum class Edge : uint8_t { Left, Right, Bottom, Top };

// An object's place on a canvas, relative to its parent's rectangle. Every object under a canvas gets one automatically.
// In canvas units; x grows to the right, y up. The anchored position and the object's local position are kept in sync.
class Rectangle final : public Component {
public:
    static Rectangle& Of(const Component& widget);
    static void Describe(Describer<Rectangle>& type);

    Vector2 AnchorMin() const { return _anchorMin; } // shares of the parent: (0, 0) is its lower left corner

    Vector2 AnchorMax() const { return _anchorMax; }

    void SetAnchors(Vector2 min, Vector2 max);

    Vector2 Pivot() const { return _pivot; } // a share of its size: the point that it is placed by, and turns and scales about

    void SetPivot(Vector2 pivot);

    Vector2 AnchoredPosition() const { return _anchoredPosition; } // from the anchors to the pivot

    void SetAnchoredPosition(Vector2 position);

    Vector2 SizeDelta() const { return _sizeDelta; } // its size minus the distance between its anchors; may be negative

    void SetSizeDelta(Vector2 delta);
    Vector2 Size() const;
    void SetSize(Vector2 size);
    void SetInset(Edge edge, float inset, float size); // keeps a distance from one edge of its parent
    void Stretch(); // over the whole parent

    Rect Local() const; // in its own frame, where the pivot is (0, 0)
    std::array<Vector3, 4> WorldCorners() const; // lower left, upper left, upper right, lower right
    bool ContainsWorld(Vector3 point) const; // includes the lower and left edges only
    std::optional<Vector2> FromScreen(Vector2 pixels) const; // into its own frame; empty if the ray misses its plane

    // Internal to the UI:
    Rectangle* Above() const; // its parent's rectangle; null for the canvas itself or a template's root
    void Settle(); // recomputes it and its dependants after its settings or its parent's size have changed
    static void AddToAll(Object& top); // adds a Rectangle to the object and each descendant that has none

    struct Need { // of one axis, while it is being laid out
        float Minimum = 0, Preferred = 0, Flexible = 0;
    };

    Need Wanted;
    bool IsMarked = false; // its layout waits for the end of the frame

    void OnRegrouped() override;
    void OnPlaced(uint8_t what) override;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    Vector2 Measured() const;
    Vector2 AnchorPlace() const; // in the parent's frame
    void MoveObject(Vector2 place);
    void FollowObject();
    bool IsWhereItBelongs() const;
    void MarkTree();

    Vector2 _anchorMin{0.5f}, _anchorMax{0.5f}, _pivot{0.5f}, _anchoredPosition, _sizeDelta{100};

    // Cached while it is in a scene; a template computes these on demand.
    bool _isSettled = false;
    Rectangle* _above = nullptr;
    Vector2 _size, _settledPivot;
    Vector2 _place; // the object's local position, as it follows from the numbers above
};

} // namespace Vantor::Platform
