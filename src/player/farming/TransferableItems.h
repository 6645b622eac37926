#pragma once

#include "core/Core.h"
#include "platform/physics/Body.h"
#include "platform/physics/Collider.h"

#include <vector>

namespace Vantor {

// The stack of items that a character carries, last in first out. The colliders of carried items are disabled.
class TransferableItems {
public:
    int Amount() const { return static_cast<int>(_items.size()); }

    void AddToStack(Object& item);
    Object& PopItem(); // an empty stack throws
    float GetOffset() const; // the height of the stack, m
    std::vector<Ref<Collider>> GetAllColliders() const; // the top one first
    void SetActiveItemsCollides(bool isActive);
    void DropItems(); // they fall, and stay listed until Clear
    void ResetItemsPhysic(); // not used in this city

    void Clear() { _items.clear(); }

private:
    struct ItemData {
        Ref<Object> Item;
        Ref<Platform::Collider> Collider; // may be null, like the body
        Ref<Body> Rigidbody;
        float Height = 0;
    };

    std::vector<ItemData> _items;
};

} // namespace Vantor
