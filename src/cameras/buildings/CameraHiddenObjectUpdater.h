#pragma once

#include "cameras/buildings/CameraHiddenObject.h"
#include "core/utility/LayerMasks.h"
#include "platform/content/Content.h"

#include <vector>

namespace Vantor {

class Character;
class CharacterEnteredBuildingTracker;

struct CameraHiddenObjectUpdaterConfig {
    float CastRadius = 1; // metres around the line of sight
    LayerMask CastMask{};
};

// Keeps the player visible by hiding what stands between the camera and the player, except the building that the player is in or on: its
// roof would vanish under the player who stands at the railing.
class CameraHiddenObjectUpdater final : public Owner {
public:
    CameraHiddenObjectUpdater(const Character& player, const CharacterEnteredBuildingTracker& tracker)
        : _player(player), _tracker(tracker) {}

    void Update();

    void SetEnabled(bool isEnabled) { _isEnabled = isEnabled; } // while disabled, nothing is hidden or shown

private:
    const CameraHiddenObjectUpdaterConfig& _config = Content::Only<CameraHiddenObjectUpdaterConfig>();
    const Character& _player;
    const CharacterEnteredBuildingTracker& _tracker;
    std::vector<Ref<IHiddenObject>> _between, _hidden; // found in this frame; found in the previous frame
    bool _isEnabled = true;
};

} // namespace Vantor
