#pragma once

#include "player/farming/ItemFlyToTargetAnimation.h"
#include "player/farming/TransferableItems.h"
#include "quests/steps/Segment.h"

#include <string>
#include <vector>

namespace Vantor {

class NavigationPointerView;
class Pile;

// Has the player carry cargo from a pile into a car's trunk, a few items per trip. What is in the player's hands goes back to the pile when
// the player dies, walks away, swims, climbs or heads for a car; the loading waits. Stopping its routine leaves nothing in the hands.
class TransferPile final : public Owner {
public:
    TransferPile(const SegmentContext& step, std::string description) : _step(step), _description(std::move(description)) {}

    Routine TransferPileToCarRoutine(
        Ref<Pile> sourcePile, Ref<Pile> targetPile, int requiredTransferAmount, float maxDistance, float itemFlyTime, int transferAmount);

    bool IsCompleted() const { return _isCompleted; }

private:
    static bool IsPlayerInWrongState();
    static bool CheckPlayerIsTooFarFromPiles(const Pile& sourcePile, const Pile& targetPile, float maxDistance);
    Object* GetNavigationTarget(const Pile& sourcePile, const Pile& targetPile, int transferAmount) const;
    void ActivateNavigationToPile(Object* target); // null removes the guidance
    void PopItemFromSourcePile(Pile& sourcePile, float itemFlyTime);
    Routine PutItemRoutine(Ref<Pile> targetPile, float itemFlyTime);
    void PutBack(Pile& sourcePile);
    void EmptyHands();
    void CleanUp();

    SegmentContext _step;
    std::string _description; // format: {0} is the loaded amount, {1} the required one
    TransferableItems _items;
    Own<ItemFlyToTargetAnimation> _flight = Make<ItemFlyToTargetAnimation>();
    Ref<Object> _target;
    Ref<NavigationPointerView> _pointer;
    bool _isCompleted = false;
};

} // namespace Vantor
