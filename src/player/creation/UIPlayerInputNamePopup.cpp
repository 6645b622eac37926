/*
 * Passes button clicks on as events and shortens the typed name after each change.
 */
#include "player/creation/UIPlayerInputNamePopup.h"

#include "core/utility/StringExt.h"

namespace Vantor {

void UIPlayerInputNamePopup::OnPrepared() {
    _okButton->Clicked.Subscribe(*this, [this] { OkClicked.Raise(); });
    _closeButton->Clicked.Subscribe(*this, [this] { CloseClicked.Raise(); });
    _nameInputField->Changed.Subscribe(*this, &UIPlayerInputNamePopup::CutName);
}

void UIPlayerInputNamePopup::Show(std::string_view name) {
    _nameInputField->Placeholder = name;
    _nameInputField->SetTextSilently(name);
    _showHideController.Show(false);
    SetActive(true);
    _nameInputField->Focus();
}

// The text is replaced silently because this handles the field's own Changed event and must not
// set it off again.
void UIPlayerInputNamePopup::CutName() { _nameInputField->SetTextSilently(std::string(TrimLength(NameInput(), MostCharacters))); }

} // namespace Vantor
