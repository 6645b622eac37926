/*
 * Gathers the sequences of each added scene and plays one of them by id. PlayCinematic guards
 * every change with a local Undo as it goes; these are destroyed in reverse order when the routine
 * ends, so a failure halfway takes back just what had been done. While the count of running
 * cinematics is above zero, new players are silenced as well. HoldPlay stands apart: its caller
 * keeps the returned Undo for as long as normal play must rest.
 */
#include "app/cinematics/TimelineCinematicService.h"

#include "app/cinematics/TimelineCinematicSequence.h"
#include "cameras/rig/CameraMover.h"
#include "cameras/scripted/CameraAnchorService.h"
#include "hud/controls/UIJoystick.h"
#include "hud/switcher/HudVisibilitySwitcher.h"
#include "platform/device/Window.h"
#include "player/hub/PlayerService.h"
#include "quests/map/MapService.h"
#include "quests/phone/UIPhoneMessageView.h"
#include "transport/seats/CharacterTransportService.h"
#include "ui/overheads/UIOverheadSystem.h"
#include "ui/root/UISystem.h"
#include "units/character/Player.h"
#include "units/model/CharacterUnitService.h"
#include "world/levels/Cinematic.h"
#include "world/levels/LoadingViewService.h"
#include "world/rendering/CameraSceneSetup.h"
#include "world/streaming/LevelStreamingDirector.h"
#include "world/streaming/SceneRootsProvider.h"

namespace Vantor {

Routine TimelineCinematic::RunRoutine() {
    return Services::Get<TimelineCinematicService>().PlayCinematic(_sequenceId, _activateBlackScreenBeforeComplete, true);
}

void TimelineCinematicService::AddScene(Scene scene) {
    for (TimelineCinematicSequence* sequence : FindAllPlaced<TimelineCinematicSequence>(scene)) {
        _sequences.emplace_back(sequence);
        sequence->Init();
    }
}

TimelineCinematicSequence& TimelineCinematicService::GetSequence(std::string_view id) const {
    // The first match wins. HasId refuses an empty id, so asking for one throws too.
    for (const auto& sequence : _sequences)
        if (sequence->HasId(id)) return *sequence;
    throw InvalidOperation("There is no cinematic " + std::string(id));
}

Object& TimelineCinematicService::FindTimelineObject(std::string_view cinematicId) const { return GetSequence(cinematicId).GetObject(); }

void TimelineCinematicService::ResetCinematic(std::string_view cinematicId) { GetSequence(cinematicId).Reset(); }

void TimelineCinematicService::OnPlayerCreated(Player&) {
    // The count rises before the preloading, so a player created during that wait is covered as
    // well.
    if (IsPlayingCinematic()) Services::Get<PlayerService>().SetPlayerAudioListenerEnabled(false);
}

// Each service is looked up on its own: this also runs while the level is being destroyed.
static void SetGameplayViewEnabled(bool isEnabled) {
    Window::Current().SetMayDim(isEnabled);
    if (auto* player = Services::TryGet<PlayerService>()) player->SetPlayerAudioListenerEnabled(isEnabled);
    if (auto* mover = Services::TryGet<CameraMover>()) mover->ForceIntro = !isEnabled;
    // The service may still be registered when it is already gone, so both are checked.
    if (auto* cameras = Services::TryGet<CameraSceneSetup>(); cameras && !cameras->IsGone()) cameras->SetMainCameraEnabled(isEnabled);
}

// The id is taken by value because the routine reads it after a wait, when the caller's string may
// no longer exist.
Routine TimelineCinematicService::PlayCinematic(std::string sequenceId, bool activateBlackScreenBeforeComplete, bool preloadAllLevels) {
    // Comes before the lookup, so in this mode even an unknown id does not throw.
    if (IsDebugSkip) co_return;
    // A count and not a flag, so that one film's end does not hide that another still runs.
    ++_playing;
    Undo ends([self = Ref(*this)] {
        if (self) --self->_playing;
    });
    // Declared outside the block so that the scenes stay enabled until the routine ends, not just
    // until they are loaded.
    Undo allScenes;
    if (preloadAllLevels) {
        allScenes = Services::Get<LevelStreamingDirector>().EnableAllScenes();
        co_await Services::Get<LevelStreamingService>().SpeedUpLoadingRoutine();
    }
    // Looked up only after the preloading, since a scene loaded there may be the one that adds the
    // sequence.
    TimelineCinematicSequence& sequence = GetSequence(sequenceId);
    Services::Get<LoadingViewService>().GetLoadingPresenter().HideLoading(); // a level's intro begins while it is still up
    SetGameplayViewEnabled(false);
    // Declared after allScenes, so the gameplay view returns before the scenes are released.
    Undo restoresView([] { SetGameplayViewEnabled(true); });
    co_await sequence.RunRoutine(activateBlackScreenBeforeComplete);
}

bool TimelineCinematicService::CanHoldPlay() {
    const auto* map = Services::TryGet<MapService>(); // a dungeon has none
    return Services::Get<CameraAnchorService>().CanStartMagnifierLook() && !UISystem::Instance().IsWindowOpen() && !(map && map->IsShowingMap());
}

Undo TimelineCinematicService::HoldPlay() {
    // The members take effect in the order written and are taken back in reverse.
    struct Hold : Owner {
        Undo HudHidden = Services::Get<HudVisibilitySwitcher>().HideForFilm();
        Undo MessagesWait = UISystem::Get<UIPhoneMessageView>().InUse.Take();
        Undo OverheadsHidden = UISystem::Get<UIOverheadSystem>().SetVisibleAllOverheads(false);
        Undo StickHidden = UISystem::Get<UIJoystick>().SetEnabled(false);
        Undo PlayerHeld = Services::Get<PlayerService>().Disable();
        Undo CarReleased = Services::Get<PlayerService>().ActivateCarControlsRelease(true);
    };

    // The returned Undo shares the hold, so the switches and the damage subscription last as long
    // as it does.
    auto hold = std::make_shared<Own<Hold>>(Make<Hold>());
    Ref<Player> player = Services::Get<PlayerService>().Player();
    Services::Get<CharacterUnitService>().HitIsComing.Subscribe(**hold, [player](DamageContext& hit) {
        // Other units are still hurt as usual.
        if (hit.Receiver.Get() == player.Get()) hit.Damage = 0;
    });
    Ref phone = UISystem::Get<UIPhoneMessageView>();
    phone->SetAlpha(0); // a message on the screen ends unseen
    // The phone view may be destroyed before the hold ends.
    return Undo([hold, phone] {
        if (phone) phone->SetAlpha(1);
    });
}

} // namespace Vantor
