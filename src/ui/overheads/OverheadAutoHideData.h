#pragma once

#include <limits>
#include <optional>
#include <string>

namespace Vantor {

// When an overhead widget shows automatically: near the player, or during the level's camera intro in the shots that name its tag.
struct OverheadAutoHideData {
    std::optional<float> MaxPlayerDistance; // metres; empty: only in an intro shot
    std::string CameraIntroOverheadTag;

    static OverheadAutoHideData CreateWithShowPlayerDistance(float distance) { return {distance, {}}; }

    static OverheadAutoHideData CreateWithInfiniteShowPlayerDistance() { return {std::numeric_limits<float>::infinity(), {}}; }

    // Not used in this city.
    static OverheadAutoHideData CreateWithCameraIntroTag(std::string overheadTag) { return {std::nullopt, std::move(overheadTag)}; }

    OverheadAutoHideData WithCameraIntroTag(std::string overheadTag) const { return {MaxPlayerDistance, std::move(overheadTag)}; }
};

} // namespace Vantor
