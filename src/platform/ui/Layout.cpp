/*
 * Places rectangles by the rules of their layout groups. A change calls MarkLayout, which looks
 * for the outermost layout it can affect and queues it once; RebuildMarkedLayouts later rebuilds
 * the queued ones that are active. A rebuild runs AxisLayout for the widths and then for the
 * heights, because wrapped text and grid columns depend on the final width. Each run measures from
 * the children up, leaves the results in Rectangle::Wanted, then assigns places from the root
 * down.
 */
#include "platform/ui/Layout.h"

#include "platform/base/Reset.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/Graphic.h"

#include <algorithm>
#include <cmath>
#include <vector>

namespace Vantor::Platform {

namespace {

using Need = Rectangle::Need;

bool isArranging = false; // changes made by a layout do not mark layouts again
Renewed<std::vector<Ref<Rectangle>>> marked;

// Null without a group or with a disabled one, which then neither places its children nor lets
// MarkLayout climb through it.
const LayoutRule* RuleOf(const Rectangle& place) {
    const auto* group = place.GetObject().Find<LayoutGroup>();
    return group && group->IsEnabled() ? &group->Rule() : nullptr;
}

// Visits direct children only. One that is inactive or has no Rectangle is passed over together
// with everything below it.
template <class F> void EachBelow(const Rectangle& place, F&& visit) {
    for (Object* child : place.GetObject().Children()) {
        if (!child->IsActiveSelf()) continue;
        if (auto* found = child->Find<Rectangle>()) visit(*found);
    }
}

// Lays out one axis: measures sizes bottom-up, then assigns places top-down.
class AxisLayout {
public:
    AxisLayout(Rectangle& root, bool isWidth) : _isWidth(isWidth) {
        Measure(root);
        Arrange(root);
    }

private:
    float Along(Vector2 v) const { return _isWidth ? v.x : v.y; }

    // Padding is ordered left, right, bottom, top. Heights are measured from the top, so index 3
    // comes before the first child.
    float PaddingBefore(const LayoutRule& rule) const { return rule.Padding[_isWidth ? 0 : 3]; }

    float PaddingAround(const LayoutRule& rule) const { return rule.Padding[_isWidth ? 0 : 2] + rule.Padding[_isWidth ? 1 : 3]; }

    // Align.y is 1 at the top, hence the flip: an upper left alignment of (0, 1) gives 0 on both
    // axes.
    float Align(const LayoutRule& rule) const { return _isWidth ? rule.Align.x : 1 - rule.Align.y; } // measured from the left or the top

    bool Sets(const LayoutRule& rule) const { return _isWidth ? rule.SetsWidth : rule.SetsHeight; }

    bool Expands(const LayoutRule& rule) const { return _isWidth ? rule.ExpandsWidth : rule.ExpandsHeight; }

    bool RunsAlong(const LayoutRule& rule) const { return (rule.Kind == Flow::Row) == _isWidth; }

    void Measure(Rectangle& place) {
        // Children come first, since the needs of a group are made from their Wanted values.
        EachBelow(place, [&](Rectangle& child) { Measure(child); });
        Need need;
        if (const LayoutRule* rule = RuleOf(place)) need = rule->Kind == Flow::Grid ? GridNeed(place, *rule) : LineNeed(place, *rule);
        if (const auto* graphic = place.GetObject().Find<Graphic>())
            need.Preferred = std::max(need.Preferred, _isWidth ? graphic->WantedWidth() : graphic->WantedHeight());
        if (const auto* element = place.GetObject().Find<LayoutElement>()) {
            const LayoutWishes& wishes = element->Wishes();
            // A negative wish means none. Others replace what was measured, even with a smaller
            // value.
            if (Along(wishes.Minimum) >= 0) need.Minimum = Along(wishes.Minimum);
            if (Along(wishes.Preferred) >= 0) need.Preferred = Along(wishes.Preferred);
            if (Along(wishes.Flexible) >= 0) need.Flexible = Along(wishes.Flexible);
        }
        // Keeps Preferred at or above Minimum, which PlaceLine relies on when it blends between
        // the two.
        need.Preferred = std::max(need.Preferred, need.Minimum);
        place.Wanted = need;
    }

    void Arrange(Rectangle& place) {
        // The rectangle takes its own fitted size before its children are placed, as that size is
        // the room they share.
        if (const auto* fitter = place.GetObject().Find<SizeFitter>(); fitter && fitter->IsEnabled()) {
            Fit fit = _isWidth ? fitter->Width() : fitter->Height();
            if (fit != Fit::Free) Resize(place, fit == Fit::Minimum ? place.Wanted.Minimum : place.Wanted.Preferred);
        }
        if (const LayoutRule* rule = RuleOf(place)) {
            if (rule->Kind == Flow::Grid)
                PlaceGrid(place, *rule);
            else if (RunsAlong(*rule))
                PlaceLine(place, *rule);
            else
                PlaceAcross(place, *rule);
        }
        EachBelow(place, [&](Rectangle& child) { Arrange(child); });
    }

