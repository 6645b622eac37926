#include "economy/talents/TalentsConfig.h"

#include "construction/farming/FarmItemConfig.h"
#include "core/utility/FormatText.h"
#include "economy/talents/TalentFeatures.h"
#include "platform/base/Text.h"
#include "platform/data/Enums.h"
#include "player/hub/PlayerConfig.h"

#include <cmath>

namespace Vantor {

std::string ResourceCondition::ToString() const { return Format("Cost: {0} ({1})", Type, Amount); }

std::string Talent::DebugTitle() const {
    std::string title = Format("{0} | {1}", Type, Feature ? Feature->ToString() : "");
    for (const auto& condition : Conditions)
        if (auto* cost = condition.As<ResourceCondition>()) title += " | " + cost->ToString();
    return title;
}

std::optional<int> TalentsConfig::FindSkill(PlayerSkillType skillType) const {
    for (size_t i = 0; i < Talents.size(); ++i)
        if (auto* unlock = Talents[i].Feature.As<UnlockTalentSkill>(); unlock && unlock->SkillType == skillType) return int(i);
    return {};
}

// Whether the extra damage saves the best bat a swing at some node of the resource. If not, the talent would change nothing.
static bool SavesSwing(const IncreaseResourceDamage& talent) {
    const auto& bats = Content::Only<PlayerConfig>().MeleeConfig.NewStatsByLevel;
    if (bats.empty()) return true; // the bats' own check reports that, and the nodes' check one without rewards
    float damage = bats.back().HitDamage;
    for (const FarmItemConfig* node : Content::All<FarmItemConfig>())
        for (const auto& balance : node->HealthAndDropConfigs)
            if (!node->Rewards.empty() && node->IsSourceOf(talent.ResourceType) &&
                std::ceil(balance.MaxHealth / (damage * talent.DamageCoefficient)) < std::ceil(balance.MaxHealth / damage))
                return true;
    return false;
}

// A talent without a feature would be paid for and never counted, and one without a cost would end the track.
void Check(const TalentsConfig& config, Problems& problems) {
    for (const Talent& talent : config.Talents) {
        if (std::string mistake = FindFormatMistake(talent.Title + " " + talent.Description, 1); !mistake.empty())
            problems.Add("Talents", mistake);
        if (!talent.Feature) problems.Add("Talents", Format("{0} has no feature", talent.DebugTitle()));
        if (const auto* damage = talent.Feature.As<IncreaseResourceDamage>(); damage && !SavesSwing(*damage))
            problems.Add("Talents", Format("{0} saves the best bat no swing", talent.DebugTitle()));
        const auto* stat = talent.Feature.As<PlayerStatModificator>();
        if (stat && (!Content::Only<PlayerStatsConfig>().GetStatByType(stat->StatType) ||
                        !Content::Only<PlayerStatsAssets>().GetAssetByType(stat->StatType)))
            problems.Add("Talents", Format("PlayerStats and PlayerStatsAssets need a {0} for {1}", stat->StatType, talent.DebugTitle()));
        if (!talent.Cost() || talent.Cost()->Amount < 0) problems.Add("Talents", Format("{0} has no valid cost", talent.DebugTitle()));
    }
}

} // namespace Vantor
