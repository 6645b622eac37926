/*
 * Shows the lines of a cinematic part's dialogs in speech windows. OnCreated builds a Dialog for
 * each asset and hides everything until the part switches this component on; the timeline then
 * moves through dialogs and lines, and ShowDialog puts the current line on the screen.
 */
#include "app/cinematics/UICinematicDialogs.h"

#include "core/persistence/StateServices.h"
#include "core/utility/StringExt.h"

#include <clocale>
#include <cwctype>

namespace Vantor {

// In capitals, also letters that UpperCased leaves alone, such as the second one of "Jürgen".
static std::string Capitals(const std::string& name) {
    // Created once and kept; if the system lacks this locale, UpperCased has to do.
    static const locale_t alphabets = newlocale(LC_CTYPE_MASK, "C.UTF-8", nullptr);
    if (!alphabets) return UpperCased(name);
    std::string result;
    // TakeCharacter moves the position on, by a whole character and not by a byte.
    for (size_t at = 0; at < name.size();) AppendCharacter(result, towupper_l(TakeCharacter(name, at), alphabets));
    return result;
}

void UICinematicDialogs::OnCreated() {
    for (const DialogAsset* asset : _dialogAssets) {
        if (asset->Items.empty()) {
            // The shared asset is constant, so a copy is parsed. The Dialog keeps a pointer to it,
            // so the copy must live as long.
            DialogAsset& parsed = _parsedAssets.Add(*asset);
            parsed.ParseDialogText();
            asset = &parsed;
        }
        _dialogs.emplace_back(*asset);
    }
    for (const DialogWindow& window : _dialogWindows) window.UIDialogWindow->SetActive(false);
    _skipButton->Init();
    _skipButton->SkipClicked.Subscribe(*this, [this] { SkipClicked.Raise(); });
    SetActive(false);
}

std::string UICinematicDialogs::PlayerName() {
    std::string name = Capitals(SavedGame().PlayerState.PlayerName);
    return name.empty() ? "Player" : name;
}

void UICinematicDialogs::ShowDialog() {
    if (_dialogWindows.empty()) return;
    if (_currentUIWindow) _currentUIWindow->SetActive(false);
    // Throws if the dialog number is out of range or the dialog has no lines.
    const DialogItem& line = _dialogs.at(_currentDialog).Current();
    std::string player = PlayerName();

    auto own = std::ranges::find(_dialogWindows, line.Name, &DialogWindow::Id);
    _currentUIWindow = (own == _dialogWindows.end() ? _dialogWindows.front() : *own).UIDialogWindow;
    _currentUIWindow->SetActive(true);
    if (_isFadeIn) {
        // Made transparent first, so that the window does not flash up before it fades in.
        _currentUIWindow->SetOpacity(0);
        _currentUIWindow->Appear();
    }
    _currentUIWindow->SetName(line.Name == "Player" ? player : line.Name);
    _currentUIWindow->AnimateDialog(Replaced(line.Text, "[playername]", player), line.TimeBetweenLetters, line.Progressive);
}

void UICinematicDialogs::ShowDialogOnSide(bool isRight) {
    ShowDialog();
    if (_currentUIWindow) _currentUIWindow->SetTailSide(isRight);
}

void UICinematicDialogs::DisappearDialogs() {
    for (const DialogWindow& window : _dialogWindows) window.UIDialogWindow->Disappear();
}

} // namespace Vantor
