/*
 * Answers an AI driver's questions about walls, cars and people ahead by casting physics rays from
 * where the car stands now. No result is kept between queries, so an answer holds for the moment
 * of the call. Car queries go through CastCar, which drops the driver's own car. The wall and
 * close-car rays reach further by the braking length that the transport service reports.
 */
#include "city_life/driving/CarObstacleCaster.h"

#include "city_life/bots/BotsService.h"
#include "city_life/police/Police.h"
#include "core/geometry/VectorExtensions.h"
#include "core/utility/Helper.h"
#include "core/utility/LayerMasks.h"
#include "transport/seats/CharacterTransportService.h"
#include "transport/service/TransportService.h"
#include "units/model/CharacterUnitService.h"
#include "vehicles/body/Car.h"

namespace Vantor {

static constexpr float YCastOffset = 0.33f; // m above the car's position

Vector3 CarObstacleCaster::StartCastPositionOffset() const {
    return _car.Forward() * (_car.CollisionShape().Size.y / 2) + WorldUp * YCastOffset;
}

bool CarObstacleCaster::CastForwardWall() const {
    constexpr float creeping = 3; // m/s
    float speed = _transportService->GetForwardSpeed(_car);
    // A car that already rolls backwards gets false, so reversing away from a wall does not keep
    // renewing itself.
    if (speed < 0 || speed > creeping) return false;
    float reach = _config.WallDistance + _transportService->CalcBreakLength(_car);
    Vector2 size = _car.CollisionShape().Size;
    // The rays start just inside the front edge, so a wall that touches the bumper still lies
    // ahead of them. A 4 m car casts from 1.8 m, and 0.2 m of the reach is spent within its body.
    Vector3 front = _car.GetPosition() + _car.Forward() * (size.y * 0.45f) + WorldUp * YCastOffset;
    for (float side : {-0.25f, 0.f, 0.25f})
        if (Physics::CastRay({front + _car.Right() * (side * size.x), _car.Forward()}, reach, LayerMasks::Obstacles)) return true;
    return false;
}

Car* CarObstacleCaster::CastCar(Vector3 start, Vector3 direction, float distance) const {
    std::optional<Hit> hit = Physics::CastRay({start, direction}, distance, LayerMasks::Cars);
    Car* car = hit ? hit->Find<Car>() : nullptr;
    return car == &_car ? nullptr : car;
}

Car* CarObstacleCaster::CastCloseCarInFront() const {
    return CastCar(_car.GetPosition() + StartCastPositionOffset(), _car.Forward(), _config.CarMinDistance);
}

std::optional<CloseCarCastHit> CarObstacleCaster::TryGetCloseCar() const {
    float braking = _transportService->CalcBreakLength(_car);
    Vector3 start = _car.GetPosition() + StartCastPositionOffset();
    // The first ray that finds a car wins, even if another would find a nearer one; Speed stays 0
    // for either.
    for (float side : {-0.35f, 0.f, 0.35f}) {
        Vector3 from = start + _car.Right() * (side * _car.CollisionShape().Size.x);
        if (Car* car = CastCar(from, _car.Forward(), braking + _config.CarMaxDistance)) return CloseCarCastHit{car};
    }
    start -= _car.Forward() * _config.SideCastCenterOffset;
    for (float angle : {_config.SideAngle, -_config.SideAngle})
        if (Car* car = CastSideCloseCar(start, angle, braking + _config.CarMaxSideDistance)) return CloseCarCastHit{car};
    return std::nullopt;
}

// Only crossing traffic counts: not parked cars, nor those in the lanes beside.
Car* CarObstacleCaster::CastSideCloseCar(Vector3 start, float angle, float distance) const {
    constexpr float minCarSpeedSqr = 0.1f;
    Vector2 forward = ToXZ(_car.Forward());
    // The tangent gives the sideways share: 45 degrees means equal parts ahead and aside. The sign
    // of the angle picks the side.
    Car* other = CastCar(start, ToXZ(forward + Ortho(forward) * std::tan(angle * ToRadians), 0), distance);
    if (!other || Dot(other->Velocity(), other->Velocity()) <= minCarSpeedSqr) return nullptr;
    float between = Angle(Normalize(_car.Velocity()), Normalize(other->Velocity()));
    // With IgnoreSideAngle at 30, headings 30 to 150 degrees apart count as crossing; 10 (same
    // way) and 170 (oncoming) are ignored.
    return between >= _config.IgnoreSideAngle && between <= 180 - _config.IgnoreSideAngle ? other : nullptr;
}

// The line of sight is tested last: it is the only test that costs a ray.
bool CarObstacleCaster::HasCharacterInForward(bool policeOnly) const {
    Vector3 place = _car.GetPosition(), eye = place + WorldUp;
    Vector2 size = _car.CollisionShape().Size;
    static std::vector<Character*> characters, bots;
    Services::Get<CharacterUnitService>().GetAllCharacters(characters);
    // The list is static and outlives the call, so earlier bots must go even when no BotsService
    // refills it.
    bots.clear();
    if (const auto* service = Services::TryGet<BotsService>()) service->GetVisualizedCharacters(bots);
    characters.insert(characters.end(), bots.begin(), bots.end());

    return std::ranges::any_of(characters, [&](const Character* character) {
        Vector3 position = character->Position();
        if (Distance(position, eye) >= _config.CharacterDistance) return false;
        if (!InRectXZ(position - place, _config.CharacterDistance + size.y / 2, size.x, _car.Forward())) return false;
        if (!character->IsActiveInTree() || Services::Get<CharacterTransportService>().HasTransport(*character)) return false;
        if (policeOnly && !dynamic_cast<const Policeman*>(character)) return false;
        return !Physics::CastRay({eye, position - eye}, Distance(position, eye), LayerMasks::Obstacles);
    });
}

} // namespace Vantor
