#pragma once

#include "app/cinematics/CinematicComponents.h"
#include "app/cinematics/UICinematicDialogs.h"
#include "core/persistence/CharacterGender.h"
#include "platform/animation/Timeline.h"
#include "platform/look/Camera.h"
#include "world/streaming/SceneRootsProvider.h"

#include <string>
#include <vector>

namespace Vantor {

// One shot of a cinematic: a timeline with its own camera, dialogs and doubles of the player. Its sequence plays it.
class TimelineCinematicPart final : public Component, public ISceneRootHost {
public:
    struct CinematicPlayerSet {
        CharacterGender Gender = CharacterGender::Male;
        Ref<Vantor::CinematicPlayerSkin> CinematicPlayerSkin;
    };

    void Init();
    Routine RunRoutine(bool activateBlackScreenBeforeComplete);
    void NextTimeMarker(); // the skip button; without a marker ahead it ends the part

    void Complete() { _shouldComplete = true; }

    void Reset() { _shouldComplete = false; }

    void AddSceneRoots(std::vector<Object*>& buffer) override { buffer.push_back(&GetObject()); }

    static void Describe(Describer<TimelineCinematicPart>& type) {
        using Part = TimelineCinematicPart;
        type.Fields<&Part::_timelinePlayer, &Part::_cinematicPlayerSkins, &Part::_needUpdateCameraCulling>();
        type.Optional<&Part::_cinematicCamera, &Part::_cinematicDialogs, &Part::_stage>();
    }

private:
    void ShowDouble();
    void HideCinematicObjects();
    void CleanUp();
    double CalculateMaxJumpTime() const;

    Ref<Camera> _cinematicCamera;
    Ref<TimelinePlayer> _timelinePlayer;
    Ref<UICinematicDialogs> _cinematicDialogs;
    Ref<Object> _stage; // actors and props, active only while the part plays
    std::vector<CinematicPlayerSet> _cinematicPlayerSkins;
    bool _needUpdateCameraCulling = true;

    Ref<Object> _hiddenPlayer;
    bool _activateBlackScreenBeforeComplete = false, _shouldComplete = false;
};

// A cinematic: its parts, played in order.
class TimelineCinematicSequence final : public Component {
public:
    void Init();
    Routine RunRoutine(bool activateBlackScreenBeforeComplete); // only the last part fades to black
    void Reset();
    void PlayCinematicRuntime(); // for previewing; not used in this city
    std::vector<Vector3> GetVisitedPoints() const; // not used in this city

    const std::string& Id() const { return _id; } // empty: none

    bool HasId(std::string_view id) const { return !_id.empty() && id == _id; }

    static void Describe(Describer<TimelineCinematicSequence>& type) {
        using Own = TimelineCinematicSequence;
        type.Fields<&Own::_id, &Own::_parts>().Optional<&Own::_visitedPoints, &Own::_cinematicBehaviours>();
    }

private:
    std::string _id;
    std::vector<Ref<TimelineCinematicPart>> _parts;
    std::vector<Ref<Object>> _visitedPoints;
    std::vector<Ref<TimelineCinematicBehaviour>> _cinematicBehaviours;
};

} // namespace Vantor
