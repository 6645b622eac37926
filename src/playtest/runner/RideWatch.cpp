/*
 * Follows the player into, in and out of cars by comparing each frame with the one before. It
 * throws when the player hangs in a door, is switched off without a cinematic reason, gets out
 * into something solid, or when the car goes through a wall. The previous car and its center are
 * stored last, since the checks above need the old values.
 */
#include "playtest/runner/RideWatch.h"

#include "app/cinematics/TimelineCinematicService.h"
#include "cameras/rig/CameraMover.h"
#include "core/utility/LayerMasks.h"
#include "platform/time/Clock.h"
#include "player/hub/PlayerService.h"
#include "playtest/runner/GameFacts.h"
#include "transport/seats/CharacterTransportService.h"
#include "units/character/Player.h"
#include "vehicles/body/Car.h"

namespace Vantor {

void RideWatch::Look() {
    constexpr float longestAtDoor = 5, longestStep = 2; // s; m: further than that, a script has put the car somewhere
    constexpr LayerMask solid = LayerMasks::Walls | LayerMasks::Ground;
    const auto* service = Services::TryGet<PlayerService>();
    if (!service || !service->HasPlayer()) return;
    const Player& player = service->Player();
    Vector3 place = player.GetObject().Position();
    Car* car = Services::Get<CharacterTransportService>().TryGetPlayerCar();

    // Either a transition is running, or an entry has picked its car while the player has none
    // yet.
    bool isAtDoor =
        Services::Get<CharacterTransportService>().IsTransitioning(player) || (!car && service->CarEntererComponent().CurrentCar);
    _atDoor = isAtDoor ? _atDoor + Clock::Delta() : 0;
    if (_atDoor > longestAtDoor) throw InvalidData("the player is stuck in a door at " + PlaceText(place));
    // Only the player's own switch is excused here, and only during the intro or a cinematic.
    // Being off because of a parent, such as a car, is a fault.
    bool isOutOfThePicture = !player.IsActiveSelf() && (!Services::Get<CameraMover>().IsCameraIntroFinished() ||
                                                           Services::Get<TimelineCinematicService>().IsPlayingCinematic());
    if (!player.IsActiveInTree() && !isOutOfThePicture) throw InvalidData("the player was switched off with a car");
    // Holds only in the first frame without a car, as _car still has the previous one.
    if (_car && !car && Physics::Touches(Shape::Sphere(0.1f), {place + WorldUp}, solid, Triggers::Skip))
        throw InvalidData("the player got out into a wall at " + PlaceText(place));

    if (car) {
        Vector3 center = car->Collider().WorldBounds().Center, way = center - _carCenter;
        // Another car than before, or one after none, starts a ride. There is no ray then, because
        // _carCenter does not belong to this car.
        if (car != _car.Get())
            ++_rides;
        else if (way.Length() < longestStep && Physics::CastRay({_carCenter, way}, way.Length(), solid, Triggers::Skip))
            throw InvalidData("the player's car passed into a wall or the ground at " + PlaceText(center));
        _carCenter = center;
    }
    _car = car;
}

} // namespace Vantor
