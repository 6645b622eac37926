#pragma once

#include "core/Core.h"
#include "platform/outside/Reports.h"

#include <string>
#include <string_view>

namespace Vantor {

// The player's situation when an event is sent.
struct DefaultContext {
    float TimeInGame = 0; // seconds
    bool Online = true;
    int ABTestVersion = 0;
    int AverageFps = 0;
    std::string MainQuestId; // "1_chapter_01_quest_01"; empty: no level runs
    int Level = 0;
    int SessionNumber = 0;
    float CurrentSessionDuration = 0; // seconds
    int CompletedMainQuestCount = 0;
    int WeaponGeneralUpgradeSum = 0;
    std::string QualityLevel; // empty until it was tested
    int MoneyBalance = 0;
    int BlueprintPistol = 0;
    std::string Resources;
};

TextPairs UserProperties(const DefaultContext& context); // the context under the services' key names, without the A/B version

// An analytics backend. Event and parameter names are fixed by its reports. All providers get the same data in turn, and each may add to
// it.
class IAnalyticsProvider {
public:
    virtual ~IAnalyticsProvider() = default;
    virtual void SendEvent(std::string_view name, TextPairs& data) = 0;
    virtual void SendEvent(std::string_view name, TextPairs& data, const DefaultContext& context) = 0;
};

} // namespace Vantor
