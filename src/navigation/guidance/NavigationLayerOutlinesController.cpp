/*
 * Remembers which cars and characters are outlined and in what type, so that the outlines can go
 * off and come back with their layer. Enabling records the target and applies the outline at once,
 * while SetActive removes or reapplies the recorded ones without forgetting them.
 */
#include "navigation/guidance/NavigationLayerOutlinesController.h"

#include "units/feedback/CharacterOutline.h"
#include "vehicles/body/Car.h"
#include "vehicles/body/CarOutline.h"

namespace Vantor {

void NavigationLayerOutlinesController::EnableOutline(Car& car, NavigationType type) {
    _outlinedTransport[car] = type;
    car.Outline().EnableOverride(type);
}

void NavigationLayerOutlinesController::DisableOutline(Car& car) {
    // A car that is not recorded here is left alone, so a caller may ask several layers in turn.
    if (_outlinedTransport.Remove(car)) car.Outline().DisableOverride();
}

void NavigationLayerOutlinesController::EnableOutline(Character& character, NavigationType type) {
    _outlinedCharacters[character] = type;
    character.Get<CharacterOutline>()->AddOutline(type);
}

void NavigationLayerOutlinesController::DisableOutline(Character& character) {
    if (_outlinedCharacters.Remove(character)) character.Get<CharacterOutline>()->RemoveAllOutlines();
}

void NavigationLayerOutlinesController::SetActive(bool isActive) {
    // A recorded object may be gone by now, hence the test of each reference.
    for (const auto& [car, type] : _outlinedTransport)
        if (car) isActive ? car->Outline().EnableOverride(type) : car->Outline().DisableOverride();
    for (const auto& [character, type] : _outlinedCharacters) {
        auto* outline = character ? character->Get<CharacterOutline>() : nullptr;
        if (outline) isActive ? outline->AddOutline(type) : outline->RemoveAllOutlines();
    }
}

void NavigationLayerOutlinesController::Clear() {
    // The outlines must come off while the maps still list their owners.
    SetActive(false);
    _outlinedTransport.clear();
    _outlinedCharacters.clear();
}

} // namespace Vantor
