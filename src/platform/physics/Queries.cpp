/*
 * Answers ray, sweep, overlap and ground queries against the pieces in the current simulation. A
 * query first collects the library objects near its path or bounds, splits them into pieces,
 * filters these with Asked::Takes and then measures the exact shapes. Spheres and rays are
 * measured by the Solid itself, two boxes by a separating axis search, and other pairs by the
 * library's distance search. Inside, a negative distance means an overlap at the start; the public
 * functions either skip such hits or report them as 0. Results go to the caller's buffer, in no
 * particular order.
 */
#include "platform/physics/Queries.h"

#include "platform/physics/World.h"

#include <BulletCollision/CollisionShapes/btTriangleShape.h>
#include <BulletCollision/NarrowPhaseCollision/btGjkEpaPenetrationDepthSolver.h>
#include <BulletCollision/NarrowPhaseCollision/btGjkPairDetector.h>
#include <BulletCollision/NarrowPhaseCollision/btPointCollector.h>

#include <algorithm>
#include <cmath>
#include <limits>
#include <variant>

namespace Vantor::Platform {

namespace {

constexpr float Farthest = 10000; // m; an endless ray ends here
constexpr float SteepestGround = 0.3f; // the least y of a ground normal; steeper faces are walls
constexpr float ProbeAbove = 0.3f; // the ground probe begins that far above the feet

// A unit direction and a length in metres. MakeWay is empty for a cast that can hit nothing.
struct Way {
    Vector3 Direction;
    float Length;
};

std::optional<Way> MakeWay(Vector3 direction, float length) {
    float size = direction.Length();
    // The negated comparisons also turn away NaN, which a plain size <= 0 would let through. An
    // infinite length is fine, because it is cut to Farthest below.
    if (!(size > 0) || !(length > 0) || !std::isfinite(size)) return {};
    return Way{direction / size, std::min(length, Farthest)};
}

Hit ToHit(const Found& found) { return {found.Point, found.Normal, std::max(found.Distance, 0.0f), found.What->Owner}; }

// The distance between two convex shapes; negative if they overlap.
struct Gap {
    float Distance;
    Vector3 Normal, Point; // on the second shape, pointing to the first
};

// Empty if they overlap so deeply that a penetration solver is needed.
std::optional<Gap> GapBetween(const btConvexShape& a, const btTransform& placeOfA, const btConvexShape& b, const btTransform& placeOfB,
    btConvexPenetrationDepthSolver* depth = nullptr) {
    btVoronoiSimplexSolver simplex;
    btGjkPairDetector detector(&a, &b, &simplex, depth);
    btGjkPairDetector::ClosestPointInput input;
    input.m_transformA = placeOfA;
    input.m_transformB = placeOfB;
    btPointCollector result;
    detector.getClosestPoints(input, result, nullptr);
    // Without a depth solver the library still measures an overlap that stays within the shapes'
    // margins, as a negative distance. A deeper one gives no result, which is why Overlap counts
    // an empty gap as touching.
    if (!result.m_hasResult) return {};
    return Gap{result.m_distance, From(result.m_normalOnBInWorld), From(result.m_pointInWorld)};
}

bool Overlap(const btConvexShape& a, const btTransform& placeOfA, const btConvexShape& b, const btTransform& placeOfB) {
    std::optional<Gap> gap = GapBetween(a, placeOfA, b, placeOfB);
    return !gap || gap->Distance <= 0;
}

// A query's shape as a library shape, without allocating. Spheres need none, because we test them ourselves.
class Measured {
public:
    // A capsule whose ends coincide is a sphere and leaves the variant empty, so Get returns null
    // and the callers take their sphere branch. Other capsules must stand along y in the solid's
    // frame with To above From, as the library's capsule does. What is not a capsule is measured
    // as a box.
    explicit Measured(const Solid& solid) {
        const CapsuleSolid* capsule = solid.AsCapsule();
        if (!capsule)
            _shape.emplace<btBoxShape>(To(solid.LocalBounds().HalfSize));
        else if (capsule->From != capsule->To)
            _shape.emplace<btCapsuleShape>(capsule->Radius, capsule->To.y - capsule->From.y);
    }

