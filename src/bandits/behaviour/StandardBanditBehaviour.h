#pragma once

#include "bandits/behaviour/IBanditNpcBehaviour.h"
#include "bandits/behaviour/MovementConfigs.h"
#include "bandits/behaviour/moves/INpcAttackState.h"
#include "core/services/Services.h"
#include "platform/math/Math.h"

#include <vector>

namespace Vantor {

class BanditsGroupService;
class KnockbackState;
class MovementState;
struct PointsWalkConfig;
class PointsWalkNpcState;
class ReturnToPositionState;
class SoundService;
class UnitService;

// Drives one bandit: patrol, chase, the attack moves in turn, knockback and the walk home. The configs must outlive it.
class StandardBanditBehaviour final : public IBanditNpcBehaviour {
public:
    StandardBanditBehaviour(Vantor::Character& character, const PointsWalkConfig& pointsWalkConfig,
        const ReturnToPositionConfig& returnToPositionConfig, const MeleeFollowConfig& followConfig, bool hasKnockbackState,
        std::vector<Own<INpcAttackState>> attackStates);
    ~StandardBanditBehaviour() override;

    void Init() override; // after the perks are attached: the states read their multipliers here
    void Run() override;
    void Stop() override;
    void Destroy() override;

    Vantor::Character& Character() const override;

    bool IsAggroed() const override { return _aggroed; }

    void EnableAggressiveState() override;
    void DisableAggressiveState() override;
    void TryKockout(const KnockbackStateContext& ctx) override;
    bool IsInKnockout() const override;
    bool HasAimLine() const override;
    void OnHealthChanged(const HealthChangedContext& ctx) override;
    void OnDeath(const DeathContext& ctx) override;

private:
    static constexpr float HealPowerPercentage = 0.05f; // of the maximum health, each second while calm

    Routine StateChangeRoutine();
    bool IsOnFoot() const;
    void HealWhileCalm();
    void ChangeState();
    void UpdateChase();
    INpcAttackState* CurrentMove() const;
    void AdvanceMove();
    void ReleaseBody();

    Uses<BanditsGroupService> _banditsGroupService;
    Uses<SoundService> _soundService;
    Uses<UnitService> _unitService;
    Ref<Vantor::Character> _character;
    const PointsWalkConfig& _pointsWalkConfig;
    const MeleeFollowConfig& _followConfig;

    std::vector<Own<INpcAttackState>> _attackStates;
    Own<MovementState> _movementState;
    Own<ReturnToPositionState> _returnToPositionState;
    Own<KnockbackState> _knockbackState; // only for kinds that can be knocked back
    Own<PointsWalkNpcState> _pointsWalkState; // made by Run

    NpcStateMachine _stateMachine;
    RoutineHandle _stateChangeRoutine;
    Pose _home; // where the bandit stood when the fight began
    size_t _currentAttackStateIndex = 0;
    bool _aggroed = false;
};

} // namespace Vantor
