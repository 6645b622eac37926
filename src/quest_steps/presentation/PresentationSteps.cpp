/*
 * Implements the quest steps that present the story, mostly by passing their settings to a
 * service. Steps that take time do their work in a Run coroutine, while the instant ones make a
 * single call in Act. The cinematic needs the most care, because it holds play and may blacken the
 * screen, and both must be undone even if the step is stopped halfway. AddPresentationSteps
 * registers the steps.
 */
#include "app/cinematics/TimelineCinematicService.h"
#include "cameras/rig/CameraMover.h"
#include "cameras/scripted/CameraAnchorService.h"
#include "cameras/scripted/CameraPresentationService.h"
#include "hud/announcers/UIAnnouncerPanel.h"
#include "hud/switcher/HudVisibilitySwitcher.h"
#include "online/analytics/AnalyticsService.h"
#include "quest_steps/Kinds.h"
#include "quest_steps/presentation/PresentationConfigs.h"
#include "quests/line/QuestLineService.h"
#include "quests/steps/SegmentFactory.h"
#include "quests/steps/StepRoutines.h"
#include "quests/world/QuestNpcService.h"
#include "quests/world/QuestWorldBlockerService.h"
#include "story/LastingSteps.h"
#include "ui/root/UISystem.h"
#include "world/levels/LoadingViewService.h"

// Steps that tell the story between the player's tasks.
namespace Vantor {

namespace {

struct PhoneCall final : RoutineSegment<PhoneCallConfig> {
    using RoutineSegment::RoutineSegment;

    Routine Run() override {
        // The step stays in Standby while the call is going on.
        _status = QuestStatus::Standby;
        if (!_config.PhoneTexts.empty()) co_await Services::Get<QuestLineService>().PhoneCallRoutine(_config.PhoneTexts.front());
    }
};

struct PlayTimelineCinematic final : RoutineSegment<PlayTimelineCinematicConfig> {
    using RoutineSegment::RoutineSegment;

    Routine Run() override {
        auto& screen = Services::Get<LoadingViewService>();
        co_await Until(TimelineCinematicService::CanHoldPlay); // a dead player is revived first
        // Held until Run is left, by finishing or by being stopped. Guards are undone in reverse
        // order, so the black screen below is dealt with before play resumes.
        Undo resumesPlay = TimelineCinematicService::HoldPlay();
        // Declared before the guard that refers to it, so it still exists when the guard runs and
        // the guard sees its latest value.
        bool staysBlack = false; // a step that is stopped halfway never leaves the screen black
        Undo liftsBlack([&staysBlack, screen = Ref(screen)] {
            // The guard may run when the screen or the services are already gone, so both are
            // tested before the screen is touched.
            if (screen && !staysBlack && Services::TryGet<TimelineCinematicService>()) screen->SetBlackScreenActiveImmediately(false);
        });
        // Awaited, so the cinematic starts only after the screen's routine has finished.
        if (_config.ShowBlackScreenBeforePlay) co_await screen.ShowBlackScreenRoutine();
        co_await Services::Get<TimelineCinematicService>().PlayCinematic(_config.Id, true, _config.ShouldPreloadScenes);
        // Reached only when the cinematic has ended. With HideBlackScreenAfterPlay false this
        // becomes true and the guard leaves the screen alone; with true it stays false and the
        // guard lifts the black at once.
        staysBlack = !_config.HideBlackScreenAfterPlay;
    }
};

struct CameraFlight final : RoutineSegment<CameraFlightConfig> {
    using RoutineSegment::RoutineSegment;

    Routine Run() override {
        // Set before the flight begins. In parallel mode the step therefore counts as completed
        // from the start and the quest moves on while the camera is still flying.
        _status = _config.InParallel ? QuestStatus::Completed : QuestStatus::Standby;
        co_await RunDetached(LookAtAnchorRoutine(_config.CameraAnchorId, _config.LookTime));
    }
};

struct DisableCameraFlight final : InstantSegment<DisableCameraFlightConfig> {
    using InstantSegment::InstantSegment;

