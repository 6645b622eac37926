#include "player/farming/PlayerFarmerTool.h"

#include "construction/farming/FarmUnitView.h"
#include "core/geometry/VectorExtensions.h"
#include "core/utility/StringConstants.h"
#include "economy/talents/PlayerStatsService.h"
#include "platform/base/Text.h"
#include "platform/time/Clock.h"
#include "player/farming/ConeSwing.h"
#include "player/hub/PlayerService.h"
#include "player/input/RawInput.h"
#include "player/movement/PlayerMovementState.h"
#include "units/character/CharacterAnimator.h"
#include "units/feedback/SimpleCharacterFlyingText.h"
#include "units/model/UnitService.h"

#include <limits>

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
    _afterHittingTimeElapsed = 100;
    ForgetTargets();
}

void PlayerFarmerTool::AddBonusDamage(ResourceType type, float damageCoefficient) {
    _bonusDamageByType[type] = std::max(damageCoefficient, _bonusDamageByType.ValueOr(type, damageCoefficient));
}

void PlayerFarmerTool::ShowNeededLevel(int level) const {
    SimpleCharacterFlyingText(FlyingType::Normal).ShowText(_player, Format(StringConstants::FailHitMessageFormat, level + 1));
}

// Looking for nodes

bool PlayerFarmerTool::IsSteering() const {
    constexpr float walking = 1; // m/s
    const Body* body = _player.PhysicsBody();
    return _rawInput->TouchingMovement() && body && Flat(body->Velocity()).Length() > walking;
}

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

// Players seldom stop exactly before a node, so those beside and behind them count, too. What is too strong for the bat is refused only
// when the player faces it.
void PlayerFarmerTool::FindTargetsAround() {
    constexpr float quarter = 90; // degrees
    FarmSearch half = SearchWithin(_config.HitFarmDistance);
    half.AngleStart = -quarter;
    half.AngleEnd = quarter;
    for (Vector2 side : {half.Forward, -half.Forward}) {
        half.Forward = side;
        std::vector<Ref<FarmUnitView>> found;
        _farmService->FindTargets(found, half);
        for (const Ref<FarmUnitView>& node : found)
            if (CanFarm(*node)) _hitTargetsFarm.push_back(node);
    }
}

static Vector3 WayTo(const FarmUnitView& node, Vector3 from) { return Flat(node.Colliders().front()->ClosestPoint(from) - from); }

void PlayerFarmerTool::ChooseNode() {
    Vector3 here = _player.GetObject().Position();
    auto distance = [&](const Ref<FarmUnitView>& node) {
        return CanFarm(*node) ? WayTo(*node, here).Length() : std::numeric_limits<float>::max();
    };
    _node = *std::ranges::min_element(_hitTargetsFarm, {}, distance);
}

void PlayerFarmerTool::TurnToNode() const {
    constexpr float armsLength = 1, stepSpeed = 0.9f; // m, m/s
    if (!_node) return;
    Vector3 way = WayTo(*_node, _player.GetObject().Position());
    if (way != Vector3()) TurnPlayer(_player, way, Clock::Delta());
    if (way.Length() > armsLength) Services::Get<PlayerService>().SetAdditionalVelocity(Normalize(way) * stepSpeed);
}

void PlayerFarmerTool::ForgetTargets() {
    _hitTargetsFarm.clear();
    _hitTargetsFarmFast.clear();
}

void PlayerFarmerTool::SecondaryUpdate(float deltaTime) {
    if (!_enabled) return;
    if (IsSteering() && _animatorActive) RefreshAnimator(false);
    _afterHittingTimeElapsed = HasTargets() ? 0 : _afterHittingTimeElapsed + deltaTime;
    if (!_hitting) _hitTimeElapsed -= deltaTime;

    // The fast search sees only a node's center. A failed swing at the end of a long node would lose its target.
    ForgetTargets();
    if ((_hitTimeElapsed > 0 && !_hitting) || IsSteering())
        _farmService->FindTargetsFast(_hitTargetsFarmFast, SearchWithin(_config.HitFarmDistance));
    else
        FindFarmTargets(_config.HitFarmDistance);
    if (!_hitting && _hitTimeElapsed <= 0 && !IsSteering() && !IsToolEnough()) FindTargetsAround();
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
    _routines.StopAll();
    EndHitting();
    RefreshAnimator(false);
}

void PlayerFarmerTool::ActiveUpdate(float) {
    if (!IsSteering() && !_animatorActive) RefreshAnimator(true);
    if (_hitting || _hitTargetsFarm.empty() || _hitTimeElapsed > 0) return;
    if (!IsToolEnough()) {
        _routines.Start(FailedHitRoutine(_farmService->GetMinLevel(_hitTargetsFarm)));
        return;
    }
    ChooseNode();
    _routines.Start(HitRoutine());
}

// Swinging

Routine PlayerFarmerTool::HitRoutine() {
    _hitting = true;
    _player.Animator().StartMeleeHit(1, Services::Get<PlayerStatsService>().GetFactor(PlayerStatType::BatAttackSpeed));
    _strikeStarted = _batEnded = false;
    for (;; co_await NextFrame()) {
        if (std::exchange(_strikeStarted, false)) Strike();
        if (IsSteering()) break;
        TurnToNode();
        if (!std::exchange(_batEnded, false)) continue;
        FindFarmTargets(_config.HitFarmDistance);
        if (!IsToolEnough()) break; // also without targets
        ChooseNode();
    }
    _hitTimeElapsed = 0;
    EndHitting();
}

// Lasts until the player moves, has a better bat or the node is gone, so that one node is not refused again and again.
Routine PlayerFarmerTool::FailedHitRoutine(int minLevel) {
    _hitting = true;
    _player.Animator().StartFailedMeleeHit();
    _afterHittingTimeElapsed = 0;
    _strikeStarted = false;
    for (; !IsSteering() && _state.ToolLevel < minLevel && _afterHittingTimeElapsed < Linger; co_await NextFrame()) {
        if (!std::exchange(_strikeStarted, false)) continue;
        _player.Animator().StopMeleeHit(); // the clip plays to its end and is not repeated
        ShowNeededLevel(minLevel);
        _hitTimeElapsed = FailHitCooldown;
        for (const Ref<FarmUnitView>& target : _hitTargetsFarm)
            if (target && !CanFarm(*target)) target->ApplyFail();
    }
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
        std::vector<Ref<FarmUnitView>> targets = _hitTargetsFarm;
        std::vector<Ref<Object>> objects;
        for (const Ref<FarmUnitView>& target : targets) objects.emplace_back(target->GetObject());
        auto hit = [&, damage = _config.GetLevelStats(_state.ToolLevel).HitDamage](int i) { TryFarmDamage(damage, targets[i].Get()); };
        co_await ConeSwing::Strike(
            _player, {objects, _config.HitTime, _config.HitAngleStart, _config.HitAngleEnd, hit, [this] { return IsSteering(); }});
    });
}

void PlayerFarmerTool::TryFarmDamage(float damage, FarmUnitView* target) {
    if (!_unitService->IsAlive(target) || !CanFarm(*target)) return;
    std::vector<ResourceType> bonusTypes;
    for (const auto& bonus : _bonusDamageByType) bonusTypes.push_back(bonus.Key);
    std::optional<ResourceType> type = _farmService->TryGetRewardResourceType(*target, bonusTypes);
    float coefficient = type ? _bonusDamageByType.Get(*type) : 1;
    _unitService->TakeDamage({_player, target, coefficient * _damageMultiplier * damage, DamageType::Farm, -WorldUp});
}

} // namespace Vantor
