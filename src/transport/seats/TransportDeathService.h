#pragma once

#include "core/services/Services.h"
#include "platform/base/Tables.h"
#include "platform/scene/Object.h"

namespace Vantor {

class Car;

// Blows up a car whose health ran out and leaves a wreck in its place, until the spawn system returns the car to the pool.
class TransportDeathService final : public Owner, public IService {
public:
    void PlayWithExplosion(Car& car, const Object& destroyedCarPrefab);
    void Cleanup(const Car& car);

private:
    struct Remains {
        Ref<Object> Fx, DestroyedCarGo;
    };

    OrderedMap<Ref<Car>, Remains> _contexts;
};

} // namespace Vantor
