#include "hud/tutorials/TapTutorial.h"

#include "platform/ui/Graphic.h"
#include "platform/ui/Movement.h"
#include "platform/ui/Surroundings.h"
#include "ui/root/UISystem.h"

#include <algorithm>
#include <array>
#include <span>
#include <vector>

namespace Vantor {

static constexpr int BlockerOrder = 98, LiftedOrder = 99, ThumbOrder = 100; // above every canvas of the HUD
static constexpr float ThumbFade = 0.2f; // s

static Canvas& CreateCanvas(Object& target, int order) {
    Canvas& canvas = target.Find<Canvas>() ? target.Get<Canvas>() : target.Add<Canvas>();
    canvas.SetOrder(order);
    return canvas;
}

// The texts of the whole screen that lie within reach of the target's edges.
static std::vector<Rect> TextsAround(const Object& target, float reach, float unit) {
    constexpr float hardlySeen = 0.1f;
    const Object* root = &target;
    while (root->Parent()) root = root->Parent();
    std::vector<Label*> labels;
    root->FindAllDown(labels, Inactive::Skip);
    auto around = target.Get<Rectangle>().WorldCorners();
    std::vector<Rect> texts;
    for (const Label* label : labels) {
        auto corners = Rectangle::Of(*label).WorldCorners();
        bool isFar = corners[0].x > around[2].x + reach || corners[2].x < around[0].x - reach || corners[0].y > around[2].y + reach ||
                     corners[2].y < around[0].y - reach;
        if (isFar || Surroundings(label->GetObject()).Alpha < hardlySeen) continue;
        Vector3 center = (corners[0] + corners[2]) / 2, size = corners[2] - corners[0];
        size.x = std::min(size.x, label->PreferredSize().x * unit); // the letters may take less than the label
        texts.push_back({{center.x - size.x / 2, center.y - size.y / 2}, {size.x, size.y}});
    }
    return texts;
}

// The area of the texts that a hand would cover, which reaches from the tip into that direction.
static float CoveredArea(std::span<const Rect> texts, Vector3 tip, Vector3 outward, float unit) {
    constexpr float length = 130, width = 140; // canvas units
    Vector3 middle = tip + outward * (length / 2 * unit);
    bool isUpright = outward.x == 0;
    Vector3 half = Vector3(isUpright ? width : length, isUpright ? length : width, 0) * (unit / 2);
    float covered = 0;
    for (const Rect& text : texts) {
        Vector2 end = text.Min + text.Size;
        float right = std::min(middle.x + half.x, end.x), left = std::max(middle.x - half.x, text.Min.x);
        float top = std::min(middle.y + half.y, end.y), bottom = std::max(middle.y - half.y, text.Min.y);
        covered += std::max(right - left, 0.0f) * std::max(top - bottom, 0.0f);
    }
    return covered;
}

void PointHandAt(Object& hand, const Object& target) {
    constexpr float inside = 14, reach = 130, negligible = 150; // canvas units, and their square

    struct Side {
        Vector3 Outward;
        float Turn; // degrees
    };

    constexpr std::array<Side, 4> sides{{{{0, -1, 0}, 0}, {{-1, 0, 0}, 270}, {{1, 0, 0}, 90}, {{0, 1, 0}, 180}}};
    const Canvas& canvas = *Canvas::Of(target);
    const float unit = Canvas::WorldHeight / Canvas::Height;
    auto corners = target.Get<Rectangle>().WorldCorners();
    Vector3 middle = (corners[0] + corners[2]) / 2, half = (corners[2] - corners[0]) / 2;
    std::vector<Rect> texts = TextsAround(target, reach * unit, unit);
    float least = INFINITY;
    auto tryAt = [&](const Side& side, float along) { // 0: at the middle of the side, 1 and -1: at its ends
        Vector3 atSide(side.Outward.x * half.x, side.Outward.y * half.y, 0);
        Vector3 edge = middle + atSide + (half - Vector3(std::abs(atSide.x), std::abs(atSide.y), half.z)) * along,
                tip = edge - side.Outward * (inside * unit);
        Vector2 end = canvas.WorldToPixel(edge + side.Outward * (reach * unit)), screen = canvas.PixelSize();
        bool hasRoom = end.x > 0 && end.y > 0 && end.x < screen.x && end.y < screen.y;
        float covered = (hasRoom ? 0 : 1e6f) + std::max(CoveredArea(texts, tip, side.Outward, unit) / (unit * unit) - negligible, 0.0f);
        if (covered >= least) return;
        least = covered;
        hand.SetPosition(tip);
        hand.SetLocalRotation(FromEuler({0, 0, side.Turn}));
    };
    for (float along : {0.0f, 0.8f, -0.8f})
        for (const Side& side : sides) tryAt(side, along);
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
    _thumbTransform->SetActive(place);
    if (!place) return;
    PointHandAt(*_thumbTransform, place->GetObject());
}

Routine WaitTapTutorial(Ref<Button> button, Ref<Object> tapTarget) {
    Ref thumb = UISystem::Get<UITapTutorial>();
    Ref blocker = UISystem::Get<UIBlockerTutorial>();
    Ref lifted = button->GetObject();
    thumb->Show(*tapTarget, false);
    blocker->AddInteractive(*lifted);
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
        if (isCovered != isShown) continue;
        isShown = !isCovered;
        isShown ? thumb->Show(*tapTarget, false) : thumb->Hide(true);
    }
}

} // namespace Vantor
