/*
 * Moves the player for test scripts, by touch, stick and keys where the game's own input is to be
 * tested, or directly by teleport and damage. Directions on the map go through StickTowards, which
 * allows for the camera, and then to a held stick finger. "run", "finger" and "hold" are actions
 * that leave something pressed until their next use, so they keep it in static variables; "stick"
 * and "go" are commands that last until the stick time is over or the place is reached. Other
 * script words share the functions declared in the header.
 */
#include "playtest/words/PlayerWords.h"

#include "core/geometry/VectorExtensions.h"
#include "core/utility/GameplayUtility.h"
#include "core/utility/LayerMasks.h"
#include "core/utility/StringExt.h"
#include "navigation/guidance/NavigationArrowPresenter.h"
#include "platform/device/Input.h"
#include "platform/device/Window.h"
#include "platform/navigation/Navigation.h"
#include "platform/scene/Scenes.h"
#include "platform/time/Clock.h"
#include "player/hub/PlayerService.h"
#include "playtest/player/Gestures.h"
#include "playtest/player/Walker.h"
#include "playtest/runner/GameFacts.h"
#include "playtest/runner/ScriptRunner.h"
#include "playtest/words/Words.h"
#include "transport/seats/CharacterTransportService.h"
#include "ui/widgets/TouchPlace.h"
#include "units/character/Player.h"
#include "units/model/UnitService.h"
#include "world/rendering/CameraSceneSetup.h"

