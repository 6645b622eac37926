#include "platform/navigation/NavAgent.h"

#include "platform/navigation/Ground.h"
#include "platform/time/Clock.h"

#include <DetourPathCorridor.h>

#include <algorithm>
#include <array>
#include <limits>
#include <utility>

namespace Vantor::Platform {

namespace {

constexpr int MostPolygons = 512; // of a corridor; a longer path is searched again on the way
constexpr float SearchEvery = 0.25f; // s, while its goal moves
constexpr float TurnSpeed = 720; // degrees a second

} // namespace

struct NavAgent::Way {
    Way() { Corridor.init(MostPolygons); }

    Vector3 Position() const { return {Corridor.getPos()[0], Corridor.getPos()[1], Corridor.getPos()[2]}; }

    dtPathCorridor Corridor; // the polygons from here to the goal
    dtQueryFilter Filter;
    uint32_t Ground = 0; // the version of the mesh that the corridor is on; 0: none yet
    std::optional<NavPlace> Goal;
    Vector3 Asked; // the point that the goal was found for
    float SinceSearch = 0;
    bool IsOld = false; // needs a new search: the goal has moved, or the path was cut short
};

NavAgent::NavAgent() = default;

NavAgent::~NavAgent() = default;

// The goal

void NavAgent::SetDestination(Vector3 point) {
    constexpr float reach = 4, jump = 2; // m; a goal that moves further in one go is a new one
    NavMesh* mesh = Ground::Get().Mesh();
    if (!_way || !mesh || !Stand(_body ? _body->Position() : GetObject().Position())) return;
    constexpr float beside = 0.5f; // m: a goal further off may yet be found closer, once the ground there is complete
    bool isKnown = _way->Goal && point == _way->Asked && Distance(_way->Goal->Point, point) < beside &&
                   mesh->Queries().isValidPolyRef(_way->Goal->Polygon, &_way->Filter);
    std::optional<NavPlace> goal = isKnown ? _way->Goal : mesh->Nearest(point, reach, _way->Filter);
    if (!goal) return;
    _way->Asked = point;
    if (_way->Goal && Near(goal->Point, _way->Goal->Point)) {
        // The way may have ended short because of ground that was being made anew when it was searched: try again now and then.
        constexpr float shortBy = 0.5f, retryEvery = 1; // m, s
        _way->Goal = goal;
        bool hasEndedShort = _desired == Vector3() && Flat(goal->Point - _way->Position()).Length() > shortBy;
        if (hasEndedShort && _way->SinceSearch >= retryEvery) Search();
        return;
    }
    bool isNew = !_way->Goal || Distance(goal->Point, _way->Goal->Point) > jump;
    _way->Goal = goal;
    if (isNew) return Search();
    _way->Corridor.moveTargetPosition(&goal->Point.x, &mesh->Queries(), &_way->Filter);
    _way->IsOld = true;
}

void NavAgent::SetPath(std::span<const Vector3> corners) {
    if (!corners.empty()) SetDestination(corners.back()); // the same mesh gives the same path again
}

float NavAgent::RemainingDistance() const {
    NavMesh* mesh = Ground::Get().Mesh();
    if (!_way || !_way->Goal || !mesh) return std::numeric_limits<float>::infinity();
    std::array<Vector3, 128> corners;
    const dtPathCorridor& corridor = _way->Corridor;
    int count = 0;
    mesh->Queries().findStraightPath(corridor.getPos(), corridor.getTarget(), corridor.getPath(), corridor.getPathCount(), &corners[0].x,
        nullptr, nullptr, &count, static_cast<int>(corners.size()));
    return PathLength(std::span(corners).first(static_cast<size_t>(count)));
}

void NavAgent::Search() {
    NavMesh& mesh = *Ground::Get().Mesh();
    static std::vector<dtPolyRef> polygons;
    Way& way = *_way;
    if (!way.Goal) return; // the ground at the goal is gone
    way.SinceSearch = 0;
    way.IsOld = false;
    NavPlace end = *way.Goal;
    if (mesh.Search({way.Corridor.getFirstPoly(), way.Position()}, end, way.Filter, polygons) == PathStatus::Invalid) return;
    if (polygons.size() > MostPolygons) {
        way.IsOld = true;
        polygons.resize(MostPolygons);
        mesh.Queries().closestPointOnPoly(polygons.back(), &end.Point.x, &end.Point.x, nullptr);
    }
    way.Corridor.setCorridor(&end.Point.x, polygons.data(), static_cast<int>(polygons.size()));
}

// Walking

// Keeps the corridor in step with the position, which may have changed by a push, a teleport, a new mesh or rebuilt tiles.
bool NavAgent::Stand(Vector3 here) {
    constexpr float pushed = 0.5f;
    NavMesh* mesh = Ground::Get().Mesh();
    if (!mesh) return false;
    Way& way = *_way;
    way.Filter = FilterOf(Areas);
    bool isKnown = way.Ground == Ground::Get().Version() && mesh->Queries().isValidPolyRef(way.Corridor.getFirstPoly(), &way.Filter);
    Vector3 apart = Flat(here - way.Position());
    if (isKnown && apart.Length() < pushed) {
        if (apart != Vector3()) way.Corridor.movePosition(&here.x, &mesh->Queries(), &way.Filter);
        return true;
    }
    std::optional<NavPlace> place = mesh->Nearest(here, std::numeric_limits<float>::infinity(), way.Filter);
    if (!place) return false;
    way.Corridor.reset(place->Polygon, &place->Point.x);
    if (way.Ground != Ground::Get().Version()) way.Goal = {};
    way.Ground = Ground::Get().Version();
    way.IsOld = false;
    if (way.Goal) {
        way.Goal = mesh->Nearest(way.Goal->Point, std::numeric_limits<float>::infinity(), way.Filter);
        Search();
    }
    return true;
}

void NavAgent::Plan(Vector3 here) {
    constexpr int polygonsAhead = 12;
    constexpr float atOnce = 0.1f; // m: within this distance of the goal it slows down to arrive exactly
    float step = Clock::FixedStep();
    Vector3 desiredBefore = std::exchange(_desired, {});
    float most = std::numeric_limits<float>::infinity();
    if (Stand(here) && _way->Goal && !Stopped) {
        Way& way = *_way;
        NavMesh& mesh = *Ground::Get().Mesh();
        way.SinceSearch += step;
        if (!way.Corridor.isValid(polygonsAhead, &mesh.Queries(), &way.Filter)) {
            way.Goal = mesh.Nearest(way.Goal->Point, std::numeric_limits<float>::infinity(), way.Filter);
            Search();
        } else if (way.IsOld && way.SinceSearch >= SearchEvery)
            Search();

        constexpr int some = 4; // the library drops corners at the agent's position, so ask for spares
        std::array<Vector3, some> corners;
        std::array<unsigned char, some> flags{};
        std::array<dtPolyRef, some> polygons{};
        int count = way.Corridor.findCorners(&corners[0].x, flags.data(), polygons.data(), some, &mesh.Queries(), &way.Filter);
        if (count) {
            Vector3 ahead = Flat(corners[0] - way.Position());
            _desired = Normalize(ahead) * Speed;
            // A step along an edge can end in the polygon beside the corridor. The path then leads back to the corner just passed, and the
            // agent would shuttle there for ever: a new search starts from the polygon it really stands in.
            if (Dot(_desired, desiredBefore) < 0) way.IsOld = true;
            if (flags[0] & DT_STRAIGHTPATH_END) most = ahead.Length() < std::max(atOnce, Speed * step) ? ahead.Length() / step : most;
        }
    }
    float speed = MoveTowards(_velocity.Length(), _desired.Length(), Acceleration * step);
    _velocity = Normalize(_desired == Vector3() ? _velocity : _desired) * std::min(speed, most);
}

void NavAgent::Turn() {
    if (!TurnsBody || _velocity.Length() < 0.1f) return;
    Object& object = GetObject();
    float yaw = TurnTowards(Yaw(object.Forward()), Yaw(_velocity), TurnSpeed * Clock::FixedStep());
    object.SetRotation(AngleAxis(yaw, WorldUp));
}

void NavAgent::Step() {
    Body* body = GetObject().Find<Body>();
    if (body && !body->IsEnabled()) body = nullptr;
    if (_body.Get() != body) {
        if (_body) _body->SetGuide(nullptr);
        _body = body;
        if (body) body->SetGuide(this);
    }
    if (!body) {
        Vector3 here = GetObject().Position();
        Plan(here);
        GetObject().SetPosition(GroundAt(here + _velocity * Clock::FixedStep()));
    }
    Turn();
}

Vector3 NavAgent::WalkingVelocity() {
    Plan(_body->Position());
    return _velocity;
}

Vector3 NavAgent::GroundAt(Vector3 position) {
    NavMesh* mesh = Ground::Get().Mesh();
    if (!mesh || _way->Ground != Ground::Get().Version()) return position;
    _way->Corridor.movePosition(&position.x, &mesh->Queries(), &_way->Filter);
    Vector3 place = _way->Position();
    place.y = mesh->HeightAt(_way->Corridor.getFirstPoly(), place);
    return place;
}

// On and off

void NavAgent::OnEnabled() {
    _way = _spareWay ? std::move(_spareWay) : std::make_unique<Way>();
    Ground::Get().Add(*this);
    if (Stand(GetObject().Position())) GetObject().SetPosition(GroundAt(_way->Position()));
}

void NavAgent::OnDisabled() {
    Ground::Get().Remove(*this);
    if (_body) _body->SetGuide(nullptr);
    _body = nullptr;
    _way->Ground = 0;
    _way->Goal = {};
    _way->SinceSearch = 0;
    _way->IsOld = false;
    _spareWay = std::move(_way);
    _velocity = _desired = {};
}

} // namespace Vantor::Platform
