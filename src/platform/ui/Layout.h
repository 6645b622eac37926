#pragma once

#include "platform/ui/Rectangle.h"

#include <array>
#include <cstdint>

namespace Vantor::Platform {

struct LayoutWishes {
    Vector2 Minimum{-1}, Preferred{-1}, Flexible{-1};
    bool Ignored = false;
}; // below 0: unset

class LayoutElement : public Component {
public:
    const LayoutWishes& Wishes() const;
    void SetWishes(const LayoutWishes& wishes);
};
enum class Flow : uint8_t { Row, Column, Grid };

struct LayoutRule {
    Flow Kind = Flow::Column;
    std::array<float, 4> Padding{};
    Vector2 Spacing{0}, Cell{100}, Align{0, 1};
    int Columns = 0;
    bool SetsWidth = true, SetsHeight = true, ExpandsWidth = false, ExpandsHeight = false;
};

class LayoutGroup : public Component {
public:
    const LayoutRule& Rule() const;
    void SetRule(const LayoutRule& rule);
};
enum class Fit : uint8_t { Free, Minimum, Preferred };

class SizeFitter : public Component {
public:
    void SetFit(Fit width, Fit height);
};

void RebuildLayout(Rectangle& root);

} // namespace Vantor::Platform
