#pragma once

#include "construction/farming/FarmService.h"
#include "core/persistence/GameState.h"
#include "core/services/CoroutineHost.h"
#include "player/farming/PlayerMeleeFarmerConfig.h"
#include "player/farming/PlayerMeleeView.h"
#include "player/tools/PlayerTool.h"
#include "units/character/Character.h"

#include <vector>

namespace Vantor {

class RawInput;
class UnitService;

// The bat. It comes out when a resource node lies before the player, and swings at it for as long as the stick is left alone.
class PlayerFarmerTool final : public IPlayerTool {
public:
    PlayerFarmerTool(const PlayerState& state, Character& player, const PlayerMeleeFarmerConfig& config, PlayerMeleeViewUpdater& visual);

    bool HasTargets() const { return !_hitTargetsFarm.empty() || !_hitTargetsFarmFast.empty(); }

    bool ShouldBeActive() const override { return _hitting || HasTargets() || _afterHittingTimeElapsed < Linger; }

    void SecondaryUpdate(float deltaTime) override;
    void Activate(IPlayerTool* previousTool) override;
    void Deactivate(IPlayerTool* nextTool) override;
    void ActiveUpdate(float deltaTime) override;

    void Enable() { _enabled = true; }

    void Disable();

    bool IsHitting() const { return _hitting; }

    bool CanFarm(const FarmUnitView& target) const { return _state.ToolLevel >= _farmService->GetLevel(target); }

    void ShowNeededLevel(int level) const; // above the player; the level counts from 0
    void AddBonusDamage(ResourceType type, float damageCoefficient); // the largest one of a type counts

    void ActivateMultiplier(float multiplier) { _damageMultiplier = multiplier; }

    void DeactivateMultiplier() { _damageMultiplier = 1; }

private:
    static constexpr float Linger = 0.5f; // seconds that the bat stays out after the last target
    static constexpr float FailHitCooldown = 1; // seconds

    bool IsToolEnough() const { return _state.ToolLevel >= _farmService->GetMinLevel(_hitTargetsFarm); }

    bool IsSteering() const; // the stick is touched
    FarmSearch SearchWithin(float distance) const;
    void FindFarmTargets(float distance);
    void ForgetTargets();
    void RefreshAnimator(bool active);
    Routine HitRoutine();
    Routine FailedHitRoutine(int minLevel);
    void EndHitting();
    void Strike();
    void TryFarmDamage(float damage, FarmUnitView* target);

    const PlayerState& _state;
    Character& _player;
    const PlayerMeleeFarmerConfig& _config;
    PlayerMeleeViewUpdater& _visual;
    Uses<RawInput> _rawInput;
    Uses<FarmService> _farmService;
    Uses<UnitService> _unitService;
    CoroutineStorage _routines{Services::Get<CoroutineHost>()};

    std::vector<Ref<FarmUnitView>> _hitTargetsFarm; // found while standing
    std::vector<Ref<Object>> _hitTargetsFarmFast; // found while moving or recharging
    OrderedMap<ResourceType, float> _bonusDamageByType;
    float _damageMultiplier = 1;
    float _hitTimeElapsed = 0; // seconds of recharge left
    float _afterHittingTimeElapsed = 999; // seconds since a target was seen
    bool _enabled = false, _hitting = false, _animatorActive = false;
    bool _strikeStarted = false, _batEnded = false; // set by the clip's events
};

} // namespace Vantor
