/*
 * Unlocking shrinks the barrier's objects in turn and switches each off at its end, while the
 * objects to activate appear at once. The other component turns its object after the player late
 * in the frame and leaves it alone while no player position is known.
 */
#include "world/utility/SceneComponents.h"

#include "core/geometry/VectorExtensions.h"
#include "platform/tweens/Tween.h"
#include "world/streaming/LevelStreamingDirector.h"

namespace Vantor {

void LockedZone::Unlock() {
    constexpr float hiddenScale = 0.3f, seconds = 0.5f;
    float delay = 0;
    for (const Ref<Object>& object : _objectsToHide) {
        ScaleTo(*object, object->LocalScale() * hiddenScale, seconds).Delayed(delay).OnComplete(*object, [object] {
            object->SetActive(false);
        });
        // Spreads the starts over one second: 4 objects begin at 0, 0.25, 0.5 and 0.75 s, and the
        // last is gone at 1.25 s.
        delay += 1 / static_cast<float>(_objectsToHide.size());
    }
    for (const Ref<Object>& object : _objectsToActivate) object->SetActive(true);
}

void LookAtPlayerAlways::OnLateFrame() {
    std::optional<Vector3> player = Services::Get<LevelStreamingDirector>().PlayerPosition();
    if (player) GetObject().SetForward(Flat(*player - GetObject().Position()));
}

} // namespace Vantor
