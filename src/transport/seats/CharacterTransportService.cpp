/*
 * Keeps the record of who sits where and runs the changes between standing and seated. Seats are
 * stored twice, by character and by car, and Seat and Unseat change both sides together. An
 * animated change is a routine with a record in the transition list; either the routine's end or
 * Interrupt takes the record out and raises the closing event. Listeners may interrupt a change
 * from inside an event, so routines pass a stopping point after the events they raise midway.
 * Instant changes do their work in one call.
 */
#include "transport/seats/CharacterTransportService.h"

#include "hud/input/RawInput.h"
#include "platform/time/Clock.h"
#include "player/hub/PlayerService.h"
#include "player/vehicles/BlockedDoorValidator.h"
#include "transport/seats/CharacterInTransport.h"
#include "transport/service/TransportService.h"
#include "units/character/Player.h"
#include "units/model/UnitService.h"
#include "vehicles/body/Car.h"
#include "vehicles/body/CarDoors.h"
#include "vehicles/body/Motorbike.h"
#include "vehicles/drive/CarDriver.h"

namespace Vantor {

// Damage up to this counts as none, both where it is scaled and where it is dealt.
static constexpr float LeastExitDamage = 0.01f;

static CharacterInTransport& SeatPartOf(const Character& character) { return character.GetObject().Get<CharacterInTransport>(); }

// Seat records

std::optional<CharacterTransportInfo> CharacterTransportService::TryGetTransportInfo(const Character& character) const {
    const CharacterTransportInfo* seat = _seats.Find(character);
    return seat ? std::optional(*seat) : std::nullopt;
}

Car* CharacterTransportService::TryGetTransport(const Character& character) const {
    const CharacterTransportInfo* seat = _seats.Find(character);
    return seat ? seat->Car.Get() : nullptr;
}

Car* CharacterTransportService::TryGetPlayerCar() const {
    const auto* player = Services::TryGet<Player>();
    return player ? TryGetTransport(*player) : nullptr;
}

bool IsPlayerInCar() { return Services::Get<CharacterTransportService>().TryGetPlayerCar(); }

bool IsPlayerInsideCar(const Car* car) { return car && Services::Get<CharacterTransportService>().TryGetPlayerCar() == car; }

// Meant for a character known to be seated; TryGetTransport answers null where this throws.
Car& CharacterTransportService::Get(const Character& character) const {
    if (Car* car = TryGetTransport(character)) return *car;
    throw InvalidOperation("The character sits in no car");
}

CharacterTransportInfo CharacterTransportService::SeatOf(const Character& character) const {
    if (const CharacterTransportInfo* seat = _seats.Find(character)) return *seat;
    throw OutOfRange("character");
}

Character* CharacterTransportService::TryGetSeatedCharacter(const Car& car, bool isPassenger) const {
    const CharacterTransportContext* context = _contexts.Find(car);
    // The flag serves as the index: false is 0, the driver's place, and true is 1, the
    // passenger's.
    return context ? context->SeatedCharacters[isPassenger].Get() : nullptr;
}

void CharacterTransportService::Seat(Car& car, Character& character, bool isPassengerPlace) {
    // The character's old seat is freed first, then the record of whoever held the new place.
    // Without both steps, a character could still point at a seat that is no longer theirs. The
    // one displaced is not moved here and no event is raised.
    Unseat(character);
    Ref<Character>& place = _contexts[car].SeatedCharacters[isPassengerPlace];
    _seats.Remove(place);
    place = character;
    _seats[character] = {car, isPassengerPlace};
}

void CharacterTransportService::Unseat(const Character& character) {
    // A character without a seat yields an empty record and nothing happens. A thrown occupant can
    // thus pass through here twice, from EnterRoutine and from CompleteExit.
    CharacterTransportInfo seat = _seats.Take(character);
    if (seat.Car) _contexts[seat.Car].SeatedCharacters[seat.IsPassengerPlace] = nullptr;
}

void CharacterTransportService::SetPassengerThrowAllowed(Car& car, bool isAllowed) { _contexts[car].IsPassengerThrowAllowed = isAllowed; }

// Transitions

bool CharacterTransportService::HasTransitioningCharacter(const Car& car) const {
    // Only marked records count. An entry is unmarked while the car is still being stopped, and a
    // thrown occupant loses the mark once the thrower's clip ends.
    return std::ranges::any_of(_transitions, [&](const Transition& one) { return one.IsMarked && one.Car.Get() == &car; });
}

bool CharacterTransportService::IsTransitioning(const Car& car, const Character& character) const {
    return std::ranges::any_of(
        _transitions, [&](const Transition& one) { return one.IsMarked && one.Car.Get() == &car && one.Character.Get() == &character; });
}

bool CharacterTransportService::IsTransitioning(const Character& character) const {
    return std::ranges::any_of(_transitions, [&](const Transition& one) { return one.IsMarked && one.Character.Get() == &character; });
}

// Finds unmarked records too. The pointer leads into the vector, so it must not be kept across a
// Begin or a TakeTransition.
CharacterTransportService::Transition* CharacterTransportService::TransitionOf(const Character& character) {
    return FindBy(_transitions, &character, [](const Transition& one) { return one.Character.Get(); });
}

CharacterTransportService::Transition CharacterTransportService::TakeTransition(const Character& character) {
    Transition* found = TransitionOf(character);
    // Copied before the erase, which makes the pointer stale. The character must have a
    // transition.
    Transition taken = *found;
    _transitions.erase(_transitions.begin() + (found - _transitions.data()));
    return taken;
}

void CharacterTransportService::Begin(Transition transition, Component& host, Routine routine) {
    std::erase_if(_transitions, [](const Transition& one) { return !one.Character || !one.Car; });
    transition.Routine = routine.Handle();
    // The record has to be in the list before the routine starts, because the routines look it up
    // with TransitionOf.
    _transitions.push_back(transition);
    host.StartRoutine(std::move(routine));
}

// Ends the character's transition at once, if it has one.
void CharacterTransportService::Interrupt(Character& character) {
    Transition* transition = TransitionOf(character);
    if (!transition) return;
    // Stopped first, so that the routine cannot go on with a record that is about to be taken out.
    // An entry is then undone, while an exit is carried through to its end.
    transition->Routine.Stop();
    if (transition->IsEntry) return CancelEntry(character);
    // An exit has no door until ExitRoutine has chosen one.
    if (transition->Door) SeatPartOf(character).CompleteCarExit(*transition->Door);
    CompleteExit(character);
}

// Both kinds of record have a Character and a Car, so one condition serves for both lists. The
// newest are handled first.
template <class F> void CharacterTransportService::ClearWhere(F matches) {
    // Listeners may begin and end transitions meanwhile, so both lists are walked as copies.
    for (const Transition& transition : std::vector<Transition>(_transitions.rbegin(), _transitions.rend()))
        if (transition.Character && matches(transition)) Interrupt(*transition.Character);

    std::vector<DelayedExit> due;
    std::copy_if(_delayedExits.rbegin(), _delayedExits.rend(), std::back_inserter(due), matches);
    std::erase_if(_delayedExits, matches);
    for (const DelayedExit& exit : due) {
        // A delayed exit is not dropped but made now, with the damage and impulse it was stored
        // with.
        exit.Routine.Stop();
        if (exit.Character) ExitInstantIfPossible(*exit.Character, exit.Damage, exit.ImpulseMagnitude);
    }
}

void CharacterTransportService::Clear(Character& character) {
    ClearWhere([&](const auto& record) { return record.Character.Get() == &character; });
    // Reaches a character that simply sits, without a transition or a delayed exit. If the call
    // above has already taken them out, this does nothing.
    ExitInstantIfPossible(character, 0, 0);
}

// Unlike the version for a character, this leaves seated those who have neither a transition nor a
// delayed exit.
void CharacterTransportService::Clear(Car& car) {
    ClearWhere([&](const auto& record) { return record.Car.Get() == &car; });
}

// Entering

// Grows while the stick is touched and shrinks while it is not.
static Routine CountTouchingTime(std::shared_ptr<float> seconds) {
    // Runs until it is stopped from outside. Touching for 0.4 s and then letting go for 0.1 s
    // leaves 0.3 s, short of the 0.33 s that cancel an entry.
    for (;;) {
        co_await NextFrame();
        *seconds = std::max(0.f, *seconds + (Services::Get<RawInput>().TouchingMovement() ? Clock::Delta() : -Clock::Delta()));
    }
}

static bool ShouldCancelEnter(const Character& character, float touchingTime) {
    constexpr float meant = 0.33f; // s
    return IsPlayerCharacter(&character) && Services::Get<PlayerService>().IsTransportExitAllowed() && touchingTime >= meant;
}

static bool IsViable(const Ref<Character>& character) { return Services::Get<UnitService>().IsAlive(character.Get()); }

void CharacterTransportService::Enter(Car& car, Character& character, bool isEnteringAsDriver, bool isPassengerPlace, Object& enterPoint,
    bool canBeCanceledWithTouchingTimer) {
    Interrupt(character);
    // The door and the mark are still unset; EnterRoutine fills them in once the car has stopped.
    Begin({character, car, isPassengerPlace, true, isEnteringAsDriver}, car,
        EnterRoutine(car, character, enterPoint, canBeCanceledWithTouchingTimer).On(character));
}

Routine CharacterTransportService::EnterRoutine(Ref<Car> car, Ref<Character> character, Ref<Object> enterPoint, bool canBeCanceled) {
    // A copy, since the list can change while the routine waits.
    const Transition entry = *TransitionOf(*character);
    const TransportEnterEventArgs args{*car, *character, entry.IsEnteringDriverSide, entry.IsPassengerPlace};
    CarEntering.Raise(args);
    co_await Here(); // a listener may have cleared the entry

    bool hasStopped = !HasDriver(*car) || co_await Services::Get<TransportService>().ForceStopRoutine(car);
    const CarDoor* door = car->Doors().FindDoorByEnterPoint(*enterPoint);
    // The record has no door yet, so this cancellation raises its event without moving the
    // character.
    if (!hasStopped || !door || !IsViable(character)) co_return CancelEntry(*character);

    // From here on the entry shows up in IsTransitioning, and the door lets a cancellation put the
    // character back outside.
    TransitionOf(*character)->IsMarked = true;
    TransitionOf(*character)->Door = door;
    CharacterInTransport& seat = SeatPartOf(*character);
    seat.InitEnter(*car, *door, car->EnterType());

    // This is the place behind the door that is used, which may differ from the place the
    // character wants.
    bool startPlace = car->Doors().IsPassengerEnterPoint(*enterPoint);
    auto findOccupantToThrow = [&]() -> Character* { // an occupant that is already leaving is not thrown
        Character* occupant = TryGetSeatedCharacter(*car, startPlace);
        return occupant && _contexts[car].IsPassengerThrowAllowed && !TransitionOf(*occupant) ? occupant : nullptr;
    };
    // Decided before the door opens because it selects the clip. It is asked again afterwards, as
    // the occupant may have begun to leave by then.
    bool withThrow = findOccupantToThrow();

    auto touchingTime = std::make_shared<float>(0.0f);
    Undo stopTimer([timer = car->StartRoutine(CountTouchingTime(touchingTime))] { timer.Stop(); });
    auto isLost = [&] { return !IsViable(character) || !car->BaseEnabled(); }; // killed, or the car blew up
    auto isCanceled = [&] { return (canBeCanceled && ShouldCancelEnter(*character, *touchingTime)) || isLost(); };

    if (door->Exists()) co_await seat.AnimateCarOpenDoorOnEnter(door, withThrow);
    if (isCanceled()) co_return CancelEntry(*character);

    if (Ref<Character> occupant = withThrow ? findOccupantToThrow() : nullptr) {
        Begin({.Character = occupant, .Car = car, .IsPassengerPlace = startPlace, .Door = door, .IsMarked = true}, *occupant,
            ThrowOutRoutine(occupant));
        co_await seat.AnimateCarThrow(door);
        // The place becomes free as soon as the thrower's clip ends, while the occupant's own
        // routine may still run. The checks pass over someone whose record is now an entry or
        // belongs to another car.
        if (Transition* thrown = occupant ? TransitionOf(*occupant) : nullptr; thrown && !thrown->IsEntry && thrown->Car == car) {
            thrown->IsMarked = false;
            Unseat(*occupant);
        }
        if (isCanceled()) co_return CancelEntry(*character);
    }
    // From here the stick no longer cancels the entry; only death or the loss of the car does.
    stopTimer.Now();

    Function<void()> startEngine;
    // The engine starts during the getting in only if the driver's door leads straight to the
    // driver's place.
    if (!startPlace && !entry.IsPassengerPlace) startEngine = [this, car, character] { EngineStarted.Raise(*car, *character); };
    co_await seat.AnimateCarEnterWithDoorClose(door, withThrow, startEngine);
    // Going in by the passenger's door to drive gives true and false, so the character moves over
    // to the driver's end point.
    bool slidesOver = startPlace != entry.IsPassengerPlace;
    if (slidesOver) co_await seat.AnimateResit(car->Doors().GetDoor(entry.IsPassengerPlace).EndPoint);
    if (isLost()) co_return CancelEntry(*character);

    // Two characters never share a seat.
    if (Character* other = TryGetSeatedCharacter(*car, entry.IsPassengerPlace); other && !TransitionOf(*other)) ExitInstant(*other);
    if (slidesOver) EngineStarted.Raise(*car, *character);
    co_await Here();
    // The seat is recorded and the transition removed before CarEntered, so its listeners find the
    // character seated and no longer in transition.
    Seat(*car, *character, entry.IsPassengerPlace);
    TakeTransition(*character);
    CarEntered.Raise(args);
}

void CharacterTransportService::CancelEntry(Character& character) {
    Transition entry = TakeTransition(character);
    if (entry.Door) {
        SeatPartOf(character).CancelEnter(*entry.Door);
        // Comes after CancelEnter, which puts the character at the enter point; that is the place
        // to be judged.
        SeatPartOf(character).StepClearOf(*entry.Car);
    }
    CarEnteringCanceled.Raise({*entry.Car, character, entry.IsEnteringDriverSide, entry.IsPassengerPlace});
}

Routine CharacterTransportService::ThrowOutRoutine(Ref<Character> occupant) {
    const Transition thrown = *TransitionOf(*occupant);
    CarExiting.Raise({*thrown.Car, *occupant, thrown.IsPassengerPlace});
    co_await Here();
    co_await SeatPartOf(*occupant).AnimateCarBeingThrown(thrown.Door);
    CompleteExit(*occupant);
}

void CharacterTransportService::EnterInstant(Car& car, Character& character, bool isEnteringAsDriver, bool isPassengerPlace) {
    const TransportEnterEventArgs args{car, character, isEnteringAsDriver, isPassengerPlace};
    Interrupt(character);
    CarEntering.Raise(args);
    SeatPartOf(character).InstantCarEnter(car, car.Doors().GetDoor(isPassengerPlace), car.EnterType());
    Seat(car, character, isPassengerPlace);
    if (!isPassengerPlace) EngineStarted.Raise(car, character);
    CarEntered.Raise(args);
}

void CharacterTransportService::EnterMotorbike(Motorbike& motorbike, Character& character) {
    // A rider takes the driver's place, hence true for the driver and false for the passenger.
    const TransportEnterEventArgs args{motorbike, character, true, false};
    Interrupt(character);
    CarEntering.Raise(args);
    if (Character* rider = TryGetDriver(motorbike)) ExitInstant(*rider); // two characters never share a seat
    SeatPartOf(character).InstantMotorbikeEnter(motorbike);
    Seat(motorbike, character, false);
    EngineStarted.Raise(motorbike, character);
    CarEntered.Raise(args);
}

void CharacterTransportService::CarTheft(
    Car& car, Object& targetPos, Player& player, float theftTime, Function<void()> onComplete, Function<void()> onFailed) {
    // This only works the lock and seats nobody; the caller learns the result through one of the
    // callbacks, and an empty one is skipped. References to the target and player are captured
    // because the routine outlives the call.
    car.StartRoutine([=, target = Ref(targetPos), player = Ref(player)]() -> Routine {
        bool isOpen = co_await SeatPartOf(*player).CarTheft(target, theftTime);
        if (const auto& tell = isOpen ? onComplete : onFailed) tell();
    });
}

// Leaving

void CharacterTransportService::Exit(Character& character) {
    // Throws for a character without a seat.
    auto [car, isPassengerPlace] = SeatOf(character);
    if (TransitionOf(character)) return; // already on the way out
    if (Services::Get<TransportService>().IsTransportAtBadRotation(*car)) return ExitInstant(character);
    Begin({.Character = character, .Car = car, .IsPassengerPlace = isPassengerPlace, .IsMarked = true}, character, ExitRoutine(character));
}

Routine CharacterTransportService::ExitRoutine(Ref<Character> character) {
    auto [car, isPassengerPlace] = SeatOf(*character);
    // A driver asks for the driver's door first. If the answer is false, the exit goes by
    // GetDoor(true), the passenger's, which is why the flags are negated.
    bool isExitDoorDriver = BlockedDoorValidator::GetNonBlockedDoor(*car, !isPassengerPlace);
    const CarDoor* door = TransitionOf(*character)->Door = &car->Doors().GetDoor(!isExitDoorDriver);
    CarExiting.Raise({*car, *character, isPassengerPlace});
    if (!isPassengerPlace) EngineEnded.Raise(*car, *character);
    co_await Here();
    co_await SeatPartOf(*character).AnimateCarExit(door);
    CompleteExit(*character);
}

void CharacterTransportService::CompleteExit(Character& character) {
    // Taken out before the event, so that a listener can begin a new transition for the same
    // character.
    Transition exit = TakeTransition(character);
    if (HasTransport(character)) SeatPartOf(character).StepClearOf(*exit.Car); // a thrown character has done this on landing
    // Has to follow the check above, which reads the same seat record.
    Unseat(character);
    CarExited.Raise({*exit.Car, character, exit.IsPassengerPlace});
}

void CharacterTransportService::ExitInstant(Character& character) {
    auto [car, isPassengerPlace] = SeatOf(character);
    // A change already under way is brought to its end, and Interrupt sees to the closing event.
    if (TransitionOf(character)) return Interrupt(character);
    const TransportExitEventArgs args{*car, character, isPassengerPlace};
    CarExiting.Raise(args);
    // The seat's own door is used without asking whether it is blocked; StepClearOf then looks for
    // another place if needed.
    SeatPartOf(character).InstantCarExit(car->Doors().GetDoor(isPassengerPlace));
    SeatPartOf(character).StepClearOf(*car);
    Unseat(character);
    if (!isPassengerPlace) EngineEnded.Raise(*car, character);
    CarExited.Raise(args);
}

static float ExitDamageOf(const Character& occupant, bool isPassenger, float damage) {
    constexpr float driverFactor = 10, passengerDamage = 100;
    if (damage <= LeastExitDamage) return 0;
    // Comes before the test for the player, who as a passenger takes 100 as well. With a damage of
    // 5, the player takes 5 at the wheel and another driver 50.
    if (isPassenger) return passengerDamage;
    return dynamic_cast<const Player*>(&occupant) ? damage : damage * driverFactor;
}

void CharacterTransportService::ScheduleInstantExit(Car& car, float damage, float impulse) {
    constexpr float wait = 2; // s
    // Read before the loop, so that both occupants are treated alike even if the first exit
    // changes the transitions.
    bool mustWait = HasTransitioningCharacter(car);
    // A leftover record of a finished routine would make the loop pass over its character.
    std::erase_if(_delayedExits, [](const DelayedExit& exit) { return !exit.Routine.IsRunning(); });

    for (bool isPassenger : {false, true}) {
        Ref<Character> occupant = TryGetSeatedCharacter(car, isPassenger);
        // One delayed exit per character: a second call within the 2 s neither adds another nor
        // changes the damage.
        if (!occupant || Vantor::Contains(_delayedExits, occupant, &DelayedExit::Character)) continue;
        float ownDamage = ExitDamageOf(*occupant, isPassenger, damage);
        if (!mustWait) {
            ExitInstantIfPossible(*occupant, ownDamage, impulse);
            continue;
        }
        Routine waiting = [this, occupant, from = Ref(car), ownDamage, impulse]() -> Routine {
            co_await Seconds(wait);
            // Removed before the exit, so that a Clear called by a listener does not find it
            // again.
            std::erase_if(_delayedExits, [&](const DelayedExit& exit) { return exit.Character == occupant; });
            // During the wait the occupant may have left or changed cars, and then neither the
            // exit nor the damage applies.
            if (TryGetTransport(*occupant) == from.Get()) ExitInstantIfPossible(*occupant, ownDamage, impulse);
        };
        _delayedExits.push_back({occupant, car, ownDamage, impulse, StartRoutine(std::move(waiting).On(*occupant))});
    }
}

void CharacterTransportService::ExitInstantIfPossible(Character& character, float damage, float impulseMagnitude) {
    // Fetched before the exit, which deletes the seat record; the direction below still needs the
    // car.
    Car* car = TryGetTransport(character);
    if (!car) return;
    ExitInstant(character);
    if (damage <= LeastExitDamage) return;
    // Points from the car to where the character now stands, so the impulse pushes away from the
    // car: 3 m along x gives (1, 0, 0).
    Vector3 direction = Normalize(character.GetObject().Position() - car->GetPosition());
    Services::Get<UnitService>().TakeDamage({nullptr, character, damage, DamageType::Indirect, direction * impulseMagnitude});
}

} // namespace Vantor
