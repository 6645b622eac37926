#include "app/flow/GameplayFlow.h"

#include "activities/daily_quests/DailyQuestService.h"
#include "app/dungeon/DungeonService.h"
#include "app/flow/LevelFlows.h"
#include "app/life/PlayerLifeLoop.h"
#include "bandits/battle_areas/flow/BattleAreaFlowService.h"
#include "core/services/Services.h"
#include "economy/talents/TalentsService.h"
#include "economy/world_items/GoldBatService.h"
#include "economy/world_items/MotorbikeRewardedService.h"
#include "economy/world_items/RewardOfferServices.h"
#include "player/creation/CharacterSetupPresenter.h"
#include "player/hub/PlayerService.h"
#include "player/input/RawInput.h"
#include "player/respawn/PlayerRespawnPointsService.h"
#include "quests/business/LocalQuestService.h"
#include "quests/line/QuestLineService.h"
#include "world/quality/QualityService.h"
#include "world/sound/SoundService.h"
#include "world/streaming/LevelStreamingDirector.h"

namespace Vantor {

void GameplayFlow::OnStart() {
    _gameplayFlowSceneSetup->Init();

    Services::Get<RawInput>().IsCameraTouchEnabled = false; // until the camera tutorial switches it on
    Services::Get<IEnterFlow>().Init();
    if (auto* exitFlow = Services::TryGet<IExitFlow>()) exitFlow->Init();
    StartRoutine(RunRoutine());
}

Routine GameplayFlow::RunRoutine() {
    auto& sounds = Services::Get<SoundService>();
    sounds.SetMuted(!Services::Get<BootStateService>().GetBootState().SettingsState.SoundOn);
    Pose start = Services::Get<PlayerRespawnPointsService>().GetRespawnPlacement();
    co_await Services::Get<LevelStreamingDirector>().LoadInitPartsRoutine(start.Position);
    if (CharacterSetupPresenter::NeedShowCustomization()) co_await CreateCharacterRoutine();
    Services::Get<PlayerLifeLoop>().Init(start);
    Services::Get<PlayerRespawnPointsService>().ForgetDungeon();
    co_await Services::Get<IEnterFlow>().RunRoutine();
    _loadingViewService->GetLoadingPresenter().HideLoading();
    if (_gameplayFlowSceneSetup->IsIntroOnly) {
        co_await ExitRoutine();
        co_return;
    }

    Services::Get<PlayerService>().Enable();
    Services::Get<QuestLineService>().Init();
    Services::Get<DailyQuestService>().Init();
    Services::Get<GoldBatService>().Init();
    Services::Get<ResourceRewardedCollectablesService>().Init();
    Services::Get<WeaponCollectablesService>().Init();
    Services::Get<MotorbikeRewardedService>().Init();
    Services::Get<TalentsService>().Init();
    Services::Get<LocalQuestService>().Run();
    bool isDungeon = !Services::TryGet<IExitFlow>(); // it keeps the index of its city, but has none of its battle areas
    if (!isDungeon) Services::Get<BattleAreaFlowService>().Run();
    sounds.ResumeMainTheme();
    Services::Get<QualityService>().TryStartQualityTest();
    if (_gameplayFlowSceneSetup->CanHideBlackScreen()) _loadingViewService->SetBlackScreenActiveAnimated(false);
    co_await Seconds(1);
    co_await Services::Get<QuestLineService>().RunRoutine();
    co_await ExitRoutine();
}

// A new player chooses a face and a name, between two black screens.
Routine GameplayFlow::CreateCharacterRoutine() {
    auto setup = Make<CharacterSetupPresenter>();
    _loadingViewService->GetLoadingPresenter().HideLoading();
    _loadingViewService->SetBlackScreenActiveAnimated(false);
    co_await setup->InitCustomizationWindowAndShow();
    co_await _loadingViewService->ShowBlackScreenRoutine();
    setup->Hide();
}

// A dungeon has no exit flow; its own service ends it.
Routine GameplayFlow::ExitRoutine() {
    if (auto* exitFlow = Services::TryGet<IExitFlow>())
        co_await exitFlow->RunRoutine();
    else
        co_await Services::Get<DungeonService>().CompleteRoutine();
}

} // namespace Vantor
