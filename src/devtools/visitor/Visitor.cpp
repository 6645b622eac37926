/*
 * Spawns a citizen, adds a Visitor to it and lets the movement stick or script commands drive it.
 * Each frame turns the stick into a velocity of the physics body, while GoTo steers through the
 * navigation agent, and the run animation is fed from the sum of both. The camera is placed in the
 * late frame. The commands and facts find the visitor through Current, so Appear has to come
 * before them.
 */
#include "devtools/visitor/Visitor.h"

#include "cameras/rig/CameraSceneSetup.h"
#include "core/geometry/VectorExtensions.h"
#include "devtools/scripts/GameFacts.h"
#include "devtools/scripts/ScriptRunner.h"
#include "platform/data/Content.h"
#include "platform/data/Describe.h"
#include "platform/navigation/NavAgent.h"
#include "platform/scene/Scenes.h"
#include "platform/time/Clock.h"
#include "player/input/RawInput.h"
#include "units/character/CharacterAnimator.h"
#include "units/character/Humanoids.h"
#include "world/streaming/LevelStreamingDirector.h"

#include <sstream>

namespace Vantor {

static constexpr float Speed = 6;

Visitor& Visitor::Appear(const Pose& place) {
    Citizen& person = Clone(Content::Get<Citizen>("citizen"), place);
    person.Init();
    // The agent shares the stick's full speed, so OnFrame can divide by one number for both ways
    // of moving.
    person.Agent()->Speed = Speed;
    person.Agent()->Acceleration = 60;
    Services::Get<LevelStreamingDirector>().Run(person.GetObject());
    auto& visitor = person.GetObject().Add<Visitor>();
    // The frame methods, Put and GoTo all dereference _person, so it must be set before any of
    // them runs.
    visitor._person = person;
    return visitor;
}

Visitor& Visitor::Current() {
    std::vector<Visitor*> visitors;
    Scenes::FindAll(visitors, Inactive::Skip);
    if (visitors.empty()) throw InvalidOperation("there is no player yet");
    return *visitors.front();
}

void Visitor::Put(Vector3 place) {
    // The agent is off while the position is overwritten, so that it does not steer during the
    // jump.
    _person->Agent()->SetEnabled(false);
    GetObject().SetPosition(place);
    _person->Agent()->SetEnabled(true);
}

Routine Visitor::GoTo(Vector3 target) {
    constexpr float arrived = 0.3f, mostSeconds = 120;
    NavAgent& agent = *_person->Agent();
    agent.SetDestination(target);
    double end = Clock::Time() + mostSeconds;
    while (agent.RemainingDistance() > arrived) {
        if (Clock::Time() > end) throw TimedOut("the way there does not end");
        co_await NextFrame();
    }
    // The agent's path may end short of the target. If it stops 3 m away, the loop still ends, and
    // this check reports it. Height is left out because ReadPlace fills only x and z.
    if (Distance(ToXZ(GetObject().Position()), ToXZ(target)) > 1) throw InvalidData("no way leads there");
}

void Visitor::OnFrame() {
    Body& body = *_person->PhysicsBody();
    Vector2 stick = Services::Get<RawInput>().StickMovement();
    if (stick != Vector2()) {
        Vector3 direction = AngleAxis(Services::Get<CameraSceneSetup>().RotationAngle(), WorldUp) * ToXZ(stick, 0);
        body.SetVelocity(direction * Speed);
        GetObject().SetForward(direction);
    }
    Vector3 velocity = body.Velocity() + _person->Agent()->Velocity();
    // With the body at 3 m/s and the agent at rest this gives 0.5. Both together can exceed Speed,
    // hence the cap at 1.
    _person->Animator().SetRunValue(std::min(velocity.Length() / Speed, 1.0f), false);
}

// He is seen from behind and above, to the north.
void Visitor::OnLateFrame() {
    // Stepping back 14 m along a view pitched by 45 degrees puts the camera about 9.9 m above him
    // and 9.9 m behind.
    Quaternion view = FromEuler({45, 0, 0});
    Services::Get<CameraSceneSetup>().PreviewMainCameraAnchor({GetObject().Position() - view * Vector3(0, 0, 14), view});
}

static Vector3 ReadPlace(const std::string& numbers) {
    std::istringstream text(numbers);
    Vector3 place;
    if (!(text >> place.x >> place.z)) throw InvalidData("a place is two numbers, x and z");
    return place;
}

void AddVisitorKinds() {
    AddKinds<Component, Visitor>();
    ScriptRunner::AddCommand("put", [](std::string rest) -> Routine {
        // The prefix has seven characters, so "player 3 4" leaves "3 4" for ReadPlace.
        if (!rest.starts_with("player ")) throw InvalidData("only the player can be put somewhere");
        Visitor::Current().Put(ReadPlace(rest.substr(7)));
        co_return;
    });
    ScriptRunner::AddCommand("go", [](std::string place) { return Visitor::Current().GoTo(ReadPlace(place)); });
    GameFacts::Add("player.x", [] { return Visitor::Current().GetObject().Position().x; });
    GameFacts::Add("player.z", [] { return Visitor::Current().GetObject().Position().z; });
}

} // namespace Vantor
