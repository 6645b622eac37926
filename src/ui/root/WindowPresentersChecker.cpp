/*
 * Asks the registered presenters whether their windows are open, and counts an empty reference as
 * closed.
 */
#include "ui/root/WindowPresentersChecker.h"

#include <algorithm>

namespace Vantor {

static bool IsOpen(const Ref<IWindowPresenter>& presenter) { return presenter && presenter->IsOpened(); }

bool WindowPresentersChecker::IsAnyOpened() const {
    return std::ranges::any_of(_presenters, [](const auto& entry) { return IsOpen(entry.Value); });
}

bool WindowPresentersChecker::IsAnyOfPresentersOpen(std::initializer_list<PresenterType> types) const {
    // A type that was never added counts as closed, and an empty list gives false.
    return std::ranges::any_of(types, [this](PresenterType type) { return IsOpen(_presenters.ValueOr(type)); });
}

} // namespace Vantor
