/*
 * Declares the widgets of the daily window, from the progress bar over the slot and the stash
 * header to the window that holds them. Data goes down through setters, and taps come up through
 * events: a slot's Clicked becomes QuestClicked with the slot's number. The widgets hold no rules
 * of the quests; they remember just what they show, in order to leave out repeated work. Their
 * references and formats are named in the Describe functions and aren't assigned by the methods
 * here.
 */
#pragma once

#include "activities/daily_quests/DailyQuestPopupModel.h"
#include "core/utility/FormatText.h"
#include "platform/ui/Controls.h"
#include "platform/ui/Graphic.h"
#include "ui/root/UIElement.h"
#include "ui/widgets/ShowHideController.h"

#include <optional>

namespace Vantor {

// A bar with the text "2 / 3". Setting the same numbers again costs nothing.
class UIDailyProgress final : public Component {
public:
    void Set(int amount, int max, bool immediately);

    // It is 0 until the first Set. The slot's description takes its number from here.
    int Max() const { return _max; }

    // A new reference or format field has to be added to this list as well, or the describer won't
    // know of it.
    static void Describe(Describer<UIDailyProgress>& type) { type.Fields<&UIDailyProgress::_progress, &UIDailyProgress::_amountLabel>(); }

private:
    Ref<Image> _progress;
    Ref<Label> _amountLabel;
    // An amount of -1 differs from every real one, so even a first Set(0, 0) writes the text.
    int _amount = -1, _max = 0;
};

// One slot of the daily window.
class UIDailyQuestElement final : public Component {
public:
    using SlotState = DailyQuestPopupSlotModel::State;

    Event<> Clicked;

    // Subscribes to the button, so a second call would raise Clicked twice for each tap.
    void Initialize();
    bool TrySetState(SlotState state, bool immediately); // returns false if it has that state already
    void SetSelected(bool isSelected, bool immediately);
    // Call it after Progress().Set, and again when the maximum changes, because the text isn't
    // updated by itself.
    void SetDescription(std::string_view format); // {0} is the progress bar's maximum
    void SetAmountReward(int amount);
    void ActiveNotification(bool active, bool immediately);
    Tween Claim(); // ignores taps until the clip has ended

    void SetIcon(std::shared_ptr<const Sprite> icon) { _icon->SetSprite(std::move(icon)); }

    void SetTitle(std::string_view title) { _title->SetText(title); }

    UIDailyProgress& Progress() const { return *_bar; }

    // Empty until the first TrySetState, which lets that first call through whatever the state is.
    std::optional<SlotState> State() const { return _state; }

    Platform::Button& Button() const { return *_button; }

    Object& HandPivot() const { return *_handPivot; }

    Vector3 GetFlyOutPosition() const { return _flyOutPivot->Position(); }

    static void Describe(Describer<UIDailyQuestElement>& type) {
        using Slot = UIDailyQuestElement;
        type.Fields<&Slot::_clips, &Slot::_notification, &Slot::_title, &Slot::_description, &Slot::_rewardAmount,
            &Slot::_descriptionHighlightsColor, &Slot::_bar, &Slot::_icon, &Slot::_button, &Slot::_handPivot, &Slot::_flyOutPivot>();
    }

private:
    // Allows taps in the states Active and Pending.
    void RefreshButton();

    Ref<TweenSequenceController> _clips, _notification;
    Ref<Label> _title, _description, _rewardAmount;
    Color _descriptionHighlightsColor;
    Ref<UIDailyProgress> _bar;
    Ref<Image> _icon;
    Ref<Platform::Button> _button;
    Ref<Object> _handPivot, _flyOutPivot;

    std::optional<SlotState> _state;
    // Empty at first, so that the first SetSelected plays a clip for false too and brings the slot
    // into a defined look.
    std::optional<bool> _isSelected;
    bool _isActiveNotification = false;
};

// The stash at the top of the daily window. It takes taps only while it can be claimed.
class UIDailyQuestHeader final : public Component {
public:
    Event<> Clicked;

