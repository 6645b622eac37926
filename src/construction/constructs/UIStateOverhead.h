#pragma once

#include "ui/overheads/UIOverheadElement.h"
#include "ui/tweening/TweenSequenceController.h"

namespace Vantor {

// An overhead with several named looks and the state "Hide". A state that is set while it is hidden plays at the next Show.
class UIStateOverhead : public UIOverheadElement {
public:
    void Init() override;
    void Show() override;
    void Hide() override;

    static void Describe(Describer<UIStateOverhead>& type) {
        type.Base<UIOverheadElement>().Fields<&UIStateOverhead::_sequenceStateController>();
    }

protected:
    static constexpr std::string_view RegularState = "Regular", TimerState = "Timer";

    void SetState(std::string_view state); // pass a constant: the string_view is stored

    std::string_view State() const { return _state; }

private:
    void Play(std::string_view state);

    Ref<TweenSequenceStateController> _sequenceStateController;
    std::string_view _state;
};

} // namespace Vantor
