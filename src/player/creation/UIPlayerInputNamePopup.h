/*
 * A popup that collects a name and reports its buttons, while the subscriber reads NameInput and
 * decides when to call Hide.
 */
#pragma once

#include "platform/ui/Controls.h"
#include "ui/root/UIElement.h"
#include "ui/widgets/ShowHideController.h"

#include <string>

namespace Vantor {

// Asks for the player's name.
class UIPlayerInputNamePopup final : public UIElement {
public:
    // Also limits the name that CharacterSetupPresenter suggests, so the suggestion fits the field
    // uncut.
    static constexpr size_t MostCharacters = 10;

    Event<> OkClicked, CloseClicked;

    void Show(std::string_view name); // the suggested name

    void Hide() { _showHideController.Hide(false); }

    // Refers to the field's own text; copy it if it must outlast later edits.
    const std::string& NameInput() const { return _nameInputField->Text(); }

    void OnPrepared() override;

    void OnCreated() override { _showHideController.Initialize(); }

    static void Describe(Describer<UIPlayerInputNamePopup>& type) {
        using View = UIPlayerInputNamePopup;
        type.Fields<&View::_showHideController, &View::_nameInputField, &View::_okButton, &View::_closeButton>();
    }

private:
    void CutName();

    ShowHideController _showHideController;
    Ref<TextField> _nameInputField;
    Ref<Button> _okButton, _closeButton;
};

} // namespace Vantor
