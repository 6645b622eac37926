#pragma once

#include "core/Core.h"
#include "platform/physics/Collider.h"

namespace Vantor {

class Car;
class Player;

// A destination that a task waits for the player, or the player's car, to enter. Its trigger collider is on the same object.
class SuckZone final : public Component {
public:
    Event<Collider&> TriggerEntered, TriggerStay, TriggerExited; // raised only for the player or the player's car

    void Init();
    void Appear(bool instantly);
    void Disappear(bool instantly);

    bool ShouldStopCar(Car* car) const; // true if the car must brake now to stop inside; not used in this city
    bool ShouldStopNow(Vector3 positionFrom, Vector3 direction, float stopLength) const;
    bool Validate(const Collider& collider) const;

    void OnPrepared() override;

    static void Describe(Describer<SuckZone>& type) {
        type.Fields<&SuckZone::_forPlayerOnly, &SuckZone::_forPlayerCar, &SuckZone::_scaleUp>().Optional<&SuckZone::_suckZone>();
    }

private:
    void OnCrossed(Event<Collider&>& event, Collider& other, Vector3 scale);

    bool _forPlayerOnly = false, _forPlayerCar = false; // react to the player on foot; to the player's car
    Vector3 _scaleUp{1}; // of the visual while the zone is occupied
    Ref<Object> _suckZone; // the visual
    Ref<Player> _player;
    Vector3 _initialScale{1};
};

} // namespace Vantor
