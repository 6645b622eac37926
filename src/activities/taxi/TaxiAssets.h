#pragma once

#include "navigation/zones/NavigationCircle.h"
#include "navigation/zones/SuckZone.h"
#include "platform/content/Content.h"
#include "units/character/Character.h"

#include <vector>

namespace Vantor {

// The passengers of taxis, and their marks in two looks: for rides of the quest line and for free rides.
struct TaxiAssets {
    std::vector<const Character*> PassengerPrefabs;
    const NavigationCircle* QuestLineCircle = nullptr;
    const NavigationCircle* FreeRideCircle = nullptr;
    const SuckZone* QuestLineSuckZone = nullptr;
    const SuckZone* FreeRideSuckZone = nullptr;

    const NavigationCircle& GetPassengerNavigationCircle(bool isQuestLine) const {
        return isQuestLine ? *QuestLineCircle : *FreeRideCircle;
    }

    const SuckZone& GetSuckZone(bool isQuestLine) const { return isQuestLine ? *QuestLineSuckZone : *FreeRideSuckZone; }
};

inline void Check(const TaxiAssets& assets, Problems& problems) {
    if (assets.PassengerPrefabs.empty()) problems.Add("PassengerPrefabs", "must name a passenger");
}

} // namespace Vantor