namespace Vantor {

Player& ThePlayer() { return Services::Get<PlayerService>().Player(); }

// Asks with TryGet first, since the service itself may be absent. ThePlayer makes no such check,
// so call this before it where a level may be missing.
bool HasPlayer() { return Services::TryGet<PlayerService>() && Services::Get<PlayerService>().HasPlayer(); }

namespace {

void Put(const std::string& rest) {
    if (!rest.starts_with("player ")) throw InvalidData("only the player can be put somewhere");
    // Skips the 7 characters of "player ", so "player 10 -20" gives x 10 and z -20.
    auto [x, z] = ReadNumbers<2>(rest.substr(7));
    PutPlayer({x, z});
}

Routine HoldStick(Vector2 stick, float seconds) {
    HeldStick finger;
    finger.Hold(stick);
    co_await Seconds(seconds);
}

Vector2 WayOfArrow() {
    auto arrows = Scenes::FindAll<NavigationArrow>(Inactive::Skip);
    // Without an arrow in the scene the way is zero, so "run arrow" has no direction until one
    // appears.
    return arrows.empty() ? Vector2() : ToXZ(arrows.front()->GetObject().Forward());
}

// "run west" until the next "run"; "run" alone stops. "run arrow" goes wherever the arrow points, "run 20" by a heading.
void RunTowards(const std::string& name) {
    // "arrow" and the empty name are listed with a zero way just to keep them from being read as a
    // number below.
    static const std::map<std::string, Vector2> ways{
        {"north", {0, 1}}, {"east", {1, 0}}, {"south", {0, -1}}, {"west", {-1, 0}}, {"southwest", {-1, -1}}, {"arrow", {}}, {"", {}}};
    static RoutineHandle running;
    static StickFinger finger;
    Vector2 heading;
    if (auto way = ways.find(name); way != ways.end()) {
        heading = way->second;
    } else {
        float angle = ReadNumbers<1>(name)[0] * ToRadians;
        // Degrees clockwise from north: 0 is north and 90 east. "run 20" gives about x 0.34 and z
        // 0.94.
        heading = {std::sin(angle), std::cos(angle)};
    }
    // The old routine is stopped before the stick is centred, so that it can't push the stick
    // again. An empty name then ends the new routine at once and the stick stays centred.
    running.Stop();
    finger.Hold({});
    running = Services::Get<PlayerService>().StartRoutine([heading, name]() -> Routine {
        // Worked out anew each frame, because the camera turns and the arrow swings while the
        // player runs.
        for (; !name.empty(); co_await NextFrame()) finger.Hold(StickTowards(name == "arrow" ? WayOfArrow() : heading));
    });
}

// "finger 0.5 0.4 0.5 0.7" puts a finger down there, in shares of the screen, whatever covers it, and drags it; "finger" alone lifts it.
void HoldFinger(const std::string& rest) {
    constexpr int finger = 4;
    // Remembers where the finger was dragged to, so that "finger" alone can lift it at that same
    // point.
    static Vector2 place;
    if (rest.empty()) return Input::Put({finger, place, TouchPhase::Ended});
    auto [x, y, toX, toY] = ReadNumbers<4>(rest);
    Vector2 screen = Window::Current().PixelSize();
    // On a screen of 1000 by 2000 pixels, "0.5 0.4 0.5 0.7" goes down at 500, 800 and is dragged
    // to 500, 1400. Both events are put in at once, with no frame between them.
    place = Vector2(toX, toY) * screen;
    Input::Put({finger, Vector2(x, y) * screen, TouchPhase::Began});
    Input::Put({finger, place, TouchPhase::Moved});
}

// "hold wd" presses these keys and no others, "hold" alone lets all go.
void HoldKeys(const std::string& letters) {
    static std::string held;
    // Just the difference to the last call is sent. After "hold wd", "hold da" lets w go and
    // presses a, while d stays down without a new press.
    for (char letter : held)
        if (!letters.contains(letter)) Input::Put(Key(letter), false);
    for (char letter : letters)
        if (!held.contains(letter)) Input::Put(Key(letter), true);
    held = letters;
}

void Hurt(const std::string& damage) {
    constexpr float push = 4; // m/s, backwards
    Player& player = ThePlayer();
    Vector3 impulse = player.GetObject().Forward() * -push;
    Services::Get<UnitService>().TakeDamage({nullptr, player, ReadNumbers<1>(damage)[0], DamageType::Instant, impulse});
}

} // namespace

// The way is normalized first, so its length doesn't matter: southwest as {-1, -1} pushes the
// stick no further than north does.
Vector2 StickTowards(Vector2 way) { return Rotate(Normalize(way), Services::Get<CameraSceneSetup>().RotationAngle()); }

Routine TapAt(Vector2 place) {
    constexpr int finger = 3;
    Input::Put({finger, place, TouchPhase::Began});
    Undo lift([place] { Input::Put({finger, place, TouchPhase::Ended}); });
    // The finger stays down for three frames, and one more passes after the lift, so that the next
    // command doesn't start in the frame of the release.
    co_await Frames(3);
    lift.Now();
    co_await NextFrame();
}

// The place is looked up once, before the finger goes down. A widget that can't be touched has no
// place, and value() then throws.
Routine TapAt(const Object& widget) { return TapAt(FindTouchPlace(widget).value()); }

void PutPlayer(Vector2 place) {
    constexpr float aboveLowRoofs = 4; // m
    Services::Get<CharacterTransportService>().Clear(ThePlayer()); // a seated player would stay with the car
    // The ground is looked for from a height of 4 m, and the player keeps the direction they
    // faced.
    Services::Get<PlayerService>().Teleport(ProjectToGround(ToXZ(place, aboveLowRoofs)), ThePlayer().GetObject().Rotation());
}

static std::string ThingsAround(Vector3 place) {
    constexpr float reach = 0.6f; // m
    // Room for 8 colliders, which is plenty for an error message. The sphere's centre lies one
    // unit above the place, and characters and triggers are left out.
    std::array<Ref<Collider>, 8> things;
    auto around = Physics::Overlap(Shape::Sphere(reach), {place + WorldUp}, ~LayerMasks::Characters, things, Triggers::Skip);
    return Join(around, ", ", [](const Ref<Collider>& thing) { return thing->GetObject().Name(); });
}

Routine GoTo(Vector2 place) {
    constexpr float arrived = 0.8f, mostSeconds = 120; // m, s
    // Snaps a point to the navigation mesh within a distance of 1. If there is none so near, the
    // point is used as it is and the path search decides.
    auto onGround = [](Vector3 point) { return Navigation::Nearest(point, 1).value_or(point); };
    Vector3 target = onGround(ToXZ(place, 0));
    HeldStick finger;
    std::vector<Vector3> corners;
    double end = Clock::Time() + mostSeconds;
    for (;;) {
        Vector3 here = ThePlayer().GetObject().Position();
        // Height is ignored, so a target above or below the player counts as reached. Arrival is
        // tested before the path and the time, so a player who gets there in the last moment
        // doesn't fail.
        if (Distance(ToXZ(here), ToXZ(target)) < arrived) break;
        // The path is searched again each frame from where the player stands now, so being pushed
        // aside does no harm. A partial path counts as no way and fails at once.
        PathStatus way = Navigation::FindPath(onGround(here), target, {}, corners);
        if (way != PathStatus::Complete)
            throw InvalidData(Format("no way leads from {0} {1} to {2} {3}", here.x, here.z, place.x, place.y));
        if (Clock::Time() > end) throw TimedOut(Format("the player is held up at {0} {1} by {2}", here.x, here.z, ThingsAround(here)));
        finger.Hold(StickTowards(ToXZ(NextCorner(corners, here, target) - here)));
        co_await NextFrame();
    }
}

void AddPlayerWords() {
    ScriptRunner::AddAction("put", Put);
    ScriptRunner::AddAction("hold", HoldKeys);
    ScriptRunner::AddAction("finger", HoldFinger);
    ScriptRunner::AddAction("hurt", Hurt);
    ScriptRunner::AddAction("run", RunTowards);
    ScriptRunner::AddCommand("stick", [](std::string rest) {
        // The stick is held as given and not turned by the camera, unlike "go" and "run": "0 1
        // 2.5" pushes it straight up for 2.5 s.
        auto [x, y, seconds] = ReadNumbers<3>(rest);
        return HoldStick({x, y}, seconds);
    });
    ScriptRunner::AddCommand("go", [](std::string rest) {
        auto [x, z] = ReadNumbers<2>(rest);
        return GoTo({x, z});
    });
    GameFacts::Add("player.x", [] { return ThePlayer().GetObject().Position().x; });
    GameFacts::Add("player.y", [] { return ThePlayer().GetObject().Position().y; });
    GameFacts::Add("player.z", [] { return ThePlayer().GetObject().Position().z; });
    // Only movement along the ground counts; falling adds nothing.
    GameFacts::Add("player.speed", [] { return Flat(ThePlayer().PhysicsBody()->Velocity()).Length(); });
    GameFacts::Add("player.health", [] { return Services::Get<UnitService>().GetHealth(ThePlayer()); });
    GameFacts::Add("player.power", [] { return double(Services::Get<PlayerService>().GetTotalCombatPower()); });
    GameFacts::Add("player.state", [] { return std::string(TypeOf(*Services::Get<PlayerService>().Movement().State()).Name()); });
}

} // namespace Vantor
