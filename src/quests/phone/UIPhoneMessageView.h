#pragma once

#include "hud/switcher/IFadingHudElement.h"
#include "platform/tweens/Tween.h"
#include "platform/view/ParticleEffect.h"
#include "quests/steps/Segment.h"
#include "ui/root/IBannerAreaHandler.h"
#include "ui/root/WindowPresentersChecker.h"
#include "ui/widgets/UIButton.h"

#include <string>
#include <vector>

namespace Vantor {

// The phone that announces a quest: it rings, types its texts into a bubble, and sends a point flying into the quest's row.
// IncomingQuestPresenter drives it.
class UIPhoneMessageView final : public UIElement, public IBannerAreaHandler, public IFadingHudElement, public IWindowPresenter {
public:
    struct Style { // the look for one kind of quest
        Ref<Rectangle> BubbleContainer;
        Ref<Label> BubbleText;
        Color GlowColor;
        std::shared_ptr<const Sprite> PhoneSprite;
        Ref<ParticleEffect> Effect;
    };

    Event<> OnClick;
    Holds InUse; // held for a whole message, so that the next one waits

    Routine NotifyRoutine(QuestKind questKind);
    Routine ShowRoutineWithoutClick(std::vector<std::string> phoneTexts);
    Routine ShowRoutine(std::vector<std::string> phoneTexts); // a tap on the phone speeds it up; not used in this city
    Routine FlyIn(Vector3 endPosition);
    Routine HideRoutine(); // not used in this city

    void SetKind(QuestKind kind);
    void SetToDefault();
    void HideImmediately();
    void ShowTextInstantly(std::string_view text);

    // The phone as a button of a menu.
    void ShowAndResetButton(); // not used in this city
    void SetAsMainMenu();
    void ShowButton();
    void HideButton(); // not used in this city

    void ShowTutorial(bool isActive) { _tutorialView->SetActive(isActive); }

    UIButton& Button() const { return *_phoneButton; }

    bool IsNotifying() const { return _isNotifying; }

    void DebugSkipAnimation() { _debugSkipAnimation = true; } // stays in effect until a show routine ends

    float Alpha() const override { return _phoneRootCanvasGroup->Alpha(); }

    void SetAlpha(float alpha) override;

    void SetInteractable(bool isInteractable) override { _phoneButton->SetInteractable(isInteractable); }

    bool IsOpened() const override { return _isShowing; }

    void OnCreated() override;

    static void Describe(Describer<UIPhoneMessageView>& type) {
        using Self = UIPhoneMessageView;
        type.Fields<&Self::_phoneRootCanvasGroup, &Self::_phoneBubbleCanvasGroup, &Self::_phoneBubbleContainer,
            &Self::_phoneBubblePointContainer, &Self::_phonePivot, &Self::_mainMenuPivot, &Self::_questLine, &Self::_localQuest,
            &Self::_glow, &Self::_point, &Self::_phone, &Self::_spriteMainMenu, &Self::_phoneButton, &Self::_tutorialView>();
    }

private:
    const Style& CurrentStyle() const { return _questKind == QuestKind::Line ? _questLine : _localQuest; }

    Routine NotifyProcess();
    void StartShow();
    Undo BeginShowing();
    RoutineHandle StartTyping(std::string_view text);
    Tween FadeOut();
    void SetEffectPlaying(const Style& style, bool isPlaying);

    Ref<AlphaGroup> _phoneRootCanvasGroup, _phoneBubbleCanvasGroup;
    Ref<Rectangle> _phoneBubbleContainer, _phoneBubblePointContainer, _phonePivot, _mainMenuPivot;
    Style _questLine, _localQuest;
    Ref<Image> _glow, _point, _phone;
    std::shared_ptr<const Sprite> _spriteMainMenu;
    Ref<UIButton> _phoneButton;
    Ref<Object> _tutorialView;

    Vector2 _phoneTextStartPosition;
    QuestKind _questKind = QuestKind::Line;
    Tween _fadeOut, _flight, _delayedHide;
    bool _phoneButtonClicked = false, _debugSkipAnimation = false, _isShowing = false, _isNotifying = false, _hasNotified = false;
};

} // namespace Vantor
