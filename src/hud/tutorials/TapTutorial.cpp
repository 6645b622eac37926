/*
 * Layers a forced tap on three canvases: the blocker, the lifted control above it, and the thumb
 * on top. UIBlockerTutorial lifts an object by giving it a canvas and a raycaster, and remembers
 * both so that it can take them back. UITapTutorial fades the thumb and keeps it on its target in
 * OnLateFrame. WaitTapTutorial joins the two for one button; it neither shows nor hides the
 * blocker itself.
 */
#include "hud/tutorials/TapTutorial.h"

#include "platform/tweens/Movement.h"
#include "ui/root/UISystem.h"

#include <vector>

namespace Vantor {

static constexpr int BlockerOrder = 98, LiftedOrder = 99, ThumbOrder = 100; // above every canvas of the HUD
static constexpr float ThumbFade = 0.2f; // s

static Canvas& CreateCanvas(Object& target, int order) {
    Canvas& canvas = target.Find<Canvas>() ? target.Get<Canvas>() : target.Add<Canvas>();
    canvas.SetOrder(order);
    return canvas;
}

void UIBlockerTutorial::OnCreated() {
    CreateCanvas(GetObject(), BlockerOrder);
    GetObject().Add<PointerRaycaster>();
    SetActive(false);
}

void UIBlockerTutorial::Hide(bool isDispose) {
    SetActive(false);
    if (isDispose) Dispose();
}

void UIBlockerTutorial::AddInteractive(Object& target) {
    // A target that is already lifted is left alone, so it gets no second raycaster.
    if (Contains(_interactivies, Ref(target), &Interactive::Target)) return;
    _interactivies.push_back({target, CreateCanvas(target, LiftedOrder), target.Add<PointerRaycaster>()});
}

void UIBlockerTutorial::RemoveInteractive(Ref<Object> target) {
    std::erase_if(_interactivies, [&](const Interactive& lifted) {
        if (lifted.Target == target) lifted.Drop();
        return lifted.Target == target;
    });
}

void UIBlockerTutorial::Dispose() {
    for (const Interactive& lifted : std::exchange(_interactivies, {})) lifted.Drop();
}

void UIBlockerTutorial::Interactive::Drop() const {
    if (Raycaster) Raycaster->RemoveNow();
    if (Sheet) Sheet->RemoveNow();
}

void UITapTutorial::OnCreated() {
    CreateCanvas(GetObject(), ThumbOrder);
    _group->SetAlpha(0);
    SetActive(false);
}

void UITapTutorial::Show(Object& target, bool immediately) {
    // An earlier fade-out must die first, or its completion would call Hide(true) and remove the
    // thumb that is being shown.
    KillTweens(*_group);
    SetActive(true);
    SetTarget(target);
    _thumbAnimator->Play("UITapTutorial");
    if (immediately)
        _group->SetAlpha(1);
    else
        FadeTo(*_group, 1, ThumbFade).On(TimeKind::Real);
}

void UITapTutorial::SetTarget(Object& target) {
    _target = target;
    OnLateFrame();
}

void UITapTutorial::Hide(bool immediately) {
    KillTweens(*_group);
    if (!immediately) {
        FadeTo(*_group, 0, ThumbFade).On(TimeKind::Real).OnComplete(*this, [this] { Hide(true); });
        return;
    }
    _group->SetAlpha(0);
    _target = nullptr;
    SetActive(false);
}

void UITapTutorial::OnLateFrame() {
    const Rectangle* place = _target && _target->IsActiveInTree() ? _target->Find<Rectangle>() : nullptr;
    // Switches the thumb's object, not the whole element, so the element stays active and can
    // bring the thumb back with its target.
    _thumbTransform->SetActive(place);
    if (!place) return;
    _thumbTransform->SetPosition(place->GetObject().Position());
}

Routine WaitTapTutorial(Ref<Button> button, Ref<Object> tapTarget) {
    Ref thumb = UISystem::Get<UITapTutorial>();
    Ref blocker = UISystem::Get<UIBlockerTutorial>();
    Ref lifted = button->GetObject();
    thumb->Show(*tapTarget, false);
    blocker->AddInteractive(*lifted);
    // Runs when the routine ends or is stopped; by then either element may be gone, hence the
    // checks.
    Undo takeBack([=] {
        if (thumb) thumb->Hide(false);
        if (blocker) blocker->RemoveInteractive(lifted);
    });

    Owner listener;
    bool isClicked = false;
    button->Clicked.Subscribe(listener, [&isClicked] { isClicked = true; });
    for (bool isShown = true; !isClicked && button && tapTarget; co_await NextFrame()) {
        bool isCovered =
            UISystem::Instance().IsAnyOfPresenterOpen({PresenterType::Inventory, PresenterType::ClothShop, PresenterType::QuestLine});
        // Equal values mean that the thumb is wrong. If the inventory opens while the thumb shows,
        // both are true, so isShown turns false and the thumb goes at once.
        if (isCovered != isShown) continue;
        isShown = !isCovered;
        isShown ? thumb->Show(*tapTarget, false) : thumb->Hide(true);
    }
}

} // namespace Vantor
