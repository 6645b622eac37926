/*
 * Switches and animates the map's small widgets: boss icons, the row of bosses and the districts'
 * dots. Each state is set by activating some objects and deactivating others, with short scale
 * tweens on top. A boss icon's SetMode first ends the icon's tweens, so any scaling of the icon
 * has to start after it.
 */
#include "quests/map/UIMapWidgets.h"

#include "platform/base/Text.h"
#include "platform/tweens/Movement.h"

#include <cmath>

namespace Vantor {

void UIMapViewBossIcon::Setup(std::shared_ptr<const Sprite> icon, std::string_view text) {
    _icon->SetSprite(std::move(icon));
    _text->SetText(text);
}

void UIMapViewBossIcon::SetMode(Mode mode) {
    KillTweens(GetObject());
    GetObject().SetLocalScale(Vector3(1)); // a killed tween leaves it at any size
    // The pulse has no end of its own; the next SetMode stops it.
    if (mode == Mode::Complete) ScaleTo(*this, 1.25f, 0.5f).With(Ease::InOutQuad).Looped(-1, Loop::BackAndForth).On(TimeKind::Real);
    _lockedPivot->SetActive(mode == Mode::Locked);
    _unlockedPivot->SetActive(mode != Mode::Locked);
    _progressPivot->SetActive(mode == Mode::Progress);
    _completePivot->SetActive(mode == Mode::Complete);
}

void UIMapViewBossIcon::Appear() {
    SetActive(true);
    SetMode(Mode::Progress);
    // Has to follow SetMode, which sets the scale back to 1.
    GetObject().SetLocalScale(Vector3(0.3f));
    ScaleTo(*this, 1, 0.5f).With(Ease::OutBack, 1.4f).On(TimeKind::Real);
    SetProgress(0);
}

Routine UIMapViewBossIcon::AnimateProgress(float newProgress) {
    ScaleTo(*this, 1.33f, 0.4f).With(Ease::OutBack).On(TimeKind::Real);
    // Only the bar is awaited; its 0.5 s outlast the 0.4 s of growth, so the shrinking below
    // doesn't compete with it.
    co_await FillTo(*_bar, newProgress, 0.5f).With(Ease::InQuad).On(TimeKind::Real);
    ScaleTo(*this, 1, 0.4f).With(Ease::OutCirc).On(TimeKind::Real);
}

void UIMapViewProgressPanelHead::Cross() {
    _tick->SetActive(true);
    _completeOverpaint->SetActive(true);
    _tick->GetObject().SetLocalScale(Vector3(2.2f));
    ScaleTo(*_tick, 1, 0.45f).With(Ease::OutBack).On(TimeKind::Real);
}

// With 4 heads there are 3 mini-bosses: index 1 fills the first segment and puts 2 and 3 into the
// text, index 2 also unlocks the last head, and index 3 shows the won text. Earlier heads aren't
// crossed here.
void UIMapViewProgressPanel::CrossHead(int bossIndex) {
    int miniBosses = int(_heads.size()) - 1;
    _heads.at(size_t(bossIndex))->Cross();
    for (size_t i = 0; i < size_t(bossIndex) && i < _fill.size(); ++i) _fill[i]->SetFilled(1);
    if (bossIndex >= miniBosses) return _text->SetText(_wonText);
    _text->SetText(Format(_textFormat, bossIndex + 1, miniBosses));
    if (bossIndex == miniBosses - 1) UnlockLastBoss();
}

void UIMapViewDistrictLabel::SetDots(int filled) {
    for (size_t i = 0; i < _filledDots.size(); ++i) {
        _filledDots[i]->SetActive(int(i) < filled);
        // Throws if there are fewer empty dots than filled ones.
        _emptyDots.at(i)->SetActive(int(i) >= filled);
    }
}

Routine UIMapViewDistrictLabel::SetDotsAnimated(int completedStepIndex) {
    // Looked up first, so a bad index throws before any dot changes.
    Object& dot = *_filledDots.at(size_t(completedStepIndex));
    SetDots(completedStepIndex + 1);
    dot.SetLocalScale(Vector3(1.5f));
    co_await ScaleTo(dot, 1, 0.5f).With(Ease::OutCirc);
}

void UIMapViewDistrictLabel::SetIconSprite(const std::shared_ptr<const Sprite>& sprite) {
    for (const Ref<Image>& image : _iconImages) image->SetSprite(sprite);
}

} // namespace Vantor
