/*
 * Charges along a growing floor arrow, then slides the body forward by a tween and tests for a hit
 * on the way. The turn and the lunge are tweens kept in fields, because they run outside the
 * attack routine and Destroy has to be able to end them. The body is kinematic during the slide,
 * so that physics does not work against the tween. The arrow is a child of the bandit while
 * charging and stands free in the world during the lunge.
 */
#include "bandits/behaviour/moves/DashMoveNpcAttackState.h"

#include "core/geometry/DDraw.h"
#include "core/utility/LayerMasks.h"
#include "units/widgets/WidgetAssets.h"

namespace Vantor {

void DashMoveNpcAttackState::Init() {
    NpcAttackState::Init();
    const auto& widgets = Content::Only<WidgetAssets>();
    _arrowWidget = Clone(*widgets.ArrowFloorWidgetPrefab, &_character->GetObject());
    _arrowWidget->Reset();
    _trailWidget = Clone(*widgets.TrailWidget, &_character->GetObject()).GetObject();
    _trailWidget->SetActive(false);
}

void DashMoveNpcAttackState::Enter() {
    BeginSpecialMovement(SpecialMovementType::Dash);
    NpcAttackState::Enter();
    _trailWidget->SetActive(true);
}

// A lunge that is under way runs on to its end.
void DashMoveNpcAttackState::Exit() {
    EndSpecialMovement();
    NpcAttackState::Exit();
    // One test serves both widgets, as Init creates and Destroy removes them together.
    if (!_arrowWidget) return;
    // The move may be cut off while the arrow stands free, so it is brought back and straightened
    // for the next use.
    _arrowWidget->GetObject().SetParent(&_character->GetObject(), Keep::Local);
    _arrowWidget->GetObject().SetLocalRotation({});
    _arrowWidget->Reset();
    _trailWidget->SetActive(false);
}

void DashMoveNpcAttackState::Destroy() {
    // Asked before the kill, after which the lunge would no longer count as active.
    if (_lunge.IsActive()) _character->PhysicsBody()->SetKinematic(false);
    _turn.Kill(); // neither may move a corpse, or the next bandit made of this character
    _lunge.Kill();
    if (_arrowWidget) _arrowWidget->GetObject().Destroy();
    if (_trailWidget) _trailWidget->Destroy();
}

Routine DashMoveNpcAttackState::AttackRoutine() {
    constexpr float turnTime = 1; // s
    float reach = GetAttackRangeOnField();
    _arrowWidget->Appear();
    // The arrow is full before the lunge begins: a charge of 1.5 s with a delay of 0.3 s leaves
    // 1.2 s to grow.
    _arrowWidget->Grow(reach, Hastened(_config.ChargeTime - _config.PreAttackDelay));
    // Turns to where the target is now; later steps of the target are not followed.
    _turn = TurnTo(*_character, LookRotation(Flat(ToTarget())), Hastened(turnTime));
    Animator().SetSpecialMovementPrepare(true);
    co_await Seconds(Hastened(_config.ChargeTime));

    // Detached so that it stays on the floor and does not slide along with the body.
    _arrowWidget->GetObject().SetParent(nullptr, Keep::World);
    _arrowWidget->Disappear();
    _character->PhysicsBody()->SetKinematic(true);
    Animator().SpecialMovementAttack();
    co_await NextFrame();

    Animator().SetSpecialMovementPrepare(false);
    // The smaller value also keeps the lunge within the arrow: with 6 shown and 8 free now, it
    // goes 6.
    co_await MoveAndAttack(std::min(reach, GetAttackRangeOnField())); // the turn may have brought a wall into the way
    _character->PhysicsBody()->SetKinematic(false);
    _arrowWidget->GetObject().SetParent(&_character->GetObject(), Keep::World);
    co_await Seconds(Hastened(_config.CooldownTime));
    _isFinished = true;
}

Tween DashMoveNpcAttackState::MoveAndAttack(float attackRange) {
    Object& body = _character->GetObject();
    _isTargetHit = false;
    _lunge = MoveTo(body, body.Position() + body.Forward() * attackRange, Hastened(_config.DashMoveDuration));
    // Once the flag is set, TryHit is no longer called, so one lunge hurts at most once.
    return _lunge.OnUpdate(*this, [this] { _isTargetHit = _isTargetHit || TryHit(); });
}

bool DashMoveNpcAttackState::TryHit() {
    Vector3 way = ToTarget();
    if (way.Length() > _config.DamageRadius) return false;
    Hurt(_config.Damage, DamageType::Melee, Normalize(way) * _config.DeadImpulse);
    PlayNpcAttackSound(_character->Position(), WeaponSound::Fists);
    return true;
}

float DashMoveNpcAttackState::GetAttackRangeOnField() const {
    constexpr float radius = 0.4f;
    // A sphere and not a ray, so a gap narrower than 0.8 stops the lunge too.
    auto wall =
        DDraw::SphereCast(_character->Position(), radius, _character->GetObject().Forward(), _config.AttackRange, LayerMasks::Walls);
    return wall ? wall->Distance : _config.AttackRange;
}

} // namespace Vantor
