#pragma once

#include "platform/navigation/NavObstacle.h"
#include "world/props/PhysicObject.h"
#include "world/streaming/SceneRootsProvider.h"

namespace Vantor {

struct IBreakable {
    virtual ~IBreakable() = default;
    virtual void PreBreak() = 0; // a car is about to run into it
    Event<> Broken;
};

// A thing in the street that can be knocked over. It lies about for a while, sinks away, and stands again once nobody is near. Only near
// the player it knows physics.
class Prop : public Component, public IBreakable, public ISceneRootHost {
public:
    virtual void Init(); // hides it
    void SetAlive(bool isAlive); // off: hidden, whatever it was at; on: as new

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
    virtual Object& Pieces() const = 0; // may be the same
    virtual void Show(bool isWhole, bool isBroken) = 0;

    virtual void ResetPieces() { _pieces.ResetToSpawnState(); }

    virtual int FramesPerTest() const { return 5; } // how often it looks whether it has broken

private:
    Routine LifeCycle();
    void Spawn();
    void SetPhysicsActive(bool isActive);
    void SetObstacleActive(bool isActive);
    bool HasBroken() const;
    bool IsPlayerWithin(float distance) const; // along each side of the ground

    Ref<NavObstacle> _navMeshObstacle;
    bool _isBreaksDownByCar = false; // nothing else moves it
    bool _checkByVelocities = false;
    float _offsetError = 1, _angleError = 1; // metres, degrees: beyond them it is broken
    float _velocityError = 1, _angularVelocityError = 1; // m/s, rad/s
    float _minSpawnDistanceToPlayer = 30, _physicsCalculationDistance = 12; // metres
    float _unbreakableDelay = 2, _interactiveTime = 5, _stayTime = 19, _timeToDestroy = 5, _respawnDelay = 15; // seconds, one after another

    Vector3 _place; // where it stands while it is whole
    PhysicObject _whole, _pieces;
    Owner _life; // goes on while the object is hidden
    RoutineHandle _lifeCycle;
    bool _canBreak = false, _isBroken = false, _isPreBreak = false;
};

// One that is knocked about itself.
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
    Ref<Object> _onSpawnObject, _onBrokenObject; // there only while it is whole, or broken
};

// One that makes way for its pieces. Whatever touches its own object breaks it.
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
    bool _isAlignBrokenToClean = false; // the pieces begin where it has been pushed to
};

} // namespace Vantor
