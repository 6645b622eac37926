#pragma once

#include "core/Core.h"
#include "core/persistence/CharacterGender.h"
#include "player/creation/UICharacterSetup.h"
#include "player/creation/UIPlayerInputNamePopup.h"

#include <string>

namespace Vantor {

class CharacterSkin;

// Lets a new player choose a face and a name. What he chooses goes straight into the game's state, and is saved when he has a name.
class CharacterSetupPresenter final : public Owner {
public:
    CharacterSetupPresenter();

    static bool NeedShowCustomization(); // nobody has chosen yet

    Routine InitCustomizationWindowAndShow(); // until he is done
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
    std::string _playerName; // if he doesn't want to think of one
};

} // namespace Vantor
