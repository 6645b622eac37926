/*
 * Throws rewards into the world as items and credits each reward either at launch or when its item
 * arrives. CreateItems enters each item in _flights, Drive turns a mode into a routine and records
 * its handle there, and the routines string together the collector's steps until Collect or
 * ClearItem takes the entry out again. The RewardCredit that travels with an item tells Collect
 * whether something is still owed. SetVisible and SetSceneActive work on the whole map, which is
 * why an item must stay in it until it is released.
 */
#include "economy/collectables/CollectablesService.h"

#include "core/persistence/ResourceService.h"
#include "core/persistence/StateServices.h"
#include "economy/collectables/CollectableRewardItemFactory.h"
#include "economy/collectables/PlayerCollectablesCollector.h"
#include "inventory/InventoryService.h"
#include "player/hub/PlayerService.h"
#include "units/character/Player.h"
#include "world/sound/SoundService.h"
#include "world/streaming/LevelStreamingService.h"

#include <algorithm>

namespace Vantor {

static constexpr float FreeSpreadFactor = 0.9f; // free and farm items are thrown a little softer

// Switches only the drawing, so the object stays active and its routine runs on. Inactive children
// are included, or a part switched on later would show on a hidden item.
static void SetItemVisible(CollectableItem& item, bool isVisible) {
    std::vector<Renderer*> renderers;
    item.GetObject().FindAllDown(renderers, Inactive::Include);
    for (Renderer* renderer : renderers) renderer->SetEnabled(isVisible);
}

// Creating

std::vector<CollectableRewardItem> CollectablesService::CreateManualFlightReward(const CollectableRewardRequest& request) {
    return CreateItems(request, Mode::Manual);
}

std::vector<CollectableRewardItem> CollectablesService::CreateStaticFlightReward(const CollectableRewardRequest& request) {
    return CreateItems(request, Mode::Undriven);
}

// Does nothing for a reward that is neither a resource nor a weapon; the health of a health pack
// is given in Collect.
static void Credit(const Reward& reward) {
    if (reward.IsResource()) Services::Get<ResourceService>().Add(reward.ResourceType, reward.Amount);
    if (reward.IsWeapon()) Services::Get<InventoryService>().AddWeapon(reward.Weapon);
}

// Looked up again on each call, so that it follows the saved game when that is exchanged.
static SavedList<WeaponSpecification>& WaitingWeapons() { return SavedGame().CollectablesState.WaitingWeapons; }

// A weapon without a free slot goes onto the saved waiting list and is given by Collect later. A
// health pack passes through Credit without effect and is reported as OnArrival.
RewardCredit CollectablesService::TryCredit(const Reward& reward) {
    if (reward.IsWeapon() && !Services::Get<InventoryService>().HasEmptyInventorySlots()) {
        WaitingWeapons().Add(reward.Weapon);
        return RewardCredit::Waiting;
    }
    Credit(reward);
    return reward.IsResource() || reward.IsWeapon() ? RewardCredit::Given : RewardCredit::OnArrival;
}

void CollectablesService::OnPlayStarted() {
    constexpr float lying = 1.5f; // seconds
    Vector3 place = _playerService->Player().Position() + WorldUp;
    // The weapons stay on the list while they lie there, and AddWaiting removes each on arrival,
    // so one that is not reached is thrown out again at the next start. The delay also keeps the
    // fly-in from collecting, and so from changing the list, during this loop.
    for (const WeaponSpecification& weapon : WaitingWeapons())
        CreateItems({.Reward = Reward::CreateWithWeaponSpecification(weapon), .Position = place, .Credit = RewardCredit::Waiting},
            Mode::ManualCollect, lying);
}

void CollectablesService::CreateFreeFlightReward(CollectableRewardRequest request) {
    // Credited once for the whole request, not once for each item: a batch of ten items that shows
    // 50 units adds 50.
    request.Credit = TryCredit(request.Reward);
    request.ItemSpreadSpeed *= FreeSpreadFactor;
    CreateItems(request, Mode::Free);
}

void CollectablesService::CreateFarmFlightReward(Vector3 position, const Reward& reward, int flyingItems) {
    // With flyingItems 10, an amount of 50 flies as 10 items and an amount of 4 as 4. With
    // flyingItems 0, an amount of 50 flies as 50.
    int count = flyingItems != 0 && reward.Amount >= flyingItems ? flyingItems : reward.Amount;
    CreateFreeFlightReward({.Reward = reward, .Position = position, .BatchCount = count, .ItemAngularSpeed = 3000});
}

void CollectablesService::CreateFreeRewardWithAttractionDelay(CollectableRewardRequest request) {
    request.Credit = TryCredit(request.Reward);
    // Created as Undriven so that the bounce begins before a routine exists. StartFlight then
    // replaces the recorded mode with Attracted, which is what a restart uses.
    for (const CollectableRewardItem& item : CreateItems(request, Mode::Undriven)) {
        item.Item->BounceLanding();
        StartFlight(item, Mode::Attracted, item.Item->AttractionDelay());
    }
}

void CollectablesService::CreateAttractedReward(CollectableRewardRequest request, float attractionDelay) {
    request.Credit = TryCredit(request.Reward);
    CreateItems(request, Mode::Attracted, attractionDelay);
}

std::vector<CollectableRewardItem> CollectablesService::CreateItems(const CollectableRewardRequest& request, Mode mode, float delay) {
    std::vector<CollectableRewardItem> items = _rewardItemFactory->Create(request);
    for (const CollectableRewardItem& item : items) {
        // The entry must be there before StartFlight, because Drive looks it up to store the mode
        // and the handle.
        _flights[item.Item] = {item};
        // An undriven item keeps its effects and gets no routine, but its entry still lets it be
        // hidden, switched off and cleared.
        if (mode == Mode::Undriven) continue;
        item.Item->StopFx();
        StartFlight(item, mode, delay);
    }
    return items;
}

// Flying

Routine CollectablesService::ManualFlightCollectRoutine(const CollectableRewardItem& item, float delay, bool noLoot) {
    // The routine is handed to the caller, who runs it, while StartFlight puts it on the item
    // itself.
    return Drive(item, noLoot ? Mode::ManualClear : Mode::ManualCollect, delay);
}

Routine CollectablesService::StaticFlightCollectRoutine(const CollectableRewardItem& item) { return Drive(item, Mode::StaticCollect, 0); }

void CollectablesService::StartFlight(const CollectableRewardItem& item, Mode mode, float delay) {
    item.Item->StartRoutine(Drive(item, mode, delay));
}

// Creates the routine of a mode and records it, so that it can be restarted when the item's part of the city comes back.
Routine CollectablesService::Drive(const CollectableRewardItem& item, Mode mode, float delay) {
    Routine routine;
    if (!item.Item) return routine;
    switch (mode) {
    case Mode::Undriven: break;
    case Mode::Manual: routine = ManualFlightRoutine(item.Item); break;
    case Mode::ManualCollect:
    case Mode::ManualClear: routine = FlyInRoutine(item, delay, mode == Mode::ManualClear); break;
    case Mode::StaticCollect: routine = WaitAndCollectRoutine(item); break;
    case Mode::Free: routine = FreeFlightCollectRoutine(item); break;
    case Mode::Attracted: routine = AttractedCollectRoutine(item, delay); break;
    }
    // An item without an entry still gets its routine, but nothing could restart it later.
    if (Flight* flight = _flights.Find(item.Item)) {
        flight->Item.Credit = item.Credit; // the caller may have changed it
        flight->Kind = mode;
        flight->Driver = routine.Handle();
    }
    return routine;
}

Routine CollectablesService::ManualFlightRoutine(Lease<CollectableItem> item) {
    // The flight lasts up to 1 second, or longer while CanSuckResources is false, and ends by
    // marking the item. The mark comes off again, because this item now waits for its caller.
    co_await _collector->FreeFlightRoutine(item, 1);
    _collector->RemoveAttractionEligibleMark(*item);
}

// A weapon that does not fit into the bag is thrown back, and tries again when there is room.
Routine CollectablesService::FlyInRoutine(CollectableRewardItem item, float delay, bool noLoot) {
    if (delay > 0) co_await Seconds(delay);
    while (item.Item) {
        // Taken before the pull, because afterwards the item is at the player and the direction is
        // lost. An item that comes from the east gives a direction to the west, and DropRoutine
        // throws it back to the east.
        Vector3 flyInDirection = Normalize(Flat(_collector->GetAttractionPosition() - item.Item->Position()));
        if (!_collector->CloseToCollect(*item.Item)) co_await _collector->AttractRoutine(item.Item, item.Item->AttractionDelay());
        if (noLoot || !item.Item) co_return ClearItem(item);
        // A weapon credited as Given is already in the bag, so its item may arrive even when the
        // bag is full.
        bool needsRoom = item.Reward.IsWeapon() && item.Credit != RewardCredit::Given;
        // Checked on each arrival, since another weapon may have taken the free slot during the
        // flight.
        if (!needsRoom || _inventoryService->HasEmptyInventorySlots()) co_return co_await Collect(item);

        _playerService->ShowInventoryIsFullMessage();
        co_await _collector->DropRoutine(flyInDirection, item.Item);
        while (item.Item && !_inventoryService->HasEmptyInventorySlots()) co_await NextFrame();
    }
}

Routine CollectablesService::WaitAndCollectRoutine(CollectableRewardItem item) {
    co_await _collector->StaticFlightRoutine(item.Item);
    // The wait can end at the item's attraction range, which may be farther away than the
    // collection distance, so the item may still have to be pulled in.
    if (item.Item && !_collector->CloseToCollect(*item.Item)) co_await _collector->AttractRoutine(item.Item, item.Item->AttractionDelay());
    co_await Collect(item);
}

Routine CollectablesService::FreeFlightCollectRoutine(CollectableRewardItem item) {
    co_await _collector->FreeFlightRoutine(item.Item, item.Item->FreeFlightDelay());
    co_await _collector->AttractRoutine(item.Item, item.Item->AttractionDelay());
    // Not awaited: the icon of a weapon flies in on the service while this routine ends.
    Collect(item);
}

Routine CollectablesService::AttractedCollectRoutine(CollectableRewardItem item, float attractionDelay) {
    if (attractionDelay > 0) co_await Seconds(attractionDelay);
    co_await _collector->AttractRoutine(item.Item, 0);
    Collect(item);
}

// If the player has just exchanged the saved game for another one, the weapon does not wait there.
static void AddWaiting(const WeaponSpecification& weapon) {
    auto& waiting = WaitingWeapons();
    // Stops at the first equal weapon, so two equal ones on the list need two arrivals.
    auto found = std::ranges::find_if(waiting, [&](const WeaponSpecification& other) { return other.IsSameAs(weapon); });
    if (found == waiting.end()) return;
    // Added before the removal, because found refers to the entry in the list.
    Services::Get<InventoryService>().AddWeapon(*found);
    waiting.RemoveAt(size_t(std::ranges::distance(waiting.begin(), found)));
}

// Ending

RoutineHandle CollectablesService::Collect(const CollectableRewardItem& item) {
    if (!item.Item) return {};
    // Read before ClearItem releases the item; the sounds below need it.
    Vector3 position = item.Item->Position();
    const Reward& reward = item.Reward;
    // The item passed in must not be a reference into _flights: ClearItem takes that entry out,
    // and the reward is still read below.
    ClearItem(item);
    // With Given neither line applies, because TryCredit booked the reward at launch.
    if (item.Credit == RewardCredit::Waiting) AddWaiting(reward.Weapon);
    if (item.Credit == RewardCredit::OnArrival) Credit(reward);

    switch (reward.RewardType) {
    case RewardType::Resource: _soundService->PlayCollectSound(reward.ResourceType, position); break;
    case RewardType::Weapon:
        _soundService->PlayWeaponCollected(position);
        // If an equip visualisation is already active, no second one is started.
        if (_inventoryService->HasActiveEquipVisualisations()) break;
        return StartRoutine(_inventoryService->VisualiseWeaponsDropIn()); // runs on the service: the item is gone
    case RewardType::HealthPack:
        _soundService->PlayResourceCollected(position);
        _playerService->IncreaseHealth(reward.Amount);
        break;
    case RewardType::Bat: _soundService->PlayResourceCollected(position); break; // the feature that spawned the bat grants it
    }
    return {};
}

void CollectablesService::ClearItem(const CollectableRewardItem& item) {
    if (!item.Item) return;
    CollectableItem& thing = *item.Item;
    // The entry and the mark are found through the item, so both go before Release.
    if (_flights.Take(thing).IsHidden) SetItemVisible(thing, true); // the pool reuses it
    _collector->RemoveAttractionEligibleMark(thing);
    thing.Release();
}

void CollectablesService::RemoveItems(std::span<const CollectableRewardItem> items) {
    for (const CollectableRewardItem& item : items) ClearItem(item);
}

// All items at once

void CollectablesService::SetVisible(bool isVisible) {
    for (auto& [key, flight] : _flights) {
        if (!flight.Item.Item) continue;
        // Remembered for ClearItem. Items created after this call are not affected by it.
        flight.IsHidden = !isVisible;
        SetItemVisible(*flight.Item.Item, isVisible);
    }
}

void CollectablesService::SetSceneActive(Scene changedScene, bool isEnabled) {
    auto& streaming = Services::Get<LevelStreamingService>();
    for (auto& [key, flight] : _flights) {
        CollectableItem* item = flight.Item.Item.Get();
        if (!item) continue;
        // The part of the city is found from where the item is now, not from where it was created.
        // An item over another loaded part is left alone, and one over no loaded part is switched
        // off even when isEnabled is true.
        std::optional<Scene> covering = streaming.TryGetLoadedScene(item->Position());
        if (covering && *covering != changedScene) continue;

        // Read before SetActive, because switching the item off can stop its routine. A running
        // driver that stops here sets IsInterrupted; a second switch-off finds no driver, and the
        // |= keeps the flag. Switching on clears it and starts the recorded mode again with delay
        // 0. A driver that kept running is neither marked nor started twice.
        bool wasDriven = flight.Driver.IsRunning();
        item->SetActive(covering && isEnabled);
        if (!item->IsActiveSelf())
            flight.IsInterrupted |= wasDriven && !flight.Driver.IsRunning();
        else if (std::exchange(flight.IsInterrupted, false) && !wasDriven)
            StartFlight(CollectableRewardItem(flight.Item), flight.Kind, 0);
    }
}

} // namespace Vantor
