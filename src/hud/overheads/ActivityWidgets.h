#pragma once

#include "platform/ui/Canvas.h"
#include "platform/ui/Graphic.h"
#include "ui/overheads/UIOverheadElement.h"
#include "ui/root/UIElement.h"

#include <chrono>
#include <string>

namespace Vantor {

// An overhead that shows how much of a heist's loot is collected.
class UIHeistProgressOverhead final : public UIOverheadElement {
public:
    using UIOverheadElement::Init;
    void Init(int totalItems); // at least one
    void SetAmount(int collectedItems);
    void Bump(); // one more was collected
    void AnimateCompetion();

    void OnPrepared() override { _initialBarColor = _progressBar->GetColor(); }

    static void Describe(Describer<UIHeistProgressOverhead>& type) {
        using View = UIHeistProgressOverhead;
        type.Base<UIOverheadElement>()
            .Fields<&View::_initialBarValue, &View::_collectedColor, &View::_completedColor, &View::_progressBar, &View::_tickImage,
                &View::_text>();
    }

private:
    float _initialBarValue = 0; // the fill while nothing is collected
    Color _collectedColor, _completedColor, _initialBarColor;
    Ref<Image> _progressBar, _tickImage;
    Ref<Label> _text;
    int _totalItems = 1;
};

// A countdown over a building.
class UITimerOverhead final : public UIOverheadElement {
public:
    void SetTimeAndProgress(float currentTime, float progress); // once a frame: the fill follows a tenth of the way each call
    static std::string GetTimeString(float currentSeconds);

    static void Describe(Describer<UITimerOverhead>& type) {
        type.Base<UIOverheadElement>().Fields<&UITimerOverhead::_progress, &UITimerOverhead::_timeText>();
    }

private:
    Ref<Image> _progress;
    Ref<Label> _timeText;
};

// A countdown in a quest's row. Not used in this city.
class UITimerView final : public Component {
public:
    void Init();
    void Show();
    void Hide();

    void SetTime(std::chrono::duration<double> time) { _timeText->SetText(SetTimer(time)); }

    static std::string SetTimer(std::chrono::duration<double> time); // only formats the time

    void SetProgress(float progress) { _progress->SetFilled(progress); }

    static void Describe(Describer<UITimerView>& type) {
        type.Fields<&UITimerView::_base, &UITimerView::_progress, &UITimerView::_timeText>();
    }

private:
    Ref<AlphaGroup> _base;
    Ref<Image> _progress;
    Ref<Label> _timeText;
};

// A street race's countdown, and the player's place in it.
class UIRaceWidget final : public UIElement {
public:
    Routine TimerRoutine(Function<void(bool isLast)> onWord = {}); // 3, 2, 1, GO!, one a second

    void ShowPlace() { _textPlace->SetActive(true); }

    void HidePlace() { _textPlace->SetActive(false); }

    void SetPlace(int place) { _textPlace->SetText(GetPlaceText(place)); }

    static std::string GetPlaceText(int place);

    void OnCreated() override { _base->SetActive(false); }

    static void Describe(Describer<UIRaceWidget>& type) {
        using View = UIRaceWidget;
        type.Fields<&View::_base, &View::_text3, &View::_text2, &View::_text1, &View::_textGo, &View::_textPlace>();
    }

private:
    static void InitText(Label& text);

    Ref<Object> _base;
    Ref<Label> _text3, _text2, _text1, _textGo, _textPlace;
};

} // namespace Vantor
