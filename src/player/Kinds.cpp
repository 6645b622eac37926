/*
 * Registers the player's part of the game: first its component and content types, then the
 * services of a level. AddPlayerKinds passes on types alone, grouped under a common base, so it
 * needs no level. AddPlayerServices fills the makers it is given, and the level decides which
 * state provider and position persistence go in. Neither function keeps state of its own.
 */
#include "player/Kinds.h"

#include "core/services/ServiceMakers.h"
#include "platform/content/Content.h"
#include "platform/data/Describe.h"
#include "player/attacker/TargetSelectionRing.h"
#include "player/creation/UICharacterSetup.h"
#include "player/creation/UIPlayerInputNamePopup.h"
#include "player/farming/HaulerConfig.h"
#include "player/farming/PlayerMeleeView.h"
#include "player/farming/ToolService.h"
#include "player/farming/UIToolLevelUpPopup.h"
#include "player/hub/BackpackObject.h"
#include "player/hub/PlayerPositionPersistence.h"
#include "player/hub/PlayerService.h"
#include "player/hub/PlayerStateProvider.h"
#include "player/interactions/ActivationZoneAABB.h"
#include "player/interactions/InteractionAreaView.h"
#include "player/movement/ParkourObject.h"
#include "player/progress/PlayerLevelUnlockService.h"
#include "player/progress/PlayerStatsService.h"
#include "player/respawn/PlayerRespawnPoint.h"
#include "player/respawn/PlayerRespawnPointsService.h"
#include "player/tools/HitTriggers.h"
#include "player/tools/IngameCircle.h"
#include "units/character/Player.h"

namespace Vantor {

void AddPlayerKinds() {
    // The first argument is the base under which the others are registered, so a new component
    // goes after Component here, and a new content record into a call that starts with Content.
    AddKinds<Component, ActivationZoneAABB, BackpackObject, BatTriggerListener, HitTrigger, IngameCircle, InteractionAreaView, Ladder,
        ParkourObject, ParkourVisualTag, PlayerLevelUnlockObject, PlayerRespawnPoint>();
    AddKinds<Component, UICharacterChoice, UICharacterSetup, UIPlayerInputNamePopup>();
    AddKinds<Content, PlayerConfig, PlayerLevelUnlockConfig>();
    AddKinds<Component, PlayerMeleeView, UIToolLevelUpPopup>();
    AddKinds<Component, TargetAnimation, TargetSelectionRing>();
    AddKinds<Content, PlayerSkillsAssets, PlayerStatsAssets, PlayerStatsConfig>();
    AddKinds<Content, HaulerConfig>();
    AddKinds<Content, MeleeFarmerAssets>();
}

void AddPlayerServices(ServiceMakers& makers, const LevelSetup& level) {
    // Both branches fill the same two interfaces, so a call adds one implementation of each. A
    // further interface that differs by level needs an entry in both branches.
    if (level.IsDungeon) {
        makers.Add<IPlayerStateProvider, DungeonPlayerStateProvider>();
        makers.Add<IPlayerPositionPersistence, DungeonPlayerPositionPersistence>();
    } else {
        makers.Add<IPlayerStateProvider, CityPlayerStateProvider>();
        makers.Add<IPlayerPositionPersistence, CityPlayerPositionPersistence>();
    }
    makers.Add<PlayerRespawnPointsService>();
    makers.Add<PlayerStatsService>();
    makers.Add<PlayerService>();
    makers.Add<ToolService>();
}

} // namespace Vantor
