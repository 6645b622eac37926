#pragma once

#include "core/services/Hooks.h"
#include "core/services/Services.h"
#include "ui/developer/VisualElement.h"

#include <list>

namespace Vantor {

// Provides one piece of the diagnostic panel. A provider is an Owner; one that is also an IStart is started by DiagnosticService.
struct IDiagnostic {
    virtual ~IDiagnostic() = default;
    virtual int Order() const = 0; // among the providers of one path, ascending
    virtual std::string Path() const = 0; // nested tabs, separated by "/"
    virtual std::shared_ptr<VisualElement> CreateVisualTree() = 0;
};

// One segment of the providers' paths: tabs for the segments below it, then its own providers.
class TabbedHierarchyView {
public:
    using List = std::list<TabbedHierarchyView>; // nodes keep their addresses

    TabbedHierarchyView(std::string_view name, bool isRoot) : _name(name), _isRoot(isRoot) {}

    static TabbedHierarchyView& FindOrCreate(std::string_view path, List& roots);

    const std::string& Name() const { return _name; }

    bool IsRoot() const { return _isRoot; }

    void AddDiagnostic(IDiagnostic& diagnostic) { _diagnostics.emplace_back(diagnostic); }

    std::shared_ptr<VisualElement> CreateVisualTree();

private:
    std::string _name;
    bool _isRoot;
    List _childs;
    std::vector<Ref<IDiagnostic>> _diagnostics;
};

// Builds the panel's tree of tabs from the providers' paths.
class DiagnosticPresenter {
public:
    TabbedHierarchyView& FindOrCreate(std::string_view path) { return TabbedHierarchyView::FindOrCreate(path, _tabbedHierarchyViews); }

    std::shared_ptr<VisualElement> CreateVisualTree(); // built anew on each call

    void Dispose() { _tabbedHierarchyViews.clear(); }

private:
    TabbedHierarchyView::List _tabbedHierarchyViews;
};

// Collects the providers of the diagnostic panel. The game itself never shows the panel.
class DiagnosticService final : public Owner, public IService, public IStart, public IDestroy {
public:
    Event<> Started, Destroyed;

    void Register(IDiagnostic& diagnostic); // a second call for the same provider does nothing

    DiagnosticPresenter& Presenter() { return _diagnosticPresenter; }

    bool IsInitialized() const { return _isInitialized; }

    void OnStart() override;
    void Destroy() override;

private:
    DiagnosticPresenter _diagnosticPresenter;
    std::vector<Ref<IDiagnostic>> _services;
    bool _isInitialized = false;
};

} // namespace Vantor
