#pragma once

#include "hud/feedback/ResourceCounters.h"

namespace Vantor {

// A place for one resource tile: on the inventory's second tab, and among the salvage counters.
class UIResourceSlot final : public Component {
public:
    UIResourceItem& Item() const { return *_item; }

    bool IsEmpty() const { return !_item->IsActiveSelf(); } // not used in this city

    void Clear() { _item->SetActive(false); }

    void SetModel(const ResourceItemModel& model) { // one without an icon leaves the slot empty
        _item->SetActive(model.Icon != nullptr);
        if (model.Icon) _item->SetModel(model);
    }

    static void Describe(Describer<UIResourceSlot>& type) { type.Fields<&UIResourceSlot::_item>(); }

private:
    Ref<UIResourceItem> _item;
};

} // namespace Vantor
