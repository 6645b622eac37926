/*
 * Fills in images and buttons for the developer menu and runs a task behind a button. The async
 * button hands its own starter to the plain button's Init, so a press leads to RunAsync and from
 * there to ShowOutcome. That frees the button at once, but brings its caption back only when the
 * mark's animation completes.
 */
#include "ui/developer/UIDebugWidgets.h"

#include "platform/scene/Scenes.h"
#include "platform/tweens/Tween.h"
#include "ui/developer/DebugTexts.h"

namespace Vantor {

void UIDebugImageWidget::Init(std::shared_ptr<const Sprite> image) {
    SetImage(std::move(image));
    SetColor({1, 1, 1, 1});
    SetBackgroundColor({1, 1, 1, 0});
}

void UIDebugImageWidget::SetSize(Vector2 size) {
    // The current wishes are read and written back whole, so changing one leaves the others as
    // they were.
    LayoutWishes wishes = _layoutElement->Wishes();
    wishes.Minimum = size;
    _layoutElement->SetWishes(wishes);
}

void UIDebugImageWidget::ActivateLayout(bool isActive) {
    LayoutWishes wishes = _layoutElement->Wishes();
    wishes.Ignored = isActive;
    _layoutElement->SetWishes(wishes);
}

void UIDebugButtonWidget::Init(std::string_view name, std::function<void()> act) {
    SetLabel(name);
    GetObject().SetName(Replaced(std::string(name), "\n", " ")); // scripted runs tap a button by its name
    // Clearing drops listeners added before Init, so extra ones have to be added after it.
    _buttonComponent->Clicked.Clear();
    AddOnClickListener(std::move(act));
}

void UIDebugButtonWidget::AddOnClickListener(std::function<void()> act) {
    if (act) _buttonComponent->Clicked.Subscribe(*this, std::move(act));
}

void UIDebugAsyncButtonWidget::Init(std::string_view name, Work work, CancellationToken token) {
    _work = std::move(work);
    _token = std::move(token);
    UIDebugButtonWidget::Init(name, [this] { StartTask(RunAsync()); });
}

// A task that throws shows the cross and frees the button; its error still reaches the log.
Task<> UIDebugAsyncButtonWidget::RunAsync() {
    // A press can arrive while the last mark still pulses; unless that tween ends first, its
    // completion would bring the caption back beside the loader.
    for (const Ref<Object>& mark : {_tick, _cross}) KillTweens(*mark, {}, true);
    _loader->SetActive(true);
    _buttonName->SetActive(false);
    _buttonComponent->SetInteractable(false);
    try {
        TaskResult result = co_await Task<TaskResult>([this] { return _work(_token); }); // the work may be a closure
        ShowOutcome(result == TaskResult::Success ? *_tick : *_cross);
    } catch (const std::exception&) {
        ShowOutcome(*_cross);
        throw;
    }
}

void UIDebugAsyncButtonWidget::ShowOutcome(Object& mark) {
    _buttonComponent->SetInteractable(true);
    _loader->SetActive(false);
    mark.SetActive(true);
    // A pulse cut short may leave the mark at another size, so each one starts from 1.
    mark.SetLocalScale(Vector3(1));
    PunchScale(mark, Vector3(0.2f), 0.5f, 0, 0.1f).OnComplete(*this, [this, &mark] {
        mark.SetActive(false);
        _buttonName->SetActive(true);
    });
}

void UISceneNameSetter::OnEnabled() { _sceneName->SetText(Scenes::Active().Name()); }

} // namespace Vantor
