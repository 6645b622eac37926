/*
 * Passes rewarded-ad revenue and main quest progress on to the attribution SDK. Revenue arrives
 * through the ad network's event, which OnAwake subscribes to; quest events arrive as calls that
 * end in Track. Init starts the SDK and then hands it the player's Guid.
 */
#include "online/analytics/AttributionService.h"

#include "core/logging/Logger.h"
#include "platform/base/Text.h"

namespace Vantor {

static void AttributionLog(std::string_view line) { Logger<AttributionService>().Log(line); }

void AttributionService::OnAwake() {
    AttributionLog("OnAwake");
    _adNetwork->Happened.Subscribe(*this, [](AttributionService& service, AdKind kind, AdEvent event, const AdRevenue& revenue) {
        if (kind != AdKind::Rewarded || event != AdEvent::RevenuePaid) return;
        AttributionLog("OnRewardedAdRevenuePaidEvent");
        service._sdk->Track(revenue);
    });
}

void AttributionService::Init() {
    AttributionLog("Init start");
    _sdk->Start(_tokens.App, true);
    _sdk->SetDeviceToken(_analyticsStateService->GetAnalyticsState().Guid);
    AttributionLog("Init end");
}

// The service counts events with the same transaction id only once.
void AttributionService::Track(const std::string& eventToken, const std::string& questId, int questNumber) {
    // The token is part of the id, so the start and the completion of one quest count separately:
    // token "abc", number 3 and quest "q1" give "abc_3_q1".
    _sdk->Track(eventToken, Format("{0}_{1}_{2}", eventToken, questNumber, questId),
        {{"quest_id", questId}, {"quest_number", ToText(questNumber)}});
}

} // namespace Vantor
