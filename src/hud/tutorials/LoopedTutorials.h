#pragma once

#include "platform/animation/Animator.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/Graphic.h"
#include "ui/root/UISystem.h"

// Animated hints that teach a gesture. The quest step that runs a hint decides when the player has done what it asks.
namespace Vantor {

class UILoopedTutorialView : public UIElement {
public:
    virtual Routine ShowRoutine() = 0;
    virtual Routine ActiveStateRoutine() = 0;
    virtual Routine HideRoutine() = 0;

    void OnCreated() override { SetActive(false); }
};

// A hint whose animator plays all of it. The clip ends the active state by calling ActiveStateEnds.
class UILoopedAnimatorTutorialView : public UILoopedTutorialView {
public:
    Routine ShowRoutine() override;
    Routine ActiveStateRoutine() override;
    Routine HideRoutine() override;

    void ActiveStateEnds() { _activeState = false; }

    static void Describe(Describer<UILoopedAnimatorTutorialView>& type) {
        using View = UILoopedAnimatorTutorialView;
        type.Fields<&View::_animator, &View::_showDuration, &View::_hideDuration>().Methods<&View::ActiveStateEnds>();
    }

private:
    Ref<Animator> _animator;
    float _showDuration = 0, _hideDuration = 0; // seconds on the animator's clock
    bool _activeState = false;
};

class UIPlayerMovementTutorial final : public UILoopedAnimatorTutorialView {};

// Not used in this city.
class UICarTurnTutorial final : public UILoopedAnimatorTutorialView {};

class UICarMovementTutorial final : public UILoopedAnimatorTutorialView {
public:
    bool ShowingTutorial() const { return IsActiveSelf(); }
};

// The hint to release the stick in order to shoot.
class UIReleaseToShootTutorial final : public UILoopedTutorialView {
public:
    Routine ShowRoutine() override;
    Routine ActiveStateRoutine() override;
    Routine HideRoutine() override;

    void OnCreated() override;

    static void Describe(Describer<UIReleaseToShootTutorial>& type) {
        using View = UIReleaseToShootTutorial;
        type.Fields<&View::_canvasGroup, &View::_scaleOutTransform, &View::_animator, &View::_activeStateDuration>();
    }

private:
    Ref<AlphaGroup> _canvasGroup;
    Ref<Object> _scaleOutTransform;
    Ref<Animator> _animator;
    float _activeStateDuration = 0; // seconds on the animator's clock
};

// A finger that swings from side to side. It takes the drawn stick away while it shows. Not used in this city.
class UIRotateCameraTutorial final : public UIElement {
public:
    void SetActive(bool isActive);

    void OnCreated() override;
    void OnFrame() override;

    static void Describe(Describer<UIRotateCameraTutorial>& type) {
        using View = UIRotateCameraTutorial;
        type.Fields<&View::_canvasGroup, &View::_finger, &View::_dragText, &View::_waveAverage, &View::_waveFrequency,
            &View::_waveAmplitude, &View::_textOpacity, &View::_textAnimationTime>();
    }

private:
    Ref<AlphaGroup> _canvasGroup;
    Ref<Object> _finger;
    Ref<Label> _dragText;
    float _waveAverage = 0, _waveAmplitude = 0; // canvas units
    float _waveFrequency = 0; // multiplied by 57.3 it gives radians a second
    float _textOpacity = 0.5f; // at its faintest
    float _textAnimationTime = 2; // seconds

    Vector3 _fingerLocalPositionBackup;
    Color _dragTextColorBackup;
};

// Runs a hint from its beginning to its end. A routine that is stopped takes its hint away.
struct UILoopedTutorialPresenter {
    // The hint stays until the player uses the stick.
    template <class T> static Routine PresentLoopedTutorial() { return PresentRoutine(UISystem::Get<T>()); }

    // The hint plays once, while the game is slowed to that factor.
    template <class T> static Routine PresentLoopedTutorialWithoutControlLoss(float freezeTime) { // not used in this city
        return PresentSlowedRoutine(UISystem::Get<T>(), freezeTime);
    }

private:
    static Routine PresentRoutine(Ref<UILoopedTutorialView> view);
    static Routine PresentSlowedRoutine(Ref<UILoopedTutorialView> view, float freezeTime);
};

} // namespace Vantor
