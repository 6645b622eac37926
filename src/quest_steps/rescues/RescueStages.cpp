/*
 * Holds the building blocks of a rescue: marks and holds that return an Undo, and routines for the
 * fight, the untying and the dialog. The routines keep their Undos as locals, so a step that is
 * stopped in mid-wait still gets everything lifted. They wait by polling once a frame. The
 * dialog's performance differs in that it runs detached from the step, because its camera return
 * has to happen.
 */
#include "quest_steps/rescues/RescueStages.h"

#include "activities/battle_areas/BattleAreaFlowService.h"
#include "bandits/battle_areas/BattleAreaActivityDataService.h"
#include "bandits/battle_areas/BattleAreaActivityService.h"
#include "cameras/rig/CameraMover.h"
#include "cameras/scripted/CameraAnchorService.h"
#include "hud/controls/UIJoystick.h"
#include "hud/switcher/HudVisibilitySwitcher.h"
#include "navigation/guidance/NavigationPointerView.h"
#include "navigation/guidance/NavigationService.h"
#include "player/hub/PlayerService.h"
#include "player/interactions/LockWork.h"
#include "player/interactions/PlayerHackingPresenter.h"
#include "quests/steps/StepRoutines.h"
#include "quests/world/QuestNpcService.h"
#include "transport/seats/CharacterTransportService.h"
#include "ui/root/UISystem.h"
#include "units/character/CharacterAnimator.h"
#include "units/character/Player.h"
#include "units/model/CharacterUnitService.h"
#include "vehicles/body/Car.h"

