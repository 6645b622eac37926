/*
 * Puts a weapon into the world as a collectable, labels it, and later flies it to the player. Init
 * creates the items that all later steps work on. AutoRun chains the label, a wait and the
 * collection, while a caller that picks its own moment runs the two halves itself. The name plate
 * and the pointers are held by reference and checked before removal, as they may be gone by then
 * or never have been made.
 */
#include "economy/rewards/CollectWeaponCore.h"

#include "combat/weapons/WeaponAssets.h"
#include "combat/weapons/WeaponConfigCollection.h"
#include "combat/weapons/WeaponStatsCalculator.h"
#include "core/services/CoroutineHost.h"
#include "economy/collectables/CollectableOverheads.h"
#include "economy/collectables/CollectablesService.h"
#include "navigation/guidance/NavigationPointerView.h"
#include "navigation/guidance/NavigationPointersService.h"
#include "ui/overheads/UIOverheadSystem.h"
#include "ui/root/UISystem.h"

namespace Vantor {

void CollectWeaponCore::Init(const WeaponSpecification& weaponSpecification, Vector3 position, Vector3 direction, float spreadSpeed,
    float spreadAngle, RewardCredit credit) {
    _weaponSpecification = weaponSpecification;
    _collectableRewardItems =
        _collectablesService->CreateStaticFlightReward({.Reward = Reward::CreateWithWeaponSpecification(weaponSpecification),
            .Position = position,
            .ItemSpreadSpeed = spreadSpeed,
            .MoveDirection = direction,
            .SpreadAngle = spreadAngle,
            .Credit = credit});
}

void CollectWeaponCore::CreateOverhead() {
    constexpr float ShowDistance = 6; // m
    auto& overheads = UISystem::Get<UIOverheadSystem>();
    // The plate hangs on the first item, so the list must not be empty and Init must have run.
    _uiOverhead = overheads.Add<UIWeaponCollectOverhead>(_collectableRewardItems.front().Item->GetObject());
    overheads.ShowWithAutoHide(*_uiOverhead, ShowDistance);

    const auto& looks = Content::Only<WeaponAssets>();
    Rarity rarity = _weaponSpecification.Rarity;
    _uiOverhead->Init(Content::Only<WeaponConfigCollection>().GetName(_weaponSpecification),
        WeaponStatsCalculator::CalculateLevel(_weaponSpecification), looks.GetUnderlayMaterial(rarity),
        looks.GetLootBackgroundColor(rarity), rarity == Rarity::Legendary);
}

void CollectWeaponCore::CreateOverheadAndPointer(bool showPointer) {
    CreateOverhead();
    _navigationPointers.clear();
    if (!showPointer) return;
    Object& level = Services::Get<CoroutineHost>().GetObject(); // outlives the item, so the pointer can fade after the pick-up
    // Each item gets its own pointer, although there is only one name plate.
    for (const CollectableRewardItem& item : _collectableRewardItems) {
        _navigationPointers.emplace_back(Services::Get<NavigationPointersService>().InstantiateObjectPointer(
            NavigationType::QuestLine, item.Item->GetObject(), level, 0));
    }
}

Routine CollectWeaponCore::AutoRun(bool showPointer) {
    CreateOverheadAndPointer(showPointer);
    // The rarity's number sets the wait: 0 gives 1.5 s, and each step adds 0.4 s, so 3 gives 2.7
    // s.
    co_await Seconds(1.5f + 0.4f * static_cast<float>(_weaponSpecification.Rarity));
    co_await CollectWeaponAndFinalize(showPointer, true);
}

Routine CollectWeaponCore::CollectWeaponAndFinalize(bool showPointer, bool realLoot) {
    // Pointers are removed only if showPointer is true, so pass the same value as when they were
    // created.
    for (const auto& pointer : _navigationPointers)
        if (showPointer && pointer) Services::Get<NavigationPointersService>().HideAndDestroyPointer(*pointer);
    // The plate is attached to the first item, so it is dismissed before that item takes off.
    if (_uiOverhead) UISystem::Get<UIOverheadSystem>().HideAndRemove(*_uiOverhead);
    // The items are collected one after another, as each flight is awaited before the next. The
    // last argument has the opposite sense of realLoot, hence the negation.
    for (const CollectableRewardItem& item : _collectableRewardItems)
        co_await _collectablesService->ManualFlightCollectRoutine(item, 0, !realLoot);
}

} // namespace Vantor
