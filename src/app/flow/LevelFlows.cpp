#include "app/flow/LevelFlows.h"

#include "app/scenes/AppScenes.h"
#include "core/services/ServiceMakers.h"

namespace Vantor {

void DungeonEnterFlow::Init() { NotYet("CameraMover"); }

Routine DungeonEnterFlow::RunRoutine() {
    NotYet("ICinematic"); // the intro
    co_return;
}

Routine CityExitFlow::RunRoutine() {
    int city = _gameStateService->GetGameState().CityLoadState.ActiveCityIndex, next = city + 1;
    if (!AppScenes::IsIslandScene(city) && !AppScenes::IsIslandScene(next) && _cityLoadService->HasCity(next)) {
        _cityLoadService->ChangeAndRunCity(next);
    }
    co_await NextFrame();
}

void DungeonReviveLogicProvider::Provide() {
    NotYet("DungeonService"); // its cooldown begins now
    _cityLoadService->ReloadAndRunActiveCity();
}

} // namespace Vantor
