#pragma once

#include <limits>
#include <optional>
#include <string>

namespace Vantor {

// When a widget may show by itself: near the player, or, while the camera still introduces the level, in the shots that name its tag.
struct OverheadAutoHideData {
    std::optional<float> MaxPlayerDistance; // none: only in such a shot
    std::string CameraIntroOverheadTag;

    static OverheadAutoHideData CreateWithShowPlayerDistance(float distance) { return {distance, {}}; }

    static OverheadAutoHideData CreateWithInfiniteShowPlayerDistance() { return {std::numeric_limits<float>::infinity(), {}}; }

    static OverheadAutoHideData CreateWithCameraIntroTag(std::string overheadTag) { return {std::nullopt, std::move(overheadTag)}; }

    OverheadAutoHideData WithCameraIntroTag(std::string overheadTag) const { return {MaxPlayerDistance, std::move(overheadTag)}; }
};

} // namespace Vantor
