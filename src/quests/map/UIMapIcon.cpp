/*
 * Fills a map icon from a specification and animates it. Sprites, texts and layers are optional
 * parts, so the setters cope with icons that lack them. Detail follows the zoom by fading between
 * layers, at most one of which is the current one. Fades and bounces run on real time.
 */
#include "quests/map/UIMapIcon.h"

#include "platform/base/Text.h"
#include "platform/tweens/Movement.h"

#include <algorithm>

namespace Vantor {

void UIMapIcon::OnPrepared() {
    SetSelected(false);
    for (const Ref<UIButton>& button : _buttons) button->Clicked.Subscribe(*this, [this] { Click.Raise(*this); });
    // Both bounce methods go back to this scale, so it is read before any tween can change it.
    _startScale = GetObject().LocalScale();
    // UpdateDistanceLayers changes only the alpha, so the groups must be active from the start and
    // begin invisible.
    for (const Layer& layer : _distanceLayers) {
        layer.Group->SetAlpha(0);
        layer.Group->SetActive(true);
    }
    if (_powerText) _powerText->SetActive(false);
}

void UIMapIcon::Setup(const MapIconSpecification& specification) {
    SetAnchors(specification.MapCameraViewportPoint);
    SetPrimaryIconSprite(specification.PrimaryIconSprite);
    SetSecondaryIconSprite(specification.SecondaryIconSprite);
    SetTitle(specification.Title);
    SetSelected(false);
    if (specification.CombatPower)
        ActivatePower(*specification.CombatPower);
    else if (_powerText)
        _powerText->SetActive(false);
    // An icon without an angle is turned back to 0, or it would keep that of its earlier use.
    GetObject().SetLocalRotation(FromEuler({0, 0, specification.RotationAngle.value_or(0)}));
}

void UIMapIcon::SetSelected(bool isSelected) {
    for (const Ref<Object>& root : _selectedRoots) root->SetActive(isSelected);
    for (const Ref<Object>& root : _unselectedRoots) root->SetActive(!isSelected);
}

void UIMapIcon::SetTitle(std::string_view title) {
    if (_titleText) _titleText->SetText(title);
}

static void ShowIconSprite(const std::vector<Ref<Image>>& images, const std::shared_ptr<const Sprite>& sprite) {
    for (const Ref<Image>& image : images) {
        image->SetSprite(sprite);
        image->SetEnabled(sprite != nullptr); // else it would draw a plain rectangle
    }
}

void UIMapIcon::SetPrimaryIconSprite(const std::shared_ptr<const Sprite>& sprite) { ShowIconSprite(_primaryIconImages, sprite); }

void UIMapIcon::SetSecondaryIconSprite(const std::shared_ptr<const Sprite>& sprite) { ShowIconSprite(_secondaryIconImages, sprite); }

void UIMapIcon::ActivatePower(int power) {
    if (!_powerText) return;
    _powerText->SetActive(true);
    _powerText->SetText(Format("<sprite=2> {0}", power));
}

void UIMapIcon::UpdateDistanceLayers(float normalizedScale) {
    // Takes the first layer that reaches the scale, which relies on the rising order. With limits
    // 0.3, 0.7 and 1, a scale of 0.5 picks the second. Beyond the last limit there is no target,
    // and the current layer just fades out.
    auto found = std::ranges::find_if(_distanceLayers, [&](const Layer& layer) { return layer.MaxDistance >= normalizedScale; });
    AlphaGroup* target = found == _distanceLayers.end() ? nullptr : found->Group.Get();
    // Without this, repeated calls at the same zoom would keep restarting the half-second fade.
    if (target == _currentLayer.Get()) return;
    auto fade = [](AlphaGroup* group, float alpha) {
        if (!group) return;
        // A fade still running the other way would fight the new one over the alpha.
        KillTweens(*group);
        FadeTo(*group, alpha, 0.5f).On(TimeKind::Real);
    };
    fade(_currentLayer.Get(), 0);
    fade(target, 1);
    _currentLayer = target;
}

void UIMapIcon::StartBounce() {
    _bounceSequence.Kill();
    // One round takes 0.15 + 0.2 + 0.9 = 1.25 s and repeats until StopBounce.
    _bounceSequence = Sequence(GetObject())
                          .Append(ScaleTo(*this, _startScale * 1.2f, 0.15f).With(Ease::OutSine))
                          .Append(ScaleTo(*this, _startScale, 0.2f).With(Ease::OutSine))
                          .Interval(0.9f)
                          .Looped(-1)
                          .On(TimeKind::Real);
}

void UIMapIcon::StopBounce() {
    _bounceSequence.Kill();
    // The killed tween may have stopped at any size up to 1.2 times the normal one.
    GetObject().SetLocalScale(_startScale);
}

} // namespace Vantor
