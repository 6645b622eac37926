#pragma once

#include "core/Core.h"
#include "platform/data/Type.h"
#include "platform/scene/Object.h"

#include <array>

namespace Vantor {

// One way into a car: where a character stands, the leaf that swings, and the seat behind it.
struct CarDoor {
    float OpenAngle = 0; // degrees
    Ref<Object> EnterPoint, Door, EndPoint; // motorbikes have no Door
    bool Reversed = false; // on the right side: the leaf turns the other way

    bool Exists() const { return Door && Door->Parent(); } // a leaf that was torn off has no parent

    void OpenDoorAnimation(float openTime, const Curve& curve) const;
    void CloseDoorAnimation(float closeTime, const Curve& curve) const;
    void CloseDoorAnimation(float closeTime) const; // at an even speed
    void CloseImmediately() const;

    static void Describe(Describer<CarDoor>& type) {
        type.Fields<&CarDoor::OpenAngle, &CarDoor::EnterPoint, &CarDoor::EndPoint, &CarDoor::Reversed>().Optional<&CarDoor::Door>();
    }
};

// The driver's door and the passenger's door.
class CarDoors final : public Component {
public:
    CarDoor& GetDoor(bool isPassengerDoor) { return _doors[isPassengerDoor]; }

    bool IsPassengerEnterPoint(const Object& enterPoint) const { return _doors[1].EnterPoint.Get() == &enterPoint; }

    CarDoor* FindDoorByEnterPoint(const Object& enterPoint);
    void CloseAllImmediately();

    static void Describe(Describer<CarDoors>& type) { type.Fields<&CarDoors::_doors>(); }

private:
    std::array<CarDoor, 2> _doors;
};

} // namespace Vantor
