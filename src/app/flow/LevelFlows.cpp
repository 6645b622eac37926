/*
 * Implements how cities and dungeons start, end and handle a death, behind the interfaces that the
 * gameplay flow calls. Init must run before RunRoutine, because the city's flow reads there
 * whether autosave is enabled and uses the answer later for the HUD.
 */
#include "app/flow/LevelFlows.h"

#include "app/dungeon/DungeonService.h"
#include "cameras/rig/CameraMover.h"
#include "cameras/weather/CameraFxService.h"
#include "core/services/Services.h"
#include "hud/switcher/HudVisibilitySwitcher.h"
#include "story/LastingSteps.h"
#include "story/QuestLineStateService.h"
#include "world/levels/AppScenes.h"

namespace Vantor {

static constexpr float FarAway = 2; // times the usual camera distance; the camera flies in from there

void CityEnterFlow::Init() {
    _autoSaveEnabled = Services::Get<QuestLineStateService>().IsAnyDone<EnableGameStateAutoSaveConfig>();
    Services::Get<CameraMover>().CameraFlyToPlayer(FarAway);
}

Routine CityEnterFlow::RunRoutine() {
    auto& hud = Services::Get<HudVisibilitySwitcher>();
    hud.StartTemporaryInvisibility(false);
    if (_gameplayFlowSceneSetup->IsIntroOnly || _cityLoadService->ShouldPresentCityIntro() || _gameplayFlowSceneSetup->IsAlwaysShowIntro) {
        co_await _gameplayFlowSceneSetup->GetCityIntroCinematic().RunRoutine();
        // Recorded only after the cinematic has ended, so an intro that was cut short doesn't
        // count as presented.
        _cityLoadService->SetCityIntroPresented();
    }
    // If neither condition holds, the HUD is still hidden when this routine ends.
    if (_gameplayFlowSceneSetup->ShouldShowUIAtStart || _autoSaveEnabled) hud.StopTemporaryInvisibility(false);
}

void DungeonEnterFlow::Init() {
    Services::Get<CameraFxService>().StopAllFx(); // no rain below ground
    Services::Get<CameraMover>().CameraFlyToPlayer(FarAway);
}

// Unlike the city's intro, this one plays on every entry.
Routine DungeonEnterFlow::RunRoutine() { return Services::Get<GameplayFlowSceneSetup>().GetCityIntroCinematic().RunRoutine(); }

Routine CityExitFlow::RunRoutine() {
    int city = _gameStateService->GetGameState().CityLoadState.ActiveCityIndex, next = city + 1;
    // From city 3 the next is 4: the change happens only if neither is an island and city 4
    // exists. Otherwise the level stays as it is.
    if (!AppScenes::IsIslandScene(city) && !AppScenes::IsIslandScene(next) && _cityLoadService->HasCity(next)) {
        _cityLoadService->ChangeAndRunCity(next);
    }
    co_await NextFrame();
}

Routine DungeonExitFlow::RunRoutine() { return Services::Get<DungeonService>().CompleteRoutine(); }

void DungeonReviveLogicProvider::Provide() {
    // The cooldown is set before the reload, so the city starts with it running.
    Services::Get<DungeonService>().SetCooldown();
    _cityLoadService->ReloadAndRunActiveCity();
}

} // namespace Vantor