    void Resize(Rectangle& place, float size) const {
        Vector2 now = place.Size();
        place.SetSize(_isWidth ? Vector2(size, now.y) : Vector2(now.x, size));
    }

    void Put(Rectangle& child, float at, float size) const { child.SetInset(_isWidth ? Edge::Left : Edge::Top, at, size); }

    // The children that a layout places, in order.
    std::vector<Rectangle*>& Gather(const Rectangle& place) const {
        // One buffer serves all calls, so a result holds only until the next Gather. Measure
        // recurses before it gathers and Arrange after it has placed, so no list is overwritten
        // while in use.
        static std::vector<Rectangle*> children;
        children.clear();
        EachBelow(place, [&](Rectangle& child) {
            const auto* element = child.GetObject().Find<LayoutElement>();
            if (!element || !element->Wishes().Ignored) children.push_back(&child);
        });
        return children;
    }

    Need NeedOf(const Rectangle& child, const LayoutRule& rule) const {
        Need need = child.Wanted;
        // When the rule does not set sizes, the child's present size is both minimum and
        // preferred, so it is moved but not resized.
        if (!Sets(rule)) need = {Along(child.Size()), Along(child.Size()), 0};
        if (Expands(rule)) need.Flexible = std::max(need.Flexible, 1.0f);
        return need;
    }

    Need Sum(const std::vector<Rectangle*>& children, const LayoutRule& rule) const {
        Need sum;
        for (const Rectangle* child : children) {
            Need need = NeedOf(*child, rule);
            sum.Minimum += need.Minimum;
            sum.Preferred += need.Preferred;
            sum.Flexible += need.Flexible;
        }
        return sum;
    }

    float Gaps(const std::vector<Rectangle*>& children, const LayoutRule& rule) const {
        // Three children with a spacing of 10 have gaps of 20. Without the test for empty, the
        // unsigned size() - 1 would wrap to a huge number.
        return children.empty() ? 0 : Along(rule.Spacing) * float(children.size() - 1);
    }

    Need LineNeed(const Rectangle& place, const LayoutRule& rule) const {
        const std::vector<Rectangle*>& children = Gather(place);
        Need need;
        // Along the line needs add up, with the gaps between them; across it the largest child
        // decides.
        if (RunsAlong(rule)) {
            need = Sum(children, rule);
            need.Minimum += Gaps(children, rule);
            need.Preferred += Gaps(children, rule);
        } else {
            for (const Rectangle* child : children) {
                Need one = NeedOf(*child, rule);
                need = {
                    std::max(need.Minimum, one.Minimum), std::max(need.Preferred, one.Preferred), std::max(need.Flexible, one.Flexible)};
            }
        }
        return {need.Minimum + PaddingAround(rule), need.Preferred + PaddingAround(rule), need.Flexible};
    }

    // Shares out the room in slots. Two children with minimum 50, preferred 100 and flexible 1 and
    // 3 get 125 and 175 in a room of 300. In a room of 150 the squeeze is 0.5 and both get 75.
    // Below the minimum sum of 100 they stay at 50 and run over the end.
    void PlaceLine(const Rectangle& place, const LayoutRule& rule) const {
        const std::vector<Rectangle*>& children = Gather(place);
        Need sum = Sum(children, rule);
        float room = Along(place.Size()) - PaddingAround(rule) - Gaps(children, rule), left = std::max(room - sum.Preferred, 0.0f);
        float squeeze = sum.Preferred > sum.Minimum ? Clamp01((room - sum.Minimum) / (sum.Preferred - sum.Minimum)) : 1;
        // Flexible children use up the spare room themselves; only without them does the alignment
        // shift the whole line.
        float at = PaddingBefore(rule) + (sum.Flexible > 0 ? 0 : left * Align(rule));
        for (Rectangle* child : children) {
            Need need = NeedOf(*child, rule);
            float slot = Lerp(need.Minimum, need.Preferred, squeeze) + (sum.Flexible > 0 ? left * need.Flexible / sum.Flexible : 0);
            float size = Sets(rule) ? slot : Along(child->Size());
            // A child that keeps its own size is aligned inside its slot.
            Put(*child, at + (slot - size) * Align(rule), size);
            at += slot + Along(rule.Spacing);
        }
    }

    void PlaceAcross(const Rectangle& place, const LayoutRule& rule) const {
        float room = Along(place.Size()) - PaddingAround(rule);
        for (Rectangle* child : Gather(place)) {
            Need need = NeedOf(*child, rule);
            float size = Along(child->Size());
            // A flexible child fills the room, another gets its preferred size up to the room. The
            // minimum wins over both: with a minimum of 120 in a room of 100 the child is 120 and
            // sticks out.
            if (Sets(rule)) size = std::max(need.Minimum, need.Flexible > 0 ? room : std::min(room, need.Preferred));
            Put(*child, PaddingBefore(rule) + (room - size) * Align(rule), size);
        }
    }

