/*
 * Searches for resource nodes, swings the bat at them and deals the damage. SecondaryUpdate
 * refreshes the target lists, from which ShouldBeActive decides whether the bat is wanted, and
 * ActiveUpdate starts a routine for a good or a refused swing. The animation clip sets the pace:
 * its events set flags that the routines consume, and a strike runs a ConeSwing that calls
 * TryFarmDamage as the sweep passes the targets.
 */
#include "player/farming/PlayerFarmerTool.h"

#include "core/geometry/VectorExtensions.h"
#include "core/utility/StringConstants.h"
#include "hud/input/RawInput.h"
#include "platform/base/Text.h"
#include "player/farming/ConeSwing.h"
#include "player/progress/PlayerStatsService.h"
#include "units/character/CharacterAnimator.h"
#include "units/feedback/SimpleCharacterFlyingText.h"
#include "units/model/FarmUnitView.h"
#include "units/model/UnitService.h"

namespace Vantor {

PlayerFarmerTool::PlayerFarmerTool(
    const PlayerState& state, Character& player, const PlayerMeleeFarmerConfig& config, PlayerMeleeViewUpdater& visual)
    : _state(state), _player(player), _config(config), _visual(visual) {
    auto& events = *player.Get<CharacterAnimatorEvents>();
    events.BatEventStarted.Subscribe(*this, [this] { _strikeStarted = true; });
    events.BatEventEnded.Subscribe(*this, [this] { _batEnded = true; });
}

void PlayerFarmerTool::Disable() {
    _enabled = false;
    // Any value from Linger upwards will do; it keeps the bat from lingering after farming is
    // switched off.
    _afterHittingTimeElapsed = 100;
    ForgetTargets();
}

void PlayerFarmerTool::AddBonusDamage(ResourceType type, float damageCoefficient) {
    // The right side is evaluated before the new entry is made, so the first coefficient of a type
    // is compared with itself. After 1.5, a later 1.2 changes nothing.
    _bonusDamageByType[type] = std::max(damageCoefficient, _bonusDamageByType.ValueOr(type, damageCoefficient));
}

void PlayerFarmerTool::ShowNeededLevel(int level) const {
    SimpleCharacterFlyingText(FlyingType::Normal).ShowText(_player, Format(StringConstants::FailHitMessageFormat, level + 1));
}

// Looking for nodes

bool PlayerFarmerTool::IsSteering() const { return _rawInput->TouchingMovement(); }

FarmSearch PlayerFarmerTool::SearchWithin(float distance) const {
    constexpr float height = 0.3f; // m
    const Object& player = _player.GetObject();
    return {player.Position() + WorldUp * height, ToXZ(player.Forward()), distance, _config.HitAngleStart, _config.HitAngleEnd};
}

// The service leaves a list as it is while farming is off, so old targets are dropped here.
void PlayerFarmerTool::FindFarmTargets(float distance) {
    _hitTargetsFarm.clear();
    _farmService->FindTargets(_hitTargetsFarm, SearchWithin(distance));
}

void PlayerFarmerTool::ForgetTargets() {
    _hitTargetsFarm.clear();
    _hitTargetsFarmFast.clear();
}

void PlayerFarmerTool::SecondaryUpdate(float deltaTime) {
    if (!_enabled) return;
    if (IsSteering() && _animatorActive) RefreshAnimator(false);
    // Still looks at the targets of the previous update, so it has to come before ForgetTargets.
    _afterHittingTimeElapsed = HasTargets() ? 0 : _afterHittingTimeElapsed + deltaTime;
    if (!_hitting) _hitTimeElapsed -= deltaTime;

    ForgetTargets();
    // The fast list is enough to keep the bat out, but ActiveUpdate swings at the full list alone.
    if (_hitTimeElapsed > 0 || IsSteering())
        _farmService->FindTargetsFast(_hitTargetsFarmFast, SearchWithin(_config.HitFarmDistance));
    else
        FindFarmTargets(_config.HitFarmDistance);
}

// In hand

void PlayerFarmerTool::RefreshAnimator(bool active) {
    CharacterAnimator& animator = _player.Animator();
    active ? animator.SetAttackMode(WeaponAnimationType::OneHanded) : animator.DisableAttackMode();
    animator.SetBatIdle(active);
    _animatorActive = active;
}

void PlayerFarmerTool::Activate(IPlayerTool*) {
    _visual.Show();
    _afterHittingTimeElapsed = 0;
    RefreshAnimator(!IsSteering());
}

void PlayerFarmerTool::Deactivate(IPlayerTool*) {
    _visual.Hide();
    // A stopped routine does not reach its own EndHitting, so it is called here; otherwise
    // _hitting would stay true and block later swings.
    _routines.StopAll();
    EndHitting();
    RefreshAnimator(false);
}

void PlayerFarmerTool::ActiveUpdate(float) {
    if (!IsSteering() && !_animatorActive) RefreshAnimator(true);
    if (_hitting || _hitTargetsFarm.empty() || _hitTimeElapsed > 0) return;
    // The lowest level among the targets decides, so one node within the tool's level is enough to
    // swing. TryFarmDamage skips the harder ones.
    _routines.Start(IsToolEnough() ? HitRoutine() : FailedHitRoutine(_farmService->GetMinLevel(_hitTargetsFarm)));
}

// Swinging

Routine PlayerFarmerTool::HitRoutine() {
    _hitting = true;
    _player.Animator().StartMeleeHit(1, Services::Get<PlayerStatsService>().GetFactor(PlayerStatType::BatAttackSpeed));
    // Drops events left over from an earlier clip, which would otherwise strike at once.
    _strikeStarted = _batEnded = false;
    for (;; co_await NextFrame()) {
        // Comes before the steering check, so a strike that begins in the same frame as a movement
        // still counts.
        if (std::exchange(_strikeStarted, false)) Strike();
        if (IsSteering()) break;
        if (!std::exchange(_batEnded, false)) continue;
        // At the end of a clip the targets are looked up again, and the swinging goes on while one
        // of them can be farmed.
        FindFarmTargets(_config.HitFarmDistance);
        if (!IsToolEnough()) break; // also without targets
    }
    _hitTimeElapsed = 0;
    EndHitting();
}

// Lasts until the player moves, so that one node is not refused again and again.
Routine PlayerFarmerTool::FailedHitRoutine(int minLevel) {
    _hitting = true;
    _player.Animator().StartFailedMeleeHit();
    _strikeStarted = false;
    for (; !IsSteering(); co_await NextFrame()) {
        if (!std::exchange(_strikeStarted, false)) continue;
        _player.Animator().StopMeleeHit(); // the clip plays to its end and is not repeated
        ShowNeededLevel(minLevel);
        // Does not count down while _hitting is set, so SecondaryUpdate stays with the fast search
        // until the player moves. If Deactivate stops the routine first, the second runs off
        // afterwards.
        _hitTimeElapsed = FailHitCooldown;
        for (const Ref<FarmUnitView>& target : _hitTargetsFarm)
            if (target && !CanFarm(*target)) target->ApplyFail();
    }
    // Clears the cooldown, so the player can swing right after moving to another node.
    _hitTimeElapsed = -1;
    EndHitting();
}

void PlayerFarmerTool::EndHitting() {
    _hitting = false;
    _hitTargetsFarm.clear();
    _player.Animator().StopMeleeHit();
}

void PlayerFarmerTool::Strike() {
    _visual.ShowHitEffect();
    FindFarmTargets(_config.AoeFarmDistance);
    _routines.Start([this]() -> Routine {
        // Copied because SecondaryUpdate clears the member list while the sweep is still running.
        // Both vectors live in this routine, as ConeSwing keeps just a span of the objects.
        std::vector<Ref<FarmUnitView>> targets = _hitTargetsFarm;
        std::vector<Ref<Object>> objects;
        for (const Ref<FarmUnitView>& target : targets) objects.emplace_back(target->GetObject());
        auto hit = [&, damage = _config.GetLevelStats(_state.ToolLevel).HitDamage](int i) { TryFarmDamage(damage, targets[i].Get()); };
        // Moving off makes ConeSwing report the remaining targets at once, so a strike that has
        // begun is not lost.
        co_await ConeSwing::Strike(
            _player, {objects, _config.HitTime, _config.HitAngleStart, _config.HitAngleEnd, hit, [this] { return IsSteering(); }});
    });
}

void PlayerFarmerTool::TryFarmDamage(float damage, FarmUnitView* target) {
    // The target may have died or gone since the strike began.
    if (!_unitService->IsAlive(target) || !CanFarm(*target)) return;
    std::vector<ResourceType> bonusTypes;
    for (const auto& bonus : _bonusDamageByType) bonusTypes.push_back(bonus.Key);
    std::optional<ResourceType> type = _farmService->TryGetRewardResourceType(*target, bonusTypes);
    // Without a matching bonus the coefficient is 1. A bonus of 1.5, a multiplier of 2 and a
    // damage of 10 give 30.
    float coefficient = type ? _bonusDamageByType.Get(*type) : 1;
    _unitService->TakeDamage({_player, target, coefficient * _damageMultiplier * damage, DamageType::Farm, -WorldUp});
}

} // namespace Vantor
