/*
 * Fills the different announcements with content and plays them. The setters come first, and
 * ShowRoutine then runs from the appearance to the end, after which the panel puts the instance
 * back in its pool. Some announcements end with their own fades or scaling, while others wait
 * until _isShowCompleted is set. Since instances are reused, a showing has to clear what the last
 * one left behind, such as reward items, scales and that flag.
 */
#include "hud/announcers/UIAnnouncers.h"

#include "core/persistence/StateServices.h"
#include "hud/announcers/UIAnnouncerUtility.h"
#include "platform/base/Text.h"
#include "platform/time/Clock.h"
#include "platform/tweens/Movement.h"
#include "ui/widgets/TextBand.h"

namespace Vantor {

// A window stops the game's time, and with it the announcement, which would cover the window until it closes. So it is hidden meanwhile.
void UIAnnouncer::OnFrame() { GetObject().SetLocalScale(Vector3(Clock::Scale() == 0 ? 0 : 1)); }

Routine UIFadingAnnouncer::ShowRoutine() { return UIAnnouncerUtility::SimpleFadeRoutine(*_moveRoot, *_canvasGroup); }

Routine UIFadingAnnouncer::FadeInRoutine() { return UIAnnouncerUtility::FadeInRoutine(*_moveRoot, _canvasGroup); }

Routine UIFadingAnnouncer::FadeOutRoutine() { return UIAnnouncerUtility::FadeOutRoutine(*_canvasGroup); }

// The fade-in grows to the scale that it finds, so one that was cut short must not leave its scale behind.
void UIFadingAnnouncer::OnDisabled() {
    if (!_moveRoot) return;
    // The tweens go first, as one that still ran would write its own scale over the restored one.
    KillTweens(*_moveRoot);
    _moveRoot->GetObject().SetLocalScale(_restScale);
}

void UITextAnnouncer::SetText(std::string_view text) {
    _label->SetText(text);
    // The band is optional, and it is fitted after the text is set because the label is what it is
    // fitted to.
    if (_band) FitBand(*_band, *_label);
}

void UITitleAnnouncer::Init(std::string_view title, std::string_view subtitle) {
    _titleLabel->SetText(title);
    _subtitleLabel->SetText(subtitle);
}

void UIIconAnnouncer::SetState(std::shared_ptr<const Sprite> icon, std::string_view text) {
    _iconImage->SetSprite(std::move(icon));
    _label->SetText(text);
}

void UIHomeGainedAddonsAnnouncer::Setup(std::span<const std::shared_ptr<const Sprite>> gainedSprites,
    std::span<const Color> gainedBackgroundColors, std::span<const std::string> gainedTitles) {
    size_t tiles = _itemPivots.size(), gains = gainedSprites.size();
    // One index runs through all these lists below, so the tile lists must match each other in
    // length, and so must the lists of gains. Otherwise the tiles stay as they are.
    if (_itemIcons.size() != tiles || _itemBackgrounds.size() != tiles || _itemTexts.size() != tiles) return;
    if (gainedBackgroundColors.size() != gains || gainedTitles.size() != gains) return;
    for (size_t i = 0; i < tiles; ++i) {
        // With 4 tiles and 2 gains, the first two tiles are filled and the last two are hidden,
        // since an earlier showing may have left them on. Gains beyond the last tile are not
        // shown.
        _itemPivots[i]->SetActive(i < gains);
        if (i >= gains) continue;
        _itemIcons[i]->SetSprite(gainedSprites[i]);
        _itemBackgrounds[i]->SetColor(gainedBackgroundColors[i]);
        _itemTexts[i]->SetText(gainedTitles[i]);
    }
}

void UIRewardsClaimAnnouncerItem::SetState(int amount, std::shared_ptr<const Sprite> icon) {
    _text->SetText(ToText(amount));
    _icon->SetSprite(std::move(icon));
}

void UIRewardsClaimAnnouncer::SetState(std::string_view headerText, std::span<const AnnouncedReward> rewards) {
    // A reused instance still holds the items of its last showing.
    for (const Ref<UIRewardsClaimAnnouncerItem>& item : _rewardItems) item->GetObject().Destroy();
    _rewardItems.clear();
    _headerLabel->SetText(headerText);
    for (const AnnouncedReward& reward : rewards)
        _rewardItems.emplace_back(Clone(*_rewardItemPrefab, &*_rewardItemsParent))->SetState(reward.Amount, reward.Icon);
}

Routine UIRewardsClaimAnnouncer::ShowRoutine() {
    return UIAnnouncerUtility::VerticalFadeRoutine(*_moveRoot, *_startAnchor, *_finishAnchor, *_canvasGroup);
}

Routine UIShopUnlockAnnouncer::ShowRoutine() {
    // The roots open one at a time, so they are all hidden and shrunk to nothing first. Otherwise
    // the later ones could be seen while the first one grows.
    for (const Ref<Object>& root : _scaleRoots) {
        root->SetActive(false);
        root->SetLocalScale({});
    }
    _fx->SetActive(false);

    for (const Ref<Object>& root : _scaleRoots) {
        // The pause falls between roots: three of them make two pauses, and the first opens
        // without delay.
        if (root != _scaleRoots.front()) co_await Seconds(_scaleInterval);
        root->SetActive(true);
        co_await ScaleTo(*root, 1, _scaleDuration).With(_showScaleEase);
        // The effect starts when the first root has reached its full size, and stays on while the
        // others open.
        _fx->SetActive(true);
    }

    co_await Seconds(_hideDelay);
    _fx->SetActive(false);
    Tween last;
    // The roots shrink together and for the same time, so waiting for the last tween covers the
    // others.
    for (const Ref<Object>& root : _scaleRoots) last = ScaleTo(*root, 0, _scaleDuration).With(_hideScaleEase);
    co_await last;
}

Routine UIAnimatorAnnouncer::ShowRoutine() {
    SetActive(true);
    _animator->Advance(0); // the clip's first frame shows at once
    co_await Until([this] { return _isShowCompleted; });
    // If the flag stayed set, the next showing of this instance would end at once.
    _isShowCompleted = false;
}

void UILevelUpAnnouncer::SetLevels(int oldLevel, int newLevel) {
    // Levels are counted from 0 but shown from 1, so levels 4 and 5 appear as 5 and 6.
    _oldLevelLabel->SetText(ToText(oldLevel + 1));
    _newLevelLabel->SetText(ToText(newLevel + 1));
}

Routine UITapToCloseAnnouncer::ShowUntilTappedRoutine(float secondsBeforeTap) {
    SetActive(true);
    // The last showing left the animator switched off, so it is switched on and set back to its
    // beginning.
    _animator->SetEnabled(true);
    _animator->Rebind();
    _animator->Advance(0);
    // The button stays locked during the wait, and its handler is added afterwards, so an early
    // tap does not count.
    _button->SetInteractable(false);
    co_await Seconds(secondsBeforeTap);

    _button->SetInteractable(true);
    _button->Clicked.Subscribe(*this, [this] {
        // One tap is enough. Removing the handler keeps a reused instance from gathering a second
        // one, and the lock shuts out taps during the fade.
        _button->Clicked.Unsubscribe(*this);
        _button->SetInteractable(false);
        _isShowCompleted = true;
    });
    co_await Until([this] { return _isShowCompleted; });

    // The animator stops before the fade, so that its clip cannot write over the alpha.
    _animator->SetEnabled(false);
    co_await FadeTo(*_canvasGroup, 0, 1);
    _isShowCompleted = false;
    SetActive(false);
}

void UIShopUnlockAnnouncerNew::InitCharacter() {
    // The gender is read from the save at each showing, and both figures are set, so a reused
    // instance does not keep the wrong one.
    CharacterGender gender = SavedGame().PlayerState.Gender;
    _male->SetActive(gender == CharacterGender::Male);
    _female->SetActive(gender == CharacterGender::Female);
}

Routine UIShopUnlockAnnouncerNew::ShowRoutine() {
    InitCharacter();
    co_await ShowUntilTappedRoutine(2);
}

void UISimpleTextAnnouncer::Init(std::string_view text, Color color) {
    _text->SetText(text);
    _text->SetColor(color);
}

} // namespace Vantor
