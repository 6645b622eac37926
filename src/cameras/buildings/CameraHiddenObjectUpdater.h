#pragma once

#include "cameras/buildings/CameraHiddenObject.h"
#include "core/utility/LayerMasks.h"
#include "platform/data/Content.h"
#include "platform/view/Material.h"

#include <vector>

namespace Vantor {

class Car;
class Character;
class CharacterEnteredBuildingTracker;

struct CameraHiddenObjectUpdaterConfig {
    float CastRadius = 1, CastRadiusInCar = 1; // metres around the line of sight
    float CastRadiusAtCamera = 1; // around its first half, where a wall covers much more of the screen
    float CastRadiusAtLens = 1; // around its first metres, for lamp posts and trees: they would cross the whole picture
    float Hold = 1; // what is see-through already stays so within this many times these radii
    LayerMask CastMask{};
    std::shared_ptr<Material> Silhouette; // of a player behind a car
};

// Keeps the player and those who attack visible by hiding what stands between them and the camera, except the building that the player is
// in.
class CameraHiddenObjectUpdater final : public Owner {
public:
    CameraHiddenObjectUpdater(const Character& player, const CharacterEnteredBuildingTracker& tracker)
        : _player(player), _tracker(tracker) {}

    void Update();

    void SetEnabled(bool isEnabled) { _isEnabled = isEnabled; } // while disabled, nothing is hidden or shown

private:
    void FindBetween(Vector3 swing, float widening, std::vector<Ref<IHiddenObject>>& into) const;
    void FindBeforeAttackers(Vector3 eye, float widening, std::vector<Ref<IHiddenObject>>& into) const;
    Vector3 SwingOfCamera();
    void UpdateSilhouette();
    void ClearLens();
    void ClearViewOfOwnCar();

    const CameraHiddenObjectUpdaterConfig& _config = Content::Only<CameraHiddenObjectUpdaterConfig>();
    const Character& _player;
    const CharacterEnteredBuildingTracker& _tracker;
    std::vector<Ref<IHiddenObject>> _between, _hidden; // found in this frame; found in the previous frame
    std::vector<Ref<IHiddenObject>> _nearly; // found in this frame when looking a little wider
    std::vector<Ref<Character>> _beforeLens;
    Ref<Car> _beforeOwnCar;
    Vector3 _fromPlayer; // to the camera, in the previous frame
    bool _isEnabled = true, _wasInCar = false;
};

} // namespace Vantor
