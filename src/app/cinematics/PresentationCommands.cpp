/*
 * Carries out the steps of a camera presentation, each as a routine that fetches its services when
 * it runs and then ends, some after a frame or a set time. Commands that hide or pause something
 * leave the Undo in CameraPresentationService, so that it outlives the command and a later one
 * with the opposite flag can work on it. AddPresentationCommandKinds registers the concrete types
 * under their common interface.
 */
#include "app/cinematics/PresentationCommands.h"

#include "bandits/battle_areas/BattleAreaActivityDataService.h"
#include "bandits/spawning/BanditsNpcService.h"
#include "cameras/scripted/CameraPresentationService.h"
#include "construction/farming/FarmService.h"
#include "core/services/Services.h"
#include "hud/controls/UIJoystick.h"
#include "hud/switcher/HudVisibilitySwitcher.h"
#include "platform/data/Describe.h"
#include "quests/phone/UIPhoneMessageView.h"
#include "ui/root/UISystem.h"
#include "world/levels/LoadingViewService.h"
#include "world/sound/SoundService.h"

namespace Vantor {

void AddPresentationCommandKinds() {
    AddKinds<IPresentationCommand, ActivateFarmResources, DelayPresentationCommand, EventPresentationCommand, HudActivateCommand,
        PlayCinematicMusicCommand, PlayParticlesPresentationCommand, SetEnabledBanditCullingCommand, ShowBlackScreenCommand,
        ShowBlackStripesCommand>();
}

Routine ShowBlackScreenCommand::Execute() const { return Services::Get<LoadingViewService>().ShowBlackScreenRoutine(); }

Routine ShowBlackStripesCommand::Execute() const {
    Services::Get<LoadingViewService>().SetCinematicStripesActive(IsActive);
    co_return;
}

Routine HudActivateCommand::Execute() const {
    auto& presentations = Services::Get<CameraPresentationService>();
    presentations.HiddenStick = UISystem::Get<UIJoystick>().SetEnabled(IsActive);
    UISystem::Get<UIPhoneMessageView>().SetActive(IsActive);
    // Showing the HUD makes no call on the switcher: an empty Undo takes the place of the one that
    // HideForFilm gave.
    presentations.HiddenHud = IsActive ? Undo() : Services::Get<HudVisibilitySwitcher>().HideForFilm();
    co_await NextFrame();
}

Routine PlayCinematicMusicCommand::Execute() const {
    auto& sounds = Services::Get<SoundService>();
    // A reference, so that the pause is kept in the service and the later command that stops the
    // music can find it.
    Undo& pausedTheme = Services::Get<CameraPresentationService>().PausedTheme;
    if (IsActive) {
        sounds.PauseCombatTheme();
        pausedTheme = sounds.PauseMainTheme();
        sounds.PlayCutsceneMusic();
    } else {
        sounds.StopCutsceneMusic();
        // The cutscene music is stopped before the main theme's pause is taken back, so the two do
        // not overlap here.
        pausedTheme.Now();
    }
    co_await NextFrame();
}

Routine ActivateFarmResources::Execute() const {
    Services::Get<FarmService>().SetIgnoreDistance(IsActive);
    co_return;
}

Routine SetEnabledBanditCullingCommand::Execute() const {
    // Each id is resolved to its handle when the command runs; an empty list changes nothing.
    for (const std::string& id : Ids)
        Services::Get<BanditsNpcService>().SetActivityCullingEnabled(
            Services::Get<BattleAreaActivityDataService>().GetActivityHandle(id), Enabled);
    co_return;
}

Routine PlayParticlesPresentationCommand::Execute() const {
    ParticleSystem->SetActive(true);
    ParticleSystem->Play();
    co_await Seconds(NeedWait ? ParticleSystem->Duration : 0); // at least a frame
}

Routine EventPresentationCommand::Execute() const {
    // The calls run in list order, all before the delay begins.
    for (const Call& call : Calls) call.Run();
    co_await Seconds(Delay);
}

Routine DelayPresentationCommand::Execute() const { co_await Seconds(DelayTime); }

} // namespace Vantor
