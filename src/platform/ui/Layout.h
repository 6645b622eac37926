#pragma once

#include "platform/ui/Rectangle.h"

#include <array>
#include <cstdint>

namespace Vantor::Platform {

// The sizes that an object asks of a layout. A negative value leaves the size to its text, picture or children.
struct LayoutWishes {
    Vector2 Minimum{-1}, Preferred{-1}, Flexible{-1}; // units; units; its share of the room that is left over
    bool Ignored = false; // its parent's layout skips it

    bool operator==(const LayoutWishes&) const = default;
};

// Overrides the sizes that its object's text, picture or children ask of a layout.
class LayoutElement final : public Component {
public:
    static void Describe(Describer<LayoutElement>& type);

    const LayoutWishes& Wishes() const { return _wishes; }

    void SetWishes(const LayoutWishes& wishes);

private:
    LayoutWishes _wishes;
};

enum class Flow : uint8_t { Row, Column, Grid };

struct LayoutRule {
    Flow Kind = Flow::Column;
    std::array<float, 4> Padding{}; // left, right, bottom, top
    Vector2 Spacing{0}, Cell{100}; // Cell: grids only
    Vector2 Align{0, 1}; // where the children gather when there is room left: (0, 1) is the upper left corner
    int Columns = 0; // of a grid; 0: as many as fit
    bool SetsWidth = true, SetsHeight = true; // whether it sets the children's size
    bool ExpandsWidth = false, ExpandsHeight = false; // shares spare room also among children that are not flexible

    bool operator==(const LayoutRule&) const = default;
};

// Arranges the children of its object. While disabled it leaves them where they are.
class LayoutGroup final : public Component {
public:
    static void Describe(Describer<LayoutGroup>& type);

    const LayoutRule& Rule() const { return _rule; }

    void SetRule(const LayoutRule& rule);
    void OnEnabled() override;

private:
    LayoutRule _rule;
};

enum class Fit : uint8_t { Free, Minimum, Preferred };

// Resizes its object to fit its content.
class SizeFitter final : public Component {
public:
    static void Describe(Describer<SizeFitter>& type);

    Fit Width() const { return _width; }

    Fit Height() const { return _height; }

    void SetFit(Fit width, Fit height);
    void OnEnabled() override;

private:
    Fit _width = Fit::Free, _height = Fit::Free;
};

void RebuildLayout(Rectangle& root); // lays out the rectangle and its descendants at once

// Internal to the UI: marked layouts that were not rebuilt by hand are rebuilt before drawing.
void MarkLayout(Rectangle& place);
void RebuildMarkedLayouts();

} // namespace Vantor::Platform
