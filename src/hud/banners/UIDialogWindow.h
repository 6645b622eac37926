#pragma once

#include "core/Core.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/Graphic.h"

#include <string>
#include <string_view>

namespace Vantor {

// A speech bubble with the speaker's name, whose text appears letter by letter. It runs in real time.
class UIDialogWindow final : public Component {
public:
    void SetOpacity(float opacity) { _canvasGroup->SetAlpha(opacity); }

    void Appear() { Fade(1); }

    void Disappear() { Fade(0); }

    void SetName(std::string_view name) { _name->SetText(name); }

    void SetColor(Color color) { _image->SetColor(color); }

    void SetTailSide(bool isRight);
    RoutineHandle AnimateDialog(std::string_view text, float timeBetweenLetters, bool progressive); // ends with the last letter

    static void Describe(Describer<UIDialogWindow>& type) {
        using W = UIDialogWindow;
        type.Fields<&W::_canvasGroup, &W::_name, &W::_text, &W::_backGroundWithTail, &W::_leftScale, &W::_rightScale, &W::_image>();
    }

private:
    void Fade(float alpha);
    Routine TypeRoutine(std::string text, float timeBetweenLetters, bool progressive);

    Ref<AlphaGroup> _canvasGroup;
    Ref<Label> _name, _text;
    Ref<Image> _backGroundWithTail, _image;
    float _leftScale = -1, _rightScale = 1;
};

} // namespace Vantor
