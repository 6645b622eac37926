#pragma once

#include "platform/navigation/NavObstacle.h"
#include "vehicles/props/PhysicObject.h"
#include "world/streaming/SceneRootsProvider.h"

#include <vector>

namespace Vantor {

struct IBreakable {
    virtual ~IBreakable() = default;
    virtual void PreBreak() = 0; // a car is about to run into it
    Event<> Broken;
};

// A street object that can be knocked over. It lies for a while, sinks away, and respawns once the player is far enough. Its physics run
// only near the player. PropsService drives it.
class Prop : public Component, public IBreakable, public ISceneRootHost {
public:
    virtual void Init(); // also hides it
    void SetAlive(bool isAlive); // false hides it in any state; true respawns it intact

    void Break() { _isBroken = true; }

    void PreBreak() override;

    void AddSceneRoots(std::vector<Object*>&) override {} // PropsService switches it

    void OnFrame() override;

    static void Describe(Describer<Prop>& type) {
        type.Optional<&Prop::_navMeshObstacle>();
        type.Fields<&Prop::_isBreaksDownByCar, &Prop::_checkByVelocities, &Prop::_offsetError, &Prop::_angleError, &Prop::_velocityError,
            &Prop::_angularVelocityError, &Prop::_minSpawnDistanceToPlayer, &Prop::_physicsCalculationDistance, &Prop::_unbreakableDelay,
            &Prop::_interactiveTime, &Prop::_stayTime, &Prop::_timeToDestroy, &Prop::_respawnDelay>();
    }

protected:
    virtual Object& Whole() const = 0;
    virtual Object& Pieces() const = 0; // may be the same object as Whole
    virtual void Show(bool isWhole, bool isBroken) = 0;

    virtual void ResetPieces() { _pieces.ResetToSpawnState(); }

    virtual int FramesPerTest() const { return 5; } // frames between two tests for breakage

private:
    Routine LifeCycle();
    void Spawn();
    void SetPhysicsActive(bool isActive);
    void SetObstacleActive(bool isActive);
    bool HasBroken() const;
    bool IsPlayerWithin(float distance) const; // tests a square around the prop

    Ref<NavObstacle> _navMeshObstacle;
    bool _isBreaksDownByCar = false; // only cars can move it
    bool _checkByVelocities = false;
    float _offsetError = 1, _angleError = 1; // metres, degrees: moved further than this, it counts as broken
    float _velocityError = 1, _angularVelocityError = 1; // m/s, rad/s
    float _minSpawnDistanceToPlayer = 30, _physicsCalculationDistance = 12; // metres
    // Seconds of each phase, in order.
    float _unbreakableDelay = 2, _interactiveTime = 5, _stayTime = 19, _timeToDestroy = 5, _respawnDelay = 15;

    Vector3 _place; // its position while intact
    PhysicObject _whole, _pieces;
    Owner _life; // hosts the life cycle, which must run while the object is inactive
    RoutineHandle _lifeCycle;
    bool _canBreak = false, _isBroken = false, _isPreBreak = false;
};

// A prop that is knocked over in one piece.
class PropSimple final : public Prop {
public:
    static void Describe(Describer<PropSimple>& type) {
        type.Fields<&PropSimple::_brokenObject>().Optional<&PropSimple::_onSpawnObject, &PropSimple::_onBrokenObject>().Base<Prop>();
    }

protected:
    Object& Whole() const override { return *_brokenObject; }

    Object& Pieces() const override { return *_brokenObject; }

    void Show(bool isWhole, bool isBroken) override;

private:
    Ref<Object> _brokenObject;
    Ref<Object> _onSpawnObject, _onBrokenObject; // shown only while it is intact, and only while it is broken
};

// A prop that is replaced by its pieces when it breaks. Any contact with its own object breaks it.
class PropBreakable final : public Prop {
public:
    void Init() override;

    static void Describe(Describer<PropBreakable>& type) {
        type.Base<Prop>().Fields<&PropBreakable::_clean, &PropBreakable::_broken, &PropBreakable::_isAlignBrokenToClean>();
    }

protected:
    Object& Whole() const override { return *_clean; }

    Object& Pieces() const override { return *_broken; }

    void Show(bool isWhole, bool isBroken) override;
    void ResetPieces() override;

    int FramesPerTest() const override { return 15; }

private:
    Ref<Object> _clean, _broken;
    Pose _brokenPose; // as authored
    bool _isAlignBrokenToClean = false; // the pieces appear where the intact prop has been pushed to
};

} // namespace Vantor
