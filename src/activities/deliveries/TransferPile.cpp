/*
 * Has the player load a car's trunk through a loop that decides afresh each frame: put the cargo
 * back if the player cannot carry on, choose the pile to point at, then take one item or hand one
 * over. The stack in the hands steers it, since the guidance leads to the source until the trip's
 * amount is held or the source is empty, and then to the trunk. Progress is the target pile's
 * active amount, which rises only when an item has landed.
 */
#include "activities/deliveries/TransferPile.h"

#include "navigation/guidance/NavigationPointerView.h"
#include "navigation/guidance/NavigationService.h"
#include "platform/base/Text.h"
#include "player/hub/PlayerService.h"
#include "player/movement/AutoRunState.h"
#include "player/movement/ClimbStates.h"
#include "player/movement/RunState.h"
#include "player/movement/SwimState.h"
#include "transport/seats/CharacterTransportService.h"
#include "units/character/Player.h"
#include "units/model/CharacterUnitService.h"
#include "units/skin/CharacterSkin.h"
#include "world/props/Pile.h"
#include "world/sound/SoundService.h"

#include <algorithm>

namespace Vantor {

Routine TransferPile::TransferPileToCarRoutine(
    Ref<Pile> sourcePile, Ref<Pile> targetPile, int requiredTransferAmount, float maxDistance, float itemFlyTime, int transferAmount) {
    constexpr float reach = 1.3f; // m, from a pile's target area
    auto& service = Services::Get<PlayerService>();
    // Covers each way out, so surplus cargo vanishes too: with 3 required and 2 per trip, the
    // second trip ends with one item still in the hands.
    Undo cleanUp([this] { CleanUp(); });
    auto showCount = [&] { _step.SetQuestText(Format(_description, targetPile->GetActiveAmount(), requiredTransferAmount)); };
    auto isAt = [&](const Object& area) { return Flat(area.Position() - service.Player().Position()).Length() < reach; };
    showCount();

    for (; targetPile->GetActiveAmount() < requiredTransferAmount; co_await NextFrame()) {
        bool isAway = IsPlayerInWrongState() || CheckPlayerIsTooFarFromPiles(*sourcePile, *targetPile, maxDistance);
        if (isAway) PutBack(*sourcePile);
        Object* target = GetNavigationTarget(*sourcePile, *targetPile, transferAmount);
        // Source and hands are both empty before the required amount is loaded, so the routine
        // ends with IsCompleted still false.
        if (!target) co_return;
        ActivateNavigationToPile(target);
        if (isAway) continue;
        if (_items.Amount() > 0 && service.IsInMovementState<RunState>()) service.EnableCarryState(); // after a fall

        // Tests where the player stands, not where the guidance leads. With 2 per trip, the first
        // hand-over leaves 1 in the hands and the guidance turns back to the source, yet the
        // second item must still go in here.
        if (_items.Amount() > 0 && isAt(targetPile->TargetArea())) {
            co_await PutItemRoutine(targetPile, itemFlyTime);
            showCount();
        } else if (target == &sourcePile->TargetArea() && isAt(*target)) {
            PopItemFromSourcePile(*sourcePile, itemFlyTime);
            // All flights share _flight, so the next item waits for this one to arrive.
            co_await Until([this] { return _flight->IsCompleted(); });
        }
    }
    _isCompleted = true;
}

bool TransferPile::IsPlayerInWrongState() {
    const auto& service = Services::Get<PlayerService>();
    return Services::Get<CharacterUnitService>().IsDead(service.Player()) || IsPlayerInCar() ||
           service.IsInMovementState<SwimState, AutoRunToCarState, ClimbState>();
}

// The midpoint keeps the direct way between distant piles allowed. With piles 40 m apart, a player
// halfway to the midpoint is 10 m from it and from the source, so a limit of 10 m still holds.
bool TransferPile::CheckPlayerIsTooFarFromPiles(const Pile& sourcePile, const Pile& targetPile, float maxDistance) {
    Vector3 player = Services::Get<PlayerService>().Player().Position();
    Vector3 source = sourcePile.TargetArea().Position(), target = targetPile.TargetArea().Position();
    return std::min({Distance(player, source), Distance(player, Lerp(source, target, 0.5f)), Distance(player, target)}) > maxDistance;
}

Object* TransferPile::GetNavigationTarget(const Pile& sourcePile, const Pile& targetPile, int transferAmount) const {
    if (_items.Amount() < transferAmount && sourcePile.GetActiveAmount() > 0) return &sourcePile.TargetArea();
    return _items.Amount() > 0 ? &targetPile.TargetArea() : nullptr;
}

void TransferPile::ActivateNavigationToPile(Object* target) {
    // The loop calls this every frame, and an unchanged target must keep its pointer instead of
    // getting a new one.
    if (target && target == _target.Get()) return;
    auto& navigation = Services::Get<NavigationService>();
    if (_pointer) {
        navigation.RemoveTarget(_step.Layer, _target);
        navigation.HideAndDestroyPointer(*std::exchange(_pointer, nullptr));
    }
    _target = target;
    if (!target) return;
    _pointer = navigation.InstantiateCargoAreaPointer(_step.Layer, _step.Type, target->Position(), target->Rotation());
    navigation.AddTarget(_step.Layer, *target, _step.Type, NavigationPointConfig::CreateVisible(true), true, true);
}

void TransferPile::PopItemFromSourcePile(Pile& sourcePile, float itemFlyTime) {
    auto& service = Services::Get<PlayerService>();
    Object& item = *sourcePile.PopItem();
    // Read before the item joins the stack, so that the height comes from the items already held.
    float height = _items.GetOffset();
    _items.AddToStack(item);
    _flight->AnimateFlyToTarget(item, service.Player().Skin().CargoPoint(), itemFlyTime, WorldUp * height);
    Services::Get<SoundService>().PlayCoinFly(item.Position());
    service.EnableCarryState();
}

// The trunk has items of its own, one of which takes the place of the carried one.
Routine TransferPile::PutItemRoutine(Ref<Pile> targetPile, float itemFlyTime) {
    Ref<Object> item = _items.PopItem();
    // The item has left _items, so EmptyHands can no longer reach it. This removes it after
    // landing and also when the routine is stopped in mid-flight.
    Undo remove([item] {
        if (item) item->Destroy();
    });
    if (_items.Amount() == 0) Services::Get<PlayerService>().DisableCarryState();
    Object& trunk = targetPile->GetObject();
    Vector3 slot = targetPile->SlotPose(targetPile->GetActiveAmount()).Position;
    _flight->AnimateFlyToTarget(*item, trunk, itemFlyTime, trunk.PointToLocal(slot));
    co_await Until([this] { return _flight->IsCompleted(); });
    targetPile->SetActiveAmount(targetPile->GetActiveAmount() + 1);
    Services::Get<SoundService>().PlayItemPut(slot);
}

void TransferPile::PutBack(Pile& sourcePile) {
    // Must be read before EmptyHands, which leaves the stack at zero.
    int amount = _items.Amount();
    if (amount == 0) return;
    EmptyHands();
    sourcePile.AnimateSetActiveAmount(sourcePile.GetActiveAmount() + amount);
}

void TransferPile::EmptyHands() {
    if (_items.Amount() == 0) return;
    while (_items.Amount() > 0) _items.PopItem().Destroy();
    Services::Get<PlayerService>().DisableCarryState();
}

void TransferPile::CleanUp() {
    ActivateNavigationToPile(nullptr);
    EmptyHands();
}

} // namespace Vantor
