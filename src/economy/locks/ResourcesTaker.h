#pragma once

#include "core/Core.h"
#include "core/persistence/ResourceType.h"
#include "platform/scene/Object.h"

namespace Vantor {

// The owner of a ResourcesTaker, which keeps the paid count.
class IResourcesTakerDelegate {
public:
    virtual ~IResourcesTakerDelegate() = default;

    virtual Vector3 TakerTargetPoint() const = 0;
    virtual int GetTakenAmount() const = 0;
    virtual void OnFlyStart(int spentResourceAmount) = 0;
    virtual void OnFlyEnd(int amountLeft) = 0; // units still to pay after the one that has landed
};

// Takes a price from the wallet one unit at a time, faster and faster, and flies each unit from the player to its owner's point.
class ResourcesTaker final : public Owner {
public:
    ResourcesTaker(ResourceType type, int targetAmount, IResourcesTakerDelegate& lockDelegate)
        : _resourceType(type), _targetAmount(targetAmount), _lockDelegate(lockDelegate) {}

    void Run(); // throws InvalidOperation if it is already running
    void Stop(); // units in the air still arrive

    bool IsGiven() const { return _isGiven; } // every unit has left the player

    bool IsUnlocked() const { return _isUnlocked; } // the last unit has landed

    static float GetTimeToWait(float timer, float minInterval = 0.01f); // seconds to the next unit, after paying for `timer` seconds
    // `landed` is not called once the owner is gone.
    static void FlyUnit(ResourceType type, Vector3 target, Owner& owner, Function<void(Vector3 place)> landed);

private:
    Routine RunRoutine();

    ResourceType _resourceType;
    int _targetAmount;
    IResourcesTakerDelegate& _lockDelegate;
    std::optional<RoutineHandle> _runRoutine;
    bool _isGiven = false, _isUnlocked = false;
};

} // namespace Vantor
