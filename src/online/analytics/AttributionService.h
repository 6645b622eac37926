#pragma once

#include "core/persistence/StateServices.h"
#include "core/services/Hooks.h"
#include "online/analytics/OutsideServices.h"
#include "platform/outside/Ads.h"

namespace Vantor {

// What the service gave the game at its registration.
struct AttributionTokens {
    std::string App, QuestStart, QuestComplete;
};

// Tells the service that brought the player how far he gets in the main quests, and what his rewarded videos earn.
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