    // The flag is the inverse of the setting: IsActive false sets NoCameraFlight to true, and
    // IsActive true clears it.
    void Act() override { Services::Get<CameraMover>().NoCameraFlight = !_config.IsActive; }
};

struct ShowCameraPresentation final : RoutineSegment<ShowCameraPresentationConfig> {
    using RoutineSegment::RoutineSegment;

    // Detached: only the presentation's last commands restore the HUD and remove the cinema bars.
    Routine Run() override { return RunDetached(Services::Get<CameraPresentationService>().PlayPresentationRoutine(_config.Id)); }
};

struct NpcPresentation final : RoutineSegment<NpcPresentationConfig> {
    using RoutineSegment::RoutineSegment;

    // Hands back the service's own routine, so the step lasts as long as that presentation does.
    Routine Run() override {
        return Services::Get<QuestNpcService>().PresentNpc(
            _config.NpcPoint, _config.Name, _config.SubTitle, _config.Duration, _config.NeedRemoveNpc);
    }
};

struct QuestNpcShowText final : InstantSegment<QuestNpcShowTextConfig> {
    using InstantSegment::InstantSegment;

    void Act() override {
        auto& npcs = Services::Get<QuestNpcService>();
        // One step type both shows and hides the text. Hiding needs just the point's id; the
        // offset and the text are read only for showing.
        _config.IsShowing ? npcs.ShowTextOnSpawnPoint(_config.PointId, _config.OffsetY, _config.Text, true)
                          : npcs.HideTextOnSpawnPoint(_config.PointId);
    }
};

struct ShowCharacterWithText final : InstantSegment<ShowCharacterWithTextConfig> {
    using InstantSegment::InstantSegment;

    void Act() override {
        auto& blockers = Services::Get<QuestWorldBlockerService>();
        // HideCharacter takes no arguments, so the position, rotation and text in the config
        // matter only when IsActive is true.
        _config.IsActive ? blockers.ShowCharacter(_config.Position, _config.RotationEuler, _config.Text) : blockers.HideCharacter();
    }
};

struct ShowAnnouncer final : RoutineSegment<ShowAnnouncerConfig> {
    using RoutineSegment::RoutineSegment;

    // A window stops game time. An announcer that began over it would never take its tap, and would cover the window's close button.
    Routine Run() override {
        while (UISystem::Instance().IsWindowOpen() || Clock::Scale() == 0) co_await NextFrame();
        // Awaited, so the step does not end before the announcer's routine does.
        co_await UISystem::Get<UIAnnouncerPanel>().ShowAnnouncerByType(_config.AnnouncerType);
    }
};

struct HudVisibilitySwitch final : InstantSegment<HudVisibilitySwitchConfig> {
    using InstantSegment::InstantSegment;

    // The whole config is passed on, with the animation flag as a separate argument as well.
    void Act() override { Services::Get<HudVisibilitySwitcher>().Apply(_config, _config.IsAnimated); }
};

struct SendTutorialStep final : InstantSegment<SendTutorialStepConfig> {
    using InstantSegment::InstantSegment;

    void Act() override { Services::Get<AnalyticsService>().SendTutorialStep(_config.Name); }
};

struct WaitForTimeSegment final : RoutineSegment<WaitForTimeSegmentConfig> {
    using RoutineSegment::RoutineSegment;

    Routine Run() override { co_await Seconds(_config.TimeToWait); }
};

} // namespace

// The step types are local to this file, so this list is the way they reach the factory. A new
// step has to be added here, or it is not registered.
void AddPresentationSteps() {
    AddSegments<CameraFlight, DisableCameraFlight, HudVisibilitySwitch, NpcPresentation, PhoneCall, PlayTimelineCinematic, QuestNpcShowText,
        SendTutorialStep, ShowAnnouncer, ShowCameraPresentation, ShowCharacterWithText, WaitForTimeSegment>();
}

} // namespace Vantor
