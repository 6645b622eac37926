#pragma once

#include "cameras/scripted/IPresentationCommand.h"
#include "platform/content/Content.h"
#include "platform/scene/Object.h"

namespace Vantor {

using PresentationCommands = std::vector<OneOf<IPresentationCommand>>;

// One waypoint of a camera presentation.
struct CameraPresentationData {
    Ref<Object> Point; // where the camera goes
    float Delay = 0, FlyDuration = 2; // seconds
    bool IsStraightFly = false; // at an even speed
    bool FollowPoint = false; // the camera follows the point, which may move, instead of flying there
    PresentationCommands Commands; // run during the flight
};

// A flight through the city, between two black screens. The player is frozen meanwhile, and is released however it ends.
class CameraPresentationObject final : public Component {
public:
    const std::string& Id() const { return _id; }

    Routine PlayRoutine(); // throws InvalidOperation without waypoints

    static void Describe(Describer<CameraPresentationObject>& type) {
        type.Fields<&CameraPresentationObject::_id, &CameraPresentationObject::_startCommands,
            &CameraPresentationObject::_cameraPresentationData, &CameraPresentationObject::_finalCommands>();
    }

private:
    Routine PlayCommands(const PresentationCommands* commands);
    Routine FlyRoutine(const CameraPresentationData* waypoint);

    std::string _id;
    PresentationCommands _startCommands, _finalCommands;
    std::vector<CameraPresentationData> _cameraPresentationData; // the waypoints
};

} // namespace Vantor
