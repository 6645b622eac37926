/*
 * Collects the obstacles of added scenes and hides those the player's level has unlocked. A new
 * scene and a new level run the same check, so either may come first.
 */
#include "player/progress/PlayerLevelUnlockService.h"

#include "platform/tweens/Tween.h"

namespace Vantor {

void PlayerLevelUnlockObject::Hide() {
    constexpr float shrinking = 0.5f; // seconds
    ScaleTo(*this, 0, shrinking).OnComplete(*this, [this] { SetActive(false); });
}

void PlayerLevelUnlockService::AddScene(Scene scene) {
    for (PlayerLevelUnlockObject* object : scene.Components<PlayerLevelUnlockObject>(Inactive::Skip))
        _playerLevelUnlockObjects.emplace_back(*object);
    UpdateObjects();
}

void PlayerLevelUnlockService::UpdateCurrentPlayerLevel(int level) {
    _level = level;
    UpdateObjects();
}

void PlayerLevelUnlockService::UpdateObjects() {
    // A hidden obstacle leaves the list, so it is not shrunk twice, and a lower level later does
    // not bring it back.
    std::erase_if(_playerLevelUnlockObjects, [this](const Ref<PlayerLevelUnlockObject>& object) {
        if (!IsObjectUnlocked(object->Id())) return false;
        object->Hide();
        return true;
    });
}

} // namespace Vantor
