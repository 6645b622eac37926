/*
 * Checks the diagnostic panel without drawing it, by flattening its element tree into one string.
 * Providers register with the service under a path, and its presenter turns the paths into nested
 * tabs; pressing a tab changes which content hangs in the tree. The inspector is tested the same
 * way, on a small record that changes under it.
 */
#include "platform/data/Describe.h"
#include "ui/developer/DiagnosticService.h"
#include "ui/developer/InspectObject.h"
#include "ui/developer/TabbedViewDiagnostic.h"

#include <gmock/gmock.h>

using namespace Vantor;

namespace PanelTest {

// Shows a label of path and order, such as "A1", so the flattened tree tells which provider stands
// where.
struct Provider final : Owner, IDiagnostic {
    Provider(std::string path, int order) : At(std::move(path)), Rank(order) {}

    int Order() const override { return Rank; }

    std::string Path() const override { return At; }

    std::shared_ptr<VisualElement> CreateVisualTree() override {
        return std::make_shared<VisualElement>(VisualElement::Role::Label, At + std::to_string(Rank));
    }

    std::string At;
    int Rank;
};

struct Slot {
    int Count = 0;
};

struct Model {
    std::string Title = "day";
    std::vector<Slot> Slots{{1}, {2}};
};

// Goes depth first, own text before the children, and skips elements without text.
std::string TextsOf(const VisualElement& element) {
    std::string texts = element.Text.empty() ? "" : element.Text + "|";
    for (const auto& child : element.Children()) texts += TextsOf(*child);
    return texts;
}

TEST(DiagnosticPanel, PathsBecomeTabsWithTheirProvidersInOrderBelow) {
    DiagnosticService service;
    Provider late("A", 2), b("A/B", 0), c("A/C", 0), early("A", 1), other("D", 0);
    // Registered out of order, and b twice. The tree still has A/B0 once, and A1 before A2.
    for (Provider* provider : {&late, &b, &b, &c, &early, &other}) service.Register(*provider);
    auto tree = service.Presenter().CreateVisualTree();
    tree->AttachToPanel();
    EXPECT_EQ(TextsOf(*tree), "A|D|B|C|A/B0|A1|A2|");
    // Only the active tab has its content in the tree, so D0 appears and all below A goes.
    static_cast<TabbedViewDiagnostic&>(*tree).Tabs()[1]->Press(TabButtonDiagnostic::PointerButton::Primary);
    EXPECT_EQ(TextsOf(*tree), "A|D|D0|");
}

TEST(DiagnosticPanel, ClosingTheActiveTabActivatesItsNeighbour) {
    TabbedViewDiagnostic view;
    for (const char* name : {"a", "b", "c"}) view.AddTab(std::make_shared<TabButtonDiagnostic>(name), name[0] == 'b');
    // Taken before any tab closes, because the indices shift afterwards.
    auto b = view.Tabs()[1], c = view.Tabs()[2];
    b->Press(TabButtonDiagnostic::PointerButton::Middle);
    // A tab that is not closeable ignores the middle button.
    EXPECT_EQ(view.ActiveTab(), b.get());
    b->IsCloseable = true;
    b->Press(TabButtonDiagnostic::PointerButton::Middle);
    // The right neighbour takes over; when c goes too, nothing is left on that side and a becomes
    // active.
    EXPECT_EQ(view.ActiveTab(), c.get());
    view.RemoveTab(*c);
    EXPECT_EQ(view.ActiveTab()->Text, "a");
}

TEST(DiagnosticPanel, TheInspectorFollowsItsRecord) {
    Described<Model>();
    Model model;
    InspectObject inspector;
    inspector.SetInspect(model);
    // Changed after SetInspect, so the 5 appears only if the inspector reads the record itself and
    // not a copy.
    model.Slots[1].Count = 5;
    inspector.CreateVisualTree()->RefreshBindings();
    EXPECT_EQ(TextsOf(*inspector.CreateVisualTree()), "Inspector|Model|Title: day|Slot|Count: 1|Slot|Count: 5|");
}

} // namespace PanelTest
