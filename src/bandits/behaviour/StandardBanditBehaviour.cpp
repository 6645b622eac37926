/*
 * Runs one bandit as a state machine that a routine polls each frame. Patrol gives way to the
 * chase, the chase hands over to the current attack move when it is ready and near, and the chase
 * resumes once that move is finished. The tick only asks the group service to begin or end a
 * fight; EnableAggressiveState and DisableAggressiveState carry out the switch for this bandit.
 * _aggroed is kept apart from the states, so it decides what to resume after a car ride or a
 * knockback.
 */
#include "bandits/behaviour/StandardBanditBehaviour.h"

#include "bandits/behaviour/KnockbackState.h"
#include "bandits/behaviour/MovementState.h"
#include "bandits/behaviour/PointsWalkNpcState.h"
#include "bandits/behaviour/ReturnToPositionState.h"
#include "bandits/behaviour/guns/ShootNpcAttackState.h"
#include "bandits/spawning/BanditConfig.h"
#include "bandits/spawning/BanditSpawnPoint.h"
#include "bandits/spawning/BanditUtility.h"
#include "bandits/spawning/BanditsGroupService.h"
#include "cameras/rig/CameraMover.h"
#include "platform/time/Clock.h"
#include "transport/seats/CharacterTransportService.h"
#include "units/character/Player.h"
#include "world/sound/HapticManager.h"
#include "world/sound/SoundService.h"

