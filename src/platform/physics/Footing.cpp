#include "platform/physics/Footing.h"

#include "platform/physics/Queries.h"
#include "platform/time/Clock.h"

#include <algorithm>
#include <array>
#include <cmath>

namespace Vantor::Platform {

namespace {

// Suspension
constexpr float Damping = 0.7f; // a share of critical damping
constexpr float MostLift = 60; // m/s2
constexpr float SpringAbove = 0.4f; // m; a wheel finds ground that high above its place

constexpr float Narrow = 0.4f; // m; half the width of a motorbike is less, that of a car more

constexpr float Rising = 0.5f; // m/s; a person rising faster than this leaves the ground
constexpr float Beyond = 0.02f; // m behind an edge at which its top face is probed
constexpr float WallFrom = 0.02f; // m above the feet

LayerMask MeetsOf(const Rigid& rigid) { return static_cast<LayerMask>(rigid.Library.getBroadphaseProxy()->m_collisionFilterMask); }

bool MayMeet(const Rigid& rigid, const Piece& other) {
    return std::ranges::any_of(rigid.Solids(), [&](const Piece* piece) { return Platform::MayMeet(*piece, other); });
}

Asked FootingOf(const Rigid& rigid) { return {Physics::Settings().Footing & MeetsOf(rigid), Triggers::Skip, rigid.Family}; }

struct Tyre {
    Vector3 Place;
    std::optional<Found> Ground;
};

// All tyres share one walk through the tree. The walk grows with the number of bodies, and is the largest cost of a car.
void FindGroundOfTyres(Simulation& world, std::array<Tyre, 4>& tyres, float travel, const Asked& asked) {
    Vector3 least = tyres[0].Place, most = least;
    for (const Tyre& tyre : tyres) least = Least(least, tyre.Place), most = Most(most, tyre.Place);
    world.EachNear(least - WorldUp * travel, most + WorldUp * SpringAbove, [&](const btCollisionObject& object) {
        EachPiece(object, [&](Piece& piece) {
            if (!asked.Takes(piece)) return;
            for (auto& [place, ground] : tyres) {
                float length = ground ? ground->Distance : SpringAbove + travel;
                if (std::optional<Found> found = CastOnPiece(piece, place + WorldUp * SpringAbove, -WorldUp, length)) ground = found;
            }
        });
    });
}

} // namespace

// The force points straight up, whatever the slope: along the ground's normal a parked car would roll away.
void PressSprings(Simulation& world, Rigid& rigid) {
    btRigidBody& body = rigid.Library;
    const Springs& springs = *rigid.GetSprings();
    float share = rigid.Owner.Mass() / 4, weight = share * -Physics::Settings().Gravity.y;
    float stiffness = weight / springs.Travel, damping = 2 * Damping * std::sqrt(stiffness * share);
    btTransform place = rigid.Place();
    std::array<Tyre, 4> tyres;
    for (size_t i = 0; i < tyres.size(); ++i) tyres[i].Place = From(place * To(springs.Points[i]));
    FindGroundOfTyres(world, tyres, springs.Travel, FootingOf(rigid));
    rigid.IsOnGround = false;
    for (const auto& [tyre, ground] : tyres) {
        if (!ground) continue;
        btVector3 arm = To(tyre) - body.getWorldTransform().getOrigin();
        rigid.IsOnGround = true;
        float depth = SpringAbove + springs.Travel - ground->Distance;
        Vector3 normal = ground->Normal; // on a slope, speed along the ground must not be damped
        float leaving = Dot(From(body.getVelocityInLocalPoint(arm)), normal) / std::max(normal.y, 0.5f);
        float force = stiffness * depth - damping * leaving;
        body.applyForce({0, std::clamp(force, 0.0f, share * MostLift), 0}, arm);
    }
}

void LimitPushes(Simulation& world) {
    btDispatcher& dispatcher = *world.getDispatcher();
    auto limit = [](const btPersistentManifold& manifold, const btCollisionObject& person, const btCollisionObject& pushed, float side) {
        Rigid *walker = RigidOf(person), *other = RigidOf(pushed);
        if (!walker || !other || !walker->HasFeetOn() || !walker->IsAwake() || other->IsKinematic()) return;
        float whole = 0, most = walker->GetFeet()->Push * Clock::FixedStep();
        for (int i = 0; i < manifold.getNumContacts(); ++i) whole += manifold.getContactPoint(i).getAppliedImpulse();
        if (whole <= most) return;
        for (int i = 0; i < manifold.getNumContacts(); ++i) {
            const btManifoldPoint& point = manifold.getContactPoint(i);
            btVector3 excess = point.m_normalWorldOnB * (point.getAppliedImpulse() * (1 - most / whole) * side);
            other->Library.applyImpulse(excess, point.getPositionWorldOnB() - other->Library.getWorldTransform().getOrigin());
        }
    };
    for (int i = 0; i < dispatcher.getNumManifolds(); ++i) {
        const btPersistentManifold& manifold = *dispatcher.getManifoldByIndexInternal(i);
        if (manifold.getNumContacts() == 0) continue;
        limit(manifold, *manifold.getBody0(), *manifold.getBody1(), 1);
        limit(manifold, *manifold.getBody1(), *manifold.getBody0(), -1);
    }
}

// The library tests only a body's end position, so a fast one can pass through a wall. This casts a ray along the path of its middle: that
// of a leaning vehicle can be in a wall while its center of mass is still outside.
void GuardWay(Simulation& world, Rigid& rigid) {
    float unnoticed = rigid.IsRound ? 1 : 0.25f; // a share of Thickness: shorter moves add up until they are worth a ray
    btVector3 middle = rigid.Middle(), way = middle - rigid.GuardedFrom;
    LayerMask walls = Physics::Settings().Solid & MeetsOf(rigid);
    if (!walls || rigid.Solids().empty()) {
        rigid.GuardedFrom = middle;
        return;
    }
    float length = way.length();
    if (length < rigid.Thickness * unnoticed) return;
    // A narrow vehicle could sink in up to its middle within one step. Its ray is longer, to find also a wall that it nears at a slant.
    float ahead = rigid.GetSprings() ? rigid.Thickness * 1.5f : 0;
    btRigidBody& body = rigid.Library;
    auto findWall = [&](btVector3 from, btVector3 direction, float reach) {
        std::optional<Found> wall =
            FindOnRay(world, From(from), From(direction.normalized()), reach, {walls, Triggers::Skip, rigid.Family});
        return wall && MayMeet(rigid, *wall->What) ? wall : std::nullopt;
    };
    auto stopInto = [&body](Vector3 normal) {
        btVector3 velocity = body.getLinearVelocity();
        body.setLinearVelocity(velocity - To(normal) * std::min(0.0f, velocity.dot(To(normal))));
    };
    auto move = [&](btVector3 to) {
        body.getWorldTransform().getOrigin() += to - middle;
        middle = to;
    };
    float least = rigid.Thickness / 2; // m between its middle and a wall
    auto distanceTo = [&](const Found& wall) { return (middle - To(wall.Point)).dot(To(wall.Normal)); };
    if (std::optional<Found> wall = findWall(rigid.GuardedFrom, way, length + ahead); wall && distanceTo(*wall) < least) {
        btVector3 free = To(wall->Point) + To(wall->Normal) * rigid.Thickness, back = free - rigid.GuardedFrom;
        stopInto(wall->Normal);
        // In a corner the free place can lie beyond the other wall.
        if (auto other = back.fuzzyZero() ? std::nullopt : findWall(rigid.GuardedFrom, back, back.length())) {
            stopInto(other->Normal);
            free = rigid.GuardedFrom;
        }
        move(free);
    }
    // Along a wall, a leaning motorbike nears it too slowly for the ray ahead.
    btVector3 aside = btVector3(0, 1, 0).cross(way);
    bool mayLean = rigid.GetSprings() && rigid.Thickness <= Narrow && !aside.fuzzyZero();
    for (btVector3 side : {aside, -aside}) {
        std::optional<Found> wall = mayLean ? findWall(middle, side, least) : std::nullopt;
        if (!wall) continue;
        stopInto(wall->Normal);
        move(middle + To(wall->Normal) * (least - distanceTo(*wall)));
    }
    rigid.GuardedFrom = middle;
}

namespace {

// Places one person's feet in one physics step.
struct Stride {
    Simulation& World;
    Rigid& Person;
    const Feet& Has;
    Vector3 Before, Now;
    btVector3 Velocity;
    bool Stood;

