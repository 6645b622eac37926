/*
 * Compares the ids and titles recorded in a SavedIdsConfig with those that the loaded content
 * defines, and adds a problem where the two differ. Check gathers the present ids into plain
 * lists, then hands each list with its recorded twin to one comparison that works both ways.
 * Chapters come last and go through CheckSavedChapters, because for them the position counts as
 * well as the presence.
 */
#include "checks/level/SavedIdsConfig.h"

#include "activities/battle_areas/BattleAreaFlowConfig.h"
#include "activities/daily_quests/DailyQuestsConfig.h"
#include "combat/weapons/WeaponAddonConfigCollection.h"
#include "combat/weapons/WeaponConfig.h"
#include "construction/constructs/ConstructConfigs.h"
#include "core/persistence/QuestStates.h"
#include "platform/base/Text.h"
#include "story/QuestConfig.h"
#include "units/skin/ClothAssets.h"

namespace Vantor {

// A save holds the chapter's index and the number of quests passed in it, so both lists may only grow at their ends.
static void CheckSavedChapters(const SavedIdsConfig& saved, Problems& problems) {
    std::span<const ChapterConfig* const> chapters = Content::Only<QuestLineConfig>().GetCityChapters(1);
    // Only recorded chapters are walked, so chapters added after the last recorded one raise no
    // problem.
    for (size_t index = 0; const auto& [id, titles] : saved.Chapters) {
        // A wrong id ends the whole check, as the later chapters would be out of step too. With A,
        // B, C recorded and A, C present, index 1 finds C where B is due: B is reported, and C is
        // not.
        if (index >= chapters.size() || chapters[index]->Id != id) return problems.Add("Chapters", id + " has moved or is gone");
        // The increment sits here, so the index may be used for this chapter only above this line.
        std::vector<QuestOfLine> quests = ListQuests(chapters.subspan(index++, 1), {});
        for (size_t i = 0; i < titles.size(); ++i) {
            // With A, B recorded and A, X, B present, the second title meets X, so B is reported;
            // the loop then stops, since one inserted quest shifts all that follow. A reworded
            // title counts as a moved quest.
            if (i < quests.size() && quests[i].Quest.VisualName == titles[i]) continue;
            problems.Add("Chapters", Format("\"{0}\" of {1} has moved or is gone: add quests at the end of a chapter", titles[i], id));
            break;
        }
    }
}

void Check(const SavedIdsConfig& saved, Problems& problems) {
    // Looks only at membership, in both directions: order and repeated ids make no difference.
    auto compare = [&](std::string_view field, const std::vector<std::string>& listed, const std::vector<std::string>& present) {
        for (const std::string& id : listed)
            if (!Contains(present, id)) problems.Add(field, id + " is gone, but saved games may hold it");
        for (const std::string& id : present)
            if (!Contains(listed, id)) problems.Add(field, id + " is new: list it here");
    };
    std::vector<std::string> clothes, weapons, addons, dailyQuests, segments;
    for (const auto& [id, cloth] : Content::Only<ClothAssets>().Clothes) clothes.push_back(id);
    for (const WeaponConfig* weapon : Content::All<WeaponConfig>()) weapons.push_back(weapon->Id);
    for (const WeaponAddonConfig& addon : Content::Only<WeaponAddonConfigCollection>().Configs) addons.push_back(addon.Id);
    for (const auto& slot : Content::Only<DailyQuestsConfig>().DailyConfigsBySlots)
        for (const DailyQuestConfig& quest : slot.Configs) dailyQuests.push_back(quest.Id);
    // The segments of all cities share one list, so moving a segment to another city is not
    // noticed.
    for (const FlowToCityIndex& flow : Content::Only<BattleAreaFlowConfig>().FlowToCityIndices)
        for (const OneTimeSegment& segment : flow.OneTimeSegments) segments.push_back(segment.Id);
    compare("Clothes", saved.Clothes, clothes);
    compare("Weapons", saved.Weapons, weapons);
    compare("Addons", saved.Addons, addons);
    compare("Constructs", saved.Constructs, GetConstructConfigs(0).GetIds());
    compare("DailyQuests", saved.DailyQuests, dailyQuests);
    compare("Segments", saved.Segments, segments);
    CheckSavedChapters(saved, problems);
}

} // namespace Vantor
