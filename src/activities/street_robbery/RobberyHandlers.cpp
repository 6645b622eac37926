/*
 * Applies the effects of a robbery on the player and the item, and pays for a completed one.
 * StreetRobberyService makes one handler per robbery and gives it to the hacking presenter. Both
 * Complete methods first put the item into its robbed look and then share PayRobbery, which drops
 * the reward at the item's drop point.
 */
#include "activities/street_robbery/RobberyHandlers.h"

#include "core/services/CoroutineHost.h"
#include "economy/rewards/RewardApplyService.h"
#include "platform/base/Random.h"
#include "platform/tweens/Tween.h"
#include "player/hub/PlayerService.h"
#include "units/character/CharacterAnimator.h"
#include "units/character/Player.h"
#include "units/model/UnitService.h"
#include "units/skin/CharacterSkin.h"
#include "world/sound/SoundService.h"

namespace Vantor {

static void PayRobbery(const RobberyObjectConfig& config, const RobberyItem& item, ResourceType type) {
    Services::Get<SoundService>().PlayMissionStart();
    // The upper bound is exclusive: with the default {5, 30} the amount is 5 to 29. A minimum of 0
    // can give 0, which plays the sound but drops nothing.
    int amount = GameRandom().Range(config.MoneyReward[0], config.MoneyReward[1]);
    if (amount == 0) return;
    CollectableRewardApplyRequest request(Reward::CreateWithResource(type, amount), item.RewardDropPoint().Position());
    request.ManualFlightCollectDelay = 0.3f;
    request.BetweenManualFlightsDelay = 0.01f;
    Services::Get<CoroutineHost>().StartRoutine(Services::Get<RewardApplyService>().ApplyCollectableRewardRoutine(request));
}

void AtmHandler::Complete() {
    if (!_item) return; // a quest has switched its spawn point off
    _item->SetRobbable(false);
    // The parent also holds the cracked visual, which shows now.
    ShakePosition(*_item->VisualObject().Parent(), Vector3(0.1f), 0.2f, 10, 90);
    // Screws win if both dropping flags are set.
    PayRobbery(_config, *_item,
        _config.ScrapDropping  ? ResourceType::Screw
        : _config.GearDropping ? ResourceType::Gear
                               : ResourceType::Dollar);
}

void GraffitiHandler::Start() {
    Player& player = _playerService->Player();
    player.Animator().SetSpraying(true);
    Services::Get<SoundService>().PlaySprayingLoop(player.Position());
    _spawnedItem = Clone(**_config.InHandItem, &player.Skin().PistolPoint());
    // Keeps the player disabled until Stop undoes it, so each Start needs its Stop. Stop also
    // relies on the can that was cloned here.
    _heldPlayer = _playerService->Disable();
}

void GraffitiHandler::Stop() {
    Player& player = _playerService->Player();
    player.Animator().SetSpraying(false);
    Services::Get<SoundService>().StopSprayingLoop();
    _spawnedItem->Destroy();
    _heldPlayer.Now();
}

void GraffitiHandler::Complete() {
    // The wall may have been destroyed during the spraying, and then nothing is paid.
    if (!_item) return;
    _item->SetRobbable(false);
    PayRobbery(_config, *_item, ResourceType::Dollar);
}

} // namespace Vantor
