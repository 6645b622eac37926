#pragma once

#include "core/services/Services.h"
#include "platform/base/Tables.h"
#include "units/character/PlayerHooks.h"
#include "vehicles/body/Car.h"

#include <memory>
#include <vector>

namespace Vantor::Platform {
class Material;
}

namespace Vantor {

class BezierSpline;
class Player;
struct CarConfig;
struct TransportContext;

// Owns all car objects of a level: a pool for each template. Only TransportService spawns and parks through it.
class TransportFactory final : public Owner, public IService, public IPlayerCreated {
public:
    Car& PopTransport(const Car& prefab, const Pose& pose, const std::shared_ptr<Material>& material = {}); // no material: a random paint
    std::unique_ptr<TransportContext> CreateContext(Car& car, const CarConfig& config, BezierSpline* spline, bool isDelivery);
    void PushTransport(TransportContext& context);
    void OnPlayerCreated(Player& player) override;

private:
    using ParkedCars = std::vector<Ref<Car>>;

    void SetLipsIgnoredByPlayer(const Car& car, bool isIgnored);

    OrderedMap<Ref<const Car>, ParkedCars> _poolsByCarPrefab;
    OrderedMap<Ref<Car>, ParkedCars*> _aliveCarPools;
    Ref<Player> _player;
};

} // namespace Vantor
