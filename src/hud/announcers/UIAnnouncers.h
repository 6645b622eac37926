#pragma once

#include "core/Core.h"
#include "platform/animation/Animator.h"
#include "platform/time/Ease.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/Graphic.h"
#include "ui/widgets/UIButton.h"

#include <memory>
#include <span>
#include <string>
#include <vector>

namespace Vantor {

// A big announcement. UIAnnouncerPanel fills an instance in, plays it, and keeps it for the next time.
class UIAnnouncer : public Component {
public:
    virtual Routine ShowRoutine() = 0;
    void OnFrame() override;
};

// An announcer that springs up, stays for a moment and fades.
class UIFadingAnnouncer : public UIAnnouncer {
public:
    Routine ShowRoutine() override;
    Routine FadeInRoutine();
    Routine FadeOutRoutine();

    void OnPrepared() override { _restScale = _moveRoot->GetObject().LocalScale(); }

    void OnDisabled() override;

    static void Describe(Describer<UIFadingAnnouncer>& type) {
        type.Fields<&UIFadingAnnouncer::_moveRoot, &UIFadingAnnouncer::_canvasGroup>();
    }

protected:
    Ref<Rectangle> _moveRoot;
    Ref<AlphaGroup> _canvasGroup;

private:
    Vector3 _restScale{1};
};

class UITextAnnouncer final : public UIFadingAnnouncer {
public:
    void SetText(std::string_view text);

    static void Describe(Describer<UITextAnnouncer>& type) {
        type.Base<UIFadingAnnouncer>().Fields<&UITextAnnouncer::_label>();
        type.Optional<&UITextAnnouncer::_band>();
    }

private:
    Ref<Label> _label;
    Ref<Image> _band; // grows with the text
};

// Announces a title with a subtitle.
class UITitleAnnouncer final : public UIFadingAnnouncer {
public:
    void Init(std::string_view title, std::string_view subtitle);

    static void Describe(Describer<UITitleAnnouncer>& type) {
        type.Base<UIFadingAnnouncer>().Fields<&UITitleAnnouncer::_titleLabel, &UITitleAnnouncer::_subtitleLabel>();
    }

private:
    Ref<Label> _titleLabel, _subtitleLabel;
};

// Not used in this city.
class UIIconAnnouncer final : public UIFadingAnnouncer {
public:
    void SetState(std::shared_ptr<const Sprite> icon, std::string_view text);

    static void Describe(Describer<UIIconAnnouncer>& type) {
        type.Base<UIFadingAnnouncer>().Fields<&UIIconAnnouncer::_iconImage, &UIIconAnnouncer::_label>();
    }

private:
    Ref<Image> _iconImage;
    Ref<Label> _label;
};

// Announces gained addons, one on each tile. Addons beyond the last tile are not shown.
class UIHomeGainedAddonsAnnouncer final : public UIFadingAnnouncer {
public:
    // Lists of different lengths change nothing.
    void Setup(std::span<const std::shared_ptr<const Sprite>> gainedSprites, std::span<const Color> gainedBackgroundColors,
        std::span<const std::string> gainedTitles);

    static void Describe(Describer<UIHomeGainedAddonsAnnouncer>& type) {
        using View = UIHomeGainedAddonsAnnouncer;
        type.Base<UIFadingAnnouncer>().Fields<&View::_itemPivots, &View::_itemIcons, &View::_itemBackgrounds, &View::_itemTexts>();
    }

private:
    std::vector<Ref<Object>> _itemPivots;
    std::vector<Ref<Image>> _itemIcons, _itemBackgrounds;
    std::vector<Ref<Label>> _itemTexts;
};

struct AnnouncedReward {
    int Amount = 0;
    std::shared_ptr<const Sprite> Icon;
};

class UIRewardsClaimAnnouncerItem final : public Component {
public:
    void SetState(int amount, std::shared_ptr<const Sprite> icon);

    static void Describe(Describer<UIRewardsClaimAnnouncerItem>& type) {
        type.Fields<&UIRewardsClaimAnnouncerItem::_text, &UIRewardsClaimAnnouncerItem::_icon>();
    }

private:
    Ref<Label> _text;
    Ref<Image> _icon;
};

// A header over a row of rewards. It rises while it fades.
class UIRewardsClaimAnnouncer final : public UIFadingAnnouncer {
public:
    void SetState(std::string_view headerText, std::span<const AnnouncedReward> rewards);
    Routine ShowRoutine() override;

