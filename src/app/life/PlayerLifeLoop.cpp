/*
 * Each late update looks for a death context of the player; when there is one, a coroutine plays
 * the death, waits while revival is blocked, and then revives the player. _isReviving keeps a
 * second coroutine from starting until the first has ended. OnStart has to run before the first
 * death, since it makes the popup presenter that ReviveRoutine uses. Until Init has created the
 * player, the late update does nothing.
 */
#include "app/life/PlayerLifeLoop.h"

#include "app/flow/LevelFlows.h"
#include "cameras/rig/CameraMover.h"
#include "combat/hazards/HazardService.h"
#include "core/services/CoroutineHost.h"
#include "core/services/Services.h"
#include "core/time/GameTimeService.h"
#include "online/analytics/AnalyticsService.h"
#include "platform/animation/Animator.h"
#include "player/hub/PlayerService.h"
#include "player/interactions/DistrictPresenter.h"
#include "player/respawn/PlayerRespawnPointsService.h"
#include "ui/overheads/UIOverheadSystem.h"
#include "ui/root/UISystem.h"
#include "units/character/CharacterAnimator.h"
#include "units/character/Player.h"
#include "units/character/PlayerHooks.h"
#include "units/feedback/CharacterFxService.h"
#include "units/model/CharacterUnitService.h"
#include "units/skin/CharacterSkin.h"
#include "world/rendering/MainCameraService.h"
#include "world/sound/HapticManager.h"
#include "world/sound/SoundService.h"
#include "world/streaming/LevelStreamingDirector.h"

namespace Vantor {

void PlayerLifeLoop::OnStart() { _revivePopupPresenter = Make<RevivePopupPresenter>(UISystem::Get<UIRevivePopup>()); }

// The player is created first, because the streaming director, the overhead system and the
// IPlayerCreated hooks all receive it or its object.
void PlayerLifeLoop::Init(const Pose& start) {
    auto& service = Services::Get<PlayerService>();
    service.CreatePlayer(start.Position, start.Rotation);
    Player& player = service.Player();
    Services::Get<LevelStreamingDirector>().Run(player.GetObject());
    UISystem::Get<UIOverheadSystem>().Run(player.GetObject(), &player.Skin().RootBone());
    Services::Each<IPlayerCreated>(ServiceLifetime::Gameplay, [&](IPlayerCreated& other) { other.OnPlayerCreated(player); });
}

// The caller owns the monitor and the list holds only a reference, so a monitor destroyed before
// the revival is skipped there.
Own<ReviveResultMonitor> PlayerLifeLoop::CreateReviveMonitor() {
    auto monitor = Make<ReviveResultMonitor>();
    _reviveResultMonitors.emplace_back(*monitor);
    return monitor;
}

void PlayerLifeLoop::OnLateUpdate() {
    auto& service = Services::Get<PlayerService>();
    if (_isReviving || !service.HasPlayer()) return;
    Player& player = service.Player();
    const DeathContext* death = Services::Get<CharacterUnitService>().TryGetDeathContext(player);
    if (!death) return;
    // Set before the coroutine starts, because the death context can still be there in the
    // following frames and would start another one.
    _isReviving = true;
    Services::Get<CoroutineHost>().StartRoutine(DeathAndReviveRoutine(player, death->Impulse));
}

Routine PlayerLifeLoop::DeathAndReviveRoutine(Ref<Player> player, Vector3 impulse) {
    Services::Get<AnalyticsService>().SendPlayerDeath();
    // Taken before the ragdoll and the wait, so that it is the place of the death whatever happens
    // to the body afterwards.
    Pose deathPlacement = player->GetObject().GetPose();
    co_await DeathRoutine(player, impulse);
    while (_isBlockedReviving) co_await NextFrame();
    co_await ReviveRoutine(player, deathPlacement);
    _isReviving = false;
}

Routine PlayerLifeLoop::DeathRoutine(Ref<Player> player, Vector3 impulse) {
    constexpr float falling = 1.6f; // seconds of game time, which is slowed meanwhile
    auto& time = Services::Get<GameTimeService>();
    // Kept in a field because ReviveRoutine ends it: the player stays disabled through the fall, a
    // blocked revival and the choice of the place.
    _lyingPlayer = Services::Get<PlayerService>().Disable();
    time.SetTimeScaleMode(TimeScaleMode::DeathSlow);
    Services::Get<SoundService>().PlayPlayerDeath(player->Position());
    HapticManager::ForceHaptic(Haptic::HeavyImpact);
    player->Skin().ToRagdoll(impulse);
    co_await Seconds(falling);
    Services::Get<HazardService>().RemoveHazardsFromCharacter(*player);
    Services::Get<CharacterFxService>().StopAll(*player);
    time.SetTimeScaleMode(TimeScaleMode::Normal);
    Services::Get<CameraMover>().ResetCombatCamera();
}

// The flight ends looking at the height that the follower looks at; any other would make the camera jump when the follower takes over.
static Routine FlyCameraTo(Pose placement) {
    constexpr float rootBone = 0.95f, flight = 1.5f; // metres above the ground; seconds
    auto& camera = Services::Get<CameraMover>();
    float height = rootBone + Content::Only<CameraConfig>().PlayerFollower.Shift;
    Pose look = camera.CalculateGranularTargetLookPlacement(placement.Position + WorldUp * height, placement.Rotation);
    co_await camera.ForcePlayerCameraOrientationRoutine(look, flight, Ease::OutQuad);
}

Routine PlayerLifeLoop::ReviveRoutine(Ref<Player> player, Pose deathPlacement) {
    constexpr float standingUp = 2; // seconds
    auto& service = Services::Get<PlayerService>();
    auto& units = Services::Get<CharacterUnitService>();
    // No offer here: missions make their own when bandits kill the player.
    bool isAccepted = co_await _revivePopupPresenter->RunRoutine(false);
    Pose placement = deathPlacement;
    if (!isAccepted) {
        // Chosen by the player's position at this moment, not by the pose stored at the death.
        placement = Services::Get<PlayerRespawnPointsService>().GetRespawnPlacement(player->Position());
        Services::Get<IReviveLogicProvider>().Provide();
        // The flight is awaited, so the camera has reached the respawn point before the player is
        // moved there.
        co_await FlyCameraTo(placement);
    }
    // The additional velocity is zeroed and the skin is back under the animator before the move,
    // so that neither an old push nor the ragdoll acts at the new place.
    service.SetAdditionalVelocity({});
    player->Skin().ToAnimator(false);
    service.Teleport(placement.Position, placement.Rotation);
    player->Animator().StandUp(Direction::None);
    co_await NextFrame(); // until the battle area has let the player go
    if (!isAccepted) Services::Get<CameraMover>().ResetCombatCamera(); // else the camera would turn as in that fight
    co_await Seconds(standingUp);

    units.Revive(*player);
    _lyingPlayer.Now();
    service.DistrictPresenter().ForceShow();
    // The list is swapped for an empty one before the loop, so a monitor created from then on
    // waits for the next death.
    for (const Ref<ReviveResultMonitor>& monitor : std::exchange(_reviveResultMonitors, {}))
        if (monitor) monitor->SetReviveAccepted(isAccepted);
    units.SetAlive(*player);
}

} // namespace Vantor
