/*
 * Makes a citizen run from a threat leg by leg, each on a path that leads roughly away from it.
 * The routine goes on as long as the threat exists; once the time is up it only raises the
 * finished flag, and the owner decides when to leave. Exit must come before the next Enter.
 */
#include "city_life/citizens/PanicNpcState.h"

#include "core/geometry/VectorExtensions.h"
#include "platform/base/Random.h"
#include "platform/navigation/NavAgent.h"
#include "platform/navigation/Navigation.h"
#include "platform/time/Clock.h"
#include "units/character/CharacterAnimator.h"
#include "units/model/UnitService.h"
#include "vehicles/body/Car.h"

namespace Vantor {

void PanicNpcState::Enter() {
    if (_runRoutine.IsRunning()) throw InvalidOperation("The panic state was entered twice");
    _runRoutine = _character->StartRoutine(RunRoutine());
}

Routine PanicNpcState::RunRoutine() {
    constexpr float arrived = 1; // m
    NavAgent& agent = *_character->Agent();
    bool isFromCar = dynamic_cast<Car*>(_threatUnit.Get());
    agent.SetEnabled(false);
    agent.Speed = _config.RunSpeed;
    _character->Animator().SetRunValue(0, false);
    if (!isFromCar) co_await Seconds(_config.NonCarThreatDelay);

    agent.SetEnabled(true);
    _character->Animator().SetRunValue(1, false);
    float remaining = isFromCar ? _config.PanicTimeOutOfCar : _config.PanicTimeAttacked;
    while (Services::Get<UnitService>().IsExist(_threatUnit.Get())) {
        // Frames in which no path is found do not count towards the time of the flight.
        if (!TryTakeEscapePath()) {
            co_await NextFrame();
            continue;
        }
        do {
            co_await NextFrame();
            remaining -= Clock::Delta();
            _isFinished = remaining <= 0;
        } while (!agent.IsEnabled() || agent.RemainingDistance() > arrived);
    }
    _character->Animator().SetRunValue(0, false);
}

// One try a frame: a search for a place behind a wall goes through half of the city.
bool PanicNpcState::TryTakeEscapePath() {
    constexpr float spread = 45; // degrees to each side of straight away
    Vector3 position = _character->GetObject().Position();
    // With the threat at a lower x, the same z and a distance of 10, this is (10, 0). The goal
    // then lies 10 m away, up to 45 degrees to either side of the x axis.
    Vector2 away = Normalize(ToXZ(position - Services::Get<UnitService>().GetPosition(*_threatUnit))) * _config.PanicRunDistance;
    Vector3 goal = position + ToXZ(Rotate(away, GameRandom().Between(-spread, spread)), 0);
    NavAgent& agent = *_character->Agent();
    std::vector<Vector3> path;
    if (Navigation::FindPath(position, goal, {agent.Areas}, path) != PathStatus::Complete) return false;
    agent.SetPath(path);
    return true;
}

void PanicNpcState::Exit() {
    _runRoutine.Stop();
    // Left set, it would end the next panic in its first frame.
    _isFinished = false;
    if (!_character) return;
    _character->Agent()->SetEnabled(false);
    _character->Animator().SetRunValue(0, false);
}

} // namespace Vantor
