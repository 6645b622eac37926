#pragma once

#include "core/Core.h"
#include "core/persistence/ConstructStates.h"
#include "platform/tweens/Tween.h"
#include "platform/view/ParticleEffect.h"
#include "platform/view/Renderers.h"
#include "world/buildings/AreaChecker.h"

namespace Vantor {

// Flashes the renderers once. The list must live as long as the owner.
void FlashRenderers(Component& owner, const std::vector<Ref<MeshRenderer>>& renderers);

// How one part of a hauled construction flies into its place.
class HaulingViewAnimationElement final : public Component {
public:
    struct AnimationTargets {
        Ref<Object> FlyingItem, InitialPivot, MiddlePivot, EndPivot; // siblings; the middle one is optional

        static void Describe(Describer<AnimationTargets>& type) {
            type.Fields<&AnimationTargets::FlyingItem, &AnimationTargets::InitialPivot, &AnimationTargets::EndPivot>()
                .Optional<&AnimationTargets::MiddlePivot>();
        }
    };

    void FlyIn();
    void SetDelivered(bool isDelivered); // without animation

    static void Describe(Describer<HaulingViewAnimationElement>& type) {
        using Part = HaulingViewAnimationElement;
        type.Fields<&Part::_objectPack, &Part::_middlePause, &Part::_toMiddleTime, &Part::_toEndTime, &Part::_microDelayBetweenObjects,
            &Part::_toMiddleEase, &Part::_toEndEase, &Part::_bigRotation, &Part::_sceneObjectsToDisable, &Part::_sceneObjectsToEnable>();
    }

private:
    Routine FlyRoutine(AnimationTargets targets, float delay, bool isLast);

    std::vector<AnimationTargets> _objectPack;
    float _middlePause = 0, _toMiddleTime = 0, _toEndTime = 0, _microDelayBetweenObjects = 0; // seconds
    Ease _toMiddleEase = Ease::Default, _toEndEase = Ease::Default;
    bool _bigRotation = false; // it may turn the long way round
    std::vector<Ref<Object>> _sceneObjectsToDisable, _sceneObjectsToEnable;
};

// How the whole construction shakes when a part arrives.
struct ShakeAnimationElement {
    float MovementDelay = 0, MovementTime = 0; // seconds
    bool HasFinalChange = false; // it settles into a new pose
    Vector3 FinalAngle;
    float FinalPositionY = 0;
    bool HasShakeChange = false; // it swings back into its old pose
    Vector3 ShiftAngle;
    float AmplitudeAngle = 0, PeriodAngle = 0; // of the elastic ease
    bool HasSoundOnShake = false;
};

// The site of a construct that grows with each part that the player carries there.
class HaulingConstructionView final : public Component {
public:
    // Both list the parts of a type in the order of their arrival.
    struct FlyingItemsByType {
        ResourceType Type = ResourceType::Dollar;
        std::vector<Ref<HaulingViewAnimationElement>> FlyingItems2;
    };

    struct ShakesByType {
        ResourceType Type = ResourceType::Dollar;
        std::vector<ShakeAnimationElement> Shake;
    };

    Vantor::AreaChecker& AreaChecker() const { return *_areaChecker; }

    Object& OverheadPivot() const { return *_overheadPivot; }

    float PreFinishConstructionDelay() const { return _preFinishConstructionDelay; }

    float PostFinishConstructionDelay() const { return _postFinishConstructionDelay; }

    void InitAllItems(const ConstructionState& state); // shows the delivered parts in their places
    void ApplyNextAnimation(ResourceType type, int index); // does nothing for an index without a configured part
    void GlowCar();
    void FinishCar();

    void OnPrepared() override { GetObject().FindAllDown(_renderersToGlow, Inactive::Include); }

    static void Describe(Describer<HaulingConstructionView>& type) {
        using View = HaulingConstructionView;
        type.Fields<&View::_finalScale, &View::_timeToFinishScale, &View::_finalOvershoot, &View::_finalDelay,
            &View::_preFinishConstructionDelay, &View::_postFinishConstructionDelay, &View::_areaChecker, &View::_overheadPivot,
            &View::_flyingItemsByTypes, &View::_shakesByType, &View::_shakeParent, &View::_fxCarItemEnter, &View::_fxCarFinish,
            &View::_fxCarStep>();
    }

private:
    void Shake(const ShakeAnimationElement& shake);

    float _finalScale = 1, _finalOvershoot = 3;
    float _timeToFinishScale = 0.7f, _finalDelay = 0, _preFinishConstructionDelay = 0, _postFinishConstructionDelay = 0; // seconds
    Ref<Vantor::AreaChecker> _areaChecker;
    Ref<Object> _overheadPivot, _shakeParent;
    std::vector<FlyingItemsByType> _flyingItemsByTypes;
    std::vector<ShakesByType> _shakesByType;
    Ref<ParticleEffect> _fxCarItemEnter, _fxCarStep;
    Ref<ParticleEffect> _fxCarFinish; // lies outside this view, which is scaled and switched off while the effect plays

    std::vector<Ref<MeshRenderer>> _renderersToGlow;
};

} // namespace Vantor
