/*
 * Runs the golden bat offer from its spawn points to the end of its effect. Scenes contribute
 * points that have enough unbroken farm nodes around them, and finished quest steps lay the bats
 * that were not used yet. Give removes the bat from the world, switches the effect on in the
 * player and tool services and starts the countdown that Update runs down. The optional remaining
 * time doubles as the active flag.
 */
#include "economy/world_items/GoldBatService.h"

#include "construction/farming/FarmItemConfig.h"
#include "core/persistence/StateServices.h"
#include "online/ads/IRewardedVideoService.h"
#include "platform/time/Clock.h"
#include "player/combat/PlayerCombatController.h"
#include "player/farming/ToolService.h"
#include "player/hub/PlayerService.h"
#include "story/LastingSteps.h"
#include "story/QuestLineStateService.h"
#include "ui/overheads/UIOverheadSystem.h"
#include "ui/root/UISystem.h"
#include "units/character/Player.h"
#include "world/sound/SoundService.h"
#include "world/streaming/LevelPreprocessConfig.h"

namespace Vantor {

void GoldBatSpawnPoint::CollectFarmNodes() {
    const auto& state = SavedGame().CollectablesState;
    // Nodes are appended to the list without clearing it, so this is meant to run once per loaded
    // point.
    for (const auto& node : Services::Get<LevelPreprocessConfig>().FarmItemPreprocessConfigs)
        if (_calculationZone->Covers(node.SpawnPosition) && !state.IsFarmCollected(node.Id)) _farmNodeIds.push_back(node.Id);
}

GoldBatService::GoldBatService() : ItemOfferService(RewardedVideoPlacements::GetGoldBat, &PlayerState::UsedGoldenBats) {}

void GoldBatService::OnStart() {
    auto& overhead = *UISystem::Get<UIOverheadSystem>().Add<UIGoldBatOverhead>();
    overhead.Init(int(_config.DamageMultiply));
    SetOverhead(overhead);
}

void GoldBatService::SpawnPassed() {
    for (const auto* step : Services::Get<QuestLineStateService>().FindDone<EnableGoldBatsConfig>())
        for (const std::string& id : step->GoldenBatSpawnPointIds) TrySpawnUnused(id);
}

void GoldBatService::AddScene(Scene loadedScene) {
    for (GoldBatSpawnPoint* point : loadedScene.Components<GoldBatSpawnPoint>(Inactive::Include)) {
        // The count below relies on this list. A point that falls short is not registered at all.
        point->CollectFarmNodes();
        if (point->HasEnoughFarmNodes()) AddPoint(point->Id(), *point);
    }
}

// Points without a bat count too: a quest may ask for theirs later.
void GoldBatService::OnFarmDeath(const FarmSpawnPoint& farmedPoint) {
    for (const auto& entry : _points) {
        auto& point = PointOf<GoldBatSpawnPoint>(entry.Key);
        point.RemoveFarmNode(farmedPoint.Id());
        if (!point.HasEnoughFarmNodes()) RemovePoint(point.Id());
    }
}

Routine GoldBatService::Give(std::string id) {
    // No loot is credited, as the reward is the timed effect below. If the bat is already gone,
    // the routine ends at once and the player still gets the effect.
    co_await LootRoutine(id, true);
    WithdrawOffer(); // also if the bat vanished during the video
    auto& tool = Services::Get<ToolService>();
    _playerService->ActivateGoldenBat(_config.DamageMultiply);
    Services::Get<SoundService>().PlayWeaponCollected(_playerService->Player().Position());
    tool.ActivateGoldenBat();
    tool.SetGoldenBatTimer(_config.ActiveTimeSeconds, _config.ActiveTimeSeconds);
    // Makes IsActive true and lets Update start counting. The full time is assigned, not added to
    // what was left.
    _timeLeft = _config.ActiveTimeSeconds;
}

void GoldBatService::Update() {
    // Inside a battle area the countdown and its display pause together.
    if (!_timeLeft || _playerService->CombatController().InsideBattleArea) return;
    auto& tool = Services::Get<ToolService>();
    // Ends once the time drops below zero: with 0.01 s left, a frame of 0.016 s switches both
    // services off.
    if ((*_timeLeft -= Clock::Delta()) < 0) {
        tool.DeactivateGoldenBat();
        _playerService->DeactivateGoldenBat();
        _timeLeft.reset();
        // The time is empty from here on and must not be read below.
        return;
    }
    tool.SetGoldenBatTimer(*_timeLeft, _config.ActiveTimeSeconds);
    // Runs on each update of the final stretch, not just at its start: with a threshold of 5 it is
    // called whenever less than 5 s remain.
    if (*_timeLeft < _config.TimeToStartBlink) tool.StartGoldenBatBlinking();
}

} // namespace Vantor
