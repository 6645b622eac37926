#pragma once

#include "platform/tweens/Tween.h"
#include "quests/hud/UISubElement.h"

namespace Vantor {

// The head of a quest's row: chapter, title, the running step's text, a counter line and a timer. UIQuestView drives it.
class UIQuestHeader final : public Component {
public:
    void SetChapterNumber(int, std::string_view chapterName) { _chapterText->SetText(chapterName); }

    void SetQuestText(std::string_view title) { _questText->SetText(title); }

    std::string_view Title() const { return _questText->Text(); }

    void SetStepText(std::string_view text); // hidden when it is empty or repeats the title

    UISubElement& SubElement() const { return *_subElement; }

    void SetTimerActive(bool active);
    void SetTimerProgress(float progress);
    void SetTimerTime(TimeSpan time);
    void SetSelected(bool active);

    Vector3 GetFlyInPosition() const { return _flyInPivot->Position(); }

    Routine AnimateShow();
    Routine AnimateShowWithoutTitle(); // not used in this city
    Routine AnimateNewQuest();
    Routine AnimateHide();
    Routine AnimateReact(Vector3 initialPosition); // nudges the header away from that world point
    Routine SetComplete();
    Routine SetFailed();

    static void Describe(Describer<UIQuestHeader>& type) {
        using Self = UIQuestHeader;
        type.Fields<&Self::_chapterText, &Self::_questText, &Self::_stepText, &Self::_timerText, &Self::_smallTimerText,
            &Self::_completeText, &Self::_bars, &Self::_gearIcon, &Self::_completeIcon, &Self::_questSelectedBack, &Self::_questPoint,
            &Self::_barParents, &Self::_flyInPivot, &Self::_completeEffect, &Self::_completeTextColor, &Self::_canvas,
            &Self::_reactAmplitude, &Self::_subElement>();
    }

private:
    Tween FadeIn();

    Ref<Label> _chapterText, _questText, _stepText, _timerText, _smallTimerText, _completeText;
    std::vector<Ref<Image>> _bars;
    Ref<Image> _gearIcon, _completeIcon, _questSelectedBack;
    Ref<Object> _questPoint, _flyInPivot;
    std::vector<Ref<Object>> _barParents;
    Ref<ParticleEffect> _completeEffect;
    Color _completeTextColor;
    Ref<AlphaGroup> _canvas;
    float _reactAmplitude = 0; // canvas units
    Ref<UISubElement> _subElement;
};

} // namespace Vantor
