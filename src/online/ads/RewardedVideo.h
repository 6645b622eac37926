#pragma once

#include "core/services/Services.h"
#include "online/ads/IRewardedVideoService.h"
#include "platform/time/Routine.h"

#include <memory>
#include <string>

namespace Vantor {

// Shows a rewarded video and waits for its end. True if it was watched and the reward is due.
inline RoutineOf<bool> WatchRewardedVideo(std::string_view placement, std::string_view uniqueId) {
    return [placement = std::string(placement), uniqueId = std::string(uniqueId)]() -> RoutineOf<bool> {
        auto isWatched = std::make_shared<std::optional<bool>>(); // shared: the video may outlast the level
        Services::Get<IRewardedVideoService>().Show(
            placement, uniqueId, [isWatched](const RewardedVideoShowResult& result) { *isWatched = result.IsSuccess(); });
        while (!isWatched->has_value()) co_await NextFrame();
        co_return **isWatched;
    };
}

} // namespace Vantor
