/*
 * Drives garages from scripts and reports on unlocked businesses and two local quests. The garage
 * word picks one of three operations by its second word, and only "leave" starts a routine that
 * goes on after the action returns.
 */
#include "playtest/words/Words.h"

#include "activities/deliveries/TransportDeliveryService.h"
#include "core/services/CoroutineHost.h"
#include "platform/data/Enums.h"
#include "playtest/runner/GameFacts.h"
#include "playtest/runner/ScriptRunner.h"
#include "quests/business/BusinessSpotService.h"
#include "quests/business/LocalQuestService.h"

namespace Vantor {

void AddDeliveryWords() {
    ScriptRunner::AddAction("garage", [](const std::string& rest) {
        constexpr float doorOpenDistance = 8; // m
        std::string id, order;
        // With no second word the order stays empty and reaches the last branch, which turns the
        // view on; "off" there turns it off.
        std::istringstream(rest) >> id >> order;
        auto& garages = Services::Get<TransportDeliveryService>();
        if (order == "leave")
            Services::Get<CoroutineHost>().StartRoutine(garages.PlayerGarageExitingRoutine(id));
        else if (order == "eject")
            garages.MovePlayerOutsideClosedGarage(id);
        else
            garages.SetActiveDestinationView(id, order != "off", doorOpenDistance);
    });
    GameFacts::Add("businesses", [] {
        std::vector<BusinessId> ids;
        Services::Get<BusinessSpotService>().GetUnlockedBusinessIds(ids);
        return double(ids.size());
    });
    for (std::string name : {"bakery", "tuning"}) {
        // Captures the name by copy, as the loop variable is gone when the facts run. "bakery"
        // looks up "biz_bakery", and a null context gives "none" or 0 below.
        auto find = [name] { return Services::Get<LocalQuestService>().TryGetContext({"biz_" + name}); };
        GameFacts::Add(name, [find] { return std::string(find() ? NameOf(find()->Flow->CurrentStatus()) : "none"); });
        GameFacts::Add(name + ".done", [find] { return find() ? double(find()->CompletedCount) : 0.0; });
    }
}

} // namespace Vantor
