#pragma once

#include "platform/scene/Object.h"

#include <array>
#include <cstdint>
#include <optional>

namespace Vantor::Platform {

enum class Edge : uint8_t { Left, Right, Bottom, Top };

class Rectangle : public Component {
public: // every object below a canvas has one, also those made at run time
    static Rectangle& Of(const Component& widget);
    Vector2 AnchorMin() const;
    Vector2 AnchorMax() const;
    void SetAnchors(Vector2 min, Vector2 max);
    Vector2 Pivot() const;
    void SetPivot(Vector2 pivot);
    Vector2 AnchoredPosition() const;
    void SetAnchoredPosition(Vector2 position);
    Vector2 SizeDelta() const;
    void SetSizeDelta(Vector2 delta);
    Vector2 Size() const;
    void SetSize(Vector2 size);
    void SetInset(Edge edge, float inset, float size);
    void Stretch(); // over the whole parent
    Rect Local() const;
    std::array<Vector3, 4> WorldCorners() const;
    bool ContainsWorld(Vector3 point) const; // Local: the pivot is (0, 0)
    std::optional<Vector2> FromScreen(Vector2 pixels) const; // through its canvas's camera, into its own frame
};

} // namespace Vantor::Platform
