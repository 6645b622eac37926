/*
 * Carries out what the timelines of cinematics ask for: music, the black screen, shakes, the time
 * of day, actors, crew members, command lists and announcers. Many methods just pass the call on
 * to a service, which they look up at that moment. A component keeps state where something must be
 * put back later, such as the original mesh or the paused theme.
 */
#include "app/cinematics/CinematicComponents.h"

#include "platform/animation/Clip.h"
#include "platform/tweens/Tween.h"
#include "platform/view/Mesh.h"
#include "world/day_night/DayNightCycleProvider.h"
#include "world/levels/LoadingViewService.h"
#include "world/sound/SoundService.h"
#include "world/streaming/SceneRootsProvider.h"

namespace Vantor {

void CinematicLodGroupMarker::SetLodGroupEnabled(bool isEnabled) {
    auto* renderer = GetObject().Find<MeshRenderer>();
    if (!renderer || !renderer->GetMesh()) return;
    if (isEnabled) {
        // The exchange also empties _original, so enabling twice in a row does nothing the second
        // time.
        if (_original) renderer->SetMesh(std::exchange(_original, nullptr));
    } else if (renderer->GetMesh()->Far) {
        // The copy made below has no Far, so a second call to disable does not get here and cannot
        // overwrite _original with the copy.
        _original = renderer->GetMesh();
        // Other objects may share this mesh, so the distant version is taken from a copy.
        auto detailed = _original->Copy();
        detailed->Far = nullptr;
        renderer->SetMesh(std::move(detailed));
    }
}

void CinematicLodGroupService::AddScene(Scene scene) {
    for (CinematicLodGroupMarker* marker : FindAllPlaced<CinematicLodGroupMarker>(scene)) _lodGroupMarkers.emplace_back(marker);
}

void CinematicLodGroupService::SetLodGroupsEnabled(bool isEnabled) {
    for (const auto& marker : _lodGroupMarkers) marker->SetLodGroupEnabled(isEnabled);
}

void CinematicMusic::PlayMainTheme() { _pausedTheme.Now(); }

// Keeps the undo that the service returns, and PlayMainTheme runs it to bring the theme back.
void CinematicMusic::StopMainMusic() { _pausedTheme = Services::Get<SoundService>().PauseMainTheme(); }

void CinematicMusic::StopBattleMusic() { Services::Get<SoundService>().PauseCombatTheme(); }

void CinematicMusic::PlayCutsceneMusic() {
    // OnDisabled reads this to stop the cutscene music only if it is still on.
    _isCutscenePlaying = true;
    Services::Get<SoundService>().PlayCutsceneMusic();
}

void CinematicMusic::StopCutsceneMusic() {
    _isCutscenePlaying = false;
    Services::Get<SoundService>().StopCutsceneMusic();
}

void CinematicMusic::OnDisabled() {
    if (!Services::TryGet<SoundService>()) return; // the level ends
    if (_isCutscenePlaying) StopCutsceneMusic();
    PlayMainTheme();
}

void LoadingScreenController::ActivateCinematicStripes(bool isActive) {
    Services::Get<LoadingViewService>().SetCinematicStripesActive(isActive);
}

void LoadingScreenController::ShowScreen() { Services::Get<LoadingViewService>().SetBlackScreenActiveAnimated(true); }

void LoadingScreenController::HideScreen() { Services::Get<LoadingViewService>().SetBlackScreenActiveAnimated(false); }

void ShakeObject::Shake() {
    constexpr int vibrato = 10;
    constexpr float randomness = 90; // degrees
    if (!_target) return;
    // Without this, a second shake would start while the first is still moving the object.
    KillTweens(*_target);
    ShakePosition(*_target, Vector3(_power), _duration, vibrato, randomness);
}

void ChangeDayTime::ChangeTime() { Services::Get<IDayNightCycleProvider>().ScheduleTimeOfDay(_targetTime, _transitionDuration, true); }

void ChangeDayTime::ActivateNightObjects() { Services::Get<IDayNightCycleProvider>().ActivateNightObjects(); }

void ChangeDayTime::DeactivateNightObjects() { Services::Get<IDayNightCycleProvider>().DeactivateNightObjects(); }

// A character from the story's templates dresses itself when it is initialised.
void CinematicActor::OnStarted() {
    if (auto* character = GetObject().Find<Character>()) character->Init();
}

void CinematicActor::Act(const std::string& clipId) { Limbs().OverrideIdleAnimation(Content::Get<AnimationClip>(clipId)); }

void CinematicActor::Walk(bool isWalking) {
    // The running loop is set for standing too; the run value, 1 or 0, tells the two apart.
    Limbs().SetLoopingAnimation(CharacterAnimator::LoopingAnimation::Running);
    Limbs().SetRunValue(isWalking ? 1 : 0, isWalking);
}

void CrewCinematicActivator::SetEnabledCrewMember(const std::string& memberId, bool isEnable) {
    // Takes the first match, so a second entry with the same id is not reached.
    auto member = std::ranges::find(_crewMemberObjects, memberId, &CrewMemberObject::MemberId);
    if (member == _crewMemberObjects.end()) throw KeyNotFound("This cinematic has no crew member " + memberId);
    for (const Ref<Object>& object : member->ActivateObjects) object->SetActive(isEnable);
}

void PresentationCommandsPlayer::Play(const PresentationCommands& commands) {
    StopRoutines();
    // The routine holds a reference to the list, not a copy. This works because Play is called
    // only with this component's own fields. Each command starts when the one before it has
    // finished.
    StartRoutine([&commands]() -> Routine {
        for (const auto& command : commands) co_await command->Execute();
    });
}

void AnnouncerController::Show(int index) {
    // An index outside the list makes at() throw before any routine starts.
    StartRoutine([announcer = Ref(Clone(*_announcerPrefabs.at(size_t(index)), _announcerParent.Get()))]() -> Routine {
        // Tied to the routine's scope, so the announcer is also removed if ShowRoutine throws. The
        // check covers an announcer that is already gone by then.
        Undo destroys([announcer] {
            if (announcer) announcer->GetObject().Destroy();
        });
        co_await announcer->ShowRoutine();
    });
}

} // namespace Vantor
