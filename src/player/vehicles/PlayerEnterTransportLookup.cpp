#include "player/vehicles/PlayerEnterTransportLookup.h"

#include "city_life/police/Police.h"
#include "city_life/population/TrafficTransportService.h"
#include "core/utility/Helper.h"
#include "platform/navigation/NavAgent.h"
#include "platform/navigation/Navigation.h"
#include "player/vehicles/BlockedDoorValidator.h"
#include "quests/world/QuestTransportService.h"
#include "transport/seats/CharacterTransportService.h"
#include "transport/service/TransportService.h"
#include "transport/spawning/PlayerManualSpawnCarService.h"
#include "units/character/Character.h"
#include "vehicles/body/Car.h"
#include "vehicles/body/CarDoors.h"
#include "world/rendering/MainCameraService.h"

namespace Vantor {

static constexpr float ShowEffectDistance = 9; // m

static bool IsOwn(const Car& car) { return Services::Get<PlayerManualSpawnCarService>().Car() == &car; }

void PlayerEnterTransportLookup::AddIgnored(Car& car) { _ignored.emplace_back(car); }

void PlayerEnterTransportLookup::RemoveIgnored(Car& car) { std::erase(_ignored, Ref(car)); }

bool PlayerEnterTransportLookup::MayBeTaken(const Car& car) const {
    if (Contains(_ignored, &car, &Ref<Car>::Get)) return false;
    if (dynamic_cast<const Policeman*>(Services::Get<CharacterTransportService>().TryGetDriver(car))) return false;
    bool isOffered = IsOwn(car) || Services::Get<TrafficTransportService>().TryGetSpawnPoint(car) ||
                     Services::Get<QuestTransportService>().IsQuestCar(car);
    return isOffered && car.BaseEnabled() && Services::Get<TransportService>().IsAvailableToSeat(car);
}

bool PlayerEnterTransportLookup::IsInView(const Car& car) const {
    constexpr float enterInViewAngle = 50, besideAngle = 100; // degrees, the whole cone
    constexpr float beside = 6; // m: a car that a few steps lead to may stand anywhere in the picture
    const Object& camera = Services::Get<MainCameraService>().CameraTransform();
    Vector3 here = _playerView.GetObject().Position();
    float coneLength = Distance(camera.Position(), here) + ShowEffectDistance;
    float angle = Distance(car.GetPosition(), here) < beside ? besideAngle : enterInViewAngle;
    return InConeXZ(car.GetPosition() - camera.Position(), coneLength, angle, camera.Forward());
}

bool PlayerEnterTransportLookup::IsWanted(const Car& car) const {
    return Services::Get<QuestTransportService>().IsMarked(car) || IsOwn(car);
}

std::optional<PlayTransportEnterContext> PlayerEnterTransportLookup::GetNearestCarInCone() {
    static std::vector<Car*> cars;
    Services::Get<TransportService>().GetAll(cars);
    std::optional<PlayTransportEnterContext> best;
    for (Car* car : cars) {
        if (!IsInView(*car) || !MayBeTaken(*car)) continue;
        auto door = GetCurrentCarAndPoint(*car, true);
        if (!door || door->TravelDistance >= ShowEffectDistance) continue;
        if (!best || RankOf(*door) < RankOf(*best)) best = door;
    }
    return best;
}

// A marked car comes before a nearer one. Of the others it is the nearest, but the player's own car and one that the player faces may be a
// little further away.
std::pair<int, float> PlayerEnterTransportLookup::RankOf(const PlayTransportEnterContext& door) const {
    constexpr float own = 3, faced = 2; // m
    if (door.TravelDistance >= EnterDistance) return {2, door.TravelDistance};
    if (Services::Get<QuestTransportService>().IsMarked(*door.Car)) return {0, door.TravelDistance};
    const Object& player = _playerView.GetObject();
    float facing = Dot(Normalize(Flat(player.Forward())), Normalize(Flat(door.Car->GetPosition() - player.Position())));
    return {1, door.TravelDistance - (IsOwn(*door.Car) ? own : 0) - faced * std::max(facing, 0.0f)};
}

std::optional<PlayTransportEnterContext> PlayerEnterTransportLookup::GetCurrentCarAndPoint(Car& car, bool withDistanceCutoff) {
    constexpr float margin = 0.6f; // m: the ground that people walk on ends a little before walls and parked cars
    NavFilter filter{_playerView.Agent()->Areas};
    auto onGround = [&](Vector3 point) { return Navigation::Nearest(point, margin, filter).value_or(point); };
    Vector3 here = _playerView.GetObject().Position();

    std::optional<PlayTransportEnterContext> best;
    for (bool isPassengerDoor : {false, true}) {
        const Ref<Object>& enterPoint = car.Doors().GetDoor(isPassengerDoor).EnterPoint;
        if (withDistanceCutoff && Distance(here, enterPoint->Position()) > ShowEffectDistance) continue;
        if (!BlockedDoorValidator::IsReachable(car, enterPoint->Position())) continue;
        if (Navigation::FindPath(onGround(here), onGround(enterPoint->Position()), filter, _path) != PathStatus::Complete) continue;
        float length = PathLength(_path);
        if (!best || length < best->TravelDistance) best = {car, enterPoint, !isPassengerDoor, length};
    }
    return best;
}

} // namespace Vantor
