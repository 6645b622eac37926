/*
 * Gives quest presenters a single object to drive for a whole row. Text and timer calls are handed
 * to the header, calls with an index go to one of the lines, and the rest acts on the row itself.
 * Initialize has to come first, because it connects the line buttons, stores the header colors and
 * hides the row. As a fading HUD element the row exposes only its base alpha group, so outside
 * fades and the row's own show and hide animations work on different groups.
 */
#pragma once

#include "hud/switcher/IFadingHudElement.h"
#include "quests/hud/UIQuestHeader.h"
#include "ui/tweening/TweenSequenceController.h"

namespace Vantor {

// A quest's row on the HUD: a header, and below it one line for each resource that the running step asks for.
class UIQuestView final : public UIElement, public IFadingHudElement {
public:
    // Carries the line's position in _subElements. Lines without a button don't raise it.
    Event<int> SubElementClicked;

    void Initialize(); // called once, by the list
    void Expand(bool immediately);
    void Collapse(bool immediately);

    bool IsExpanded() const { return _isExpanded; } // not used in this city

    void SetQuestText(std::string_view title) { _header->SetQuestText(title); }

    void SetChapterNumber(int chapterNumber, std::string_view chapterName) { _header->SetChapterNumber(chapterNumber, chapterName); }

    // Rebuilds the layout as well, which the time and progress setters below don't do.
    void SetTimerActive(bool active);

    void SetTimerTime(TimeSpan time) { _header->SetTimerTime(time); }

    void SetTimerProgress(float progress) { _header->SetTimerProgress(progress); }

    // Call it after a show animation has begun, since that makes the button interactable again.
    void SetBlocked();
    void SetUnblocked();

    void SetVisibleToolUpgrade(bool isVisible) { _toolUpgradeButtons->SetActive(isVisible); } // not used in this city

    void SetExpandArrowVisibility(bool isVisible) { _expandArrow->SetActive(isVisible); }

    Vector3 GetFlyInPosition() const { return _header->GetFlyInPosition(); }

    Routine AnimateShow();
    Routine AnimateHide();
    Routine AnimateNewQuest();
    Routine AnimateComplete(); // leaves the row invisible
    Routine AnimateFail();

    // An index out of range throws, except in IsElementHidden and IsCompleted, which return true.
    UISubElement& GetSubElement(int index) const { return *_subElements.at(size_t(index)); }

    bool IsElementHidden(int index) const { return !HasLine(index) || !GetSubElement(index).IsActiveSelf(); }

    bool IsCompleted(int index) const { return !HasLine(index) || GetSubElement(index).IsCompleted; }

    void SetComplete(int index, bool complete) { GetSubElement(index).SetCompleted(complete); }

    void ShowSubElement(int index);
    void HideSubElement(int index);
    void HideSubElements();
    void SelectHeader();
    void SelectSubElement(int index);
    void ClearSubElementSelection();

    // Stays at 1 while the row's own show or hide animation fades the panel group, so it doesn't
    // tell how far that fade has come.
    float Alpha() const override { return _baseCanvasGroup->Alpha(); }

    void SetAlpha(float alpha) override;

    void SetInteractable(bool isInteractable) override { _baseCanvasGroup->SetInteractable(isInteractable); }

    UIButton& Button() const { return *_button; }

    UIQuestHeader& Header() const { return *_header; }

    Object& TapTutorialPivot() const { return *_tapTutorialPivot; }

    static void Describe(Describer<UIQuestView>& type) {
        using Self = UIQuestView;
        type.Fields<&Self::_header, &Self::_button, &Self::_subElementsBackground, &Self::_toolUpgradeButtons, &Self::_subElements,
            &Self::_baseCanvasGroup, &Self::_panelCanvasGroup, &Self::_backLayoutRect, &Self::_tweenSequenceController, &Self::_layoutRoot,
            &Self::_headerBackgrounds, &Self::_tapTutorialPivot, &Self::_expandArrow>();
    }

private:
    // Also ends the loops over the lines. A negative index has to be refused here: cast to size_t
    // it becomes a huge number, at which GetSubElement throws.
    bool HasLine(int index) const { return index >= 0 && index < std::ssize(_subElements); }

    void PlayFoldClip(std::string_view name, bool immediately);
    // Starts the panel's fade in either direction and returns at once; the caller adds the scale
    // and awaits the header.
    void BeginFade(bool isShown, float seconds);
    void Rebuild();

    Ref<UIQuestHeader> _header;
    Ref<UIButton> _button;
    Ref<Object> _subElementsBackground, _toolUpgradeButtons, _tapTutorialPivot, _expandArrow;
    std::vector<Ref<UISubElement>> _subElements;
    // The panel group is faded by BeginFade alone, the base group is set through SetAlpha.
    Ref<AlphaGroup> _baseCanvasGroup, _panelCanvasGroup;
    // The first is rebuilt when the row's content changes, the second while the row folds or
    // unfolds.
    Ref<Rectangle> _backLayoutRect, _layoutRoot;
    Ref<TweenSequenceController> _tweenSequenceController;
    std::vector<Ref<Image>> _headerBackgrounds;

    // Has the same order as _headerBackgrounds. It is empty before Initialize, and blocking then
    // affects only the button.
    std::vector<Color> _initialColor; // of each header background
    // Set when the fold clip starts, not when it ends.
    bool _isExpanded = false;
};

} // namespace Vantor
