/*
 * Runs a timed hack as a routine on the shared CoroutineHost. Run stores the handler and starts
 * the routine, which starts the handler, fills the ring, and leaves Completed or Failed in the
 * status for the owner to poll. The handler decides what the player does meanwhile and what makes
 * the hack fail.
 */
#include "player/interactions/PlayerHackingPresenter.h"

#include "cameras/rig/CameraMover.h"
#include "core/services/CoroutineHost.h"
#include "platform/physics/Body.h"
#include "player/hub/PlayerService.h"
#include "player/interactions/LockWork.h"
#include "units/character/CharacterAnimator.h"
#include "units/character/Player.h"
#include "units/model/UnitService.h"

namespace Vantor {

void DefaultHackingHandler::Start() {
    _work = WorkOnLock(_playerService->Player().Position());
    _gunAway = _playerService->DisableWeapon();
}

void DefaultHackingHandler::Stop() {
    _work.Now();
    _gunAway.Now();
}

bool DefaultHackingHandler::IsFailed() const { return _playerService->IsMovingStick(); }

void PlayerHackingPresenter::Run(float seconds, Vector3 targetPosition, Own<IHackingHandler> handler) {
    if (IsRunning()) throw InvalidOperation("A hack is running already");
    // Set before the routine starts, so that it cannot overwrite a result the routine has written.
    _status = PlayerHackingStatus::Running;
    _handler = std::move(handler);
    _runRoutine = Services::Get<CoroutineHost>().StartRoutine(RunRoutine(seconds, targetPosition));
}

void PlayerHackingPresenter::Stop() {
    if (!IsRunning()) return;
    _runRoutine.Stop();
    // Standby, not Failed, lets the owner tell a stopped hack from one that went wrong.
    _status = PlayerHackingStatus::Standby;
}

bool PlayerHackingPresenter::IsRunRelevant() { return IsPlayerAble() && !Services::Get<PlayerService>().IsMovingStick(); }

bool PlayerHackingPresenter::IsPlayerAble() {
    const auto& service = Services::Get<PlayerService>();
    if (!service.HasPlayer()) return false;
    const Player& player = service.Player();
    return service.IsOnFoot() && Services::Get<UnitService>().IsAlive(&player) && player.PhysicsBody();
}

void PlayerHackingPresenter::TurnPlayerTo(Vector3 targetPosition) {
    Object& player = Services::Get<Player>().GetObject();
    // The direction is flattened so that the player does not tilt towards a higher or lower
    // target. From 90 degrees off, one call leaves 81 and the next 72.9.
    player.SetRotation(Slerp(player.Rotation(), LookRotation(Flat(targetPosition - player.Position())), 0.1f));
}

Routine PlayerHackingPresenter::RunRoutine(float seconds, Vector3 targetPosition) {
    constexpr float zoomPerSecond = 0.1f;
    auto& camera = Services::Get<CameraMover>();
    LockRing ring(_shouldShowOverhead);
    Undo resetZoom([&camera] { camera.SetZoomProgress(1); });
    _handler->Start();
    // Declared after the ring and the zoom reset, so when the routine gives up, the player is
    // released first.
    Undo releasePlayer([player = Ref(_playerService->Player()), handler = _handler.get()] {
        player->PhysicsBody()->SetVelocity({});
        player->Animator().SetRunValue(0, true);
        handler->Stop();
    });

    bool isDone = co_await ring.Fill(seconds, [&](float progress) {
        // The stick is left to the handler, which is why this asks IsPlayerAble and not
        // IsRunRelevant.
        if (_handler->IsFailed() || !IsPlayerAble()) return false;
        TurnPlayerTo(targetPosition);
        // Longer hacks zoom further at the same pace: 2 seconds end at 0.8, 3 seconds at 0.7.
        camera.SetZoomProgress(1 - zoomPerSecond * seconds * progress);
        _handler->SetProgress(progress);
        return true;
    });
    if (!isDone) {
        _status = PlayerHackingStatus::Failed;
        co_return;
    }
    // The handler stops before the lock breaks, and so before Complete is called.
    releasePlayer.Now();
    co_await ring.Open();
    ring.Remove();
    resetZoom.Now();
    _handler->Complete();
    // Set last, so an owner that sees Completed knows that Complete has run. Until then IsRunning
    // is true, and calling Run from within Complete would throw.
    _status = PlayerHackingStatus::Completed;
}

} // namespace Vantor