namespace Vantor {

static bool IsRescuerAlive() { return !Services::Get<CharacterUnitService>().IsDead(Services::Get<PlayerService>().Player()); }

// Asks the car enterer as well as IsPlayerInCar, so the player counts as on foot only when neither
// knows of a car.
static bool IsRescuerOnFoot() {
    const auto& player = Services::Get<PlayerService>();
    return IsRescuerAlive() && !IsPlayerInCar() && !player.CarEntererComponent().CurrentCar;
}

// Marks and holds

Undo MarkRescueTarget(const SegmentContext& context, Object& target) {
    auto& navigation = Services::Get<NavigationService>();
    navigation.AddTarget(context.Layer, target, context.Type, NavigationPointConfig::CreateVisible(true), true, true);
    // Copies the layer and keeps a Ref, because the Undo outlives the caller's context reference.
    return Undo([&navigation, layer = context.Layer, target = Ref(target)] { navigation.RemoveTarget(layer, target); });
}

static Undo OutlineCaptive(const SegmentContext& context, Character& captive) {
    auto& navigation = Services::Get<NavigationService>();
    navigation.EnableOutline(context.Layer, captive, context.Type);
    // The captive may be gone by the time the outline is lifted, so the Ref is tested first.
    return Undo([&navigation, captive = Ref(captive)] {
        if (captive) navigation.DisableOutline(*captive);
    });
}

Undo KeepRescuePointer(NavigationPointerView& pointer) {
    return Undo([pointer = Ref(pointer)] {
        if (pointer) Services::Get<NavigationService>().HideAndDestroyPointer(*pointer);
    });
}

Undo TakeStickAway() { return UISystem::Get<UIJoystick>().SetEnabled(false); }

// The fight

Routine FightForCaptiveRoutine(std::string segmentId, SegmentContext context) {
    auto& flow = Services::Get<BattleAreaFlowService>();
    flow.SetModel(segmentId, context.Model);
    // Runs after the fight and on a stop alike. Far navigation is switched off here only for an
    // unfinished fight, the same condition under which it was switched on.
    Undo detaches([&] {
        flow.SetModel(segmentId, nullptr);
        if (!flow.IsCompleted(segmentId)) flow.SetFarNavigationEnabled(segmentId, false);
    });
    if (!flow.IsCompleted(segmentId)) flow.SetFarNavigationEnabled(segmentId, true);
    while (!flow.IsCompleted(segmentId)) co_await NextFrame();
}

void StopRescueActivity(const SegmentContext& context, const std::string& activityId) {
    auto activity = Services::Get<BattleAreaActivityDataService>().GetActivityHandle(activityId);
    Services::Get<BattleAreaActivityService>().Stop(context.Type, activity);
}

// The freeing

static Routine WorkOnTiesRoutine(Vector3 captivePosition) {
    constexpr float duration = 1, pause = 0.2f, zoomPerSecond = 0.2f; // s
    Player& player = Services::Get<PlayerService>().Player();
    auto& camera = Services::Get<CameraMover>();
    player.Animator().SetRunValue(0, true);
    Undo holds = Services::Get<PlayerService>().Disable();
    Undo work = WorkOnLock(player.Position());
    // Needed for a stop while the ring fills, which would otherwise leave the camera zoomed.
    Undo resetZoom([&] { camera.SetZoomProgress(1); });
    LockRing ring;
    co_await ring.Fill(duration, [&](float progress) {
        if (IsRescuerAlive()) PlayerHackingPresenter::TurnPlayerTo(captivePosition);
        // Goes from 1 down to 0.8 over the one second: at half progress it is 1 - 0.2 * 1 * 0.5 =
        // 0.9.
        camera.SetZoomProgress(1 - zoomPerSecond * duration * progress);
        return true;
    });
    // Lifted by hand, so that the player is released before the ring's opening and the pause, not
    // after them.
    resetZoom.Now();
    work.Now();
    holds.Now();
    co_await ring.Open();
    ring.Hide();
    co_await Seconds(pause);
}

Routine UntieCaptiveRoutine(Ref<Character> captive, SegmentContext context, float freeDistance, bool takesStick) {
    Undo outline = OutlineCaptive(context, *captive);
    Undo target = MarkRescueTarget(context, captive->GetObject());
    const Player& player = Services::Get<PlayerService>().Player();
    while (Distance(player.Position(), captive->Position()) >= freeDistance || !IsRescuerOnFoot()) co_await NextFrame();
    // Taken only now, since the player needs the stick to walk to the captive.
    Undo stick = takesStick ? TakeStickAway() : Undo();
    co_await WorkOnTiesRoutine(captive->Position());
}

// The dialog. The camera's look takes the player's controls, and its return gives them back.

static Routine PlayCaptiveDialog(CaptiveDialog dialog) {
    auto& npcs = Services::Get<QuestNpcService>();
    auto& camera = Services::Get<CameraMover>();
    auto& anchors = Services::Get<CameraAnchorService>();
    Undo hiddenHud = Services::Get<HudVisibilitySwitcher>().HideForFilm(true);
    Undo hiddenStick = TakeStickAway();
    Ref healthBar = Services::Get<Player>().HealthBarParent(); // would show behind the text: the player heals after the fight
    healthBar->SetActive(false);
    Undo hiddenBar([healthBar] {
        if (healthBar) healthBar->SetActive(true);
    });
    npcs.ShowTextOnSpawnPoint(dialog.PointId, dialog.YOffset, dialog.Text, false);
    camera.SetZoomProgress(dialog.Zoom);
    co_await anchors.LookAtRoutineQuickly(dialog.Camera);
    co_await Seconds(dialog.Duration);
    co_await anchors.ReturnRoutine();
    camera.SetZoomProgress(1);
    npcs.HideTextOnSpawnPoint(dialog.PointId);
}

Routine CaptiveDialogRoutine(CaptiveDialog dialog) {
    while (!IsRescuerAlive()) co_await NextFrame();
    // The wait above still ends with the step, but the dialog itself does not. Its Text is a view,
    // so the config's string must live until the dialog is over.
    co_await RunDetached(PlayCaptiveDialog(std::move(dialog)));
}

} // namespace Vantor
