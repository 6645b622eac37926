/*
 * Animates a scaffold that rises piece by piece, settles, and collapses to reveal the workbench.
 * PlayForward comes first, because it records the workbench scale that the collapse restores and
 * the routine that the settling waits for. PlayComplete may cut in at any stage and cancels
 * whatever still runs.
 */
#include "construction/constructs/WorkbenchConstructAnimation.h"

#include "platform/tweens/Tween.h"

namespace Vantor {

void WorkbenchConstructAnimation::OnCreated() {
    for (Object* item : _rootBuildingAnimation->Children()) item->SetActive(false);
}

void WorkbenchConstructAnimation::PlayForward() {
    // Taken before the squash and the bounce change the scale; reading it later could catch a
    // value in mid-tween.
    _workbenchInitialScale = _workbench->LocalScale();
    _playRoutine = StartRoutine(PopInRoutine());
}

Routine WorkbenchConstructAnimation::PopInRoutine() {
    for (size_t i = 0; i < _rootBuildingAnimation->Children().size(); ++i) {
        Object& item = *_rootBuildingAnimation->Children()[i];
        item.SetActive(true);
        if (auto* effect = item.Find<ParticleEffect>()) {
            effect->Play();
        } else {
            Vector3 scale = item.LocalScale();
            // A piece of height 2 starts at 0.02 and grows to 2, overshooting slightly through
            // OutBack. Its width and depth stay as they are.
            item.SetLocalScale({scale.x, scale.y * 0.01f, scale.z});
            ScaleTo(item, scale, 0.35f).With(Ease::OutBack);
        }
        co_await Seconds(_activateDelay);
    }
}

void WorkbenchConstructAnimation::StopBuilding() { StartRoutine(SettleRoutine()); }

Routine WorkbenchConstructAnimation::SettleRoutine() {
    // Stopping effects earlier would let the pop-in start later ones afterwards.
    co_await _playRoutine;
    for (size_t i = 0; i < _rootBuildingAnimation->Children().size(); ++i) {
        auto* effect = _rootBuildingAnimation->Children()[i]->Find<ParticleEffect>();
        if (!effect) continue;
        effect->Stop();
        effect->SetActive(false);
        co_await NextFrame();
    }
    for (Object* part : {_workbench.Get(), _rootBuildingAnimation.Get()}) {
        // The height stands for all three axes, so the parts are expected to be scaled uniformly.
        // At 2 the squash is (2.1, 1.9, 2.1), and the delayed tween returns to 2 just as the first
        // one ends.
        float scale = part->LocalScale().y;
        ScaleTo(*part, Vector3(1.05f, 0.95f, 1.05f) * scale, 0.2f).With(Ease::InOutSine);
        ScaleTo(*part, scale, 0.2f).With(Ease::OutBack).Delayed(0.2f);
    }
}

// After a restart the player may tap while the scaffold still goes up.
void WorkbenchConstructAnimation::PlayComplete(Function<void()> onComplete) {
    StopRoutines();
    StartRoutine(CollapseRoutine(std::move(onComplete)));
}

Routine WorkbenchConstructAnimation::CollapseRoutine(Function<void()> onComplete) {
    // A settling squash may still run on the root and would fight the collapse.
    KillTweens(*_rootBuildingAnimation);
    co_await ScaleTo(*_rootBuildingAnimation, Vector3(0), _deactivateDuration, AxisY).With(Ease::InBack);
    _rootBuildingAnimation->SetActive(false);
    onComplete();
    _completeFx->Play();
    KillTweens(*_workbench);
    // The squash may have been cut off halfway, so the bounce starts from the recorded scale. Half
    // of its duration goes up to 1.2 times the height and half comes back.
    _workbench->SetLocalScale(_workbenchInitialScale);
    co_await ScaleTo(*_workbench, _workbenchInitialScale * 1.2f, _bounceDuration / 2, AxisY).With(Ease::InSine);
    ScaleTo(*_workbench, _workbenchInitialScale, _bounceDuration / 2, AxisY).With(Ease::OutBack);
}

} // namespace Vantor
