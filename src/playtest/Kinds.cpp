/*
 * Brings the registries of kinds and script words to their full state with one call. The layers
 * are set up each time, the registering is done once per process, so any number of callers may ask
 * for it.
 */
#include "playtest/Kinds.h"

#include "app/Program.h"
#include "checks/Kinds.h"
#include "core/utility/Layers.h"
#include "playtest/proving/Kinds.h"
#include "playtest/show/Kinds.h"
#include "playtest/words/Words.h"

#include <utility>

namespace Vantor {

void AddAllKinds() {
    SetUpLayers();
    static bool areAdded = false;
    // The exchange returns the old value: false lets the first call go on, true ends later ones.
    // The flag is set before the registering starts, not after it.
    if (std::exchange(areAdded, true)) return;
    AddGameKinds();
    AddCheckKinds();
    AddShowKinds();
    AddProvingKinds();
    AddLevelWords();
    AddStepWords();
    AddQuestWords();
    AddStoryWords();
    AddCityLifeWords();
    AddWorldWords();
    AddCameraWords();
    AddSightWords();
    AddUiWords();
    AddDeveloperWords();
    AddPlayerWords();
    AddTesterWords();
    AddSeatWords();
    AddCarWords();
    AddRivalWords();
    AddStreetWords();
    AddGuidanceWords();
    AddMapWords();
    AddPassengerWords();
    AddAnnouncerWords();
    AddBattleAreaWords();
    AddDuelWords();
    AddFightStepWords();
    AddGunWords();
    AddLootWords();
    AddBagWords();
    AddSaveWords();
    AddShopWords();
    AddFarmWords();
    AddDailyWords();
    AddDeliveryWords();
    AddConstructWords();
    AddHomeWords();
    AddPoliceWords();
    AddOnlineWords();
    AddIslandWords();
}

} // namespace Vantor
