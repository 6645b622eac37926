/*
 * Turns registered providers into nested tabs of visual elements. Register files a provider under
 * its path in a tree of TabbedHierarchyView nodes. DiagnosticPresenter::CreateVisualTree later
 * walks that tree and gives each root a scrolling tab of its own.
 */
#include "ui/developer/DiagnosticService.h"

#include "ui/developer/TabbedViewDiagnostic.h"

namespace Vantor {

TabbedHierarchyView& TabbedHierarchyView::FindOrCreate(std::string_view path, List& roots) {
    for (List* level = &roots;;) {
        // For "Game/Player" the first pass finds or adds "Game" among the roots, the second
        // "Player" among its children; with no slash left, that node is returned.
        size_t slash = path.find('/');
        std::string_view segment = path.substr(0, slash);
        TabbedHierarchyView* node = FindBy(*level, segment, &TabbedHierarchyView::_name);
        if (!node) node = &level->emplace_back(segment, level == &roots);
        if (slash == path.npos) return *node;
        path.remove_prefix(slash + 1);
        level = &node->_childs;
    }
}

std::shared_ptr<VisualElement> TabbedHierarchyView::CreateVisualTree() {
    auto container = std::make_shared<VisualElement>();
    if (!_childs.empty()) {
        auto& tabs = container->Add(std::make_shared<TabbedViewDiagnostic>());
        for (TabbedHierarchyView& child : _childs)
            tabs.AddTab(std::make_shared<TabButtonDiagnostic>(child._name, child.CreateVisualTree()), false);
    }
    // Empty references must go before the sort, which reads Order through the rest.
    std::erase(_diagnostics, nullptr);
    // The sort is stable, so providers of equal order keep the order of their registration.
    std::ranges::stable_sort(_diagnostics, {}, [](const Ref<IDiagnostic>& diagnostic) { return diagnostic->Order(); });
    for (const Ref<IDiagnostic>& diagnostic : _diagnostics) container->Add(diagnostic->CreateVisualTree());
    return container;
}

std::shared_ptr<VisualElement> DiagnosticPresenter::CreateVisualTree() {
    auto tabs = std::make_shared<TabbedViewDiagnostic>();
    for (TabbedHierarchyView& root : _tabbedHierarchyViews) {
        auto scrollView = std::make_shared<VisualElement>(VisualElement::Role::ScrollView);
        scrollView->Add(root.CreateVisualTree());
        tabs->AddTab(std::make_shared<TabButtonDiagnostic>(root.Name(), scrollView), false);
    }
    tabs->FlexGrow = 1;
    return tabs;
}

void DiagnosticService::Register(IDiagnostic& diagnostic) {
    // Asked before the tree is touched, or a repeated call would show the provider twice under its
    // path.
    if (Contains(_services, Ref(diagnostic))) return;
    _diagnosticPresenter.FindOrCreate(diagnostic.Path()).AddDiagnostic(diagnostic);
    _services.emplace_back(diagnostic);
}

void DiagnosticService::OnStart() {
    // The loop runs over a copy because a provider's OnStart may call Register and so grow
    // _services.
    for (const Ref<IDiagnostic>& diagnostic : std::vector(_services))
        if (auto* starts = dynamic_cast<IStart*>(diagnostic.Get())) starts->OnStart();
    // Listeners see IsInitialized as false during the first start, since the flag is set after
    // them.
    Started.Raise();
    _isInitialized = true;
}

void DiagnosticService::Destroy() {
    _diagnosticPresenter.Dispose();
    _services.clear();
    Destroyed.Raise();
}

} // namespace Vantor
