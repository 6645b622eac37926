/*
 * Fades the bubble, turns its tail and types its text, stopping the component's earlier routines
 * before each new text.
 */
#include "hud/banners/UIDialogWindow.h"

#include "platform/tweens/Movement.h"
#include "ui/widgets/TaggedTextParser.h"
#include "world/sound/SoundService.h"

#include <algorithm>
#include <cctype>

namespace Vantor {

void UIDialogWindow::Fade(float alpha) {
    KillTweens(*_canvasGroup);
    FadeTo(*_canvasGroup, alpha, 1).On(TimeKind::Real);
}

void UIDialogWindow::SetTailSide(bool isRight) {
    Vector3 scale = _backGroundWithTail->GetObject().LocalScale();
    // Only x changes, and its sign mirrors the image: the defaults are -1 for left and 1 for
    // right.
    _backGroundWithTail->GetObject().SetLocalScale({isRight ? _rightScale : _leftScale, scale.y, scale.z});
}

RoutineHandle UIDialogWindow::AnimateDialog(std::string_view text, float timeBetweenLetters, bool progressive) {
    SetActive(true);
    StopRoutines();
    // The text is copied because the routine can outlive the caller's string.
    return StartRoutine(TypeRoutine(std::string(text), timeBetweenLetters, progressive));
}

Routine UIDialogWindow::TypeRoutine(std::string text, float timeBetweenLetters, bool progressive) {
    auto lower = [](unsigned char letter) { return char(std::tolower(letter)); };
    Ref<SoundService> sound = Services::Get<SoundService>();
    // Only the name is lowered, so the pattern must stay in lower case: "City Guard" gives true.
    sound->PlayTextTyping(!std::ranges::search(_name->Text(), std::string_view("city"), {}, lower).empty());
    // Tied to the routine's scope, so the sound also stops when the scope is left early.
    Undo stopSound([sound] {
        if (sound) sound->StopTextTyping();
    });
    _text->SetText("");
    co_await TaggedTextParser::AnimateParsedText(_text, std::move(text), timeBetweenLetters, progressive);
}

} // namespace Vantor
