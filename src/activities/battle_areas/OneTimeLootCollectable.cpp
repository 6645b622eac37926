/*
 * Lays out a reward as a weapon or a loose item, waits until the player is near enough, and then
 * has it collected. Run must have created _loot before SetFarNavigationEnabled is called, since
 * the mark takes its position from the item. _isReached separates the two phases: once it is set,
 * no new mark appears.
 */
#include "activities/battle_areas/OneTimeLootCollectable.h"

#include "construction/farming/FarmService.h"
#include "economy/collectables/CollectableItem.h"
#include "economy/collectables/CollectablesService.h"
#include "economy/rewards/CollectWeaponCore.h"
#include "units/character/Player.h"

#include <utility>

namespace Vantor {

Routine OneTimeLootCollectable::Run() {
    auto& collectables = Services::Get<CollectablesService>();
    const Reward& reward = _config.Reward;
    bool isBat = reward.RewardType == RewardType::Bat;
    Undo noFarming = Services::Get<FarmService>().SetFarmable(!isBat);

    if (reward.IsWeapon()) {
        _weapon = Make<CollectWeaponCore>();
        _weapon->Init(reward.Weapon, _config.SpawnPosition, 0);
        _loot = _weapon->CollectableItems().at(0);
        _weapon->CreateOverheadAndPointer(false);
    } else {
        _loot = collectables.CreateManualFlightReward({.Reward = reward, .Position = _config.SpawnPosition, .ItemSpreadSpeed = 0}).at(0);
    }
    _loot.Item->StopPhysicsMotion();

    co_await Until([this] {
        // With OnlyCollectWithNavigation, a player who is already near does not get the item until
        // the navigation has been switched on.
        return (_isFarNavigationEnabled || !_config.OnlyCollectWithNavigation) &&
               Distance(Services::Get<Player>().Position(), _config.SpawnPosition) <= _config.SuckDistance;
    });
    // Set before the collecting starts, so that a late call cannot mark an item already on its
    // way.
    _isReached = true;
    _mark.Remove();
    StartRoutine(_weapon ? _weapon->CollectWeaponAndFinalize(false, _config.IsRealLoot)
                         : collectables.ManualFlightCollectRoutine(_loot, 0, !_config.IsRealLoot));
    while (_loot.Item) co_await EndOfFrame(); // not until its icon has arrived, too: the player has it, and the game may end
    noFarming.Now();
    _isCompleted = true;
}

void OneTimeLootCollectable::SetFarNavigationEnabled(bool isEnabled) {
    // The exchange comes last, so a refused call leaves the flag alone, and a second accepted one
    // does not build the mark twice.
    if (!isEnabled || _isReached || std::exchange(_isFarNavigationEnabled, true)) return;
    _mark = GuidanceMark(_layer, "OneTimeLootCollectable_target", _loot.Item->Position());
    _mark.ShowPointer(_type, _loot.Item->PointerYOffset());
    _mark.StartGuiding(_type);
}

} // namespace Vantor
