/*
 * Shows a construction site growing: parts fly in along pivots, the whole site shakes, its
 * renderers flash, and at the end it scales to its final size. InitAllItems first sets the poses
 * that match the saved counts, without animation; ApplyNextAnimation then plays the step for one
 * delivery, chosen by resource type and zero-based arrival index. The public methods start tweens
 * and routines and return at once, so the caller has to pace them with its own waits.
 */
#include "construction/constructs/HaulingConstructionView.h"

#include "construction/constructs/ConstructBehaviour.h"
#include "world/rendering/ShaderProperties.h"
#include "world/sound/SoundService.h"

namespace Vantor {

void FlashRenderers(Component& owner, const std::vector<Ref<MeshRenderer>>& renderers) {
    constexpr std::string_view name = "Flash";
    auto show = [&renderers](float strength) {
        for (const Ref<MeshRenderer>& renderer : renderers)
            renderer->Overrides().Set(ShaderProperties::AddColorId, Color{strength, strength, strength, 1});
    };
    // Ends a flash that is still running, so that two tweens don't write the same colour. The two
    // loops go from 0 to 0.8 and back, which leaves no added colour behind.
    KillTweens(owner, name);
    To<float>(owner, [] { return 0.f; }, show, 0.8f, 0.15f).Looped(2, Loop::BackAndForth).Named(name);
}

// One part

void HaulingViewAnimationElement::SetDelivered(bool isDelivered) {
    for (const Ref<Object>& object : _sceneObjectsToEnable) object->SetActive(isDelivered);
    for (const Ref<Object>& object : _sceneObjectsToDisable) object->SetActive(!isDelivered);
    // Items that are not delivered keep their pose; FlyRoutine puts them on the initial pivot when
    // they arrive.
    if (!isDelivered) return;
    for (const AnimationTargets& targets : _objectPack) targets.FlyingItem->SetPose(targets.EndPivot->GetPose());
}

void HaulingViewAnimationElement::FlyIn() {
    auto switchInTurn = [this](const std::vector<Ref<Object>>& objects, bool isActive) {
        // The callback holds its own reference to the object, because it runs after this loop has
        // ended. With a delay of 0.1 s, the third object switches after 0.2 s.
        for (size_t i = 0; i < objects.size(); ++i)
            After(*this, i * _microDelayBetweenObjects, [object = objects[i], isActive] { object->SetActive(isActive); });
    };
    switchInTurn(_sceneObjectsToEnable, true);
    switchInTurn(_sceneObjectsToDisable, false);
    for (size_t i = 0; i < _objectPack.size(); ++i)
        StartRoutine(FlyRoutine(_objectPack[i], i * _microDelayBetweenObjects, i + 1 == _objectPack.size()));
}

Routine HaulingViewAnimationElement::FlyRoutine(AnimationTargets targets, float delay, bool isLast) {
    // Without a middle pivot the full turn is used even if _bigRotation is off.
    Turn turn = _bigRotation || !targets.MiddlePivot ? Turn::Full : Turn::Shortest;
    // Moving and scaling are only started here; the returned turn is what the routine awaits. All
    // three get the same duration, so waiting for the turn covers the others.
    auto flyTo = [&](const Object& pivot, float seconds, Ease ease) {
        MoveLocalTo(*targets.FlyingItem, pivot.LocalPosition(), seconds).With(ease);
        ScaleTo(*targets.FlyingItem, pivot.LocalScale(), seconds).With(Ease::OutCubic);
        return TurnLocalTo(*targets.FlyingItem, ToEuler(pivot.LocalRotation()), seconds, turn).With(ease);
    };
    // The start pose is set before the delay, so that items later in the pack wait at their
    // initial pivot.
    targets.FlyingItem->SetPose(targets.InitialPivot->GetPose());
    targets.FlyingItem->SetLocalScale(targets.InitialPivot->LocalScale());
    if (delay > 0) co_await Seconds(delay);
    if (targets.MiddlePivot) {
        co_await flyTo(*targets.MiddlePivot, _toMiddleTime, _toMiddleEase);
        co_await Seconds(_middlePause);
    }
    co_await flyTo(*targets.EndPivot, _toEndTime, _toEndEase);
    // Only the last item of the pack plays the sound, so a part made of several items is heard
    // once.
    if (isLast) Services::Get<SoundService>().PlayHaulingConstructionInstall(targets.EndPivot->Position());
}

// The site

void HaulingConstructionView::InitAllItems(const ConstructionState& state) {
    for (const auto& [type, items] : _flyingItemsByTypes)
        for (int i = 0; i < std::ssize(items); ++i) items[i]->SetDelivered(i < GetEnteredAmount(state, type));
    for (const auto& [type, shakes] : _shakesByType) {
        // A negative count must not reach take, which requires zero or more. The poses are applied
        // in order, so a later one replaces an earlier one.
        for (const ShakeAnimationElement& shake : shakes | std::views::take(std::max(GetEnteredAmount(state, type), 0))) {
            if (!shake.HasFinalChange || shake.HasShakeChange) continue;
            Vector3 place = _shakeParent->LocalPosition();
            _shakeParent->SetLocalPosition({place.x, shake.FinalPositionY, place.z});
            _shakeParent->SetLocalRotation(FromEuler(shake.FinalAngle));
        }
    }
}

void HaulingConstructionView::ApplyNextAnimation(ResourceType type, int index) {
    // A negative index would pass the upper bound checks below and read outside the lists.
    if (index < 0) return;
    for (const FlyingItemsByType& items : _flyingItemsByTypes) {
        // The search goes on after a match, so several entries of the same type each play their
        // part.
        if (items.Type != type || index >= std::ssize(items.FlyingItems2)) continue;
        items.FlyingItems2[index]->FlyIn();
        _fxCarItemEnter->Play();
    }
    for (const ShakesByType& shakes : _shakesByType)
        if (shakes.Type == type && index < std::ssize(shakes.Shake)) Shake(shakes.Shake[index]);
}

// A final change takes precedence: if both flags are set, the shake flag only selects the softer
// ease and there is no swing.
void HaulingConstructionView::Shake(const ShakeAnimationElement& shake) {
    if (shake.HasFinalChange) {
        Ease ease = shake.HasShakeChange ? Ease::OutQuad : Ease::OutBounce;
        MoveLocalTo(*_shakeParent, WorldUp * shake.FinalPositionY, shake.MovementTime, AxisY).With(ease).Delayed(shake.MovementDelay);
        TurnLocalTo(*_shakeParent, shake.FinalAngle, shake.MovementTime).With(ease).Delayed(shake.MovementDelay);
    } else if (shake.HasShakeChange) {
        // The callback keeps a reference into _shakesByType, so that list must not change before
        // the delay is over.
        After(*this, shake.MovementDelay, [this, &shake] {
            // Running tweens must end before the rest rotation is read, or they would go on
            // turning the parent against the new swing.
            KillTweens(*_shakeParent, {}, true);
            Quaternion rest = _shakeParent->Rotation();
            _shakeParent->SetRotation(rest * FromEuler(shake.ShiftAngle));
            TurnTo(*_shakeParent, rest, shake.MovementTime).With(Ease::OutElastic, shake.AmplitudeAngle, shake.PeriodAngle);
            if (shake.HasSoundOnShake) Services::Get<SoundService>().PlayHaulingConstructionInstall(GetObject().Position());
        });
    }
}

void HaulingConstructionView::GlowCar() {
    FlashRenderers(*this, _renderersToGlow);
    _fxCarStep->Play();
}

void HaulingConstructionView::FinishCar() {
    // The scaling and the sound wait for _finalDelay, while the effect starts at once.
    ScaleTo(*this, _finalScale, _timeToFinishScale).With(Ease::InOutBack, _finalOvershoot).Delayed(_finalDelay);
    _fxCarFinish->Play();
    After(*this, _finalDelay, [this] { Services::Get<SoundService>().BuildingComplete(GetObject().Position()); });
}

} // namespace Vantor
