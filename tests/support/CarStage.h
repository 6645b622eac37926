/*
 * Adds a raised driving field to the player's square, and helpers to spawn, board and remove cars
 * there. `SetUp` builds the field once the square is running. Places given to `Spawn` are relative
 * to `Field`, and boarding takes place down on the square before car and driver move up.
 * `TearDown` fails the test if the game logged an error.
 */
#pragma once

#include "player/vehicles/PlayerCarEnterer.h"
#include "transport/seats/CharacterTransportService.h"
#include "transport/service/TransportContext.h"
#include "transport/service/TransportService.h"

#include "support/PlayerStage.h"

namespace Vantor {

// The player's square, and high above it a wide empty field for cars, with a wall across its northern end.
class CarStage : public PlayerStage {
protected:
    static constexpr Vector3 Field{0, 50, 0};
    // The southern face of the wall, measured from `Field`: its centre at 400.2 less half its
    // thickness of 0.4.
    static constexpr float WallZ = 400;

    void SetUp() override {
        PlayerStage::SetUp();
        Problems problems = Content::Read("templates/car_field.txt", R"({name: car_field, at: [0, 50, 0], children: [
            {name: ground, layer: Ground, Collider: {Box: [900, 2, 900], Center: [0, -1, 0]}},
            {name: wall, layer: Walls, at: [0, 0, 400.2], box: [200, 4, 0.4]},
            {from: surface_asphalt, Collider: {Box: [900, 0.1, 900]}}]})");
        ASSERT_THAT(problems.Texts(), testing::IsEmpty());
        Clone(Content::Get<Object>("car_field"));
    }

    void TearDown() override {
        EXPECT_THAT(Errors, testing::IsEmpty());
        PlayerStage::TearDown();
    }

    static TransportService& Cars() { return Services::Get<TransportService>(); }

    static CharacterTransportService& Seats() { return Services::Get<CharacterTransportService>(); }

    static Car& Spawn(std::string_view model = "car_small", Vector3 place = {}, Vector3 angles = {}) {
        return Cars().InstantiateTransport({&Content::Get<Car>(model), Field + place, FromEuler(angles)});
    }

    static Car& SpawnWithPlayer(std::string_view model = "car_small", Vector3 place = {}, Vector3 angles = {}) {
        // `Spawn` adds `Field`, so `-Field` cancels it and the car stands at the origin.
        Car& car = Spawn(model, -Field); // the player can only walk to a door on the square
        Put(car.Doors().GetDoor(false).EnterPoint->Position());
        Service().CarEnterer().ForceEnterCar(car);
        EXPECT_TRUE(RunUntil([&] { return Seats().HasDriver(car); }, 5));
        // Waits for a driver first, since moving the car earlier would take the door away from the
        // player.
        car.BaseTransform().SetPose({Field + place, FromEuler(angles)});
        return car;
    }

    static void Park(Car& car) {
        if (Seats().HasTransport(Me(), car)) Seats().ExitInstant(Me());
        Cars().DestroyCar(car);
        App::RunFrame();
    }

    static float SpeedOf(const Car& car) { return Cars().GetForwardSpeed(car); }

    // Neither lookup is checked, so the model needs a `visual` child with the named part under it.
    template <class T> static T& PartOf(const Car& car, std::string_view name) {
        return car.BaseTransform().FindChild("visual")->FindChild(name)->Get<T>();
    }
};

} // namespace Vantor
