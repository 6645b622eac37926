#pragma once

#include "core/services/Services.h"
#include "player/farming/ItemFlyToTargetAnimation.h"
#include "player/farming/TransferableItems.h"
#include "units/character/Character.h"

namespace Vantor {

class CarTrunk;
class PlayerFarmerTool;
class PlayerService;

// What the player carries by hand: parts from a workbench, or a heavy item found in the city. PlayerService updates it after the tools.
class PlayerHauler final : public Owner {
public:
    PlayerHauler(Character& player, const PlayerFarmerTool& farmer) : _player(player), _farmer(farmer) {}

    bool IsHauling() const { return PileAmount() > 0 && !_arrival.IsRunning(); } // not while an item is still flying in

    int PileAmount() const { return _items.Amount(); }

    ResourceType CurrentType() const { return _currentType; }

    bool InsideCar() const; // also while getting in or out
    bool CanTake(ResourceType type) const;
    void TakeHaulingItem(ResourceType haulItemType, Object& itemView);
    Object& GiveHaulingItem(); // the top one; with empty hands it throws
    void DropHaulingItems();
    void Update();

private:
    void Receive(ResourceType type, Object& item);
    Routine ArrivalRoutine();
    void TryCarry() const;
    void TakeHeavyItemNearby();
    void LoadCarNearby();

    Character& _player;
    const PlayerFarmerTool& _farmer;
    Uses<PlayerService> _playerService;
    TransferableItems _items;
    Own<ItemFlyToTargetAnimation> _flight = Make<ItemFlyToTargetAnimation>();
    RoutineHandle _arrival;
    Ref<CarTrunk> _openedTrunk;
    ResourceType _currentType = ResourceType::Dollar;
    bool _carriesHeavyItem = false;
};

} // namespace Vantor