    const btConvexShape* Get() const {
        if (auto* box = std::get_if<btBoxShape>(&_shape)) return box;
        return std::get_if<btCapsuleShape>(&_shape);
    }

private:
    std::variant<std::monostate, btBoxShape, btCapsuleShape> _shape;
};

// Where a moving box first touches another one. Seen from each axis on which two boxes can lie apart, they meet during a span of the way;
// the touch is where the last of these spans begins. For long walls the library's search is too coarse: it missed one hit in seven.
std::optional<Found> SweepBox(
    const BoxSolid& box, const btTransform& place, const Way& way, const BoxSolid& other, const btTransform& its) {
    // The boxes count as touching only once they overlap by the skin, and the result is moved back
    // by it afterwards. So a box that slides along the floor it rests on has a gap of 0.004 and no
    // speed towards it, and does not hit it.
    constexpr float skin = 0.004f, farthestBack = 0.03f, still = 1e-6f, same = 1e-5f;
    btVector3 apart = place.getOrigin() - its.getOrigin(), direction = To(way.Direction), normal, shallowest;
    float first = 0, last = way.Length, approach = 1, depth = std::numeric_limits<float>::infinity();
    auto meetAlong = [&](btVector3 axis) {
        float size = axis.length();
        if (size < 0.001f) return true; // two parallel edges
        axis /= apart.dot(axis) < 0 ? -size : size; // from the other box to this one
        // A vector times a basis is turned into that box's own frame. There the dot product of
        // absolute values is how far the box extends along the axis, so reach is the distance of
        // the centers at which the boxes just touch.
        float reach =
            (axis * place.getBasis()).absolute().dot(To(box.HalfSize)) + (axis * its.getBasis()).absolute().dot(To(other.HalfSize));
        float gap = apart.dot(axis) - reach + skin, speed = -direction.dot(axis);
        // Keeps the axis of least overlap, which is the shortest way out if the boxes overlap at
        // the start. The tolerance lets an earlier axis win a near tie, so rounding does not
        // replace a face's normal with an edge's.
        if (-gap < depth - same) depth = -gap, shallowest = axis;
        if (speed < still) {
            // Moving apart along this axis, the boxes overlap only until gap / speed, where both
            // are negative. With a gap of -0.2 and a speed of -0.5 the span ends after 0.4 m. If
            // they move parallel to it, they must overlap already.
            if (speed < -still) last = std::min(last, gap / speed);
            return gap < 0 && first <= last;
        }
        if (gap / speed > first + same) first = gap / speed, approach = speed, normal = axis;
        // The span ends when this box has come out on the far side, which is twice the shrunken
        // reach after its beginning. Once the latest beginning lies behind the earliest end, no
        // moment is left at which all axes overlap.
        last = std::min(last, (gap + 2 * (reach - skin)) / speed);
        return first <= last;
    };
    // The faces of both boxes give six axes and the pairs of edges nine more. Faces go first,
    // because meetAlong prefers the earlier axis in a tie. One axis without a common span proves a
    // miss.
    for (int i = 0; i < 3; ++i)
        if (!meetAlong(place.getBasis().getColumn(i)) || !meetAlong(its.getBasis().getColumn(i))) return {};
    for (int i = 0; i < 9; ++i)
        if (!meetAlong(place.getBasis().getColumn(i / 3).cross(its.getBasis().getColumn(i % 3)))) return {};
    bool isInside = depth > 0; // at the start
    // Head-on from 1 m away, first is 1.004 and the result 1. At a grazing angle skin / approach
    // grows without bound, so the step back is limited to 3 cm. The lower limit keeps a touch
    // above 0, since callers take 0 or less for an overlap at the start. For an overlap of 0.1,
    // depth is 0.096 and the length becomes -0.1.
    float length = isInside ? -depth - skin : std::max(first - std::min(skin / approach, farthestBack), skin / 100);
    btVector3 center = place.getOrigin() + direction * std::max(length, 0.0f);
    return Found{From(its * To(other.Closest(From(its.invXform(center))))), From(isInside ? shallowest : normal), length};
}

// Like SweepSphere, for shapes that only the library can measure. It is less precise.
std::optional<Found> SweepConvex(
    const btConvexShape& shape, btTransform place, const Way& way, const btConvexShape& other, const btTransform& placeOfOther) {
    constexpr float closeEnough = 0.001f, skin = 0.005f, farthestBack = 0.03f;
    btVector3 start = place.getOrigin();
    float length = 0;
    // Moves the shape forward by the distance that the current gap allows along the way, then
    // measures again. Both shapes are convex, so the plane between them bounds the step and it
    // cannot jump through the other shape. A search that has not settled after 16 steps counts as
    // a miss.
    for (int i = 0; i < 16; ++i) {
        place.setOrigin(start + To(way.Direction * length));
        std::optional<Gap> gap = GapBetween(shape, place, other, placeOfOther);
        // The penetration solver costs more, so it runs only when the plain search finds the
        // shapes too deep in each other.
        if (!gap) {
            btGjkEpaPenetrationDepthSolver depth;
            gap = GapBetween(shape, place, other, placeOfOther, &depth);
        }
        if (!gap) return {};
        float left = gap->Distance + skin, approach = -Dot(gap->Normal, way.Direction);
        // This comes before the test of the direction, so an overlap at the start is reported even
        // if the shape moves out of it. It takes more than 4 mm of overlap; anything less counts
        // as resting against the surface.
        if (length == 0 && left < closeEnough) return Found{gap->Point, gap->Normal, std::min(gap->Distance, 0.0f)};
        if (approach < 1e-6f) return {}; // moving parallel or away
        // The test is whether less than 1 mm of the way is left, which is left / approach. As in
        // SweepBox, the skin is then taken back and the result kept above 0.
        if (left < closeEnough * approach) {
            float back = std::min(skin / approach, farthestBack);
            return Found{gap->Point, gap->Normal, std::max(length - back, skin / 100)};
        }
        length += left / approach;
        if (length > way.Length) return {};
    }
    return {};
}

// Calls visit(convex, its place) for the collider, or for each triangle of a sheet within the bounds.
template <class F> void EachConvex(const Piece& piece, const btTransform& place, const Box& bounds, F&& visit) {
    // The cast holds because only a sheet has a shape that is not convex. A sheet is searched in
    // its own frame, so the bounds are brought there first.
    if (!piece.Form.IsSheet()) return visit(static_cast<const btConvexShape&>(*piece.Shape), place);
    btTransform back = place.inverse();
    Box inside = BoundsOf(bounds, back);
    piece.Form.EachTriangle(inside.Center - inside.HalfSize, inside.Center + inside.HalfSize, [&](const TriangleSolid& triangle) {
        btTriangleShape shape(To(triangle.Corners.A), To(triangle.Corners.B), To(triangle.Corners.C));
        // The library would otherwise thicken the triangle by its default margin. The shape lives
        // on the stack, so visit must not keep a reference to it.
        shape.setMargin(0);
        visit(shape, place);
    });
}

// Calls take(found) for each hit of a moving shape, in any order. An overlap at the start has a negative distance.
template <class F> void SweepOver(Simulation& world, const Solid& solid, const Pose& start, const Way& way, const Asked& asked, F&& take) {
    btTransform place = To(start) * solid.Frame();
    Box from = solid.BoundsAt(place);
    Vector3 to = from.Center + way.Direction * way.Length;
    // The box around the start and the end covers the whole way, since the shape moves straight
    // and does not turn. A half size of 0.5 moving 10 m along x from 0 searches from -0.5 to 10.5.
    Vector3 least = Least(from.Center, to) - from.HalfSize, most = Most(from.Center, to) + from.HalfSize;
    Measured measured(solid);
    const btConvexShape* shape = measured.Get();
    float radius = shape ? 0 : solid.AsCapsule()->Radius;

    world.EachNear(least, most, [&](const btCollisionObject& object) {
        EachPiece(object, [&](Piece& piece) {
            if (!asked.Takes(piece)) return;
            btTransform place2 = piece.Place();
            if (!shape) {
                // The sphere is moved into the piece's frame instead of the piece into the world.
                // Distances stay the same, because the place only turns and shifts; the normal has
                // to be turned back.
                Vector3 center = From(place2.invXform(place.getOrigin())), direction = From(To(way.Direction) * place2.getBasis());
                piece.Form.SweepSphere(center, radius, direction, way.Length, [&](const Impact& impact) {
                    Vector3 normal = From(place2.getBasis() * To(impact.Normal));
                    Vector3 at = From(place.getOrigin()) + way.Direction * impact.Distance;
                    // The impact gives the way of the center, and the touched point lies one
                    // radius behind it. A sphere of radius 0.5 falling from y = 3 to a floor at 0
                    // has a distance of 2.5, a center at 0.5 and a point at 0.
                    take(Found{at - normal * radius, normal, impact.Distance, &piece});
                });
                return;
            }
            auto tell = [&](std::optional<Found> found) {
                if (!found) return;
                found->What = &piece;
                take(*found);
            };
            if (solid.AsBox() && piece.Form.AsBox()) return tell(SweepBox(*solid.AsBox(), place, way, *piece.Form.AsBox(), place2));
            EachConvex(piece, place2, {(least + most) / 2, (most - least) / 2},
                [&](const btConvexShape& other, const btTransform& its) { tell(SweepConvex(*shape, place, way, other, its)); });
        });
    });
}

// Calls take(piece) for what a shape overlaps, until it answers false.
template <class F> void EachOverlap(Simulation& world, const Shape& shape, const Pose& place, const Asked& asked, F&& take) {
    Solid solid(shape);
    btTransform center = To(place) * solid.Frame();
    Box bounds = solid.BoundsAt(center);
    Measured measured(solid);
    const btConvexShape* convex = measured.Get();
    const CapsuleSolid* capsule = solid.AsCapsule();
    bool goesOn = true;

    world.EachNear(bounds.Center - bounds.HalfSize, bounds.Center + bounds.HalfSize, [&](const btCollisionObject& object) {
        EachPiece(object, [&](Piece& piece) {
            // EachNear has no way to stop early here, so once take has answered false the
            // remaining pieces are passed over without measuring.
            if (!goesOn || !asked.Takes(piece)) return;
            btTransform its = piece.Place();
            bool touches = false;
            if (!convex) {
                Vector3 point = From(its.invXform(center.getOrigin()));
                touches = Distance(piece.Form.Closest(point), point) <= capsule->Radius;
            } else if (const BoxSolid* box = piece.Form.AsBox(); box && capsule) {
                // The capsule is the set of points within its radius of the line between its ends.
                // It is enough to find the part of that line nearest to the box and compare one
                // distance, without the library's search.
                Vector3 from = From(its.invXform(center * To(capsule->From))), to = From(its.invXform(center * To(capsule->To)));
                Vector3 point = Lerp(from, to, box->NearestPart(from, to));
                touches = Distance(box->Closest(point), point) <= capsule->Radius;
            } else {
                EachConvex(piece, its, bounds, [&](const btConvexShape& other, const btTransform& place2) {
                    touches = touches || Overlap(*convex, center, other, place2);
                });
            }
            if (touches) goesOn = take(piece);
        });
    });
}

} // namespace

bool Asked::Takes(const Piece& piece) const {
    if (!(piece.LayerBit & Layers) || (piece.IsTrigger && With == Triggers::Skip)) return false;
    // Static pieces belong to no family and pass here. A body that does not collide hides its
    // triggers too, not just its solids.
    return !piece.Carrier || (piece.Carrier->Family != ExceptFamily && piece.Carrier->Owner.Collides());
}

std::optional<Found> CastOnSolid(const Solid& solid, const btTransform& place, Vector3 from, Vector3 direction, float length) {
    Vector3 start = From(place.invXform(To(from))), along = From(To(direction) * place.getBasis()); // in the solid's frame
    std::optional<Impact> impact = solid.CastRay(start, along, length);
    if (!impact) return {};
    return Found{from + direction * impact->Distance, From(place.getBasis() * To(impact->Normal)), impact->Distance};
}

std::optional<Found> CastOnPiece(Piece& piece, Vector3 from, Vector3 direction, float length) {
    std::optional<Found> found = CastOnSolid(piece.Form, piece.Place(), from, direction, length);
    if (found) found->What = &piece;
    return found;
}

std::optional<Found> FindOnRay(Simulation& world, Vector3 from, Vector3 direction, float length, const Asked& asked) {
    std::optional<Found> nearest;
    world.EachOnRay(from, direction, length, [&](const btCollisionObject& object) {
        EachPiece(object, [&](Piece& piece) {
            if (!asked.Takes(piece)) return;
            // The ray is cut to the nearest hit so far, so what is found replaces it without a
            // comparison. After a hit at 8 m, the next piece is tested over 8 m only.
            std::optional<Found> found = CastOnPiece(piece, from, direction, nearest ? nearest->Distance : length);
            if (found) nearest = found;
        });
    });
    return nearest;
}

std::optional<Found> FindGround(Simulation& world, Vector3 center, float radius, float length, const Asked& asked, float leastNormalUp) {
    std::optional<Found> nearest;
    SweepOver(world, Solid(Shape::Sphere(radius)), {center}, {-WorldUp, length}, asked, [&](const Found& found) {
        // Steep faces are dropped before distances are compared, so a wall touched after 0.2 m
        // does not hide the floor at 1 m.
        if (found.Distance > 0 && found.Normal.y >= leastNormalUp && (!nearest || found.Distance < nearest->Distance)) nearest = found;
    });
    return nearest;
}

bool Overlap(const Piece& a, const Piece& b) {
    btTransform place = a.Place();
    bool overlaps = false;
    EachConvex(b, b.Place(), a.Form.BoundsAt(place), [&](const btConvexShape& other, const btTransform& its) {
        // A sheet as the first piece gives false, so a sheet has to be passed second. Two sheets
        // never overlap.
        overlaps = overlaps || (!a.Form.IsSheet() && Overlap(static_cast<btConvexShape&>(*a.Shape), place, other, its));
    });
    return overlaps;
}

std::optional<Hit> Physics::CastRay(const Ray& ray, float length, LayerMask layers, Triggers triggers) {
    std::optional<Way> way = MakeWay(ray.Direction, length);
    if (!way) return {};
    std::optional<Found> found = FindOnRay(World::Get().Current(), ray.From, way->Direction, way->Length, {layers, triggers});
    if (!found) return {};
    return ToHit(*found);
}

std::span<Hit> Physics::CastRayAll(const Ray& ray, float length, LayerMask layers, std::span<Hit> buffer, Triggers triggers) {
    std::optional<Way> way = MakeWay(ray.Direction, length);
    size_t count = 0;
    if (!way) return {};
    Asked asked{layers, triggers};
    World::Get().Current().EachOnRay(ray.From, way->Direction, way->Length, [&](const btCollisionObject& object) {
        EachPiece(object, [&](Piece& piece) {
            // When the buffer is full, further pieces are dropped in the order of the search, so
            // the hits kept are not necessarily the nearest.
            if (count == buffer.size() || !asked.Takes(piece)) return;
            std::optional<Found> found = CastOnPiece(piece, ray.From, way->Direction, way->Length);
            if (found) buffer[count++] = ToHit(*found);
        });
    });
    return buffer.first(count);
}

std::optional<Hit> Physics::Sweep(
    const Shape& shape, const Pose& start, Vector3 direction, float length, LayerMask layers, Triggers triggers) {
    std::optional<Way> way = MakeWay(direction, length);
    std::optional<Found> nearest;
    if (!way) return {};
    SweepOver(World::Get().Current(), Solid(shape), start, *way, {layers, triggers}, [&](const Found& found) {
        // What the shape already overlaps at the start is skipped, while SweepAll reports it with
        // a distance of 0.
        if (found.Distance > 0 && (!nearest || found.Distance < nearest->Distance)) nearest = found;
    });
    if (!nearest) return {};
    return ToHit(*nearest);
}

std::span<Hit> Physics::SweepAll(
    const Shape& shape, const Pose& start, Vector3 direction, float length, LayerMask layers, std::span<Hit> buffer, Triggers triggers) {
    std::optional<Way> way = MakeWay(direction, length);
    size_t count = 0;
    if (!way) return {};
    SweepOver(World::Get().Current(), Solid(shape), start, *way, {layers, triggers}, [&](const Found& found) {
        // A mesh reports each triangle separately, so the nearest or deepest hit of each collider is kept.
        auto place = std::ranges::find(buffer.first(count), &found.What->Owner, [](const Hit& hit) { return hit.What.Get(); });
        bool isNew = place == buffer.begin() + static_cast<ptrdiff_t>(count);
        // A full buffer turns away new colliders only; those already in it can still get a nearer
        // hit.
        if (isNew && count == buffer.size()) return;
        if (isNew) ++count;
        if (isNew || found.Distance < place->Distance) {
            *place = ToHit(found);
            // ToHit has raised negative distances to 0. The signed one is put back so that depths
            // can be compared: after -0.05, a triangle at -0.02 must not replace it. The loop
            // below raises them at the end.
            place->Distance = found.Distance;
        }
    });
    for (Hit& hit : buffer.first(count)) hit.Distance = std::max(hit.Distance, 0.0f);
    return buffer.first(count);
}

std::span<Ref<Collider>> Physics::Overlap(
    const Shape& shape, const Pose& place, LayerMask layers, std::span<Ref<Collider>> buffer, Triggers triggers) {
    size_t count = 0;
    // The callback writes before it checks the room left, so an empty buffer must not get that
    // far.
    if (buffer.empty()) return buffer;
    EachOverlap(World::Get().Current(), shape, place, {layers, triggers}, [&](Piece& piece) {
        buffer[count++] = piece.Owner;
        return count < buffer.size();
    });
    return buffer.first(count);
}

bool Physics::Touches(const Shape& shape, const Pose& place, LayerMask layers, Triggers triggers) {
    bool touches = false;
    EachOverlap(World::Get().Current(), shape, place, {layers, triggers}, [&](Piece&) {
        touches = true;
        return false;
    });
    return touches;
}

// Ignores steep faces, such as a wall or a roof's edge that a falling body scrapes along.
float Physics::GroundBelow(Vector3 feet, float radius, float reach, LayerMask layers) {
    if (!(reach > 0)) return reach;
    Vector3 center = feet + WorldUp * (ProbeAbove + radius);
    // The sphere's lowest point starts 0.3 m above the feet, so that much is added to the way.
    // This finds ground that the feet have sunk into slightly, which a probe starting at the feet
    // would skip as an overlap.
    float length = std::min(reach, Farthest) + ProbeAbove;
    std::optional<Found> ground = FindGround(World::Get().Current(), center, radius, length, {layers, Triggers::Skip}, SteepestGround);
    // With the floor 1 m below the feet the sphere travels 1.3 m and the answer is 1. Ground 0.1 m
    // above the feet gives 0.2 - 0.3, raised to 0. Without ground the caller gets its own reach
    // back, even an infinite one.
    return ground ? std::max(0.0f, ground->Distance - ProbeAbove) : reach;
}

} // namespace Vantor::Platform
