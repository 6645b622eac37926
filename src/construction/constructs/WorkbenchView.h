#pragma once

#include "construction/constructs/HaulingConstructionView.h"
#include "construction/constructs/WorkbenchConstructAnimation.h"
#include "construction/orders/StashView.h"
#include "core/utility/SimpleAnimation.h"
#include "platform/sound/Sound.h"
#include "player/interactions/InteractionAreaView.h"
#include "ui/tweening/TweenSequenceController.h"
#include "world/buildings/AreaChecker.h"
#include "world/props/Pile.h"

namespace Vantor {

// A construct's look in the world: the empty site, the building animation, and the finished construct, idle or working.
class WorkbenchView final : public Component {
public:
    enum class AnimationType { None, Old, New }; // the building animation: none, a scaffold, or the clips "Show" and "Hide"

    Vantor::AreaChecker& AreaChecker() const { return *_showAreaChecker; }

    Object& OverheadPivot() const { return *_overheadPivot; }

    Object& CameraPivot() const { return *_cameraPivot; }

    Vantor::InteractionAreaView& InteractionAreaView() const { return *_interactionAreaView; }

    Vantor::StashView* StashView() const { return _stashView.Get(); }

    Vantor::HaulingConstructionView* HaulingConstructionView() const { return _haulingConstructionView.Get(); }

    void SetDisabled() { ShowBuilt(false); }

    void SetEnabled() { ShowBuilt(true); }

    void SetInteractable(bool interactable); // false also disables its area
    void AnimateEnabled();

    void Blink() { FlashRenderers(*this, _blinkableRenderers); }

    void StartAnimateWorking();
    void StopAnimateWorking();

    // These do nothing if the view has no building animation.
    void AnimateStartBuilding();
    void AnimateStopBuildingAnimation(); // the timer has run out
    void AnimateFullStopBuilding(); // the player has completed the building

    int PileSlots() const { return _pile ? _pile->GetTotalItemsAmount() : 0; }

    Pose PileSlot(int index) const { return _pile->SlotPose(index); }

    Vector3 PilePosition() const { return _pile->TargetArea().Position(); }

    Object& PilePivot() const { return _pile ? _pile->GetObject() : GetObject(); }

    void TrySetPileAmount(int amount);

    bool CanAddPile() const { return _pile->GetActiveAmount() > 0; } // not used in this city

    Object* PopPileItem(); // null if the pile is empty

    void OnCreated() override;

    static void Describe(Describer<WorkbenchView>& type) {
        using View = WorkbenchView;
        type.Fields<&View::_showAreaChecker, &View::_overheadPivot, &View::_cameraPivot, &View::_interactableLine,
            &View::_interactionAreaView, &View::_workWithSound, &View::_delayedStopBuildAnimation, &View::_currentAnimationType>();
        type.Optional<&View::_disabledVisual, &View::_enabledVisual, &View::_workingFx, &View::_completeFx, &View::_pile,
            &View::_haulingConstructionView, &View::_stashView, &View::_audioSource, &View::_constructAnimation,
            &View::_tweenSequenceController>();
    }

private:
    void ShowBuilt(bool isBuilt);
    void FadeSoundIn(float volume, float delay);
    void StopSound();

    Ref<Vantor::AreaChecker> _showAreaChecker;
    Ref<Object> _overheadPivot, _cameraPivot, _disabledVisual, _enabledVisual, _interactableLine;
    Ref<ParticleEffect> _workingFx, _completeFx;
    Ref<Pile> _pile;
    Ref<Vantor::HaulingConstructionView> _haulingConstructionView;
    Ref<Vantor::StashView> _stashView;
    Ref<Vantor::InteractionAreaView> _interactionAreaView;
    Ref<SoundSource> _audioSource;
    bool _workWithSound = false, _delayedStopBuildAnimation = false;
    AnimationType _currentAnimationType = AnimationType::Old;
    Ref<WorkbenchConstructAnimation> _constructAnimation;
    Ref<TweenSequenceController> _tweenSequenceController;

    std::vector<Ref<MeshRenderer>> _blinkableRenderers;
    std::vector<Ref<SimpleAnimation>> _workingAnimations; // those of the built look; they run while it works
    float _initialEnabledVisualScale = 1, _initialVolume = 1;
};

} // namespace Vantor
