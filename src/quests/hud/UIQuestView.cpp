/*
 * Runs one quest row: folding, blocking, show and hide animations, and the lines below the header.
 * Whatever changes the row's size is followed by a layout rebuild. Visibility is split over two
 * alpha groups: the base group switches the whole row and its touches, the panel group carries the
 * fades. The animation routines start the row's own tweens without waiting for them and await only
 * the header's routine.
 */
#include "quests/hud/UIQuestView.h"

#include "platform/tweens/Movement.h"
#include "platform/ui/Layout.h"

namespace Vantor {

static constexpr Vector3 HiddenRowScale{0.56f, 0.8f, 0.8f};

void UIQuestView::Initialize() {
    for (int i = 0; HasLine(i); ++i)
        if (UIButton* button = GetSubElement(i).Button()) button->Clicked.Subscribe(*this, [this, i] { SubElementClicked.Raise(i); });
    // The colors are appended, so a second call would make this list longer than the backgrounds,
    // and SetBlocked would index past their end.
    for (const Ref<Image>& background : _headerBackgrounds) _initialColor.push_back(background->GetColor());
    _header->SetTimerActive(false);
    SetAlpha(0);
    HideSubElements();
}

// An invisible row must not block touches on the stick.
void UIQuestView::SetAlpha(float alpha) {
    _baseCanvasGroup->SetAlpha(alpha);
    _baseCanvasGroup->SetBlocksPointer(alpha > 0);
}

void UIQuestView::Rebuild() { RebuildLayout(*_backLayoutRect); }

void UIQuestView::Expand(bool immediately) {
    _isExpanded = true;
    RebuildLayout(*_layoutRoot);
    PlayFoldClip("Expand", immediately);
}

void UIQuestView::Collapse(bool immediately) {
    _isExpanded = false;
    PlayFoldClip("Collapse", immediately);
}

void UIQuestView::PlayFoldClip(std::string_view name, bool immediately) {
    if (immediately)
        _tweenSequenceController->PlayImmediately(name);
    else
        _tweenSequenceController->Play(name).OnUpdate(*this, [this] { RebuildLayout(*_layoutRoot); });
}

void UIQuestView::SetTimerActive(bool active) {
    _header->SetTimerActive(active);
    Rebuild();
}

void UIQuestView::SetBlocked() {
    _button->SetInteractable(false);
    for (size_t i = 0; i < _initialColor.size(); ++i) {
        // Taken from the stored color and not from the current one, so repeated calls don't darken
        // it further. A white, opaque background becomes 0.7 in each channel with an alpha of
        // 0.42.
        Color color = _initialColor[i];
        _headerBackgrounds[i]->SetColor({color.r * 0.7f, color.g * 0.7f, color.b * 0.7f, color.a * 0.6f * 0.7f});
    }
}

void UIQuestView::SetUnblocked() {
    _button->SetInteractable(true);
    for (size_t i = 0; i < _initialColor.size(); ++i) _headerBackgrounds[i]->SetColor(_initialColor[i]);
}

void UIQuestView::BeginFade(bool isShown, float seconds) {
    _button->SetInteractable(isShown);
    // Opened fully for hiding too, because the fade runs on the panel group. For showing, this
    // undoes the 0 that Initialize or AnimateComplete left.
    SetAlpha(1);
    _panelCanvasGroup->SetAlpha(isShown ? 0 : 1);
    _panelCanvasGroup->SetBlocksPointer(isShown);
    Rebuild();
    FadeTo(*_panelCanvasGroup, isShown ? 1 : 0, seconds);
}

Routine UIQuestView::AnimateShow() {
    BeginFade(true, 0.25f);
    GetObject().SetLocalScale(HiddenRowScale);
    ScaleTo(*this, 1, 0.4f).With(Ease::OutBack);
    // Only the header's fade of 0.33 s is awaited, so the routine returns while the row's 0.4 s
    // scale is still running.
    co_await _header->AnimateShow();
}

Routine UIQuestView::AnimateNewQuest() {
    BeginFade(true, 0.25f);
    GetObject().SetLocalScale({0.25f, 0.5f, 0.5f});
    ScaleTo(*this, 1, 0.6f).With(Ease::OutBack, 2);
    co_await _header->AnimateNewQuest();
}

Routine UIQuestView::AnimateHide() {
    BeginFade(false, 0.33f);
    GetObject().SetLocalScale(Vector3(1));
    ScaleTo(*this, HiddenRowScale, 0.4f).With(Ease::OutBack);
    co_await _header->AnimateHide();
}

Routine UIQuestView::AnimateComplete() {
    co_await _header->SetComplete();
    // The header has faded only its own canvas. This hides the rest of the row and lets touches
    // through.
    SetAlpha(0);
    Rebuild();
}

Routine UIQuestView::AnimateFail() {
    co_await _header->SetFailed();
    Rebuild();
}

void UIQuestView::ShowSubElement(int index) {
    GetSubElement(index).SetActive(true);
    _subElementsBackground->SetActive(true);
    Rebuild();
}

void UIQuestView::HideSubElement(int index) {
    GetSubElement(index).SetActive(false);
    // The lines share one background, so it goes only with the last visible line.
    if (std::ranges::none_of(_subElements, [](const auto& line) { return line->IsActiveSelf(); })) _subElementsBackground->SetActive(false);
    Rebuild();
}

void UIQuestView::HideSubElements() {
    for (const Ref<UISubElement>& line : _subElements) line->SetActive(false);
    _subElementsBackground->SetActive(false);
    Rebuild();
}

void UIQuestView::SelectHeader() {
    _header->SetSelected(true);
    ClearSubElementSelection();
}

void UIQuestView::SelectSubElement(int index) {
    _header->SetSelected(false);
    // An index without a line, such as -1, leaves every line unselected.
    for (int i = 0; HasLine(i); ++i) GetSubElement(i).SetSelected(i == index);
}

void UIQuestView::ClearSubElementSelection() {
    for (const Ref<UISubElement>& line : _subElements) line->SetSelected(false);
}

} // namespace Vantor
