/*
 * Marks the gun's probable target with one of two circles. The presenter hears of each change,
 * turns both circles off and hands the new target to the fitting one. That circle then follows the
 * target by itself every frame, until it is turned off or the unit no longer exists.
 */
#include "player/attacker/TargetSelectionRing.h"

#include "platform/tweens/Tween.h"
#include "player/tools/PlayerRangedAttackerTool.h"
#include "units/character/Humanoids.h"
#include "units/model/UnitService.h"

namespace Vantor {

void TargetAnimation::SetTarget(Character& target, bool active) {
    _target = target;
    _timer = 0;
    _ring->SetMaterial(active ? _activeMaterial : _inactiveMaterial);
    GetObject().SetPosition(target.GetObject().Position());
    SetActive(true);

    Object& ring = _ring->GetObject();
    // The pulse below loops without end, so an earlier one must go before the ring closes in again
    // from 3.5 to 1.
    KillTweens(ring);
    ring.SetLocalScale(Vector3(3.5f));
    ScaleTo(ring, 1, AppearTime).With(Ease::OutCirc).OnComplete(*this, [this] {
        ScaleTo(*_ring, _scaleSize, _scaleTime).With(Ease::InOutSine).Looped(-1, Loop::BackAndForth);
    });
}

// The ring starts spinning at three times its final speed.
void TargetAnimation::OnFrame() {
    if (!Services::Get<UnitService>().IsExist(_target.Get())) {
        _target = nullptr;
        SetActive(false);
        return;
    }
    _timer += Clock::Delta();
    // With a turn time of 1 s the speed falls from 1080 to 360 degrees per second within 0.7 s.
    float speed = 360 / _turnTime * Lerp(3, 1, Clamp01(_timer / AppearTime));
    GetObject().SetPose({_target->GetObject().Position(), AngleAxis(Yaw(GetObject().Forward()) + speed * Clock::Delta(), WorldUp)});
}

void TargetSelectionRing::DisableCircles() {
    _bigCircle->SetActive(false);
    _smallCircle->SetActive(false);
}

void TargetSelectionRingPresenter::Run() {
    _ring->DisableCircles();
    _attacker.ProbableTargetChanged.Subscribe(*this, &TargetSelectionRingPresenter::OnProbableTargetChanged);
}

void TargetSelectionRingPresenter::OnProbableTargetChanged(const PlayerTargetChangedEventArgs& args) {
    // EnableCircle turns on just one circle, so the other could stay on the old target without
    // this.
    _ring->DisableCircles();
    auto* character = dynamic_cast<Character*>(args.Target);
    if (!character) return;
    const auto* bandit = dynamic_cast<const Bandit*>(character);
    _ring->EnableCircle(bandit && bandit->IsBig(), args.Priority, *character);
}

} // namespace Vantor