    // The face to stand on at a touch. A kerb is touched at its edge, so the face behind the edge is used.
    std::optional<Found> FaceAt(const Found& touch, Vector3 center) const {
        if (IsFlat(touch)) return touch;
        Vector3 outwards = Normalize(Flat(touch.Point - center));
        Vector3 above = touch.Point + outwards * Beyond + WorldUp * 0.1f;
        return CastOnPiece(*touch.What, above, -WorldUp, 0.2f);
    }

    bool IsFlat(const Found& face) const { return face.Normal.y >= std::cos(Has.Slope * ToRadians); }

    bool Carries(const Found& face) const { return IsFlat(face) && face.Point.y <= Before.y + Has.Step + 0.001f; }

    void StandAt(float height) {
        Now.y = height;
        Velocity.setY(0);
        Person.IsOnGround = true;
    }

    // Returns true if it met a wall and undid the move into it. A second call may then find ground.
    bool Tread() {
        float top = std::max(Before.y, Now.y) + Has.Step, bottom = Stood ? std::min(Before.y, Now.y) - Has.Step : Now.y;
        Vector3 start{Now.x, top + Has.Radius, Now.z};
        Asked asked = FootingOf(Person);
        std::optional<Found> touch = FindGround(World, start, Has.Radius, top - bottom, asked);
        if (touch && MayMeet(Person, *touch->What)) {
            Vector3 center = start - WorldUp * touch->Distance;
            std::optional<Found> face = FaceAt(*touch, center);
            if (face && Carries(*face)) {
                StandAt(center.y - Has.Radius);
                return false;
            }
            if (touch->Point.y > Now.y + WallFrom) {
                Vector3 normal = Normalize(Flat(touch->Normal));
                float into = std::max(0.0f, -Dot(Now - Before, normal));
                Now += normal * into;
                Velocity -= To(normal) * std::min(0.0f, Velocity.dot(To(normal)));
                return into > 0;
            }
        }
        if (!Stood) return false;
        // At the foot of a steep slope, the ground in front of it is still walkable.
        std::optional<Found> below = FindOnRay(World, Now + WorldUp * Has.Step, -WorldUp, 2 * Has.Step, asked);
        if (below && Carries(*below)) StandAt(below->Point.y);
        return false;
    }
};

} // namespace

void PlaceFeet(Simulation& world, Rigid& rigid, Vector3 before) {
    btRigidBody& body = rigid.Library;
    btVector3 velocity = body.getLinearVelocity();
    bool stood = std::exchange(rigid.IsOnGround, false);

    // Contacts must never lift a person.
    float free = std::max(0.0f, rigid.VelocityBefore.y());
    if (velocity.y() > free) velocity.setY(free);
    Vector3 now = From(rigid.Place().getOrigin());
    now.y = before.y + velocity.y() * Clock::FixedStep();

    Stride stride{world, rigid, *rigid.GetFeet(), before, now, velocity, stood};
    if (velocity.y() <= Rising && stride.Tread()) stride.Tread();
    btTransform place = rigid.Place();
    place.setOrigin(To(stride.Now));
    body.setLinearVelocity(stride.Velocity);
    rigid.SetPlace(place);
}

} // namespace Vantor::Platform
