#include "quest_steps/Kinds.h"

#include "bandits/battle_areas/BattleAreaService.h"
#include "core/persistence/StateServices.h"
#include "core/services/CoroutineHost.h"
#include "hud/tutorials/LoopedTutorials.h"
#include "inventory/InventoryService.h"
#include "player/hub/PlayerService.h"
#include "player/tools/PlayerWeaponsManager.h"
#include "quest_steps/LastingSteps.h"
#include "quest_steps/tutorials/TutorialConfigs.h"
#include "quests/steps/SegmentFactory.h"

// The steps that teach a control or a screen. The hints themselves belong to the HUD and the inventory.
namespace Vantor {

namespace {

class ShowPlayerMovementTutorial final : public RoutineSegment<ShowPlayerMovementTutorialConfig> {
public:
    using RoutineSegment::RoutineSegment;

private:
    Routine Run() override { return UILoopedTutorialPresenter::PresentLoopedTutorial<UIPlayerMovementTutorial>(); }
};

// The camera can't be turned, so there is nothing to teach.
class CameraRotateTutorial final : public InstantSegment<CameraRotateTutorialConfig> {
public:
    using InstantSegment::InstantSegment;

private:
    void Act() override {}
};

// The quest goes on at once; the hint comes with the next fight.
class EnableWeaponPanelSwitchTutorial final : public InstantSegment<EnableWeaponPanelSwitchTutorialConfig> {
public:
    using InstantSegment::InstantSegment;

private:
    void Act() override { Services::Get<CoroutineHost>().StartRoutine(HintInNextFight()); }

    static Routine HintInNextFight() {
        while (!Services::Get<BattleAreaService>().IsPlayerEnteredActiveArea()) co_await NextFrame();
        co_await Seconds(0.6f);
        Services::Get<PlayerService>().WeaponsManager().TryEnableWeaponPanelTutorial();
    }
};

} // namespace

void AddTutorialSteps() { AddSegments<CameraRotateTutorial, EnableWeaponPanelSwitchTutorial, ShowPlayerMovementTutorial>(); }

} // namespace Vantor
