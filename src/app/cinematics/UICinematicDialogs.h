#pragma once

#include "app/cinematics/Dialog.h"
#include "hud/banners/UIDialogWindow.h"
#include "hud/buttons/SmallButtons.h"
#include "platform/base/Tables.h"

#include <string>
#include <vector>

namespace Vantor {

// The speech windows and the skip button of a cinematic part. The part's timeline chooses the dialog and steps through its lines.
class UICinematicDialogs final : public Component {
public:
    struct DialogWindow {
        std::string Id; // the speaker's name
        Ref<Vantor::UIDialogWindow> UIDialogWindow;
    };

    Event<> SkipClicked;

    static std::string PlayerName();

    void ShowDialog(); // the current line
    void ShowDialogOnSide(bool isRight);
    void DisappearDialogs();

    const std::string& GetCurrentDialog() const { return _dialogs.at(_currentDialog).Id(); } // not used in this city

    bool IsCurrentDialogCompleted() const { return _dialogs.at(_currentDialog).IsCompleted(); } // not used in this city

    void NextItem() { _dialogs.at(_currentDialog).MoveToNextDialog(); }

    void PrevItem() { _dialogs.at(_currentDialog).MoveToPreviousDialog(); }

    void SetDialog(int id) { _currentDialog = size_t(id); }

    void NextDialog() { _currentDialog += _currentDialog + 1 < _dialogs.size(); }

    void PrevDialog() { _currentDialog -= _currentDialog > 0; }

    void ActivateSkipButton(bool isActive) { _skipButton->SetActive(isActive); }

    void SetSkipButtonAppear() { _skipButton->Appear(); }

    void SetFadeIn(bool isFadeIn) { _isFadeIn = isFadeIn; }

    void OnCreated() override;

    static void Describe(Describer<UICinematicDialogs>& type) {
        using View = UICinematicDialogs;
        type.Fields<&View::_dialogAssets, &View::_dialogWindows, &View::_skipButton, &View::_isFadeIn>();
        type.Methods<&View::ShowDialog, &View::ShowDialogOnSide, &View::DisappearDialogs, &View::NextItem, &View::PrevItem,
            &View::SetDialog, &View::NextDialog, &View::PrevDialog, &View::ActivateSkipButton, &View::SetSkipButtonAppear,
            &View::SetFadeIn>();
    }

private:
    std::vector<const DialogAsset*> _dialogAssets;
    std::vector<DialogWindow> _dialogWindows; // the first serves speakers without their own
    Ref<UISkipButton> _skipButton;
    bool _isFadeIn = false;

    SavedList<DialogAsset> _parsedAssets; // of those that content gives as a text
    std::vector<Dialog> _dialogs;
    size_t _currentDialog = 0;
    Ref<UIDialogWindow> _currentUIWindow;
};

} // namespace Vantor
