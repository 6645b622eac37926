#pragma once

#include "quests/steps/Segment.h"
#include "units/character/Character.h"

// The stages that the three rescue steps share. Each one undoes what it has shown or switched off, however it ends.
namespace Vantor {

class Car;
class NavigationPointerView;

// Marks that last as long as the returned Undo. The arrow leads to a target, the route does not.
Undo MarkRescueTarget(const SegmentContext& context, Object& target);
Undo KeepRescuePointer(NavigationPointerView& pointer);

Undo TakeStickAway();

Routine FightForCaptiveRoutine(std::string segmentId, SegmentContext context);

// Leads the player to the captive, and plays the one-second untying animation.
Routine UntieCaptiveRoutine(Ref<Character> captive, SegmentContext context, float freeDistance, bool takesStick);

struct CaptiveDialog {
    std::string PointId;
    std::string_view Text; // from the content
    float YOffset = 0; // m
    Pose Camera;
    float Zoom = 0, Duration = 0; // zoom from 0 to 1; duration in seconds

    template <class Config> static CaptiveDialog Of(const Config& config) {
        return {config.NpcSpawnPointId, config.DialogText, config.DialogYOffset,
            {config.CameraDialogPosition, FromEuler(config.CameraDialogRotation)}, config.CameraZoomFactor, config.CameraDialogDelay};
    }
};

Routine CaptiveDialogRoutine(CaptiveDialog dialog); // plays to its end also when the step is stopped

void StopRescueActivity(const SegmentContext& context, const std::string& activityId);

} // namespace Vantor
