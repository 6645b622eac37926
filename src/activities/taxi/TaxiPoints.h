#pragma once

#include "core/Core.h"
#include "platform/data/Type.h"
#include "platform/scene/Object.h"
#include "transport/spawning/TrafficTransportSpawnPoint.h"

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

// A taxi rank. Its id may be empty. Not used in this city.
class TaxiTransportSpawnPoint final : public ConfiguredTransportSpawnPoint {
public:
    const std::string& Id() const { return _id; }

    static void Describe(Describer<TaxiTransportSpawnPoint>& type) {
        type.Base<ConfiguredTransportSpawnPoint>().Fields<&TaxiTransportSpawnPoint::_id>();
    }

private:
    std::string _id;
};

} // namespace Vantor
