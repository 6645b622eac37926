#pragma once

#include "city_life/passengers/PassengerBehaviours.h"

#include <memory>

namespace Vantor {

struct PassengerConfig;

// A spawned passenger or captive with its behaviour and unit. Its exit, death and removal routines share ownership of it, so they continue
// after the step has stopped.
class QuestPassenger {
public:
    using Shared = std::shared_ptr<QuestPassenger>;

    // Without a member's config the person behaves as a taxi's passenger.
    explicit QuestPassenger(const PassengerConfig& config, const RescueMemberConfig* memberConfig = nullptr);

    Vantor::Character* Character() const { return _character.Get(); } // null after the removal

    PassengerBehaviour& Behaviour() const { return *_behaviour; }

    bool IsDead() const;
    bool SitsIn(const Car* car) const;
    void SetCaptive(bool isCaptive); // held in place, and tied if the template has ropes
    void SitInTargetCar(Car& car);

    static void RemoveAfter(Shared passenger, float seconds);
    static void Die(Shared passenger);

    // Stops the car, lets the passenger out and sends it away. A passenger who is not in that car is removed at once.
    static Routine UnloadRoutine(Shared passenger, Ref<Car> car, PassengerConfig config);

private:
    static Routine DeathRoutine(Shared passenger);
    void LeaveCarAtOnce();
    void Remove();

    Ref<Vantor::Character> _character;
    Own<PassengerBehaviour> _behaviour;
};

} // namespace Vantor
