#pragma once

#include "core/Core.h"
#include "platform/data/Type.h"
#include "platform/scene/Object.h"
#include "world/streaming/SceneRootsProvider.h"

#include <vector>

namespace Vantor {

// Marks a solid box as climbable.
class ParkourObject : public Component {
public:
    static void Describe(Describer<ParkourObject>&) {}
};

// One end of a ladder: its foot, or its top seen from the roof.
class Ladder final : public ParkourObject {
public:
    bool IsBottomEnter() const { return _isBottomEnter; }

    const Object& EnterPointBottom() const { return *_enterPointBottom; }

    const Object& EnterPointTop() const { return *_enterPointTop; }

    // The hit's normal would not do: a player who runs along the wall hits the edge of the collider.
    bool CanClimb(const Object& player) const {
        return Angle(player.Forward(), _isBottomEnter ? GetForward() : -GetForward()) < _lookAngleToClimb;
    }

    float InverseLerp(float y) const { // 0 at its foot, 1 at its top
        return ShareBetween(_bottomPoint->Position().y, _topPoint->Position().y, y);
    }

    Vector3 GetForward() const { return GetObject().Forward(); }

    static void Describe(Describer<Ladder>& type) {
        type.Base<ParkourObject>()
            .Fields<&Ladder::_isBottomEnter, &Ladder::_lookAngleToClimb, &Ladder::_enterPointBottom, &Ladder::_enterPointTop,
                &Ladder::_bottomPoint, &Ladder::_topPoint>();
    }

private:
    bool _isBottomEnter = true;
    float _lookAngleToClimb = 45; // degrees
    Ref<Object> _enterPointBottom, _enterPointTop; // where the climb starts
    Ref<Object> _bottomPoint, _topPoint;
};

// An effect that shows what can be climbed.
class ParkourVisualTag final : public Component, public ISceneRootHost {
public:
    void AddSceneRoots(std::vector<Object*>&) override {} // the streaming must not switch it on with its part

    static void Describe(Describer<ParkourVisualTag>&) {}
};

} // namespace Vantor