namespace Vantor {

StandardBanditBehaviour::StandardBanditBehaviour(Vantor::Character& character, const PointsWalkConfig& pointsWalkConfig,
    const ReturnToPositionConfig& returnToPositionConfig, const MeleeFollowConfig& followConfig, bool hasKnockbackState,
    std::vector<Own<INpcAttackState>> attackStates)
    : _character(character),
      _pointsWalkConfig(pointsWalkConfig),
      _followConfig(followConfig),
      _attackStates(std::move(attackStates)),
      _movementState(Make<MovementState>(character, followConfig)),
      _returnToPositionState(Make<ReturnToPositionState>(character, returnToPositionConfig)),
      _knockbackState(hasKnockbackState ? Make<KnockbackState>(character) : nullptr) {}

// Defaulted here, where the state types are complete; the header only forward-declares them.
StandardBanditBehaviour::~StandardBanditBehaviour() = default;

Character& StandardBanditBehaviour::Character() const { return *_character; }

// Looked up at each use: bandits may be spawned before the player is.
static Character& BanditsTarget() { return Services::Get<Player>(); }

void StandardBanditBehaviour::Init() {
    for (const auto& move : _attackStates) move->Init();
    _movementState->Init();
    _returnToPositionState->Init();
}

void StandardBanditBehaviour::Run() {
    _home = _character->GetObject().GetPose();
    _returnToPositionState->SetTargetTransform(_home);
    BanditSpawnPoint* spawnPoint = _banditsGroupService->FindSpawnPoint(*this);
    // It also has to come before the next line: on a second Run the machine may still be in the
    // old patrol state, which is replaced there.
    Stop(); // a bandit that was held back may already chase for its group
    _pointsWalkState = Make<PointsWalkNpcState>(*_character, _pointsWalkConfig, spawnPoint ? &spawnPoint->GetObject() : nullptr);
    _pointsWalkState->Init();
    _stateMachine.SetState(_pointsWalkState.get());
    _stateChangeRoutine = _character->StartRoutine(StateChangeRoutine());
}

void StandardBanditBehaviour::Stop() {
    _stateChangeRoutine.Stop();
    _stateMachine.Stop();
}

void StandardBanditBehaviour::Destroy() {
    for (const auto& move : _attackStates) move->Destroy();
}

// The tick

Routine StandardBanditBehaviour::StateChangeRoutine() {
    for (bool wasInCar = false;;) {
        co_await NextFrame();
        // While the bandit rides, the check repeats only every half second, and neither healing
        // nor state changes happen.
        if (!IsOnFoot()) {
            wasInCar = true;
            _stateMachine.Stop();
            co_await Seconds(0.5f);
            continue;
        }
        // The exchange clears the flag, so the state is restored just once after a ride. A fight
        // that began or ended in the car has only changed _aggroed, and it takes effect here.
        if (std::exchange(wasInCar, false))
            _stateMachine.SetState(_aggroed ? static_cast<INpcState*>(_movementState.get()) : _pointsWalkState.get());
        HealWhileCalm();
        // Healing works without a player, but the transitions do not: the chase fetches the player
        // as its target.
        if (Services::TryGet<Player>()) ChangeState();
    }
}

// A bandit in a car has no state: every state would move the body out of its seat.
bool StandardBanditBehaviour::IsOnFoot() const { return Services::Get<CharacterTransportService>().IsOnFoot(*_character); }

void StandardBanditBehaviour::HealWhileCalm() {
    constexpr float healthy = 0.98f;
    if (_aggroed || _unitService->GetHealthPercentage(*_character) >= healthy) return;
    // With a maximum of 200 this gives 10 health a second, until 98% (196) is reached. The bandit
    // is its own source, so OnHealthChanged would not take a heal for a hit by the player.
    _unitService->Heal({_character, _character, Clock::Delta() * HealPowerPercentage * _unitService->GetHealthMax(*_character)});
}

// A running move is recognised by comparing the machine's state with CurrentMove(). The index may
// therefore change only when that move is left too, or no branch would match and the bandit would
// stay in it.
void StandardBanditBehaviour::ChangeState() {
    INpcAttackState* move = CurrentMove();
    if (_stateMachine.IsInState(_pointsWalkState.get())) {
        if (BanditUtility::ShouldAggro(_character->Position(), _followConfig.AggroRange)) _banditsGroupService->OnAggro(*this);
    } else if (_stateMachine.IsInState(move)) {
        // Losing the target is checked before finishing, so a move that is both ends the fight
        // instead of resuming the chase.
        if (move->HasNoTarget()) {
            _banditsGroupService->DeAggro(*this);
        } else if (move->IsFinished()) {
            _stateMachine.SetState(_movementState.get());
            AdvanceMove();
        }
    } else if (_stateMachine.IsInState(_movementState.get())) {
        UpdateChase();
    } else if (_stateMachine.IsInState(_returnToPositionState.get()) && _returnToPositionState->IsFinished()) {
        ReleaseBody();
        _stateMachine.SetState(_pointsWalkState.get());
    } else if (_stateMachine.IsInState(_knockbackState.get()) && _knockbackState->IsFinished()) {
        ReleaseBody();
        // The move that a knockback cut off was not advanced past, so an aggroed bandit tries the
        // same one again.
        _stateMachine.SetState(_aggroed ? static_cast<INpcState*>(_movementState.get()) : _returnToPositionState.get());
    }
}

void StandardBanditBehaviour::UpdateChase() {
    ReleaseBody();
    if (INpcAttackState* move = CurrentMove()) {
        move->SetTarget(BanditsTarget());
        if (move->CanAttack() && _movementState->IsNear()) {
            // The combat pose has to be on before the move is entered, because the move starts its
            // animations right away.
            move->EnableCombatAnimationLayer();
            _stateMachine.SetState(move);
        }
    }
    if (BanditUtility::ShouldDeAggro()) _banditsGroupService->DeAggroAll();
}

INpcAttackState* StandardBanditBehaviour::CurrentMove() const {
    return _attackStates.empty() ? nullptr : _attackStates[_currentAttackStateIndex].get();
}

void StandardBanditBehaviour::AdvanceMove() {
    // With three moves the index runs 0, 1, 2, 0. The check also keeps the remainder from dividing
    // by zero.
    if (!_attackStates.empty()) _currentAttackStateIndex = (_currentAttackStateIndex + 1) % _attackStates.size();
}

// A knockback or a lunge that was cut off leaves the body kinematic.
void StandardBanditBehaviour::ReleaseBody() { _character->PhysicsBody()->SetKinematic(false); }

// Commands and queries

void StandardBanditBehaviour::EnableAggressiveState() {
    // Only the first call of a fight records the pose. A repeated one would otherwise make some
    // spot along the chase the new home.
    if (!_aggroed) _home = _character->GetObject().GetPose();
    _aggroed = true;
    if (INpcAttackState* move = CurrentMove()) {
        move->EnableCombatAnimationLayer();
        move->SetTarget(BanditsTarget());
    }
    _movementState->SetTarget(BanditsTarget());
    // In a car only the flag and the targets are set; StateChangeRoutine starts the chase once the
    // bandit is on foot.
    if (IsOnFoot()) _stateMachine.SetState(_movementState.get());
}

void StandardBanditBehaviour::DisableAggressiveState() {
    _aggroed = false;
    ReleaseBody();
    // The fight may end in the middle of a move, so the next fight opens with the following one.
    AdvanceMove();
    _returnToPositionState->SetTargetTransform(_home);
    if (IsOnFoot()) _stateMachine.SetState(_returnToPositionState.get());
}

void StandardBanditBehaviour::TryKockout(const KnockbackStateContext& ctx) {
    if (!_knockbackState || _stateMachine.IsInState(_knockbackState.get())) return;
    // The values go in before the state is entered, so that it starts with this hit and not with
    // an earlier one.
    _knockbackState->SetKnockbackValues(ctx);
    _stateMachine.SetState(_knockbackState.get());
}

bool StandardBanditBehaviour::IsInKnockout() const {
    return _stateMachine.IsInState(_knockbackState.get()) && _knockbackState->IsInKnockout();
}

bool StandardBanditBehaviour::HasAimLine() const {
    return std::ranges::any_of(_attackStates, [](const Own<INpcAttackState>& move) {
        const auto* gun = dynamic_cast<const ShootNpcAttackState*>(move.get());
        return gun && gun->HasAimLine();
    });
}

void StandardBanditBehaviour::OnHealthChanged(const HealthChangedContext& ctx) {
    if (!dynamic_cast<const Player*>(ctx.Source.Get())) return;
    _soundService->PlayEnemyHit(_character->Position());
    // Hits on the walk home do not start a new fight; the bandit first has to get back to its
    // patrol.
    if (!_aggroed && !_stateMachine.IsInState(_returnToPositionState.get())) _banditsGroupService->OnAggro(*this);
}

void StandardBanditBehaviour::OnDeath(const DeathContext& ctx) {
    _banditsGroupService->OnDeath(*this);
    // Every move is told, not just the current one, since a move may still have work pending, such
    // as the delayed shot of the acid move.
    for (const auto& move : _attackStates) move->OnDeath(ctx);
    _soundService->PlayEnemyDeath(_character->Position());
    Services::Get<CameraMover>().ShakeCamera(CameraShakeParameters::Type::BanditDeath);
    HapticManager::ForceHaptic(Haptic::MediumImpact);
}

} // namespace Vantor