    static int ColumnsOf(const Rectangle& place, const LayoutRule& rule) {
        if (rule.Columns > 0) return rule.Columns;
        // One more spacing is added because the last column has none after it: a width of 320 with
        // cells of 100 and a spacing of 10 gives 330 / 110, so 3 columns. The 0.01 keeps a
        // rounding error from losing a column that just fits.
        float room = place.Size().x - rule.Padding[0] - rule.Padding[1] + rule.Spacing.x;
        return std::max(1, int((room + 0.01f) / (rule.Cell.x + rule.Spacing.x)));
    }

    float Block(int cells, const LayoutRule& rule) const {
        return float(cells) * (Along(rule.Cell) + Along(rule.Spacing)) - Along(rule.Spacing);
    }

    Need GridNeed(const Rectangle& place, const LayoutRule& rule) const {
        int count = int(Gather(place).size());
        // An empty grid needs only its padding; the row formula below would still count one row.
        if (count == 0) return {PaddingAround(rule), PaddingAround(rule), 0};
        // Rows are rounded up: 7 children in 3 columns need 6 / 3 + 1 = 3 rows. For the width, a
        // grid with free columns can shrink to one but prefers a nearly square shape, also 3 for 7
        // children.
        int least = _isWidth ? std::max(rule.Columns, 1) : (count - 1) / ColumnsOf(place, rule) + 1;
        int best = _isWidth && rule.Columns == 0 ? int(std::ceil(std::sqrt(float(count)))) : least;
        return {Block(least, rule) + PaddingAround(rule), Block(best, rule) + PaddingAround(rule), 0};
    }

    void PlaceGrid(const Rectangle& place, const LayoutRule& rule) const {
        const std::vector<Rectangle*>& children = Gather(place);
        int count = int(children.size()), columns = ColumnsOf(place, rule);
        // Counts only the columns in use, so two children in a grid of five columns are aligned as
        // a block of two.
        int cells = _isWidth ? std::min(columns, count) : (count + columns - 1) / columns;
        float room = Along(place.Size()) - PaddingAround(rule);
        float first = PaddingBefore(rule) + (room - Block(cells, rule)) * Align(rule);
        for (int i = 0; i < count; ++i) {
            // Fills row by row: with 3 columns, child 4 lands in column 1 of row 1, both counted
            // from 0.
            int cell = _isWidth ? i % columns : i / columns;
            Put(*children[i], first + float(cell) * (Along(rule.Cell) + Along(rule.Spacing)), Along(rule.Cell));
        }
    }

    bool _isWidth;
};

} // namespace

void LayoutElement::SetWishes(const LayoutWishes& wishes) {
    if (wishes == _wishes) return;
    _wishes = wishes;
    MarkLayout(Rectangle::Of(*this));
}

void LayoutGroup::SetRule(const LayoutRule& rule) {
    if (rule == _rule) return;
    _rule = rule;
    MarkLayout(Rectangle::Of(*this));
}

void LayoutGroup::OnEnabled() { MarkLayout(Rectangle::Of(*this)); }

void SizeFitter::SetFit(Fit width, Fit height) {
    if (width == _width && height == _height) return;
    _width = width;
    _height = height;
    MarkLayout(Rectangle::Of(*this));
}

void SizeFitter::OnEnabled() { MarkLayout(Rectangle::Of(*this)); }

void RebuildLayout(Rectangle& root) {
    if (Canvas* canvas = Canvas::Of(root.GetObject())) canvas->Fit(); // it may have been inactive while the window was resized
    isArranging = true;
    // Widths must be final first, as WantedHeight and ColumnsOf read them during the second run.
    AxisLayout(root, true);
    AxisLayout(root, false);
    isArranging = false;
    // A queue entry for this root now counts as done, and RebuildMarkedLayouts skips it.
    root.IsMarked = false;
}

void MarkLayout(Rectangle& place) {
    if (isArranging || place.GetObject().IsOutside()) return;
    bool isFitted = place.GetObject().Find<SizeFitter>() || place.GetObject().Find<LayoutGroup>();
    Rectangle* top = isFitted ? &place : nullptr;
    // Climbs as long as the parent has an enabled group, because a new size here can move
    // everything in those groups. For a label in a column inside a row, the row is queued.
    for (Rectangle* above = place.Above(); above && RuleOf(*above); above = above->Above()) top = above;
    // Without a group or fitter involved there is nothing to rebuild, and a marked top is already
    // queued.
    if (!top || top->IsMarked) return;
    top->IsMarked = true;
    marked.push_back(*top);
}

void RebuildMarkedLayouts() {
    for (size_t i = 0; i < marked.size(); ++i) { // fitting a canvas may mark more
        // Copied, not referenced, because a rebuild may append to the list and move its elements.
        // The index loop also reaches those new entries. A rectangle destroyed in the meantime
        // reads as null.
        Ref<Rectangle> place = marked[i];
        if (!place || !place->IsMarked) continue;
        place->IsMarked = false; // an inactive one is marked again when it is activated
        if (place->GetObject().IsActiveInTree()) RebuildLayout(*place);
    }
    marked.clear();
}

} // namespace Vantor::Platform
