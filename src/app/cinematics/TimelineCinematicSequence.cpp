/*
 * Plays a cinematic as a row of parts, each a timeline with its own camera, dialogs and optional
 * stage. The sequence awaits the parts one after another; a part shows its objects, starts the
 * timeline and then checks each frame for its end or for the completion flag, which the skip
 * button sets when no marker is left. CleanUp hides the objects again and brings the player back,
 * however the part's routine ends. Init comes first, so that nothing of a cinematic shows before
 * it plays.
 */
#include "app/cinematics/TimelineCinematicSequence.h"

#include "app/cinematics/TimelineCinematicService.h"
#include "cameras/rig/CameraMover.h"
#include "core/persistence/StateServices.h"
#include "core/services/CoroutineHost.h"
#include "core/utility/Layers.h"
#include "player/clothes/PlayerClothManager.h"
#include "player/hub/PlayerService.h"
#include "transport/seats/CharacterTransportService.h"
#include "units/character/Player.h"
#include "units/skin/CharacterSkinService.h"
#include "world/levels/LoadingViewService.h"

namespace Vantor {

void TimelineCinematicPart::Init() {
    HideCinematicObjects();
    // Removes both minimap layers from what this camera draws and keeps its other layers.
    if (_cinematicCamera) _cinematicCamera->Layers &= ~MaskOf(Layer::Minimap, Layer::MinimapEdge);
}

void TimelineCinematicPart::HideCinematicObjects() {
    if (_cinematicCamera) _cinematicCamera->SetActive(false);
    if (_stage) _stage->SetActive(false);
    for (const CinematicPlayerSet& set : _cinematicPlayerSkins)
        if (set.CinematicPlayerSkin) set.CinematicPlayerSkin->SetActive(false);
}

void TimelineCinematicPart::ShowDouble() {
    const PlayerState& state = SavedGame().PlayerState;
    auto set = std::ranges::find(_cinematicPlayerSkins, state.Gender, &CinematicPlayerSet::Gender);
    // Without a double for the saved gender the real player stays visible.
    if (set == _cinematicPlayerSkins.end()) return;
    auto& service = Services::Get<PlayerService>();
    // Switching the player off would stop the routine that gets them into or out of a car.
    if (service.HasPlayer() && !Services::Get<CharacterTransportService>().IsTransitioning(service.Player())) {
        // Remembered so that CleanUp switches on only a player that was hidden here.
        _hiddenPlayer = service.Player().GetObject();
        _hiddenPlayer->SetActive(false);
    }
    set->CinematicPlayerSkin->SetActive(true);
    CharacterSkin& skin = set->CinematicPlayerSkin->Skin();
    Services::Get<CharacterSkinService>().UpdateLooks(skin, state);
    service.ClothManager().DressUp(skin);
}

Routine TimelineCinematicPart::RunRoutine(bool activateBlackScreenBeforeComplete) {
    // Such a part is passed over before anything is changed, so it needs no clean-up.
    if (!_cinematicCamera || !_cinematicDialogs) co_return;
    // Made before the first change, so that a routine stopped halfway is cleaned up too. The part
    // itself may be gone by then, hence the check.
    Undo cleansUp([self = Ref(*this)] {
        if (self) self->CleanUp();
    });
    if (_stage) _stage->SetActive(true);
    ShowDouble();

    // Both subscriptions end with this local owner. Otherwise their callbacks, one of which uses
    // this part, would still be called after the routine.
    auto subscriptions = Make<Owner>();
    _cinematicDialogs->SetActive(true);
    _cinematicDialogs->SetSkipButtonAppear();
    _cinematicDialogs->SkipClicked.Subscribe(*subscriptions, [this] { NextTimeMarker(); });
    _activateBlackScreenBeforeComplete = activateBlackScreenBeforeComplete;
    _cinematicCamera->SetCullingMatrix({});
    if (_needUpdateCameraCulling) {
        // The event is raised for other cameras too, so the callback picks out its own.
        Camera::BeforeDrawing.Subscribe(*subscriptions, [own = _cinematicCamera](Camera& camera) {
            if (&camera == own.Get()) camera.SetCullingMatrix(Services::Get<CameraMover>().TryCalculateCustomCullingMatrix(camera));
        });
    }
    _cinematicCamera->SetActive(true);
    _timelinePlayer->Play();

    while (_timelinePlayer->IsPlaying() && _timelinePlayer->Time() < CalculateMaxJumpTime() && !_shouldComplete) co_await NextFrame();
    // The loop above stops 0.3 seconds before the end when a fade is wanted, so the picture keeps
    // moving while the screen darkens. A skipped part fades as well, and then the loop below ends
    // at once.
    if (activateBlackScreenBeforeComplete) co_await Services::Get<LoadingViewService>().ShowBlackScreenRoutine();
    while (!_shouldComplete && _timelinePlayer->IsPlaying()) co_await NextFrame();
}

double TimelineCinematicPart::CalculateMaxJumpTime() const {
    constexpr float fade = 0.3f; // seconds
    // A timeline of 10 seconds gives 9.7 with the fade and 10 without.
    return _timelinePlayer->Duration() - (_activateBlackScreenBeforeComplete ? double(fade) : 0);
}

void TimelineCinematicPart::NextTimeMarker() {
    // Takes the nearest marker ahead, in whatever order they are stored. At 4 seconds, with
    // markers 8, 2 and 6 and a limit of 9.7, it jumps to 6; at 8.5 none is left and the part
    // completes. A marker at or beyond the limit counts as none.
    double limit = CalculateMaxJumpTime(), next = limit;
    for (double marker : _timelinePlayer->Markers())
        if (marker > _timelinePlayer->Time()) next = std::min(next, marker);
    if (next == limit) return Complete();
    _timelinePlayer->SetTime(next);
    _cinematicDialogs->SetSkipButtonAppear();
}

void TimelineCinematicPart::CleanUp() {
    if (_cinematicDialogs) _cinematicDialogs->SetActive(false);
    if (_timelinePlayer) {
        // Applying the last moment before stopping leaves the animated objects as if the timeline
        // had played through, also after a skip.
        _timelinePlayer->SetTime(_timelinePlayer->Duration());
        _timelinePlayer->Evaluate();
        _timelinePlayer->Stop();
    }
    HideCinematicObjects();
    // The field is emptied in the same step, so a second clean-up does not switch the player on
    // again.
    if (Ref<Object> player = std::exchange(_hiddenPlayer, nullptr)) player->SetActive(true);
    // A flag left set would end the next run of this part at once.
    _shouldComplete = false;
}

void TimelineCinematicSequence::Init() {
    for (const auto& behaviour : _cinematicBehaviours) behaviour->Init();
    for (const auto& part : _parts) part->Init();
}

Routine TimelineCinematicSequence::RunRoutine(bool activateBlackScreenBeforeComplete) {
    // The addresses are compared, so the loop variable must stay a reference: a copy would never
    // equal the last element.
    for (const auto& part : _parts) co_await part->RunRoutine(activateBlackScreenBeforeComplete && &part == &_parts.back());
}

void TimelineCinematicSequence::Reset() {
    for (const auto& part : _parts) part->Reset();
}

void TimelineCinematicSequence::PlayCinematicRuntime() {
    Services::Get<CoroutineHost>().StartRoutine(Services::Get<TimelineCinematicService>().PlayCinematic(_id, true, false));
}

std::vector<Vector3> TimelineCinematicSequence::GetVisitedPoints() const {
    std::vector<Vector3> points;
    for (const Ref<Object>& point : _visitedPoints) points.push_back(point->Position());
    // The result is never empty: a sequence without points gives its own position.
    if (points.empty()) points.push_back(GetObject().Position());
    return points;
}

} // namespace Vantor