    void Initialize();
    // Doesn't compare with the former state; the window's SetState filters repeated calls.
    void SetState(DailyQuestPopupModel::State state, bool immediately);
    void SetProgress(int amount, int maxAmount, bool immediately);
    void SetTotalRewardAmount(int amount);

    void PlayClaimFx() { _claimFx->Play("Claim"); }

    // Rewards fly out from the button, as the header has no pivot of its own for this, unlike a
    // slot.
    Vector3 GetFlyOutPosition() const { return _button->GetObject().Position(); }

    static void Describe(Describer<UIDailyQuestHeader>& type) {
        using Header = UIDailyQuestHeader;
        type.Fields<&Header::_states, &Header::_claimFx, &Header::_bar, &Header::_button, &Header::_claimRewardLabel, &Header::_description,
            &Header::_descriptionFormat>();
    }

private:
    Ref<TweenSequenceStateController> _states;
    Ref<TweenSequenceController> _claimFx;
    Ref<UIDailyProgress> _bar;
    Ref<Button> _button;
    // Several labels can show the reward; SetTotalRewardAmount writes the same number to each.
    std::vector<Ref<Label>> _claimRewardLabel;
    Ref<Label> _description;
    FormatText<1> _descriptionFormat; // {0} is the stash's goal
};

// The daily window: the stash, and below it the slots, or the timer while the stash waits for its reset.
class UIDailyQuestsView final : public UIElement, public IShowElement, public IHideElement {
public:
    Event<> Closed, SkipClicked;
    Event<int> QuestClicked;

    void Initialize();
    // While the stash waits for its reset, this hides the slots and shows _completeRoot instead.
    void SetState(DailyQuestPopupModel::State state);
    void SetTimer(int seconds);
    // Returns null if no slot has the state Pending, so callers must check the result.
    UIDailyQuestElement* GetFirstPendingElement() const;

    // at() throws for a slot out of range, and so does a negative one, which becomes a huge
    // size_t.
    UIDailyQuestElement& Element(int slot) const { return *_elements.at(size_t(slot)); }

    UIDailyQuestHeader& Header() const { return *_header; }

    Button& CloseButton() const { return *_closeButtons.at(0); }

    bool IsShowProcess() const override { return _showHide.IsShowProcess(); }

    bool IsShowed() const override { return _showHide.IsShowed(); }

    bool IsHideProcess() const override { return _showHide.IsHideProcess(); }

    // True only when the window is neither appearing, shown nor disappearing. During the hide
    // animation it is still false, so a change of state in that time is animated.
    bool IsHided() const override { return !IsShowProcess() && !IsShowed() && !IsHideProcess(); }

    void Show(bool immediately) override { _showHide.Show(immediately); }

    void Hide(bool immediately) override { _showHide.Hide(immediately); }

    static void Describe(Describer<UIDailyQuestsView>& type) {
        using View = UIDailyQuestsView;
        type.Fields<&View::_showHide, &View::_completeRoot, &View::_header, &View::_elements, &View::_timerLabel, &View::_timerLabelFormat,
            &View::_closeButtons, &View::_skipButton>();
    }

private:
    ShowHideController _showHide;
    Ref<Object> _completeRoot;
    Ref<UIDailyQuestHeader> _header;
    std::vector<Ref<UIDailyQuestElement>> _elements;
    Ref<Label> _timerLabel;
    FormatText<1> _timerLabelFormat;
    std::vector<Ref<Button>> _closeButtons; // tutorials point at the first
    Ref<Button> _skipButton;

    // Empty until the first SetState, so that even the initial state reaches the header and the
    // slots.
    std::optional<DailyQuestPopupModel::State> _state;
    // Starts at -1 so that a first time of 0 seconds is written as well.
    int _shownSeconds = -1;
};

} // namespace Vantor