    static void Describe(Describer<UIRewardsClaimAnnouncer>& type) {
        using View = UIRewardsClaimAnnouncer;
        type.Base<UIFadingAnnouncer>()
            .Fields<&View::_headerLabel, &View::_startAnchor, &View::_finishAnchor, &View::_rewardItemPrefab, &View::_rewardItemsParent>();
    }

private:
    Ref<Label> _headerLabel;
    Ref<Object> _startAnchor, _finishAnchor, _rewardItemsParent;
    const UIRewardsClaimAnnouncerItem* _rewardItemPrefab = nullptr;
    std::vector<Ref<UIRewardsClaimAnnouncerItem>> _rewardItems;
};

// Announces an unlocked shop. Its parts pop up one after another, and shrink together.
class UIShopUnlockAnnouncer final : public UIAnnouncer {
public:
    void Init(std::string_view title) { _titleLabel->SetText(title); }

    Routine ShowRoutine() override;

    static void Describe(Describer<UIShopUnlockAnnouncer>& type) {
        using View = UIShopUnlockAnnouncer;
        type.Fields<&View::_titleLabel, &View::_scaleDuration, &View::_scaleInterval, &View::_showScaleEase, &View::_hideScaleEase,
            &View::_hideDelay, &View::_fx, &View::_scaleRoots>();
    }

private:
    Ref<Label> _titleLabel;
    float _scaleDuration = 0, _scaleInterval = 0, _hideDelay = 0; // seconds
    Ease _showScaleEase = Ease::Default, _hideScaleEase = Ease::Default;
    Ref<Object> _fx;
    std::vector<Ref<Object>> _scaleRoots;
};

// An announcer that plays an animation clip, which must end with the event Animator_Internal_OnShowed.
class UIAnimatorAnnouncer : public UIAnnouncer {
public:
    Routine ShowRoutine() override;

    void Animator_Internal_OnShowed() { _isShowCompleted = true; }

    void OnDisabled() override { _isShowCompleted = false; }

    static void Describe(Describer<UIAnimatorAnnouncer>& type) {
        type.Fields<&UIAnimatorAnnouncer::_animator>().Methods<&UIAnimatorAnnouncer::Animator_Internal_OnShowed>();
    }

private:
    Ref<Animator> _animator;
    bool _isShowCompleted = false;
};

// Announces the player's new level.
class UILevelUpAnnouncer final : public UIAnimatorAnnouncer {
public:
    void SetLevels(int oldLevel, int newLevel); // counted from 0, shown from 1

    static void Describe(Describer<UILevelUpAnnouncer>& type) {
        type.Base<UIAnimatorAnnouncer>().Fields<&UILevelUpAnnouncer::_oldLevelLabel, &UILevelUpAnnouncer::_newLevelLabel>();
    }

private:
    Ref<Label> _oldLevelLabel, _newLevelLabel;
};

// An announcer that stays until the player taps it. Its clip must reset the group's alpha to 1.
class UITapToCloseAnnouncer : public UIAnnouncer {
public:
    static void Describe(Describer<UITapToCloseAnnouncer>& type) {
        type.Fields<&UITapToCloseAnnouncer::_canvasGroup, &UITapToCloseAnnouncer::_animator, &UITapToCloseAnnouncer::_button>();
    }

protected:
    Routine ShowUntilTappedRoutine(float secondsBeforeTap);

private:
    Ref<AlphaGroup> _canvasGroup;
    Ref<Animator> _animator;
    Ref<UIButton> _button;
    bool _isShowCompleted = false;
};

class UIWeaponSalvageAnnouncer final : public UITapToCloseAnnouncer {
public:
    Routine ShowRoutine() override { return ShowUntilTappedRoutine(1); }
};

class UIWeaponUpgradeAnnouncer final : public UITapToCloseAnnouncer {
public:
    Routine ShowRoutine() override { return ShowUntilTappedRoutine(1); }
};

class UIShopUnlockAnnouncerNew final : public UITapToCloseAnnouncer {
public:
    void InitCharacter(); // shows the figure of the player's gender
    Routine ShowRoutine() override;

    static void Describe(Describer<UIShopUnlockAnnouncerNew>& type) {
        type.Base<UITapToCloseAnnouncer>().Fields<&UIShopUnlockAnnouncerNew::_male, &UIShopUnlockAnnouncerNew::_female>();
    }

private:
    Ref<Object> _male, _female;
};

// A colored text that its caller animates, for example with UIAnnouncerUtility::ShowMultiKill. Not used in this city.
class UISimpleTextAnnouncer final : public Component {
public:
    void Init(std::string_view text, Color color);

    Rectangle& MoveRectTransform() const { return *_moveRoot; }

    AlphaGroup& CanvasGroup() const { return *_canvasGroup; }

    static void Describe(Describer<UISimpleTextAnnouncer>& type) {
        type.Fields<&UISimpleTextAnnouncer::_moveRoot, &UISimpleTextAnnouncer::_canvasGroup, &UISimpleTextAnnouncer::_text>();
    }

private:
    Ref<Rectangle> _moveRoot;
    Ref<AlphaGroup> _canvasGroup;
    Ref<Label> _text;
};

} // namespace Vantor
