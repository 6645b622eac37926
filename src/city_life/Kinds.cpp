/*
 * Registers the city's components and content records by kind, and adds its services to the makers
 * of a level. The two functions share no state. The second is handed the level's setup but ignores
 * it, so the same six services are added whatever the level.
 */
#include "city_life/Kinds.h"

#include "city_life/bots/BotsService.h"
#include "city_life/bots/UIBotProfileView.h"
#include "city_life/citizens/CitizenWardrobe.h"
#include "city_life/citizens/NpcBehaviourFactory.h"
#include "city_life/driving/TrafficLightService.h"
#include "city_life/passengers/CaptiveTies.h"
#include "city_life/police/Police.h"
#include "city_life/police/PoliceSystem.h"
#include "city_life/population/NpcRewardFactory.h"
#include "city_life/population/TrafficNpcService.h"
#include "city_life/population/TrafficTransportService.h"
#include "core/services/ServiceMakers.h"
#include "platform/content/Content.h"
#include "platform/data/Describe.h"

namespace Vantor {

// The first template argument is the base, Component or Content, and the rest are the kinds listed
// under it. BotsConfig therefore belongs in a Content list and BotArea in a Component list.
void AddCityLifeKinds() {
    AddKinds<Component, BotArea, BotCharacter, BotSelectionMarker, BotStatusBar, UIBotProfileView>();
    AddKinds<Content, BotAssets, BotsConfig>();
    AddKinds<Component, CitizenSpawnPoint, CitizenWardrobe, TrafficLightCross, TrafficLightSingle>();
    AddKinds<Component, CrimeDetector, PoliceCar, Policeman, PoliceSystem>();
    AddKinds<Component, CaptiveTies>();
    AddKinds<Content, NpcConfig>();
}

void AddCityLifeServices(ServiceMakers& makers, const LevelSetup&) {
    makers.Add<BotsService>();
    makers.Add<NpcBehaviourFactory>();
    makers.Add<NpcRewardFactory>();
    makers.Add<TrafficLightService>();
    makers.Add<TrafficNpcService>();
    makers.Add<TrafficTransportService>();
}

} // namespace Vantor
