/*
 * Chooses the car and door that the player is offered. GetNearestCarInCone filters the cars by
 * view and by whether they may be taken, then has GetCurrentCarAndPoint measure the walk to each
 * door, and keeps the shortest. Distance here means the length of a navigation path, so a car
 * behind a long wall loses to one that is further off but in the open.
 */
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

void PlayerEnterTransportLookup::AddIgnored(Car& car) { _ignored.emplace_back(car); }

void PlayerEnterTransportLookup::RemoveIgnored(Car& car) { std::erase(_ignored, Ref(car)); }

bool PlayerEnterTransportLookup::MayBeTaken(const Car& car) const {
    if (Contains(_ignored, &car, &Ref<Car>::Get)) return false;
    // A car with a police driver is refused even if it would otherwise be offered.
    if (dynamic_cast<const Policeman*>(Services::Get<CharacterTransportService>().TryGetDriver(car))) return false;
    bool isOffered = Services::Get<PlayerManualSpawnCarService>().Car() == &car ||
                     Services::Get<TrafficTransportService>().TryGetSpawnPoint(car) ||
                     Services::Get<QuestTransportService>().IsQuestCar(car);
    return isOffered && car.BaseEnabled() && Services::Get<TransportService>().IsAvailableToSeat(car);
}

bool PlayerEnterTransportLookup::IsInView(const Car& car) const {
    constexpr float enterInViewAngle = 50; // degrees, the whole cone
    const Object& camera = Services::Get<MainCameraService>().CameraTransform();
    // The cone starts at the camera, so the camera's distance to the player is added: 6 m behind
    // the player it reaches 15 m.
    float coneLength = Distance(camera.Position(), _playerView.GetObject().Position()) + ShowEffectDistance;
    return InConeXZ(car.GetPosition() - camera.Position(), coneLength, enterInViewAngle, camera.Forward());
}

std::optional<PlayTransportEnterContext> PlayerEnterTransportLookup::GetNearestCarInCone() {
    static std::vector<Car*> cars;
    Services::Get<TransportService>().GetAll(cars);
    std::optional<PlayTransportEnterContext> nearest;
    for (Car* car : cars) {
        // Both tests come before the path searches, which then run only for the cars that are
        // left.
        if (!IsInView(*car) || !MayBeTaken(*car)) continue;
        auto door = GetCurrentCarAndPoint(*car, true);
        // The first door has to beat 9 m. One that is 8 m away in a straight line but 12 m on foot
        // is dropped here.
        if (door && door->TravelDistance < (nearest ? nearest->TravelDistance : ShowEffectDistance)) nearest = door;
    }
    return nearest;
}

std::optional<PlayTransportEnterContext> PlayerEnterTransportLookup::GetCurrentCarAndPoint(Car& car, bool withDistanceCutoff) {
    NavFilter filter{_playerView.Agent()->Areas};
    // Enter points and the player may be a little off the walkable ground, so each is moved to the
    // nearest ground within 0.6 m; if there is none, the point is used as it is.
    auto onGround = [&](Vector3 point) { return Navigation::Nearest(point, BlockedDoorValidator::GroundMargin, filter).value_or(point); };
    Vector3 here = _playerView.GetObject().Position();

    std::optional<PlayTransportEnterContext> best;
    for (bool isPassengerDoor : {false, true}) {
        const Ref<Object>& enterPoint = car.Doors().GetDoor(isPassengerDoor).EnterPoint;
        if (withDistanceCutoff && Distance(here, enterPoint->Position()) > ShowEffectDistance) continue;
        if (!BlockedDoorValidator::IsReachable(car, enterPoint->Position())) continue;
        // A path that ends short of the door does not count.
        if (Navigation::FindPath(onGround(here), onGround(enterPoint->Position()), filter, _path) != PathStatus::Complete) continue;
        float length = PathLength(_path);
        // The driver's door is tried first, and an equal length does not replace it.
        if (!best || length < best->TravelDistance) best = {car, enterPoint, !isPassengerDoor, length};
    }
    return best;
}

} // namespace Vantor
