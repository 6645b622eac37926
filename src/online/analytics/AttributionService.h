#pragma once

#include "core/persistence/StateServices.h"
#include "core/services/Hooks.h"
#include "online/analytics/OutsideServices.h"
#include "platform/outside/Ads.h"

namespace Vantor {

// The tokens that the attribution service issued for the game.
struct AttributionTokens {
    std::string App, QuestStart, QuestComplete;
};

// Reports main quest progress and rewarded-video revenue to the install attribution service.
class AttributionService final : public Owner, public IAttributionService, public IAwake {
public:
    AttributionService(Own<IAttributionSdk> sdk, AttributionTokens tokens, IAdNetwork& adNetwork)
        : _sdk(std::move(sdk)), _tokens(std::move(tokens)), _adNetwork(adNetwork) {}

    void Init() override;

    void SendQuestStartEvent(const std::string& questId, int questNumber) override { Track(_tokens.QuestStart, questId, questNumber); }

    void SendQuestCompleteEvent(const std::string& questId, int questNumber) override {
        Track(_tokens.QuestComplete, questId, questNumber);
    }

    void OnAwake() override;

private:
    void Track(const std::string& eventToken, const std::string& questId, int questNumber);

    Own<IAttributionSdk> _sdk;
    AttributionTokens _tokens;
    Ref<IAdNetwork> _adNetwork;
    Uses<AnalyticsStateService> _analyticsStateService;
};

} // namespace Vantor
