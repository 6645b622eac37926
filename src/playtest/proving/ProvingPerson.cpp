/*
 * Drives a test character round a closed loop of points and measures how well it gets along. Each
 * physics step either leaves a fallen person alone, rolls the dice for a stumble, or walks on and
 * then checks for progress. Stumbles and hits by cars both go through Fall, whose routine handle
 * doubles as the "is down" state that holds back walking until the person stands again.
 */
#include "playtest/proving/ProvingPerson.h"

#include "core/utility/LayerMasks.h"
#include "platform/base/Random.h"
#include "platform/data/Describe.h"
#include "platform/time/Clock.h"
#include "playtest/proving/ProvingCar.h"
#include "units/skin/CharacterSkin.h"

namespace Vantor {

namespace {

constexpr float Arrived = 0.6f; // m; a point this near counts as reached
constexpr float BlowOfCar = 2; // m/s; slower cars only push
constexpr float LiesFor = 2, StandsUpIn = 1.5f; // s

float HeightAboveGround(Vector3 feet) { return Physics::GroundBelow(feet, 0.25f, 1, Physics::Settings().Footing); }

} // namespace

void ProvingPerson::Describe(Describer<ProvingPerson>& type) {
    type.Fields<&ProvingPerson::_points>().Optional<&ProvingPerson::_speed, &ProvingPerson::_stumbles>();
}

void ProvingPerson::OnStarted() {
    _person = GetObject().Get<Character>();
    _person->Init();
    _body = _person->PhysicsBody();
    _agent = _person->Agent();
    if (_agent) _agent->Speed = _speed;
    _lastPlace = _body->Position();
    // Converted once, before the person moves: the points are relative to its starting pose, so a
    // later conversion would shift the whole loop.
    for (Vector3& point : _points) point = GetObject().PointToWorld(point);
    _body->ContactBegan.Subscribe(*this, [this](const Contact& contact) {
        auto* car = contact.FindOther<ProvingCar>();
        // The contact has already changed the car's velocity, so the ragdoll gets the one from
        // before the step.
        if (car && contact.RelativeVelocity.Length() > BlowOfCar) Fall(car->GetObject().Get<Body>().VelocityBeforeStep());
    });
}

void ProvingPerson::OnPhysicsStep() {
    if (IsDown()) return;
    // A rate times the step gives the chance for one step: 0.02 a second means a stumble about
    // every 50 s of walking.
    if (GameRandom().Fraction() < _stumbles * Clock::FixedStep()) return Fall(_body->Velocity());
    Walk();
}

void ProvingPerson::Walk() {
    Vector3 way = Flat(_points[_next] - _body->Position()), wish = Normalize(way) * _speed;
    bool isThere = way.Length() < Arrived;
    if (_agent) {
        _agent->SetDestination(_points[_next]);
        wish = _agent->DesiredVelocity();
        GiveWay(wish);
        isThere = _agent->RemainingDistance() < Arrived; // also at the end of a partial path
    } else {
        // The vertical speed is kept, or the person could neither drop off a kerb nor be lifted by
        // a step.
        _body->SetVelocity({wish.x, _body->Velocity().y, wish.z});
        GetObject().SetRotation(AngleAxis(Yaw(wish), WorldUp));
        HighestHop = std::max(HighestHop, HeightAboveGround(_body->Position()));
    }
    if (isThere) {
        // A partial path can end far from its point. The person then goes on to the next one, but
        // only a place within 1.2 m counts as an arrival.
        Arrivals += way.Length() < 2 * Arrived;
        _next = (_next + 1) % _points.size();
    }
    Watch(wish);
}

// Steps to the right when another character is ahead.
void ProvingPerson::GiveWay(Vector3 wish) {
    constexpr float ahead = 1, aside = 1.2f; // m; m/s
    Pose chest{_body->Position() + WorldUp * 1.2f};
    if (Physics::Sweep(Shape::Sphere(0.3f), chest, wish, ahead, LayerMasks::Characters, Triggers::Skip))
        _body->SetVelocity(Cross(WorldUp, Normalize(wish)) * aside);
}

void ProvingPerson::Watch(Vector3 wish) {
    constexpr float away = 0.3f; // m
    // Progress is measured from the last anchor, not from step to step, so trembling on the spot
    // still counts as being stuck.
    bool getsOn = wish == Vector3() || Distance(_lastPlace, _body->Position()) > away;
    if (getsOn) _lastPlace = _body->Position();
    _stopped = getsOn ? 0 : _stopped + Clock::FixedStep();
    LongestStop = std::max(LongestStop, _stopped);
}

void ProvingPerson::Fall(Vector3 velocity) {
    // A second blow while down is ignored; otherwise two routines would fight over the skin.
    if (!IsDown()) _fall = StartRoutine(FallAndStandUp(velocity));
}

Routine ProvingPerson::FallAndStandUp(Vector3 velocity) {
    CharacterSkin& skin = _person->Skin();
    ++Falls;
    skin.ToRagdoll(velocity);
    co_await Seconds(LiesFor);
    skin.ToAnimator(true);
    _person->Animator().StandUp(skin.LyingDirection());
    // The ragdoll may have moved the body, and the time on the ground is no stop, so the
    // measurement starts afresh.
    _lastPlace = _body->Position();
    _stopped = 0;
    co_await Seconds(StandsUpIn);
    if (_agent) _agent->SetEnabled(true);
    ++Rises;
}

} // namespace Vantor
