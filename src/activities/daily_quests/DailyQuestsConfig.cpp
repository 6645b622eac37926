/*
 * Answers questions about the table of daily quests: which slot holds an id, and what a slot or
 * the stash is worth in a given cycle. The per-cycle getters share OfCycle, so they treat cycles
 * beyond the end of a list alike. Check reports mistakes in the data that the lookups and the
 * service rely on not being there.
 */
#include "activities/daily_quests/DailyQuestsConfig.h"

#include "core/utility/FormatText.h"
#include "platform/base/Text.h"
#include "quests/steps/SegmentFactory.h"

namespace Vantor {

// With {2, 3, 4}, cycle 0 gives 2, and cycle 5 is clamped to index 2 and gives 4. The list needs
// at least one entry, as the upper bound would otherwise be -1.
static int OfCycle(const std::vector<int>& list, int cycle) { return list.at(size_t(std::clamp(cycle, 0, int(list.size()) - 1))); }

// Returns the first match in slot order, or index -1 and a null pointer. The pointer leads into
// this config and is valid only as long as its lists stay unchanged.
DailyQuestsConfig::Found DailyQuestsConfig::TryGetConfig(std::string_view id) const {
    for (int slot = 0; slot < DailySlotCount; ++slot)
        if (auto* config = FindBy(DailyConfigsBySlots[slot].Configs, id, &DailyQuestConfig::Id)) return {slot, config};
    return {};
}

int DailyQuestsConfig::GetSlotQuestsAmount(int stashCount, int slotIndex) const {
    return OfCycle(DailyConfigsBySlots.at(size_t(slotIndex)).QuestsAmounts, stashCount);
}

int DailyQuestsConfig::GetStashQuests(int stashIndex) const {
    // If the three slots give 2, 1 and 1 quests in a cycle, 4 claims fill the stash.
    int sum = 0;
    for (const DailySlot& slot : DailyConfigsBySlots) sum += OfCycle(slot.QuestsAmounts, stashIndex);
    return sum;
}

int DailyQuestsConfig::GetStashResourceReward(int stashIndex) const { return OfCycle(StashResourceRewards, stashIndex); }

void Check(const DailyQuestsConfig& config, Problems& problems) {
    auto complain = [&](std::string text) { problems.Add("DailyConfigsBySlots", std::move(text)); };
    if (config.StashResourceRewards.empty()) problems.Add("StashResourceRewards", "is empty");
    if (config.StashResetTimeMinutes <= 0) problems.Add("StashResetTimeMinutes", "must be above 0");
    for (const auto& slot : config.DailyConfigsBySlots) {
        // OfCycle would hide a missing entry by repeating the last one: with 3 rewards but 2
        // amounts, the third cycle would reuse the second amount.
        if (slot.QuestsAmounts.size() != config.StashResourceRewards.size()) complain("a slot needs one amount for each stash reward");
        // Otherwise the slot's pool runs dry, and the stash never fills again.
        if (std::ranges::all_of(slot.Configs, [](const auto& quest) { return quest.IsOneTimer || !quest.RequiredPlayerSkills.empty(); }))
            complain("a slot needs a quest that repeats and needs no skill");
        for (const DailyQuestConfig& quest : slot.Configs) {
            if (quest.Id.empty()) complain("Has an empty config id!");
            // The lookup returns the first quest with this id, so a later duplicate, even in
            // another slot, gets a different address and is reported.
            if (config.TryGetConfig(quest.Id).Config != &quest) complain("Has an non-unqiue config id " + quest.Id + "!");
            if (std::string mistake = FindFormatMistake(quest.PopupDescriptionFormat, 1); !mistake.empty()) complain(mistake);
            if (quest.Segments.empty()) complain(Format("{0} has no step", quest.Id));
            if (!Content::Only<DailyQuestAssets>().GetIcon(quest.DailyQuestType))
                complain(Format("DailyQuestAssets has no {0} for {1}", quest.DailyQuestType, quest.Id));
            CheckStepsCanBePlayed("DailyConfigsBySlots", quest.Segments, problems);
            for (const std::string& id : quest.UnlockDailiesAfter)
                if (!config.TryGetConfig(id).Config) complain(Format("{0} unlocks the unknown quest {1}", quest.Id, id));
        }
    }
}

} // namespace Vantor
