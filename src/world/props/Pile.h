#pragma once

#include "core/Core.h"
#include "platform/scene/Object.h"

#include <vector>

namespace Vantor {

// A visible stack of identical items in fixed slots: in a car's trunk, at a workbench, or as one heavy item. Its owner sets how many are
// visible.
class Pile final : public Component {
public:
    Object& TargetArea() const { return *_pileCenter; } // what guidance points at

    Pose SlotPose(int index) const; // in the world, wherever the pile is now

    int GetTotalItemsAmount() const { return static_cast<int>(_transferableItems.size()); }

    int GetActiveAmount() const { return _activeAmount; }

    void SetActiveAmount(int amount); // ignores an amount above the number of slots
    void AnimateSetActiveAmount(int amount); // new items grow in
    Object* PopItem(); // the top item, which now belongs to the caller; null when the pile is empty
    void PushItem(Object& usedItem); // ignored when every slot holds an item, shown or hidden; not used in this city
    void RepositionAll();

    void OnPrepared() override;

    static void Describe(Describer<Pile>& type) { type.Fields<&Pile::_pileCenter, &Pile::_transferableItems>(); }

private:
    void Append(Object& item);

    Ref<Object> _pileCenter;
    std::vector<Ref<Object>> _transferableItems; // one per slot

    std::vector<Pose> _slots; // relative to the pile, so that they travel with a car
    std::vector<Ref<Object>> _instantiatedItems; // in slot order; those from _activeAmount on are hidden spares
    Ref<Object> _blueprintItem;
    int _activeAmount = 0;
};

} // namespace Vantor
