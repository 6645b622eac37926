#pragma once

#include "platform/ui/Controls.h"
#include "ui/tweening/TweenSequenceController.h"

namespace Vantor {

// A view with an animated show or hide.

struct IShowElement {
    virtual ~IShowElement() = default;
    virtual bool IsShowProcess() const = 0;
    virtual bool IsShowed() const = 0;
    virtual void Show(bool immediately) = 0;
};

struct IHideElement {
    virtual ~IHideElement() = default;
    virtual bool IsHideProcess() const = 0;
    virtual bool IsHided() const = 0;
    virtual void Hide(bool immediately) = 0;
};

// Shows and hides a view with the clips "Show" and "Hide". It is a member of the view, written as the path to the clips' controller:
// showHide: "."
class ShowHideController final : public IShowElement, public IHideElement {
public:
    void Initialize() { _sequenceController->PlayImmediately(HideClipName); } // looks hidden, but IsHided stays false

    bool IsShowProcess() const override { return _state == State::Showing; }

    bool IsShowed() const override { return _state == State::Shown; }

    bool IsHideProcess() const override { return _state == State::Hiding; }

    bool IsHided() const override { return _state == State::Hidden; }

    void Show(bool) override { Play(ShowClipName, State::Showing, State::Shown); } // always with its animation

    void Hide(bool) override { Play(HideClipName, State::Hiding, State::Hidden); }

    static void Describe(Describer<ShowHideController>& type) { type.Fields<&ShowHideController::_sequenceController>(); }

private:
    static constexpr std::string_view ShowClipName = "Show", HideClipName = "Hide";
    enum class State { None, Showing, Shown, Hiding, Hidden };

    void Play(std::string_view clip, State during, State after);

    Ref<TweenSequenceController> _sequenceController;
    State _state = State::None;
};

// Waits of routines: co_await WaitEndShowElement(view);

inline auto WaitEndShowElement(const IShowElement& element) {
    return Until([&element] { return element.IsShowed(); });
}

inline auto WaitEndHideElement(const IHideElement& element) {
    return Until([&element] { return element.IsHided(); });
}

Routine WaitClickButton(Ref<Button> button); // waits for the next click

} // namespace Vantor
