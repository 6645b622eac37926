#pragma once

#include "cameras/scripted/CameraPresentationObject.h"
#include "core/services/Hooks.h"
#include "core/services/Services.h"
#include "hud/announcers/UIAnnouncers.h"
#include "platform/scene/Scenes.h"
#include "units/skin/CharacterSkin.h"
#include "world/streaming/SceneReceivers.h"

#include <string>
#include <vector>

// The small components whose methods the timelines of cinematics call.
namespace Vantor {

// Initialised by its sequence when TimelineCinematicService registers the sequence.
class TimelineCinematicBehaviour : public Component {
public:
    virtual void Init() {}
};

// Marks an object that a cinematic may keep in full detail at any distance. Not used in this city.
class CinematicLodGroupMarker final : public Component {
public:
    void SetLodGroupEnabled(bool isEnabled); // does nothing if the mesh has no distant version

    static void Describe(Describer<CinematicLodGroupMarker>&) {}

private:
    std::shared_ptr<Mesh> _original; // set while the full-detail copy is shown
};

// Registers the CinematicLodGroupMarkers of the level, and switches them all together.
class CinematicLodGroupService final : public Owner, public IService, public IAwake, public ISceneReceiver {
public:
    void OnAwake() override { Scenes::FindAll(_lodGroupMarkers, Inactive::Skip); }

    void AddScene(Scene scene) override;
    void SetLodGroupsEnabled(bool isEnabled);

private:
    std::vector<Ref<CinematicLodGroupMarker>> _lodGroupMarkers;
};

class CinematicLodGroupController final : public TimelineCinematicBehaviour { // not used in this city
public:
    void SetLodGroupsEnabled(bool isEnabled) { Services::Get<CinematicLodGroupService>().SetLodGroupsEnabled(isEnabled); }

    static void Describe(Describer<CinematicLodGroupController>& type) {
        type.Methods<&CinematicLodGroupController::SetLodGroupsEnabled>();
    }
};

// A skip jumps over a timeline's last calls, so switching this off also brings the city's music back.
class CinematicMusic final : public Component {
public:
    void PlayMainTheme();
    void StopMainMusic();
    void StopBattleMusic();
    void PlayCutsceneMusic();
    void StopCutsceneMusic();
    void OnDisabled() override;

    static void Describe(Describer<CinematicMusic>& type) {
        using Music = CinematicMusic;
        type.Methods<&Music::PlayMainTheme, &Music::StopMainMusic, &Music::StopBattleMusic, &Music::PlayCutsceneMusic,
            &Music::StopCutsceneMusic>();
    }

private:
    Undo _pausedTheme;
    bool _isCutscenePlaying = false;
};

// Lets a timeline control the black screen and the cinematic stripes.
class LoadingScreenController final : public Component {
public:
    void ActivateCinematicStripes(bool isActive);
    void ShowScreen();
    void HideScreen();

    static void Describe(Describer<LoadingScreenController>& type) {
        using Own = LoadingScreenController;
        type.Methods<&Own::ActivateCinematicStripes, &Own::ShowScreen, &Own::HideScreen>();
    }
};

class ShakeObject final : public Component {
public:
    void SetPower(float power) { _power = power; }

    void SetDuration(float duration) { _duration = duration; }

    void SetTarget(Object* target) { _target = target; }

    void Shake();

    static void Describe(Describer<ShakeObject>& type) {
        type.Optional<&ShakeObject::_target>();
        type.Fields<&ShakeObject::_power, &ShakeObject::_duration>();
        type.Methods<&ShakeObject::SetPower, &ShakeObject::SetDuration, &ShakeObject::Shake>();
    }

private:
    Ref<Object> _target;
    float _power = 1, _duration = 1; // m; seconds
};

class ChangeDayTime final : public Component { // not used in this city
public:
    void ChangeTime();
    void ActivateNightObjects();
    void DeactivateNightObjects();

    static void Describe(Describer<ChangeDayTime>& type) {
        type.Fields<&ChangeDayTime::_targetTime, &ChangeDayTime::_transitionDuration>();
        type.Methods<&ChangeDayTime::ChangeTime, &ChangeDayTime::ActivateNightObjects, &ChangeDayTime::DeactivateNightObjects>();
    }

private:
    float _targetTime = 0, _transitionDuration = 0; // the hour; seconds
};

// The player's double. It wears an ordinary skin, which CharacterSkinService and PlayerClothManager dress like any other.
class CinematicPlayerSkin final : public Component {
public:
    CharacterSkin& Skin() const { return GetObject().GetDown<CharacterSkin>(Inactive::Include); }

    Object& WeaponPoint() const { return Skin().PistolPoint(); } // not used in this city

    static void Describe(Describer<CinematicPlayerSkin>&) {}
};

// Lets a timeline animate the character at or below this object. The character has no health and no behaviour.
class CinematicActor final : public Component {
public:
    void Act(const std::string& clipId); // a looping clip in place of the idle one
    void Walk(bool isWalking); // the legs follow the speed at which the timeline moves the actor

    void ShakeFist() { Limbs().ShowFistGesture(); }

    void Cower(bool isScared) { Limbs().Scared(isScared); }

    void OnStarted() override;

    static void Describe(Describer<CinematicActor>& type) {
        type.Methods<&CinematicActor::Act, &CinematicActor::Walk, &CinematicActor::ShakeFist, &CinematicActor::Cower>();
    }

private:
    CharacterAnimator& Limbs() const { return GetObject().GetDown<CharacterAnimator>(Inactive::Skip); }
};

// Lets a timeline show or hide the objects of each crew member. Not used in this city.
class CrewCinematicActivator final : public Component {
public:
    struct CrewMemberObject {
        std::string MemberId;
        std::vector<Ref<Object>> ActivateObjects;
    };

    void SetEnabledCrewMember(const std::string& memberId, bool isEnable); // throws KeyNotFound for an unknown id

    static void Describe(Describer<CrewCinematicActivator>& type) {
        type.Fields<&CrewCinematicActivator::_crewMemberObjects>().Methods<&CrewCinematicActivator::SetEnabledCrewMember>();
    }

private:
    std::vector<CrewMemberObject> _crewMemberObjects;
};

// Lets a timeline run one of two command lists. Starting one stops the other. Not used in this city.
class PresentationCommandsPlayer final : public Component {
public:
    void PlayActivateCommands() { Play(_activeCommands); }

    void PlayDeactivateCommands() { Play(_deactivateCommands); }

    static void Describe(Describer<PresentationCommandsPlayer>& type) {
        using Own = PresentationCommandsPlayer;
        type.Fields<&Own::_activeCommands, &Own::_deactivateCommands>().Methods<&Own::PlayActivateCommands, &Own::PlayDeactivateCommands>();
    }

private:
    void Play(const PresentationCommands& commands);

    PresentationCommands _activeCommands, _deactivateCommands;
};

// Lets a timeline show an announcer, which is destroyed afterwards. Not used in this city.
class AnnouncerController final : public Component {
public:
    void Show(int index);

    static void Describe(Describer<AnnouncerController>& type) {
        type.Fields<&AnnouncerController::_announcerParent, &AnnouncerController::_announcerPrefabs>()
            .Methods<&AnnouncerController::Show>();
    }

private:
    Ref<Object> _announcerParent;
    std::vector<const UIAnimatorAnnouncer*> _announcerPrefabs;
};

} // namespace Vantor
