/*
 * Sets up the gameplay services by hand. The order matters: the camera setup and the plain
 * services are registered first, UnitService is then built from the registered
 * CharacterUnitService, the pack's components follow, and the awake call comes last, when all of
 * them are registered.
 */
#include "playtest/show/ShowServices.h"

#include "core/pools/SceneObjectPool.h"
#include "core/services/Delay.h"
#include "hud/input/RawInput.h"
#include "platform/scene/Scenes.h"
#include "ui/developer/DebugMenuService.h"
#include "ui/developer/DebugStateService.h"
#include "units/bars/HealthBarService.h"
#include "units/feedback/CharacterFxService.h"
#include "units/feedback/HealthChangeToastService.h"
#include "units/model/UnitService.h"
#include "world/rendering/CameraSceneSetup.h"
#include "world/rendering/MainCameraService.h"

namespace Vantor {

// Expands to one registration for each type, in the order in which they are listed.
template <class... T> static void Register() { (Services::Register<T>(Make<T>(), ServiceLifetime::Gameplay), ...); }

void ShowServices::OnAwake() {
    // The scene must hold an active CameraSceneSetup; the first one found is used.
    std::vector<CameraSceneSetup*> cameras = Scenes::FindAll<CameraSceneSetup>(Inactive::Skip);
    Services::Register<CameraSceneSetup>(*cameras.front(), ServiceLifetime::Gameplay);
    Register<SceneObjectPoolStorage, MainCameraService, RawInput, HealthBarService, HealthChangeToastService, CharacterFxService,
        CharacterUnitService, DebugStateService, DebugMenuService>();
    Services::Register<Delay>(Make<Delay>(*this), ServiceLifetime::Gameplay);
    std::vector<IUnitService*> units{&Services::Get<CharacterUnitService>()};
    Services::Register<UnitService>(Make<UnitService>(units), ServiceLifetime::Gameplay);
    // The pack is read-only here, so copies below this object are registered in place of its own
    // components.
    for (const SceneComponentService* original : _pack->SceneComponentServices)
        Clone(*original, &GetObject()).Register(ServiceLifetime::Gameplay);
    Services::Awake(ServiceLifetime::Gameplay);
}

} // namespace Vantor
