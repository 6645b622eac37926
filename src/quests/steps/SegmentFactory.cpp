/*
 * Keeps a table from config record types to the functions that make their steps. AddSegments fills
 * it through Add, and Create looks up the record's type there. A kind has to be added before its
 * records are created or checked; until then Create gives null and the checks report it.
 */
#include "quests/steps/SegmentFactory.h"

#include "platform/base/Text.h"

#include <string_view>

namespace Vantor {

static SegmentFactory::Maker& MakerOf(const Type& configType) {
    static std::vector<SegmentFactory::Maker> makers; // by the number of the type
    // Lookups grow the table too: type number 7 in a table of 3 makes it 8 long, with null in the
    // new places, which CanCreate reads as false. Growing can move the entries, so don't hold the
    // returned reference across another lookup.
    if (configType.Number() >= std::ssize(makers)) makers.resize(configType.Number() + 1);
    return makers[configType.Number()];
}

void SegmentFactory::Add(const Type& configType, Maker maker) { MakerOf(configType) = maker; }

bool SegmentFactory::CanCreate(const Type& configType) { return MakerOf(configType); }

Own<ISegment> SegmentFactory::Create(const OneOf<ISegmentConfig>& config, const SegmentContext& context) {
    if (!config || !CanCreate(config.Kind())) return nullptr;
    return MakerOf(config.Kind())(config, context);
}

Segments SegmentFactory::Create(const SegmentConfigs& configs, const SegmentContext& context) {
    Segments steps;
    // Null results are kept, so a step has the same index as its record.
    for (const auto& config : configs) steps.push_back(Create(config, context));
    return steps;
}

bool SegmentFactory::IsBattleAreaActivitySegmentConfig(const OneOf<ISegmentConfig>& config) {
    constexpr std::string_view kinds[] = {
        "CompleteBattleAreaActivity", "KillBanditsAndRescue", "StartBattleAreaActivity", "TransportDeliveryWithCombat"};
    return Contains(kinds, config.Kind().KindName());
}

void CheckStepsCanBePlayed(std::string_view field, const SegmentConfigs& steps, Problems& problems) {
    for (const auto& step : steps) {
        // Tested first, because the other branches ask the step for its kind.
        if (!step)
            problems.Add(field, "has an empty step");
        else if (!SegmentFactory::CanCreate(step.Kind()))
            problems.Add(field, Format("has the step {0}, which no class plays", step.Kind().KindName()));
    }
}

void Check(const QuestConfig& quest, Problems& problems) {
    CheckStepsCanBePlayed("PreSegments", quest.PreSegments, problems);
    CheckStepsCanBePlayed("Segments", quest.Segments, problems);
    CheckStepsCanBePlayed("PostSegments", quest.PostSegments, problems);
}

Event<const ISegment&>& SegmentCompleted() {
    // Made on the first call, so it exists however early someone subscribes.
    static Event<const ISegment&> completed;
    return completed;
}

} // namespace Vantor
