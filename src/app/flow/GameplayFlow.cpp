/*
 * Takes a level from its first frame to its exit in one routine: prepare and show the level, run
 * the quest line, then run the exit flow. The enter and exit flows are looked up by interface, so
 * cities and dungeons share this sequence. An intro-only level skips the quest line and goes
 * straight to the exit.
 */
#include "app/flow/GameplayFlow.h"

#include "app/flow/LevelFlows.h"
#include "app/life/PlayerLifeLoop.h"
#include "app/quality/QualityService.h"
#include "core/services/Services.h"
#include "hud/input/RawInput.h"
#include "player/creation/CharacterSetupPresenter.h"
#include "player/hub/PlayerService.h"
#include "player/respawn/PlayerRespawnPointsService.h"
#include "quests/line/QuestLineService.h"
#include "units/character/PlayerHooks.h"
#include "world/levels/SceneService.h"
#include "world/sound/SoundService.h"
#include "world/streaming/LevelStreamingDirector.h"

namespace Vantor {

Routine GameplayFlow::RunRoutine() {
    try {
        co_await BeginRoutine();
    } catch (const Cancelled&) {
        // Cancelling the routine is no failure of the level, so it passes on without being
        // reported as one.
        throw;
    } catch (...) {
        // After a failed start neither the quest line nor the exit flow may run. Errors thrown
        // later, by those two, are not caught here.
        Services::Get<SceneService>().EndLevelByError("The start of the level");
        co_return;
    }
    if (!_gameplayFlowSceneSetup->IsIntroOnly) {
        co_await Seconds(1);
        co_await Services::Get<QuestLineService>().RunRoutine();
    }
    co_await Services::Get<IExitFlow>().RunRoutine();
}

// Up to the moment when the player sees the level and can play.
Routine GameplayFlow::BeginRoutine() {
    co_await EndOfFrame(); // by then every service has started
    _gameplayFlowSceneSetup->Init();
    Services::Get<RawInput>().IsCameraTouchEnabled = false; // until the camera tutorial switches it on
    Services::Get<IEnterFlow>().Init();
    Services::Get<IExitFlow>().Init();

    auto& sounds = Services::Get<SoundService>();
    sounds.SetMuted(!Services::Get<BootStateService>().GetBootState().SettingsState.SoundOn);
    Pose start = Services::Get<PlayerRespawnPointsService>().GetRespawnPlacement();
    // The parts around the start position are loaded before the life loop receives the same pose.
    co_await Services::Get<LevelStreamingDirector>().LoadInitPartsRoutine(start.Position);
    if (CharacterSetupPresenter::NeedShowCustomization()) co_await CreateCharacterRoutine();
    Services::Get<PlayerLifeLoop>().Init(start);
    Services::Get<PlayerRespawnPointsService>().ForgetDungeon();
    co_await Services::Get<IEnterFlow>().RunRoutine();
    _loadingViewService->GetLoadingPresenter().HideLoading();
    // An intro-only level leaves before the OnPlayStarted hooks, the main theme and the lifting of
    // the black screen.
    if (_gameplayFlowSceneSetup->IsIntroOnly) co_return;

    Services::Each<IPlayStarted>(ServiceLifetime::Gameplay, [](IPlayStarted& service) { service.OnPlayStarted(); });
    sounds.ResumeMainTheme();
    Services::Get<QualityService>().TryStartQualityTest();
    if (_gameplayFlowSceneSetup->CanHideBlackScreen()) _loadingViewService->SetBlackScreenActiveAnimated(false);
}

// A new player chooses a face and a name, between two black screens.
Routine GameplayFlow::CreateCharacterRoutine() {
    auto setup = Make<CharacterSetupPresenter>();
    _loadingViewService->GetLoadingPresenter().HideLoading();
    _loadingViewService->SetBlackScreenActiveAnimated(false);
    co_await setup->InitCustomizationWindowAndShow();
    // The wait lets the black screen cover the picture before the setup is hidden, so the player
    // doesn't see the change.
    co_await _loadingViewService->ShowBlackScreenRoutine();
    setup->Hide();
}

} // namespace Vantor
