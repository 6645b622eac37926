/*
 * Shows a changeable number of items in fixed slots, which are taken from the items placed in the
 * scene. OnPrepared must run first, as it records the slots and the blueprint that the other
 * methods use. SetActiveAmount then fills the slots with clones and shows the first ones, while
 * PopItem and PushItem exchange real objects with the caller.
 */
#include "world/props/Pile.h"

#include "platform/tweens/Tween.h"

namespace Vantor {

void Pile::OnPrepared() {
    if (_transferableItems.empty()) return;
    const Object& pile = GetObject();
    for (const Ref<Object>& item : _transferableItems) {
        // Stored relative to the pile, so SlotPose still fits after the pile has moved or turned.
        _slots.push_back({pile.PointToLocal(item->Position()), Inverse(pile.Rotation()) * item->Rotation()});
        item->SetActive(false);
    }
    _instantiatedItems = _transferableItems;
    // A separate copy, because PopItem may give away the original items.
    _blueprintItem = Clone(*_transferableItems.front(), _transferableItems.front()->Parent());
}

Pose Pile::SlotPose(int index) const {
    const Pose& slot = _slots.at(index);
    return {GetObject().PointToWorld(slot.Position), GetObject().Rotation() * slot.Rotation};
}

void Pile::Append(Object& item) {
    // The count before the insertion is the next slot: with 4 items the new one gets slot 4.
    item.SetPose(SlotPose(std::ssize(_instantiatedItems)));
    _instantiatedItems.emplace_back(item);
}

void Pile::SetActiveAmount(int amount) {
    // Too large an amount is ignored, not capped.
    if (amount > GetTotalItemsAmount()) return;
    // One missing item refills all slots: with 10 slots and 4 items, asking for 5 makes 6 clones.
    if (std::ssize(_instantiatedItems) < amount)
        while (_instantiatedItems.size() < _slots.size()) Append(Clone(*_blueprintItem, _blueprintItem->Parent()));
    _activeAmount = std::max(amount, 0);
    for (int i = 0; i < std::ssize(_instantiatedItems); ++i) _instantiatedItems[i]->SetActive(i < amount);
}

void Pile::AnimateSetActiveAmount(int amount) {
    constexpr float startScale = 0.3f, seconds = 0.7f;
    int before = _activeAmount;
    SetActiveAmount(amount);
    // Only newly shown items grow: going from 3 to 5 animates items 3 and 4, and a decrease
    // animates none.
    for (int i = before; i < _activeAmount; ++i) {
        Object& item = *_instantiatedItems[i];
        item.SetLocalScale(_blueprintItem->LocalScale() * startScale);
        KillTweens(item);
        ScaleTo(item, _blueprintItem->LocalScale(), seconds).With(Ease::OutCirc);
    }
}

Object* Pile::PopItem() {
    if (_activeAmount == 0) return nullptr;
    Object& item = *_instantiatedItems[--_activeAmount];
    // Hidden items behind the taken one move up an index, so they need new poses: with 3 of 5
    // shown, item 2 leaves and items 3 and 4 become 2 and 3.
    _instantiatedItems.erase(_instantiatedItems.begin() + _activeAmount);
    RepositionAll();
    KillTweens(item);
    return &item;
}

void Pile::PushItem(Object& usedItem) {
    if (_instantiatedItems.size() >= _slots.size()) return;
    usedItem.SetParent(_blueprintItem->Parent(), Keep::World);
    Append(usedItem);
    ++_activeAmount;
}

void Pile::RepositionAll() {
    for (int i = 0; i < std::ssize(_instantiatedItems); ++i) _instantiatedItems[i]->SetPose(SlotPose(i));
}

} // namespace Vantor
