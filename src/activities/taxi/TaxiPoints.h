#pragma once

#include "city_life/population/TrafficTransportSpawnPoint.h"
#include "core/Core.h"
#include "platform/data/Type.h"
#include "platform/scene/Object.h"

namespace Vantor {

// Where a taxi's passenger may wait.
class TaxiPassengerPoint final : public Component {
public:
    Vector3 Position() const { return GetObject().Position(); }

    Quaternion Rotation() const { return GetObject().Rotation(); }

    static void Describe(Describer<TaxiPassengerPoint>&) {}
};

// Where a taxi ride may end.
class TaxiTargetPoint final : public Component {
public:
    Vector3 TransportTargetPosition() const { return GetObject().Position(); }

    Quaternion TransportTargetRotation() const { return GetObject().Rotation(); }

    Vector3 PassengerFinalPosition() const { return _passengerFinalPoint->Position(); }

    Quaternion PassengerFinalRotation() const { return _passengerFinalPoint->Rotation(); }

    static void Describe(Describer<TaxiTargetPoint>& type) { type.Fields<&TaxiTargetPoint::_passengerFinalPoint>(); }

private:
    Ref<Object> _passengerFinalPoint;
};

// A taxi rank. Its id may be empty.
class TaxiTransportSpawnPoint final : public ITransportSpawnPoint {
public:
    const std::string& Id() const { return _id; }

    const Car& CarPrefab() const override { return *_config->CarPreset.CarPrefab; }

    const Object& CarDestroyedPrefab() const override { return *_config->CarPreset.CarDestroyedPrefab; }

    bool GuaranteeSpawn() const override { return true; }

    float Health() const override { return _config->Health; }

    bool ShouldHaveHealthBar() const override { return _config->WithHealthBar; }

    std::shared_ptr<Material> TryGetFixedMaterial() const override { return _material; }

    static void Describe(Describer<TaxiTransportSpawnPoint>& type) {
        using Point = TaxiTransportSpawnPoint;
        type.Fields<&Point::_config, &Point::_id>().Optional<&Point::_material>();
    }

private:
    const TrafficSpawnPointConfig* _config = nullptr;
    std::string _id;
    std::shared_ptr<Material> _material; // none: a random paint
};

} // namespace Vantor
