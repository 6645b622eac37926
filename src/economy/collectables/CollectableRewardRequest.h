#pragma once

#include "core/Core.h"
#include "core/utility/Reward.h"
#include "platform/base/Ref.h"
#include "platform/math/Math.h"

#include <optional>

namespace Vantor {

class CollectableItem;

enum class RewardCredit {
    OnArrival,
    Given, // the player has the reward already, and its items only show it
    Waiting, // a weapon that is the player's, but for which the bag has had no room; the saved game keeps it
};

// How a reward appears in the world: CollectableRewardRequest{.Reward = reward, .Position = place, .BatchCount = 5}.
struct CollectableRewardRequest {
    Vantor::Reward Reward;
    Vector3 Position;
    Quaternion Rotation{};
    int Tier = 0; // of a resource's template; for a bat, anything but 0 means the golden one
    int BatchCount = 1; // items that share the amount
    float ItemSpreadSpeed = 5.5f; // m/s
    float ItemAngularSpeed = 1000;
    Vector3 MoveDirection{}; // its length scales the throw; zero: an upward burst
    float SpreadAngle = 0; // degrees, the width of the fan around the direction
    std::optional<float> MinYSpeed{};
    bool AreFxStopped = false;
    bool IsMotionStopped = false; // floats where it appears
    bool ShouldResetRenderersLocalPosition = false;
    RewardCredit Credit = RewardCredit::OnArrival;
};

// An item and the share of a reward that it carries.
struct CollectableRewardItem {
    Lease<CollectableItem> Item; // null once it is released
    Vantor::Reward Reward;
    RewardCredit Credit = RewardCredit::OnArrival;
};

} // namespace Vantor
