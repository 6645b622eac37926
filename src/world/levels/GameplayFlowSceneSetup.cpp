/*
 * Hands out the level's cinematics and decides whether the black screen may lift.
 */
#include "world/levels/GameplayFlowSceneSetup.h"

#include "story/LastingSteps.h"
#include "story/QuestLineStateService.h"

namespace Vantor {

void GameplayFlowSceneSetup::Init() {
    if (_cityIntroCinematic) _cityIntroCinematic->Init();
    if (_cityOutroCinematic) _cityOutroCinematic->Init();
}

// Gives a reference in both cases, so callers can run the result without a null check; the stub's
// routine ends at once.
static ICinematic& CinematicOrStub(ICinematic* cinematic) { return cinematic ? *cinematic : StubCinematic::Instance(); }

ICinematic& GameplayFlowSceneSetup::GetCityIntroCinematic() const { return CinematicOrStub(_cityIntroCinematic.Get()); }

ICinematic& GameplayFlowSceneSetup::GetCityOutroCinematic() const { return CinematicOrStub(_cityOutroCinematic.Get()); }

// The quest state is looked up only when the flag is set.
bool GameplayFlowSceneSetup::CanHideBlackScreen() const {
    return !_isBlackScreenDisabledByQuest || Services::Get<QuestLineStateService>().IsAnyDone<DisableBlackScreenOnStartConfig>();
}

} // namespace Vantor
