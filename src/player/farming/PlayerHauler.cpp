/*
 * Lets the player carry a stack of items by hand, from pick-up to delivery or drop. Both ways of
 * taking an item start its flight to the cargo point and then call Receive, which stacks it and
 * waits for the landing before the carry state begins. Update runs the rest: it looks for heavy
 * items with empty hands, drops the stack when the hands are needed and loads heavy items into a
 * waiting car.
 */
#include "player/farming/PlayerHauler.h"

#include "bandits/battle_areas/BattleAreaService.h"
#include "construction/farming/HeavyFarmService.h"
#include "core/services/CoroutineHost.h"
#include "platform/tweens/Tween.h"
#include "player/farming/PlayerFarmerTool.h"
#include "player/hub/PlayerService.h"
#include "player/movement/RunState.h"
#include "player/tools/PlayerRangedAttackerTool.h"
#include "transport/seats/CharacterTransportService.h"
#include "transport/service/TransportService.h"
#include "units/skin/CharacterSkin.h"
#include "vehicles/body/Car.h"
#include "vehicles/body/CarTrunk.h"
#include "world/sound/SoundService.h"

namespace Vantor {

static constexpr float HaulFlightSeconds = 0.5f;

// An empty span means that the type cannot be carried by hand; CanTake and TakeHaulingItem both
// rely on this.
static std::span<const TransformVectors> HaulPlacements(ResourceType type) {
    const auto* found = Content::Only<HaulerConfig>().GetHaulingItemConfig(type);
    return found ? std::span(found->Placement) : std::span<const TransformVectors>();
}

bool PlayerHauler::InsideCar() const { return !Services::Get<CharacterTransportService>().IsOnFoot(_player); }

static bool IsInFight() { return Services::Get<BattleAreaService>().IsPlayerEnteredActiveArea(); }

bool PlayerHauler::CanTake(ResourceType type) const {
    return PileAmount() == 0 && !InsideCar() && !IsInFight() && !HaulPlacements(type).empty();
}

void PlayerHauler::Update() {
    // The exchange forgets the trunk as it is closed, so the doors are not closed again at the
    // next update.
    if (_openedTrunk && InsideCar()) std::exchange(_openedTrunk, nullptr)->CloseDoors();
    if (PileAmount() == 0) return TakeHeavyItemNearby();
    if (!IsHauling()) return;
    if (InsideCar() || _farmer.IsHitting() || IsInFight()) return DropHaulingItems(); // the hands are needed
    TryCarry(); // also after a fall or a swim
    if (_carriesHeavyItem) LoadCarNearby();
}

void PlayerHauler::TakeHaulingItem(ResourceType haulItemType, Object& itemView) {
    std::span<const TransformVectors> placements = HaulPlacements(haulItemType);
    if (placements.empty()) throw ArgumentError("This resource is not carried by hand");
    // Read before Receive adds the item, so the count is the new item's index. With 3 placements
    // the first three items take 0, 1 and 2, and further ones share 2.
    const TransformVectors& placement = placements[std::min<size_t>(PileAmount(), placements.size() - 1)];
    _flight->AnimateFlyToTarget(itemView, _player.Skin().CargoPoint(), HaulFlightSeconds, placement);
    Receive(haulItemType, itemView);
    _carriesHeavyItem = false;
}

void PlayerHauler::TakeHeavyItemNearby() {
    constexpr float reach = 3, belowCargoPoint = 0.3f; // m
    auto& service = Services::Get<HeavyFarmService>();
    Vector3 position = _player.GetObject().Position();
    HeavyFarmView* view = service.GetNearest(position);
    if (!view || Distance(view->GetObject().Position(), position) > reach || InsideCar() || IsInFight()) return;
    service.Take(*view);
    Object* item = view->Item().PopItem();
    // Without an item, the flight and the stack stay as they were.
    if (!item) return;
    _flight->AnimateFlyToTarget(*item, _player.Skin().CargoPoint(), HaulFlightSeconds, -WorldUp * belowCargoPoint);
    Receive(ResourceType::Explosive, *item);
    _carriesHeavyItem = true;
}

void PlayerHauler::Receive(ResourceType type, Object& item) {
    _currentType = type;
    _items.AddToStack(item);
    Services::Get<SoundService>().PlayCoinFly(item.Position());
    // A newer item replaces the wait for the one before, so the carry state follows the latest
    // landing.
    _arrival.Stop();
    _arrival = Services::Get<CoroutineHost>().StartRoutine(ArrivalRoutine());
}

Routine PlayerHauler::ArrivalRoutine() {
    co_await Seconds(HaulFlightSeconds);
    // The second condition ends the wait if the flight is stopped and will not complete.
    co_await Until([this] { return _flight->IsCompleted() || !_flight->IsAnimated(); }); // a drop must not come before the landing
    // The items may have been given away, or the player may have entered a car, during the wait.
    if (PileAmount() > 0 && !InsideCar()) TryCarry();
}

// On a ladder, in water and on the way to a car the state must not change.
void PlayerHauler::TryCarry() const {
    if (_playerService->IsInMovementState<RunState>()) _playerService->EnableCarryState();
}

// A trunk's pile shows how many loads the car still waits for.
void PlayerHauler::LoadCarNearby() {
    constexpr float opensWithin = 10, loadsWithin = 5; // m
    Vector3 position = _player.GetObject().Position();
    std::vector<Car*> cars;
    Services::Get<TransportService>().GetAll(cars);
    // Takes the first car in the list that is in range and still waits for loads, not the nearest
    // one.
    for (const Car* car : cars) {
        Pile* pile = car->Trunk() ? car->Trunk()->Pile() : nullptr;
        if (!pile || pile->GetActiveAmount() == 0) continue;
        float distance = Distance(pile->TargetArea().Position(), position);
        if (distance > opensWithin) continue;
        _openedTrunk = car->Trunk();
        _openedTrunk->OpenDoors();
        // Between 5 and 10 m the doors open but nothing is loaded yet.
        if (distance > loadsWithin) return;
        // With 4 loads awaited and 1 carried, 3 remain. This must come before the loop below,
        // which empties the stack.
        pile->SetActiveAmount(pile->GetActiveAmount() - PileAmount());
        Services::Get<SoundService>().PlayItemPut(pile->TargetArea().Position());
        while (PileAmount() > 0) GiveHaulingItem().Destroy();
        return;
    }
}

// Needs a stack that is not empty. The item passes to the caller, who has to place or destroy it.
Object& PlayerHauler::GiveHaulingItem() {
    Object& item = _items.PopItem();
    // Otherwise the flight would go on and attach the item to the player again.
    if (_arrival.IsRunning()) _flight->StopAnimation(); // it goes on to its new owner from where it is
    if (PileAmount() == 0) _playerService->DisableCarryState();
    return item;
}

void PlayerHauler::DropHaulingItems() {
    constexpr float lies = 1, sinks = 2; // seconds
    if (!IsHauling()) return;
    // Turning the colliders off after 1 second lets the items sink into the ground, and they are
    // destroyed 2 seconds later, at 1 + 2 = 3. The colliders are collected first, while the items
    // are still in the stack.
    for (const Ref<Collider>& collider : _items.GetAllColliders()) After(*collider, lies, [collider] { collider->SetEnabled(false); });
    _items.DropItems();
    while (PileAmount() > 0) _items.PopItem().Destroy(lies + sinks);
    _playerService->DisableCarryState();
}

} // namespace Vantor
