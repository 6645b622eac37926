#pragma once

#include "core/services/Services.h"
#include "platform/base/Tables.h"
#include "world/streaming/SceneReceivers.h"

namespace Vantor {

// A pose that quests fly the camera to.
class CameraAnchor final : public Component {
public:
    const std::string& Id() const { return _id; } // unique in a level

    static void Describe(Describer<CameraAnchor>& type) { type.Fields<&CameraAnchor::_id>(); }

private:
    std::string _id;
};

// Flies the camera to show the player something. A look takes away the player's control, so each must be followed by a return; magnifier
// looks return by themselves. Routines do nothing until their caller starts or awaits them.
class CameraAnchorService final : public Owner, public IService, public ISceneReceiver {
public:
    static constexpr float MagnifierLookDuration = 1.3f; // seconds

    void AddScene(Scene scene) override; // throws ArgumentError for a duplicate id

    Routine LookGranularRoutine(std::string_view id); // does nothing for an unknown id
    Routine LookGranularRoutine(Pose pose); // leaves CameraFlying as it is
    Routine LookAtRoutine(Pose pose);
    Routine LookAtRoutine(Vector3 position);
    Routine LookAtRoutineQuickly(Pose cameraEnd);
    Routine ReturnRoutine();
    Routine ReturnQuicklyRoutine(); // not used in this city

    // Not used in this city.
    Routine MagnifierLookRoutine(std::string id, std::string overheadTag = {}); // overhead widgets with that tag show during the look
    Routine MagnifierLookRoutine(Vector3 position, std::string overheadTag = {}); // not used in this city

    void ForceInstantCombat(); // not used in this city

    bool CanStartMagnifierLook() const; // the player is alive
    Pose GetAnchorPlacement(std::string_view id) const; // throws KeyNotFound for an unknown id

    bool CameraFlying() const { return _cameraFlying; }

private:
    Routine ReturnFromMagnifierLookRoutine(std::string overheadTag);
    Routine FlyBackRoutine(float seconds);

    OrderedMap<std::string, Ref<CameraAnchor>> _anchorsById;
    bool _cameraFlying = false;
    Undo _heldPlayer, _shownParts;
};

} // namespace Vantor
