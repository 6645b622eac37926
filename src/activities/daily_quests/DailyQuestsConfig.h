#pragma once

#include "core/persistence/ResourceType.h"
#include "core/utility/TimeSpanExtensions.h"
#include "story/PlayerSkillType.h"
#include "story/QuestConfig.h"

#include <array>

namespace Vantor::Platform {
struct Sprite;
}

namespace Vantor {

inline constexpr int DailySlotCount = 3;

enum class DailyQuestType { MysteryBoxes, Kill, Graffiti, Delivery, ThiefCar, RobCitizens };

struct DailyQuestConfig {
    std::string Id;
    Vantor::DailyQuestType DailyQuestType = Vantor::DailyQuestType::MysteryBoxes; // selects its icon; the pool alternates types
    int RewardAmount = 0;
    bool IsOneTimer = false;
    std::vector<std::string> UnlockDailiesAfter; // unlocked when this one-time quest is completed
    std::string PopupTitle;
    std::string PopupDescriptionFormat; // {0} is the amount to reach
    std::string QuestViewDescription; // the title of the HUD's row
    std::vector<PlayerSkillType> RequiredPlayerSkills;
    SegmentConfigs Segments;
};

// Lists "by cycle" are indexed by the number of stashes taken; their last entry holds for all later cycles.
struct DailyQuestsConfig {
    struct DailySlot {
        std::vector<int> QuestsAmounts; // by cycle: how many quests the slot gives
        std::vector<DailyQuestConfig> Configs;
    };

    struct Found {
        int SlotIndex = -1;
        const DailyQuestConfig* Config = nullptr;
    };

    std::array<DailySlot, DailySlotCount> DailyConfigsBySlots;
    std::string TitleOfPendingQuest; // of the HUD's row while a reward waits
    std::string LisaTutorialEnterText, LisaAutoSwitchEnterText; // the phone messages of the first time, and of each level start
    float StashResetTimeMinutes = 0;
    ResourceType QuestRewardType = ResourceType::Token, StashRewardType = ResourceType::Token;
    std::vector<int> StashResourceRewards; // by cycle

    Found TryGetConfig(std::string_view id) const;
    int GetSlotQuestsAmount(int stashCount, int slotIndex) const;
    int GetStashQuests(int stashIndex) const; // the claims that fill the stash: all that the slots give
    int GetStashResourceReward(int stashIndex) const;

    TimeSpan StashResetTimeSpan() const { return TimeSpan(60.0 * StashResetTimeMinutes); }
};

void Check(const DailyQuestsConfig& config, Problems& problems);

struct DailyQuestAssets {
    struct ItemAsset {
        DailyQuestType Type = DailyQuestType::MysteryBoxes;
        std::string Title;
        std::shared_ptr<const Sprite> Icon;
    };

    std::vector<ItemAsset> Items;

    const ItemAsset* GetAssetByType(DailyQuestType type) const { return FindBy(Items, type, &ItemAsset::Type); }

    std::shared_ptr<const Sprite> GetIcon(DailyQuestType type) const { return GetAssetByType(type) ? GetAssetByType(type)->Icon : nullptr; }
};

} // namespace Vantor
