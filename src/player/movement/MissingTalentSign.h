#pragma once

#include "core/Core.h"
#include "platform/math/Math.h"

namespace Vantor {

class UILockedOverhead;

// Says over what the player pushes against in vain which talent climbs it. It stays as long as the player does, also for those who read
// late. `PlayerMovement` drives it.
class MissingTalentSign {
public:
    bool CanShow() const; // not again and again to a player who runs along a fence

    void ShowAt(Vector3 place);
    void Update(Vector3 player, bool isMissing);

private:
    static constexpr double Pause = 5; // s

    void Hide();

    Ref<UILockedOverhead> _sign;
    Vector3 _place;
    double _hideTime = -Pause; // s
};

} // namespace Vantor
