#pragma once

#include "construction/constructs/TimeData.h"
#include "core/utility/SimpleAnimation.h"
#include "platform/ui/Graphic.h"
#include "ui/tweening/TweenSequenceController.h"
#include "ui/widgets/UIButton.h"

namespace Vantor {

enum class SpeedUpButtonState { NoButton, SkipButton, ReduceTimeButton };

// The countdown inside a workbench's overhead, with the buttons that shorten and complete it. Its setters may be called every frame.
class UIConstructionTimer final : public Component {
public:
    Event<> SpeedUpClicked, CompleteClicked;

    void Init();

    void SetProgressState(bool immediately) { SetState("Progress", immediately); }

    void SetCompleteState(bool immediately) { SetState("Complete", immediately); }

    void Deactivate(bool immediately) { SetState("Hide", immediately); } // not used in this city

    void SetWaitingTimer(TimeData time);
    void SetSpeedUpTime(int minutes);
    void SetSpeedUpButtonState(SpeedUpButtonState state, bool immediately);
    void SetWaitingCompleteClick(bool showButton, bool immediately);

    // What stands beside the bar: a hammer, an item with its level, or a resource with a count.
    void ActivateBuildingIcon();
    void SetIcon(const std::shared_ptr<const Sprite>& icon);
    void SetLevelText(std::string_view text);

    void DisableLevelText() { _iconText->SetText(""); }

    void SetResourceText(std::string_view text);

    static void Describe(Describer<UIConstructionTimer>& type) {
        using Timer = UIConstructionTimer;
        type.Fields<&Timer::_time, &Timer::_timeText, &Timer::_timerBar, &Timer::_iconImage, &Timer::_iconResource, &Timer::_blinkImage,
            &Timer::_iconText, &Timer::_resourceCounter, &Timer::_buildingImage, &Timer::_timerGear, &Timer::_buildingAnimator,
            &Timer::_completeButton, &Timer::_speedUpButton, &Timer::_skipButton, &Timer::_rootSequenceController,
            &Timer::_buttonSequenceStateController>();
    }

private:
    void SetState(std::string_view state, bool immediately);
    void SetButtonState(std::string_view state, bool immediately);

    Ref<Label> _time, _timeText, _iconText, _resourceCounter;
    Ref<Image> _timerBar, _iconImage, _iconResource, _blinkImage;
    Ref<Object> _buildingImage, _timerGear;
    Ref<SimpleAnimation> _buildingAnimator;
    Ref<UIButton> _completeButton, _speedUpButton, _skipButton;
    Ref<TweenSequenceController> _rootSequenceController;
    Ref<TweenSequenceStateController> _buttonSequenceStateController;

    std::string_view _state, _buttonState;
    int64_t _shownSeconds = -1;
};

} // namespace Vantor
