/*
 * Builds the column of talent cells and moves the fill and the scroll position along it.
 * CreateElement clones a cell, lays out the track again and connects the cell's button to its
 * index. GetTargetFill turns an index into a distance along the track, from which both the bar's
 * share and the scroll target are derived, so the two stay in step. One tween is kept for the fill
 * and one for the scroll, and a new movement kills its predecessor first.
 */
#include "economy/talents/UITalentsScreenView.h"

#include "platform/base/Text.h"
#include "platform/data/Enums.h"
#include "platform/tweens/Movement.h"

namespace Vantor {

void UITalentsScreenView::Initialize() {
    _closeButton->Clicked.Subscribe(*this, [this] { ClickedClose.Raise(); });
    _rectLayoutBuilder.Build();
    _fillFxGroup->SetAlpha(0);
    _showHide.Initialize();
}

void Check(const UITalentsScreenView& view, Problems& problems) {
    // Reports each talent type without a prefab, since CreateElement looks the pair up by type.
    for (auto [type, name] : MembersOf<TalentType>())
        if (!view._elementPairPrefabs.Find(type)) problems.Add("elementPairPrefabs", Format("has no cell for a {0} talent", name));
}

UITalentElement& UITalentsScreenView::CreateElement(TalentType type) {
    const ElementPair& pair = _elementPairPrefabs.Get(type);
    UITalentElement& element = Clone(*pair.Element, &GetObject());
    _rectLayoutBuilder.AddElement(Rectangle::Of(element), pair.Size);
    // Must come before MoveIntoLayers, which copies the anchors and position of the layout's
    // rectangles to the moved parts. Adding at the end leaves the positions of earlier cells
    // unchanged.
    _rectLayoutBuilder.Build();
    element.MoveIntoLayers(_layers);
    // The index is taken before the cell is stored, so the first cell gets 0 and matches its place
    // in the list.
    element.UpgradeButton().Clicked.Subscribe(*this, [this, index = int(_elements.size())] { ClickedUpgrade.Raise(index); });
    _elements.emplace_back(element);
    return element;
}

UITalentElement* UITalentsScreenView::FindBuyableElement() const {
    auto* found = FindBy(_elements, UITalentElement::State::Unlock, &UITalentElement::CurrentState);
    return found ? found->Get() : nullptr;
}

float UITalentsScreenView::GetTargetFill(int index) const {
    // Without cells the upper bound is -1, so any index leads to the start fill.
    index = std::min(index, int(_elements.size()) - 1);
    if (index < 0) return _startFill;
    // The fill ends in the middle of the gap after the cell: a middle of 60, size 100 and space 5
    // give 112.5.
    return _rectLayoutBuilder.GetPosition(index) + _rectLayoutBuilder.GetSize(index) / 2 + _rectLayoutBuilder.Space() / 2;
}

// Calculated in canvas units rather than in the world, so that it holds at any scale of the opening window.
float UITalentsScreenView::GetScrollTarget(int index) const {
    float room = _scrollRect->Content->Size().y - _scrollRect->Viewport->Size().y;
    // Content that fits the viewport cannot scroll. Keeping the present place makes the distance 0
    // and avoids dividing by zero.
    if (room <= 0) return _scrollRect->Normalized().y;
    // Turns the anchor's height from the viewport's pivot into one from its bottom edge. With
    // height 800, pivot 0.5 and a local y of -100 it is 300; a fill of 900 in content 2000 high
    // then gives (900 - 300) / 1200 = 0.5.
    float anchorHeight = _targetAnchor->LocalPosition().y + _scrollRect->Viewport->Size().y * _scrollRect->Viewport->Pivot().y;
    return Clamp01((GetTargetFill(index) - anchorHeight) / room);
}

float UITalentsScreenView::GetScrollDistance(int index) const { return std::abs(GetScrollTarget(index) - _scrollRect->Normalized().y); }

void UITalentsScreenView::SetFill(int index, bool useScroll) {
    if (useScroll) ScrollImmediately(index);
    _targetSliderHandler.SetValue(GetTargetFill(index) / _rectLayoutBuilder.Length());
}

Tween UITalentsScreenView::DoFill(int index, float duration) {
    constexpr float Glow = 0.1f; // s
    _fillTween.Kill();
    // The ease given here replaces the one set in DoScroll, so that scroll and fill run with the
    // same curve and duration.
    DoScroll(index, duration).With(_scrollEase);
    return _fillTween =
               Sequence(*this)
                   .Append(
                       _targetSliderHandler.DoValue(*this, GetTargetFill(index) / _rectLayoutBuilder.Length(), duration).With(_scrollEase))
                   .Join(FadeTo(*_fillFxGroup, 1, Glow))
                   .Append(FadeTo(*_fillFxGroup, 0, Glow))
                   .On(TimeKind::Real);
}

void UITalentsScreenView::ScrollImmediately(int index) {
    // A scroll tween still running would overwrite the new place on its next step.
    _scrollTween.Kill();
    _scrollRect->StopMovement();
    _scrollRect->SetNormalized({0, GetScrollTarget(index)});
}

Tween UITalentsScreenView::DoScroll(int index, float duration) {
    _scrollTween.Kill();
    _scrollRect->StopMovement();
    auto get = [this] { return _scrollRect->Normalized().y; };
    auto set = [this](float place) { _scrollRect->SetNormalized({0, place}); };
    return _scrollTween = To<float>(*this, get, set, GetScrollTarget(index), duration).With(Ease::InOutSine).On(TimeKind::Real);
}

} // namespace Vantor
