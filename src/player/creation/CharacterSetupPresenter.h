#pragma once

#include "core/Core.h"
#include "core/persistence/CharacterGender.h"
#include "player/creation/UICharacterSetup.h"
#include "player/creation/UIPlayerInputNamePopup.h"

#include <string>

namespace Vantor {

class CharacterSkin;

// Runs character creation. Choices go straight into the game state, which is saved once the player has a name.
class CharacterSetupPresenter final : public Owner {
public:
    CharacterSetupPresenter();

    static bool NeedShowCustomization(); // true until the player has a name

    Routine InitCustomizationWindowAndShow(); // ends when the name is confirmed
    void Hide();

private:
    template <class Choice> void Choose(SavedText& id, const std::vector<Choice>& choices, int step);
    void OnGenderChanged(CharacterGender gender);
    void OnContinueClicked();
    void OnNamePopupOkClicked();
    void CreatePreview();
    void UpdateAssets();

    Ref<UICharacterSetup> _uiCharacterSetup;
    Ref<UIPlayerInputNamePopup> _playerInputNamePopup;
    Ref<CharacterSkin> _uiCharacterSkin;
    std::string _playerName; // the suggested name, also used for a blank input
};

} // namespace Vantor
