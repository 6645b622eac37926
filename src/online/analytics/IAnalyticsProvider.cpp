/*
 * Turns the context of an event into text pairs. EventAnalyticsService merges them into the
 * event's data, while RemoteAnalyticsService sets them as user properties.
 */
#include "online/analytics/IAnalyticsProvider.h"

#include "platform/base/Text.h"

namespace Vantor {

// Renaming quest_id or main_quests_complete here also affects EventAnalyticsService, which looks
// both up by name for its quest reports.
TextPairs UserProperties(const DefaultContext& context) {
    return {
        {"time_in_game", ToText(context.TimeInGame)},
        {"online", ToText(context.Online)},
        {"average_fps", ToText(context.AverageFps)},
        {"quest_id", context.MainQuestId},
        {"level_id", ToText(context.Level)},
        {"session_num", ToText(context.SessionNumber)},
        {"current_session_duration", ToText(context.CurrentSessionDuration)},
        {"main_quests_complete", ToText(context.CompletedMainQuestCount)},
        {"weapon_upgrade_sum", ToText(context.WeaponGeneralUpgradeSum)},
        {"quality_level", context.QualityLevel},
        {"money_balance", ToText(context.MoneyBalance)},
        {"blueprints", ToText(context.BlueprintPistol)},
        {"resources", context.Resources},
    };
}

} // namespace Vantor
