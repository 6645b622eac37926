#include "devtools/visitor/Visitor.h"

#include "cameras/rig/CameraSceneSetup.h"
#include "core/geometry/VectorExtensions.h"
#include "devtools/scripts/GameFacts.h"
#include "devtools/scripts/ScriptRunner.h"
#include "platform/data/Describe.h"
#include "platform/navigation/NavAgent.h"
#include "platform/scene/Scenes.h"
#include "platform/time/Clock.h"
#include "platform/view/Renderers.h"
#include "platform/view/Shapes.h"
#include "player/input/RawInput.h"
#include "world/streaming/LevelStreamingDirector.h"

#include <sstream>

namespace Vantor {

static constexpr float Speed = 6;

Visitor& Visitor::Appear(const Pose& place) {
    Object& object = Object::Create("visitor", place);
    auto& body = object.Add<MeshRenderer>();
    body.SetMesh(ShapeNamed("Cylinder"));
    body.SetSize({0.5f, 1.8f, 0.5f});
    body.SetCenter({0, 0.9f, 0});
    auto& agent = object.Add<NavAgent>();
    agent.Speed = Speed;
    agent.Acceleration = 60;
    Services::Get<LevelStreamingDirector>().Run(object);
    return object.Add<Visitor>();
}

Visitor& Visitor::Current() {
    std::vector<Visitor*> visitors;
    Scenes::FindAll(visitors, Inactive::Skip);
    if (visitors.empty()) throw InvalidOperation("there is no player yet");
    return *visitors.front();
}

void Visitor::Put(Vector3 place) {
    auto& agent = GetObject().Get<NavAgent>();
    agent.SetEnabled(false);
    GetObject().SetPosition(place);
    agent.SetEnabled(true);
}

Routine Visitor::GoTo(Vector3 target) {
    constexpr float arrived = 0.3f, mostSeconds = 120;
    auto& agent = GetObject().Get<NavAgent>();
    agent.SetDestination(target);
    double end = Clock::Time() + mostSeconds;
    while (agent.RemainingDistance() > arrived) {
        if (Clock::Time() > end) throw TimedOut("the way there does not end");
        co_await NextFrame();
    }
    if (Distance(ToXZ(GetObject().Position()), ToXZ(target)) > 1) throw InvalidData("no way leads there");
}

void Visitor::OnFrame() {
    Vector2 stick = Services::Get<RawInput>().StickMovement();
    if (stick == Vector2()) return;
    Vector3 step = AngleAxis(Services::Get<CameraSceneSetup>().RotationAngle(), WorldUp) * ToXZ(stick, 0) * (Speed * Clock::Delta());
    GetObject().SetPosition(GetObject().Position() + step);
    GetObject().SetForward(step);
}

// He is seen from behind and above, to the north.
void Visitor::OnLateFrame() {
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
        if (!rest.starts_with("player ")) throw InvalidData("only the player can be put somewhere");
        Visitor::Current().Put(ReadPlace(rest.substr(7)));
        co_return;
    });
    ScriptRunner::AddCommand("go", [](std::string place) { return Visitor::Current().GoTo(ReadPlace(place)); });
    GameFacts::Add("player.x", [] { return Visitor::Current().GetObject().Position().x; });
    GameFacts::Add("player.z", [] { return Visitor::Current().GetObject().Position().z; });
}

} // namespace Vantor
