#include "player/interactions/PlayerHackingPresenter.h"

#include "cameras/rig/CameraMover.h"
#include "core/services/CoroutineHost.h"
#include "platform/physics/Body.h"
#include "platform/time/Clock.h"
#include "player/hub/PlayerService.h"
#include "ui/overheads/OverheadWidgets.h"
#include "ui/overheads/UIOverheadSystem.h"
#include "ui/root/UISystem.h"
#include "units/character/CharacterAnimator.h"
#include "units/character/Player.h"
#include "units/model/UnitService.h"
#include "world/sound/SoundService.h"

namespace Vantor {

void DefaultHackingHandler::Start() {
    Player& player = _playerService->Player();
    player.Animator().SetHacking(true);
    Services::Get<SoundService>().PlayHackingLoop(player.Position());
    _gunAway = _playerService->DisableWeapon();
}

void DefaultHackingHandler::Stop() {
    _playerService->Player().Animator().SetHacking(false);
    Services::Get<SoundService>().StopHackingLoop();
    _gunAway.Now();
}

bool DefaultHackingHandler::IsFailed() const { return _playerService->IsMovingStick(); }

void PlayerHackingPresenter::Run(float seconds, Vector3 targetPosition, Own<IHackingHandler> handler) {
    if (IsRunning()) throw InvalidOperation("A hack is running already");
    _status = PlayerHackingStatus::Running;
    _handler = std::move(handler);
    _runRoutine = Services::Get<CoroutineHost>().StartRoutine(RunRoutine(seconds, targetPosition));
}

void PlayerHackingPresenter::Stop() {
    if (!IsRunning()) return;
    _runRoutine.Stop();
    _status = PlayerHackingStatus::Standby;
}

bool PlayerHackingPresenter::IsRunRelevant() const { return IsPlayerAble() && !_playerService->IsMovingStick(); }

bool PlayerHackingPresenter::IsPlayerAble() const {
    if (!_playerService->HasPlayer()) return false;
    const Player& player = _playerService->Player();
    return _playerService->IsOnFoot() && Services::Get<UnitService>().IsAlive(&player) && player.PhysicsBody();
}

void PlayerHackingPresenter::TurnPlayerTo(Vector3 targetPosition) {
    Object& player = _playerService->Player().GetObject();
    player.SetRotation(Slerp(player.Rotation(), LookRotation(Flat(targetPosition - player.Position())), 0.1f));
}

Routine PlayerHackingPresenter::RunRoutine(float seconds, Vector3 targetPosition) {
    constexpr float zoomPerSecond = 0.1f, pauseWithoutOverhead = 0.2f;
    Ref<Player> player = _playerService->Player();
    Ref<UIHackOverhead> overhead;
    if (_shouldShowOverhead) {
        auto& overheads = UISystem::Get<UIOverheadSystem>();
        overhead = overheads.Add<UIHackOverhead>(player->OverheadBubbleAnchor());
        overhead->SetProgress(0);
        overheads.Show(*overhead);
    }
    Undo restoreView([overhead] {
        if (overhead) UISystem::Get<UIOverheadSystem>().Remove(*overhead);
        Services::Get<CameraMover>().SetZoomProgress(1);
    });
    _handler->Start();
    Undo releasePlayer([player, handler = _handler.get()] {
        player->PhysicsBody()->SetVelocity({});
        player->Animator().SetRunValue(0, true);
        handler->Stop();
    });

    for (float progress = 0, zoom = 1; progress < 1; co_await NextFrame()) {
        if (_handler->IsFailed() || !IsPlayerAble()) {
            _status = PlayerHackingStatus::Failed;
            co_return;
        }
        TurnPlayerTo(targetPosition);
        zoom -= zoomPerSecond * Clock::Delta();
        Services::Get<CameraMover>().SetZoomProgress(zoom);
        progress = seconds > 0 ? std::min(progress + Clock::Delta() / seconds, 1.f) : 1;
        _handler->SetProgress(progress);
        if (overhead) overhead->SetProgress(progress);
    }
    releasePlayer.Now();
    if (overhead)
        co_await overhead->Unlock();
    else
        co_await Seconds(pauseWithoutOverhead);
    restoreView.Now();
    _handler->Complete();
    _status = PlayerHackingStatus::Completed;
}

} // namespace Vantor
