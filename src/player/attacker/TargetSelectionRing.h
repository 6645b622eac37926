#pragma once

#include "platform/view/Renderers.h"
#include "player/attacker/Attacker.h"
#include "units/character/Character.h"

#include <memory>

namespace Vantor {

class PlayerRangedAttackerTool;

// One circle that closes in on a target, follows it, turns and pulses.
class TargetAnimation final : public Component {
public:
    void SetTarget(Character& target, bool active);

    void OnFrame() override;

    static void Describe(Describer<TargetAnimation>& type) {
        type.Fields<&TargetAnimation::_turnTime, &TargetAnimation::_scaleTime, &TargetAnimation::_scaleSize, &TargetAnimation::_ring,
            &TargetAnimation::_activeMaterial, &TargetAnimation::_inactiveMaterial>();
    }

private:
    static constexpr float AppearTime = 0.7f; // s

    float _turnTime = 1, _scaleTime = 1; // s: per turn, per pulse
    float _scaleSize = 1;
    Ref<MeshRenderer> _ring;
    std::shared_ptr<Material> _activeMaterial, _inactiveMaterial;

    Ref<Character> _target;
    float _timer = 0;
};

// Shows on the ground which enemy the player will shoot.
class TargetSelectionRing final : public Component {
public:
    void EnableCircle(bool big, bool active, Character& target) { (big ? _bigCircle : _smallCircle)->SetTarget(target, active); }

    void DisableCircles();

    static void Describe(Describer<TargetSelectionRing>& type) {
        type.Fields<&TargetSelectionRing::_bigCircle, &TargetSelectionRing::_smallCircle>();
    }

private:
    Ref<TargetAnimation> _bigCircle, _smallCircle;
};

// Moves the ring whenever the gun tool changes its target.
class TargetSelectionRingPresenter final : public Owner {
public:
    TargetSelectionRingPresenter(PlayerRangedAttackerTool& attacker, TargetSelectionRing& ring) : _attacker(attacker), _ring(ring) {}

    void Run();

private:
    void OnProbableTargetChanged(const PlayerTargetChangedEventArgs& args);

    PlayerRangedAttackerTool& _attacker;
    Ref<TargetSelectionRing> _ring;
};

} // namespace Vantor
