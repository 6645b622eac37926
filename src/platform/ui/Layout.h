#pragma once

#include "platform/ui/Rectangle.h"

#include <array>
#include <cstdint>

namespace Vantor::Platform {

// How large something would like to be. Below 0: it leaves that to its text, picture or children.
struct LayoutWishes {
    Vector2 Minimum{-1}, Preferred{-1}, Flexible{-1}; // units; units; its share of the room that is left over
    bool Ignored = false; // its parent's layout passes it over

    bool operator==(const LayoutWishes&) const = default;
};

// Says for one object what its text, picture or children don't.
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
    bool SetsWidth = true, SetsHeight = true; // the children's; false: they keep their own
    bool ExpandsWidth = false, ExpandsHeight = false; // shares out what is left over, also to those that did not ask for it

    bool operator==(const LayoutRule&) const = default;
};

// Places the children of its object. Switched off, it leaves everything where it is.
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

// Makes its object as large as what it holds.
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

void RebuildLayout(Rectangle& root); // everything at and below it, now

// For the UI's own parts: what was marked and not rebuilt by its owner is laid out before drawing.
void MarkLayout(Rectangle& place);
void RebuildMarkedLayouts();

} // namespace Vantor::Platform
