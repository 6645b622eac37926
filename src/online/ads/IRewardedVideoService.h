#pragma once

#include "core/services/Services.h"
#include "online/ads/AdShowResult.h"
#include "platform/base/Event.h"
#include "platform/time/Task.h"

#include <string_view>

namespace Vantor {

enum class RewardedVideoShowError { AlreadyShowing, Unavailable, Canceled, Failed };
using RewardedVideoShowResult = AdShowResult<RewardedVideoShowError>;

// Shows videos that the player chooses to watch for a reward. Callers offer one only while a video is available, and give the reward only
// on success.
class IRewardedVideoService : public IService {
public:
    Event<> VideoStarted; // before it is on the screen

    virtual Task<> InitAsync(CancellationToken token) = 0;
    virtual bool IsVideoAvailable() const = 0;

    // Calls back exactly once: inside the call if no video can start, otherwise when it closes. The level may be gone by then, so the
    // callback must capture objects as Ref. `uniqueId` distinguishes the offers of one placement.
    virtual void Show(std::string placement, std::string uniqueId, AdShowCallback<RewardedVideoShowError> callback) = 0;
};

// The analytics names of the places that offer a video.
struct RewardedVideoPlacements {
    static constexpr std::string_view PlayerRevive = "ad_rewarded_playerrevive";
    static constexpr std::string_view ConstructSkip = "ad_rewarded_construct_skip";
    static constexpr std::string_view ConstructMoreResources = "ad_rewarded_construct_more_resources";
    static constexpr std::string_view ChestCollect = "ad_rewarded_chest_collect";
    static constexpr std::string_view ChestReroll = "ad_rewarded_chest_reroll";
    static constexpr std::string_view StashSkip = "ad_rewarded_stash_skip";
    static constexpr std::string_view GetGoldBat = "ad_rewarded_get_gold_bat";
    static constexpr std::string_view GetWeaponOutside = "ad_rewarded_get_weapon_outside";
    static constexpr std::string_view GetResourceOutside = "ad_rewarded_get_resource_outside";
    static constexpr std::string_view GetMotorbike = "ad_rewarded_get_motorbike";
    static constexpr std::string_view RewardPile = "ad_rewarded_reward_pile";
    static constexpr std::string_view CollectableCollect = "ad_rewarded_collectable_collect";
    static constexpr std::string_view RobberyMissionsDouble = "ad_rewarded_robbery_missions_double";
};

} // namespace Vantor
