#pragma once

#include "core/services/Services.h"
#include "platform/base/Event.h"
#include "platform/base/Tables.h"
#include "platform/scene/Object.h"

#include <array>
#include <functional>
#include <optional>
#include <vector>

namespace Vantor {

class Car;
struct CarDoor;
class Character;
class Motorbike;
class Player;

struct TransportEnterEventArgs {
    Vantor::Car& Car;
    Vantor::Character& Character;
    bool IsEnteringDriverSide; // the door; always true on a motorbike
    bool IsPassengerPlace; // the seat it ends on
};

struct TransportExitEventArgs {
    Vantor::Car& Car;
    Vantor::Character& Character;
    bool IsPassengerPlace;
};

// Where a character sits.
struct CharacterTransportInfo {
    Ref<Vantor::Car> Car;
    bool IsPassengerPlace = false;
};

// Seats characters in cars and takes them out again. It keeps the seat records, raises the events and decides which animation of
// `CharacterInTransport` runs when. A character counts as seated from the end of an entry to the end of an exit.
class CharacterTransportService final : public Owner, public IService {
public:
    Event<const TransportEnterEventArgs&> CarEntering, CarEntered, CarEnteringCanceled;
    Event<const TransportExitEventArgs&> CarExiting, CarExited;
    Event<Car&, Character&> EngineStarted, EngineEnded;

    // Entering. `enterPoint` must belong to one of the car's doors.
    void Enter(Car& car, Character& character, bool isEnteringAsDriver, bool isPassengerPlace, Object& enterPoint,
        bool canBeCanceledWithTouchingTimer);

    void EnterDriver(Car& car, Character& character, Object& enterPoint, bool isEnteringAsDriver, bool canBeCanceledWithTouchingTimer) {
        Enter(car, character, isEnteringAsDriver, false, enterPoint, canBeCanceledWithTouchingTimer);
    }

    void EnterInstant(Car& car, Character& character, bool isEnteringAsDriver, bool isPassengerPlace);
    void EnterMotorbike(Motorbike& motorbike, Character& character);
    void CarTheft(Car& car, Object& targetPos, Player& player, float theftTime, Function<void()> onComplete, Function<void()> onFailed);

    void DisablePassengerThrow(Car& car) { SetPassengerThrowAllowed(car, false); } // not used in this city

    void SetPassengerThrowAllowed(Car& car, bool isAllowed);

    // Leaving. Throws OutOfRange for a character that is not seated.
    void Exit(Character& character);
    void ExitInstant(Character& character);
    void ScheduleInstantExit(Car& car, float damage, float impulse); // all occupants; delayed by 2 s during an entry or exit

    // Finishes exits, cancels entries and frees the character's seat. Call it before the character or car goes back to its pool.
    void Clear(Character& character);
    void Clear(Car& car);

    // Seats
    std::optional<CharacterTransportInfo> TryGetTransportInfo(const Character& character) const;
    Car* TryGetTransport(const Character& character) const;
    Car* TryGetPlayerCar() const; // the car that the player sits in; null on foot or without a player
    Car& Get(const Character& character) const; // throws InvalidOperation on foot

    bool HasTransport(const Character& character) const { return TryGetTransport(character); }

    bool HasTransport(const Character& character, const Car& car) const { return TryGetTransport(character) == &car; }

    Character* TryGetSeatedCharacter(const Car& car, bool isPassenger) const;

    Character* TryGetDriver(const Car& car) const { return TryGetSeatedCharacter(car, false); }

    bool HasSeatedCharacter(const Car& car, bool isPassengerPlace) const { return TryGetSeatedCharacter(car, isPassengerPlace); }

    bool HasSeatedCharacter(const Car& car) const { return HasSeatedCharacter(car, false) || HasSeatedCharacter(car, true); }

    bool HasDriver(const Car& car) const { return TryGetDriver(car); }

    bool HasDriver(const Car& car, const Character& character) const { return TryGetDriver(car) == &character; }

    // Entries and exits in progress
    bool HasTransitioningCharacter(const Car& car) const;
    bool IsTransitioning(const Car& car, const Character& character) const;
    bool IsTransitioning(const Character& character) const;

    bool IsEmpty(const Car& car) const { return !HasSeatedCharacter(car) && !HasTransitioningCharacter(car); }

    // Seated in that car, or getting in or out.
    bool IsUsing(const Character& character, const Car& car) const {
        return HasTransport(character, car) || IsTransitioning(car, character);
    }

    // Neither seated nor getting in or out.
    bool IsOnFoot(const Character& character) const { return !HasTransport(character) && !IsTransitioning(character); }

private:
    struct CharacterTransportContext {
        std::array<Ref<Character>, 2> SeatedCharacters; // driver, passenger
        bool IsPassengerThrowAllowed = true;
    };

    // An entry, exit or throw-out under way. A character has at most one.
    struct Transition {
        Ref<Vantor::Character> Character;
        Ref<Vantor::Car> Car;
        bool IsPassengerPlace = false;
        bool IsEntry = false;
        bool IsEnteringDriverSide = false;
        const CarDoor* Door = nullptr; // none yet: the entry waits for the car to stop
        bool IsMarked = false; // counts as transitioning
        RoutineHandle Routine{};
    };

    struct DelayedExit {
        Ref<Vantor::Character> Character;
        Ref<Vantor::Car> Car;
        float Damage = 0, ImpulseMagnitude = 0;
        RoutineHandle Routine{};
    };

    void Begin(Transition transition, Component& host, Routine routine);
    Transition* TransitionOf(const Character& character);
    Transition TakeTransition(const Character& character);
    void Interrupt(Character& character);

    Routine EnterRoutine(Ref<Car> car, Ref<Character> character, Ref<Object> enterPoint, bool canBeCanceled);
    Routine ThrowOutRoutine(Ref<Character> occupant);
    void CancelEntry(Character& character);
    Routine ExitRoutine(Ref<Character> character);
    void CompleteExit(Character& character);
    void ExitInstantIfPossible(Character& character, float damage, float impulseMagnitude);
    template <class F> void ClearWhere(F matches);

    CharacterTransportInfo SeatOf(const Character& character) const;
    void Seat(Car& car, Character& character, bool isPassengerPlace);
    void Unseat(const Character& character);

    OrderedMap<Ref<Car>, CharacterTransportContext> _contexts;
    OrderedMap<Ref<Character>, CharacterTransportInfo> _seats; // the same records by character, for fast lookup
    std::vector<Transition> _transitions;
    std::vector<DelayedExit> _delayedExits;
};

bool IsPlayerInCar(); // false without a player
bool IsPlayerInsideCar(const Car* car); // in this one; false for null

} // namespace Vantor
