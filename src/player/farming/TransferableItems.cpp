/*
 * Keeps carried items in a vector whose back is the top of the stack. Collider, body and height
 * are looked up once, when an item is added, and reused for stacking, dropping and resetting
 * physics.
 */
#include "player/farming/TransferableItems.h"

namespace Vantor {

void TransferableItems::AddToStack(Object& item) {
    auto* collider = item.FindDown<Collider>(Inactive::Include);
    // Twice the half extent is the full height: a HalfSize.y of 0.25 gives 0.5 m. An item without
    // a collider counts as 0 and adds nothing to GetOffset.
    _items.push_back({item, collider, item.FindDown<Body>(Inactive::Include), collider ? collider->WorldBounds().HalfSize.y * 2 : 0});
    if (collider) collider->SetEnabled(false);
}

Object& TransferableItems::PopItem() {
    if (_items.empty()) throw InvalidOperation("Nothing is carried");
    Ref<Object> top = _items.back().Item;
    _items.pop_back();
    return *top;
}

float TransferableItems::GetOffset() const {
    float height = 0;
    for (const ItemData& item : _items) height += item.Height;
    return height;
}

std::vector<Ref<Collider>> TransferableItems::GetAllColliders() const {
    std::vector<Ref<Collider>> colliders;
    for (auto item = _items.rbegin(); item != _items.rend(); ++item)
        if (item->Collider) colliders.push_back(item->Collider);
    return colliders;
}

void TransferableItems::SetActiveItemsCollides(bool isActive) {
    for (const ItemData& item : _items)
        if (item.Collider) item.Collider->SetEnabled(isActive);
}

void TransferableItems::DropItems() {
    for (auto item = _items.rbegin(); item != _items.rend(); ++item) {
        // Keeping the world pose leaves the item where it was carried, so it falls from there once
        // its body stops being kinematic.
        if (item->Item) item->Item->SetParent(nullptr, Keep::World);
        if (item->Collider) item->Collider->SetEnabled(true);
        if (item->Rigidbody) item->Rigidbody->SetKinematic(false);
    }
}

void TransferableItems::ResetItemsPhysic() {
    SetActiveItemsCollides(true);
    for (const ItemData& item : _items) {
        if (!item.Rigidbody) continue;
        item.Rigidbody->SetKinematic(true);
        item.Rigidbody->SetVelocity({});
        item.Rigidbody->SetSpin({});
    }
}

} // namespace Vantor
