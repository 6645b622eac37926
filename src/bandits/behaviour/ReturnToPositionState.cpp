/*
 * Brings a bandit home in two stages: the navigation agent covers the distance, then two short
 * tweens settle the body into the exact pose. Enter starts the routine that does both, and its end
 * raises the flag that the owner polls. Exit stops everything and clears the flag, so the state
 * can be entered again.
 */
#include "bandits/behaviour/ReturnToPositionState.h"

#include "bandits/behaviour/perks/NpcModifiersService.h"
#include "platform/navigation/NavAgent.h"
#include "platform/navigation/Navigation.h"
#include "units/character/CharacterAnimator.h"

namespace Vantor {

void ReturnToPositionState::Init() { _moveSpeedMultiplier = Services::Get<NpcModifiersService>().GetWalkSpeedMultiplier(*_character); }

void ReturnToPositionState::Enter() {
    if (_runRoutine.IsRunning()) throw InvalidOperation("The bandit is already walking home");
    _runRoutine = _character->StartRoutine(WalkHomeRoutine());
}

void ReturnToPositionState::Exit() {
    _character->Animator().SetRunValue(0, false);
    // The tweens run apart from the routine, so stopping it alone would leave them moving the body
    // under the next state.
    _runRoutine.Stop();
    _move.Kill();
    _turn.Kill();
    _isFinished = false;
}

Routine ReturnToPositionState::WalkHomeRoutine() {
    constexpr float settling = 0.2f; // s
    constexpr float offMesh = 4; // m: a home beside the walkable ground would never be reached, so the walk ends next to it
    Vector3 goal = Navigation::Nearest(_home.Position, offMesh).value_or(_home.Position);
    _character->Animator().SetRunValue(1, false);
    NavAgent* agent = _character->Agent();
    agent->SetEnabled(true);
    agent->Stopped = false;
    agent->Speed = _moveSpeedMultiplier * _config.Speed;
    agent->SetDestination(goal);
    while (Distance(_character->GetObject().Position(), goal) > _config.FinishDistanceThreshold) co_await NextFrame();

    // The agent goes off first so that it does not pull against the tweens. They aim at the real
    // home, not at goal, and so also cover a last stretch off the walkable ground.
    _character->Agent()->SetEnabled(false);
    _move = MoveTo(*_character, _home.Position, settling);
    _turn = TurnTo(*_character, _home.Rotation, settling).With(Ease::OutCirc);
    co_await _turn;
    _isFinished = true;
}

} // namespace Vantor
