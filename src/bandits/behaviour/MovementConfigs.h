#pragma once

namespace Vantor {

// How a bandit kind notices and chases the player.
struct MeleeFollowConfig {
    float AggroRange = 0; // m
    float RunSpeed = 0; // m/s
    float OptimalAttackDistance = 0; // m: the chase stops and moves may start below it
    bool IgnoreWalls = false; // moves may start without a clear line
    float ReferenceSpeed = 0; // m/s at which the full run animation plays
    bool RunsWhileTargetIsDead = false; // the chase waits for the target's revival instead of ending
};

// How a bandit kind walks home after a fight.
struct ReturnToPositionConfig {
    float Speed = 0; // m/s
    float FinishDistanceThreshold = 0; // m

    bool Arrives() const { return Speed > 0 && FinishDistanceThreshold > 0; }
};

} // namespace Vantor
