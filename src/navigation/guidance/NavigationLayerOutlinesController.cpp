#include "navigation/guidance/NavigationLayerOutlinesController.h"

#include "core/services/NotYet.h"
#include "units/feedback/CharacterOutline.h"

namespace Vantor {

void NavigationLayerOutlinesController::EnableOutline(Car&, NavigationType) { NotYet("CarOutline"); }

void NavigationLayerOutlinesController::DisableOutline(Car&) { NotYet("CarOutline"); }

void NavigationLayerOutlinesController::EnableOutline(Character& character, NavigationType type) {
    _outlinedCharacters[character] = type;
    character.Get<CharacterOutline>()->AddOutline(type);
}

void NavigationLayerOutlinesController::DisableOutline(Character& character) {
    if (_outlinedCharacters.Remove(character)) character.Get<CharacterOutline>()->RemoveAllOutlines();
}

void NavigationLayerOutlinesController::SetActive(bool isActive) {
    for (const auto& [character, type] : _outlinedCharacters) {
        auto* outline = character ? character->Get<CharacterOutline>() : nullptr;
        if (outline) isActive ? outline->AddOutline(type) : outline->RemoveAllOutlines();
    }
}

void NavigationLayerOutlinesController::Clear() {
    SetActive(false);
    _outlinedTransport.clear();
    _outlinedCharacters.clear();
}

} // namespace Vantor
