/*
 * Holds the plain settings of steps that present the story. The structs have no behaviour; the
 * steps read them when they run.
 */
#pragma once

#include "core/Core.h"
#include "hud/announcers/AnnouncerType.h"

#include <string>
#include <vector>

namespace Vantor {

struct PhoneCallConfig {
    // May be empty: the step then ends without a call.
    std::vector<std::string> PhoneTexts; // only the first is played
};

struct PlayTimelineCinematicConfig {
    std::string Id;
    bool ShowBlackScreenBeforePlay = false;
    // If false, the step leaves the screen as it is after a finished cinematic, so something later
    // has to lift a black one.
    bool HideBlackScreenAfterPlay = false;
    bool ShouldPreloadScenes = false;
};

struct CameraFlightConfig {
    std::string CameraAnchorId;
    float LookTime = 0; // seconds
    bool InParallel = false; // the quest goes on during the flight
};

struct ShowCameraPresentationConfig {
    std::string Id;
};

struct NpcPresentationConfig {
    std::string NpcPoint;
    std::string Name, SubTitle;
    float Duration = 3; // seconds
    bool NeedRemoveNpc = false;
};

struct ShowAnnouncerConfig {
    // The member has the same name as its type, so the type is written with its namespace.
    Vantor::AnnouncerType AnnouncerType = Vantor::AnnouncerType::WeaponUpgrade;
};

struct SendTutorialStepConfig {
    std::string Name;
};

struct WaitForTimeSegmentConfig {
    float TimeToWait = 0; // seconds
};

} // namespace Vantor
