/*
 * Builds the service set of a level in three stages: hold the saved states, register the plain
 * services and the scene components, then wake them together. Plain services come from maker
 * functions, one for each area of the game, and are registered in a fixed or shuffled order.
 * Component services come from the loaded scenes and from an optional pack, whose prefabs are
 * cloned.
 */
#include "app/flow/GameplayServicesInitter.h"

#include "activities/Kinds.h"
#include "app/Kinds.h"
#include "app/flow/GameplayServiceOrder.h"
#include "bandits/Kinds.h"
#include "cameras/Kinds.h"
#include "city_life/Kinds.h"
#include "combat/Kinds.h"
#include "construction/Kinds.h"
#include "core/Kinds.h"
#include "core/persistence/StateServices.h"
#include "core/services/NameOrder.h"
#include "core/services/ServiceMakers.h"
#include "devtools/Kinds.h"
#include "economy/Kinds.h"
#include "hud/Kinds.h"
#include "inventory/Kinds.h"
#include "navigation/Kinds.h"
#include "online/Kinds.h"
#include "platform/data/Describe.h"
#include "platform/scene/Scenes.h"
#include "player/Kinds.h"
#include "quests/Kinds.h"
#include "transport/Kinds.h"
#include "units/Kinds.h"
#include "vehicles/Kinds.h"
#include "world/Kinds.h"

namespace Vantor {

// All services are registered before the first one wakes, so each can look up the others.
void GameplayServicesInitter::OnAwake() {
    // Two levels must not share the gameplay lifetime, so leftovers stop the start before anything
    // is registered.
    if (Services::HasAny(ServiceLifetime::Gameplay)) throw InvalidOperation("The services of the last level are still there");
    _gameState = Services::Get<GameStateService>().HoldState();
    _analyticsState = Services::Get<AnalyticsStateService>().HoldState();
    InitPlainServices();
    RegisterSceneComponentServices();
    Services::Awake(ServiceLifetime::Gameplay);
}

void GameplayServicesInitter::InitPlainServices() {
    ServiceMakers makers;
    // A level without a parent for pooled objects uses this object instead.
    LevelSetup level{IsDungeon(), _pooledObjectsParent ? *_pooledObjectsParent : GetObject()};
    AddCoreServices(makers, *this);
    for (auto add :
        {AddAppServices, AddWorldServices, AddUnitServices, AddPlayerServices, AddCameraServices, AddVehicleServices, AddTransportServices,
            AddCombatServices, AddBanditServices, AddCityLifeServices, AddInventoryServices, AddConstructionServices, AddActivityServices,
            AddGuidanceServices, AddEconomyServices, AddQuestServices, AddHudServices, AddOnlineServices, AddDevtoolsServices}) {
        add(makers, level);
    }
    // The adders above only receive the makers; registration happens here. A seed replaces the
    // usual order with a shuffled one, and the same makers are used either way.
    if (auto seed = NameOrder::ShuffleSeed)
        makers.Register(makers.Shuffled(GameplayServiceOrder, *seed), ServiceLifetime::Gameplay);
    else
        makers.Register(GameplayServiceOrder, ServiceLifetime::Gameplay);
}

// Services in the scenes are registered first. A duplicate in the pack then receives no hooks.
void GameplayServicesInitter::RegisterSceneComponentServices() {
    std::vector<SceneComponentService*> services;
    // Components on inactive objects are skipped. The search runs before the cloning, so a clone
    // enters the list only through push_back.
    Scenes::FindAll(services, Inactive::Skip);
    if (_pack) {
        for (const SceneComponentService* original : _pack->SceneComponentServices) {
            // A city takes the whole pack, a dungeon only the services that say they are made in
            // dungeons.
            if (!IsDungeon() || original->IsMadeInDungeons()) services.push_back(&Clone(*original, &GetObject()));
        }
    }
    for (SceneComponentService* service : services) service->Register(ServiceLifetime::Gameplay);
}

void GameplayServicesInitter::Describe(Describer<GameplayServicesInitter>& type) {
    type.Rank(1).Fields<&GameplayServicesInitter::_levelType, &GameplayServicesInitter::_pack>();
    // The parent may be left empty, and InitPlainServices then falls back; the other two fields
    // are not marked optional.
    type.Optional<&GameplayServicesInitter::_pooledObjectsParent>();
}

} // namespace Vantor
