#pragma once

#include "core/utility/FormatText.h"
#include "story/FightConfigs.h"

#include <string>

namespace Vantor {

struct TransportDeliveryConfig {
    std::string Description, TransportPointID;
    Vector3 Position, RotationEuler;
};

struct TransportDeliveryWithCombatConfig {
    std::string Title; // of the fight
    std::string Description;
    std::string AreaId;
    int LayoutIndex = 0; // its first two bandits sit in the car
    bool HasQuestLineLoopBasedBanditLevel = false;
    int BanditLevel = 0;
    std::string TransportId;
    Vector3 TargetPosition, TargetRotationEuler;
    float ExitDistance = 0; // m from the player at which the bandits get out
};

struct CargoDeliveryConfig {
    std::string StartPointId;
    float MaxDistanceToCar = 15; // m, while loading
    int RequiredTransferAmount = 3;
    int TransferAmount = 1; // items per trip
    float FlyItemTime = 0.25f; // seconds
    float RestartServiceTime = 1; // seconds between the return and the car's removal
    std::string LoadCargoString = "LOAD THE CARGO";
    FormatText<2> LoadedCargoString{"LOADED {0}/{1}"};
    std::string ReturnToBaseString = "RETURN TO BASE";
    Vantor::WaitForBattleAreaCompletionConfig WaitForBattleAreaCompletionConfig; // the fight at the cargo
};

} // namespace Vantor
