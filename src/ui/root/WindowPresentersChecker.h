#pragma once

#include "core/Core.h"
#include "platform/base/Tables.h"

#include <initializer_list>

namespace Vantor {

enum class PresenterType { Inventory, ClothShop, DailyQuests, Talents, QuestLine };

// The presenter of a full-screen window.
struct IWindowPresenter {
    virtual ~IWindowPresenter() = default;
    virtual bool IsOpened() const = 0;
};

// Tells whether a full-screen window is open.
class WindowPresentersChecker {
public:
    void Add(PresenterType type, IWindowPresenter& presenter) { _presenters[type] = presenter; }

    bool IsAnyOpened() const;
    bool IsAnyOfPresentersOpen(std::initializer_list<PresenterType> types) const;

private:
    OrderedMap<PresenterType, Ref<IWindowPresenter>> _presenters;
};

} // namespace Vantor
