#pragma once

#include "core/services/Services.h"
#include "online/ads/AdShowResult.h"
#include "platform/base/Event.h"
#include "platform/time/Task.h"

#include <string_view>

namespace Vantor {

enum class RewardedVideoShowError { AlreadyShowing, Unavailable, Canceled, Failed };
using RewardedVideoShowResult = AdShowResult<RewardedVideoShowError>;

// Videos that the player chooses to watch for a reward. Whoever offers one does so while a video is available, and gives the reward only
// for a success.
class IRewardedVideoService : public IService {
public:
    Event<> VideoStarted; // before it is on the screen

    virtual Task<> InitAsync(CancellationToken token) = 0;
    virtual bool IsVideoAvailable() const = 0;

    // Tells once how it ended: inside the call if none can start, else when it closes. By then a level may have gone: the callback holds
    // what it needs as Ref. `uniqueId` tells offers of one placement apart.
    virtual void Show(std::string placement, std::string uniqueId, AdShowCallback<RewardedVideoShowError> callback) = 0;
};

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
