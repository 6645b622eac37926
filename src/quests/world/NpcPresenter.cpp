/*
 * Presents a character like a short film: the camera flies to a backdrop placed at the target, a
 * name card shows in slow motion, and the camera flies back. Changes to HUD, controls, player and
 * time are paired with Undo objects, which take them back when the routine ends or is stopped.
 * AppearingView does the showing and hiding for both the backdrop and the card.
 */
#include "quests/world/NpcPresenter.h"

#include "cameras/rig/CameraMover.h"
#include "core/services/Delay.h"
#include "core/time/GameTimeService.h"
#include "economy/collectables/CollectablesService.h"
#include "hud/controls/UIJoystick.h"
#include "hud/switcher/HudVisibilitySwitcher.h"
#include "player/hub/PlayerService.h"
#include "ui/root/UISystem.h"
#include "units/character/CharacterAnimator.h"
#include "units/character/Player.h"
#include "world/sound/SoundService.h"

namespace Vantor {

void AppearingView::Show(Component& view, Animator& animator) {
    // Without this, a Hide less than 2 s ago would still switch the view off.
    _switchOff.Stop();
    view.SetActive(true);
    animator.Rebind();
    animator.Play("Appear");
    // Applies the first frame of the state at once, so the old pose is not seen.
    animator.Advance(0);
}

void AppearingView::Hide(Component& view, Animator& animator) {
    constexpr float switchOffDelay = 2; // s
    animator.Play("Disappear");
    _switchOff.Stop();
    _switchOff = Services::Get<Delay>().AfterTime(view, switchOffDelay, [&view] { view.SetActive(false); });
}

void NPCPresentationViewUI::Show(std::string_view npcName, std::string_view subtitle) {
    _appearance.Show(*this, *_animator);
    _nameLabel->SetText(npcName);
    _subtitleLabel->SetText(subtitle);
}

NpcPresenter::NpcPresenter(NPCPresentationViewUI& viewUI, const NPCPresentationView3d& view3dPrefab)
    : _viewUI(viewUI), _view3d(Clone(view3dPrefab, Pose())) {
    // The one clone is reused for each character and waits inactive in between.
    _view3d->SetActive(false);
}

Routine NpcPresenter::PresentCharacter(
    Ref<Object> target, Ref<CharacterAnimator> characterAnimator, std::string name, std::string subtitle, float timeToPresent) {
    constexpr float flightTime = 1, hidePlayerAfter = 0.75f, showPlayerAfter = 0.9f; // s
    auto& player = Services::Get<PlayerService>();
    auto& camera = Services::Get<CameraMover>();
    auto& sounds = Services::Get<SoundService>();
    auto& delay = Services::Get<Delay>();
    auto& loot = Services::Get<CollectablesService>();
    Object& body = player.Player().GetObject();
    RoutineHandle switchesPlayer;
    // The player usually stands just where the camera goes, and loot flies to the player.
    auto showPlayer = [&](bool isShown) {
        body.SetActive(isShown);
        loot.SetVisible(isShown);
    };

    Undo hiddenHud = Services::Get<HudVisibilitySwitcher>().HideForFilm(true);
    Undo hiddenStick = UISystem::Get<UIJoystick>().SetEnabled(false); // the thumb may still be down
    Undo heldPlayer = player.Disable();
    // Declared last, so it runs first. The delayed calls use this routine's locals by reference
    // and must be stopped before those go. Player and loot are shown again even if the return
    // flight was cut short.
    Undo givesBack([&] {
        switchesPlayer.Stop();
        showPlayer(true);
        if (!camera.IsCameraIntroFinished()) camera.ReturnFromGranularInstant();
    });

    _view3d->GetObject().SetPose(target->GetPose());
    sounds.PlayCameraFlight();
    // Hides the player 0.75 s into the 1 s flight, just before the camera arrives.
    switchesPlayer = delay.AfterTime(body, hidePlayerAfter, [&] { showPlayer(false); });
    co_await camera.LookGranularRoutine(_view3d->CameraPosition().GetPose(), flightTime, Ease::InOutSine);

    co_await ShowCardRoutine(characterAnimator, name, subtitle, timeToPresent);

    sounds.PlayCameraFlight();
    switchesPlayer = delay.AfterTime(body, showPlayerAfter, [&] { showPlayer(true); });
    co_await camera.FinishGranularLookRoutine();
}

Routine NpcPresenter::ShowCardRoutine(
    Ref<CharacterAnimator> characterAnimator, std::string name, std::string subtitle, float timeToPresent) {
    constexpr float slowMotion = 0.5f;
    auto& time = Services::Get<GameTimeService>();
    time.SetTimeFrozenImmediately(*this, slowMotion);
    Undo thaws([this, &time] { time.SetTimeFrozenImmediately(*this, false); });

    _view3d->Show();
    _viewUI->Show(name, subtitle);
    if (characterAnimator) characterAnimator->Presenting(true);
    Undo hides([&] {
        // Tested again, as the character may have gone during the wait.
        if (characterAnimator) characterAnimator->Presenting(false);
        _view3d->Hide();
        _viewUI->Hide();
    });
    // Real time, because game time is slowed here and would stretch the wait.
    co_await Seconds(timeToPresent, TimeKind::Real);

    // Hiding starts first, then time returns to normal gradually; thaws does that at once if the
    // routine is stopped earlier.
    hides.Now();
    co_await time.UnfreezeRoutine(*this);
}

} // namespace Vantor
