#pragma once

#include "city_life/passengers/TaxiPassengerConfig.h"
#include "quest_steps/passengers/PassengerConfigs.h"
#include "quest_steps/presentation/PresentationConfigs.h"

namespace Vantor {

struct KillBanditsAndRescueConfig {
    std::string Id; // of the one-time segment with the fight
    Vector3 BringPoint, BringRotation;
    std::string ActivityId; // stopped after the drive
    bool NeedCallTransport = false; // the player's own car, instead of the quest car
    Vector3 RescuePosition; // where the player calls their own car
    std::string TransportId;
    std::string NpcSpawnPointId; // the dialog's bubble shows above this point
    PassengerConfig FollowerConfig;
    float FreeDistance = 0; // m
    bool HasDialog = false;
    std::string DialogText;
    float DialogYOffset = 0; // m
    Vector3 CameraDialogPosition, CameraDialogRotation;
    float CameraZoomFactor = 0; // 0 to 1
    float CameraDialogDelay = 0; // s
    std::string Title, SaveTitle; // the row's text before and after the freeing
    bool ExitFromCarOnComplete = false;
};

constexpr float RescueBoardingDistance = 8; // m: the member of a short rescue runs to a car that is closer

struct KillBanditsAndRescueShortConfig {
    std::string Id; // of both the one-time segment and its activity
    std::string NpcSpawnPointId; // gives the member's template and place
    float FreeDistance = 0; // m
    float LoadDistance = 0, MinCarSpeed = 0, UnloadPassengerDelay = 0, RemovePassengerDelayOnPoint = 0; // as in PassengerConfig
    std::string Title, Description; // the row during the fight and the freeing
    Vantor::NpcPresentationConfig NpcPresentationConfig;
    std::string CarSpawnPointId;
    RescueMemberConfig RescueTeamConfig;
    std::string RescueDescription, FinalDescription; // the row's title on the way to the car, and during the drive
    Vector3 FinalPointPosition, FinalPointRotation;
};

// See KillBanditsAndRescueConfig for the fields of the same name.
struct KillBanditsAndRescueSimpleConfig {
    std::string ActivityId; // the id of the one-time segment with the fight
    std::string NpcSpawnPointId;
    PassengerConfig FollowerConfig;
    float FreeDistance = 0;
    bool HasDialog = false;
    std::string DialogText;
    float DialogYOffset = 0;
    Vector3 CameraDialogPosition, CameraDialogRotation;
    float CameraZoomFactor = 0;
    float CameraDialogDelay = 0;
    Vector3 FinalPosition, FinalRotation; // where the freed captive walks
    std::string Title, SaveTitle;
};

} // namespace Vantor
