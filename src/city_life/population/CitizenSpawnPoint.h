#pragma once

#include "platform/animation/Clip.h"
#include "transport/spawning/SplineCullObjectMover.h"
#include "units/character/Character.h"

#include <vector>

namespace Vantor {

// The spawn point of one citizen. If it has sibling walk points, the citizen walks their route; otherwise it stands. Nothing appears while
// its object is off: a quest may switch it on.
class CitizenSpawnPoint final : public Component, public IBezierPoint {
public:
    const Character& CharacterPrefab() const { return *_characterPrefab; }

    const std::vector<const AnimationClip*>& IdleAnimationClips() const { return _idleAnimations; }

    bool HasWalkSpeed() const { return _walkSpeed > 0.1f; }

    float WalkSpeed() const { return _walkSpeed; }

    bool CanJumpAway() const { return _canJumpAway2; }

    BezierSpline* TryGetSpline() const override { return _bezierSpline.Get(); }

    static void Describe(Describer<CitizenSpawnPoint>& type) {
        using Point = CitizenSpawnPoint;
        type.Fields<&Point::_characterPrefab, &Point::_idleAnimations, &Point::_walkSpeed, &Point::_canJumpAway2>();
        type.Optional<&Point::_bezierSpline>();
    }

private:
    const Character* _characterPrefab = nullptr;
    std::vector<const AnimationClip*> _idleAnimations;
    Ref<BezierSpline> _bezierSpline; // the citizen moves along it while culled
    float _walkSpeed = 0; // m/s; 0: the default of CitizenConfig
    bool _canJumpAway2 = true;
};

} // namespace Vantor
