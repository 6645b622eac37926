#include "player/Kinds.h"

#include "core/services/ServiceMakers.h"
#include "platform/data/Describe.h"
#include "player/creation/UICharacterSetup.h"
#include "player/creation/UIPlayerInputNamePopup.h"
#include "player/farming/HaulerConfig.h"
#include "player/farming/PlayerMeleeView.h"
#include "player/farming/ToolService.h"
#include "player/farming/UIToolLevelUpPopup.h"
#include "player/hub/BackpackObject.h"
#include "player/hub/Player.h"
#include "player/hub/PlayerPositionPersistence.h"
#include "player/hub/PlayerService.h"
#include "player/hub/PlayerStateProvider.h"
#include "player/interactions/ActivationZoneAABB.h"
#include "player/interactions/InteractionAreaView.h"
#include "player/movement/ParkourObject.h"
#include "player/progress/PlayerLevelUnlockService.h"
#include "player/respawn/PlayerRespawnPoint.h"
#include "player/respawn/PlayerRespawnPointsService.h"
#include "player/tools/HitTriggers.h"
#include "player/tools/IngameCircle.h"

namespace Vantor {

void AddPlayerKinds() {
    AddKinds<Component, ActivationZoneAABB, BackpackObject, BatTriggerListener, HitTrigger, IngameCircle, InteractionAreaView, Ladder,
        ParkourObject, ParkourVisualTag, Player, PlayerFx, PlayerLevelUnlockObject, PlayerRespawnPoint>();
    AddKinds<Component, UICharacterChoice, UICharacterSetup, UIPlayerInputNamePopup>();
    AddKinds<Content, PlayerConfig, PlayerLevelUnlockConfig>();
    AddKinds<Component, PlayerMeleeView, UIToolLevelUpPopup>();
    AddKinds<Content, HaulerConfig>();
    AddKinds<Content, MeleeFarmerAssets>();
}

void AddPlayerServices(ServiceMakers& makers, const LevelSetup& level) {
    if (level.IsDungeon) {
        makers.Add<IPlayerStateProvider, DungeonPlayerStateProvider>();
        makers.Add<IPlayerPositionPersistence, DungeonPlayerPositionPersistence>();
    } else {
        makers.Add<IPlayerStateProvider, CityPlayerStateProvider>();
        makers.Add<IPlayerPositionPersistence, CityPlayerPositionPersistence>();
    }
    makers.Add<PlayerRespawnPointsService>();
    makers.Add<PlayerService>();
    makers.Add<ToolService>();
}

} // namespace Vantor
