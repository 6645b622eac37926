/*
 * Holds a collider's shape and settings, and mirrors them in a Piece that exists only while the
 * collider is in the physics world. A change that the piece cannot take over, such as a new shape
 * or scale, goes through Rejoin, which builds a new piece. Geometry queries work in both states:
 * they use the piece's solid and place if there is one, and otherwise make a solid for the moment
 * from the object's pose. A collider below a body that has not joined yet waits for that body to
 * bring it in.
 */
#include "platform/physics/Collider.h"

#include "platform/physics/Body.h"
#include "platform/physics/Piece.h"
#include "platform/physics/Queries.h"
#include "platform/physics/World.h"

#include <algorithm>

namespace Vantor::Platform {

// Defined here, as the header only declares Piece and the unique_ptr needs the whole type.
Collider::Collider() = default;

Collider::~Collider() = default;

// Its shape

void Collider::SetShape(const Shape& shape, Vector3 center) {
    // While a mesh is set, _shape is not in use, so an equal shape must still replace the mesh.
    if (!_mesh && _shape == shape && _center == center) return;
    _mesh = nullptr;
    _shape = shape;
    _center = center;
    Rejoin();
}

void Collider::SetMesh(std::shared_ptr<const Mesh> mesh, bool convex) {
    if (_mesh == mesh && _isConvex == convex) return;
    _mesh = std::move(mesh);
    _isConvex = convex;
    Rejoin();
}

std::optional<Box> Collider::LocalBox() const {
    if (_mesh || _shape.Is != Shape::Kind::Box) return {};
    return Box{_center + (_shape.From + _shape.To) / 2, (_shape.To - _shape.From) / 2};
}

Solid Collider::MakeSolid() const {
    Vector3 scale = GetObject().LossyScale();
    const Body* body = AttachedBody();
    // A mesh on a body is made convex whatever _isConvex says, and IsConvex does not show this.
    if (_mesh) return Solid(_mesh, _isConvex || body, _center, scale);
    if (!body || !body->_feet || _isTrigger || _shape.Is != Shape::Kind::Capsule) return Solid(_shape, _center, scale);
    // A person's capsule is raised to begin one step above the ground.
    Shape raised = _shape;
    Vector3& low = raised.From.y < raised.To.y ? raised.From : raised.To;
    float high = std::max(raised.From.y, raised.To.y);
    // The lower end only ever moves up, and stops at the upper one. With a step of 0.3, a radius
    // of 0.25 and a center at 0.9, it is at least -0.35, so at scale 1 the cap begins at 0.9 -
    // 0.35 - 0.25 = 0.3.
    low.y = std::min(high, std::max(low.y, body->_feet->Step + _shape.Radius - _center.y));
    return Solid(raised, _center, scale);
}

// The result may refer into the caller's optional, which must therefore live as long as the
// reference is used.
const Solid& Collider::GetSolid(std::optional<Solid>& made) const { return _piece ? _piece->Form : made.emplace(MakeSolid()); }

static btTransform PlaceOf(const Collider& collider, const Solid& solid) {
    Piece* piece = Piece::Of(collider);
    return piece ? piece->Place() : To(collider.GetObject().GetPose()) * solid.Frame();
}

Box Collider::WorldBounds() const {
    std::optional<Solid> made;
    const Solid& solid = GetSolid(made);
    return solid.BoundsAt(PlaceOf(*this, solid));
}

Vector3 Collider::ClosestPoint(Vector3 point) const {
    std::optional<Solid> made;
    const Solid& solid = GetSolid(made);
    btTransform place = PlaceOf(*this, solid);
    Vector3 inside = From(place.invXform(To(point))), closest = solid.Closest(inside);
    // The way into the solid's frame and back would round the coordinates, so a point inside is
    // returned as it came.
    return closest == inside ? point : From(place * To(closest));
}

std::optional<Hit> Collider::CastRay(const Ray& ray, float length) const {
    Vector3 direction = Normalize(ray.Direction);
    // Written as a negation so that a length of NaN is refused too.
    if (direction == Vector3() || !(length > 0)) return {};
    std::optional<Solid> made;
    const Solid& solid = GetSolid(made);
    std::optional<Found> found = CastOnSolid(solid, PlaceOf(*this, solid), ray.From, direction, length);
    if (!found) return {};
    return Hit{found->Point, found->Normal, found->Distance, const_cast<Collider*>(this)};
}

// Settings

bool Collider::IsConvex() const { return !_mesh || _isConvex; }

bool Collider::IsTrigger() const { return _isTrigger; }

void Collider::SetTrigger(bool trigger) {
    if (_isTrigger == trigger) return;
    _isTrigger = trigger;
    Rejoin();
}

const PhysicsMaterial* Collider::GetMaterial() const { return _material; }

void Collider::SetMaterial(const PhysicsMaterial* material) { _material = material; }

Body* Collider::AttachedBody() const {
    // The piece knows its carrier, which saves the walk up the tree. No carrier means that it is
    // static.
    if (_piece) return _piece->Carrier ? &_piece->Carrier->Owner : nullptr;
    return GetObject().FindUp<Body>(Inactive::Include);
}

bool Collider::Ignores(const Collider& other) const {
    // The shorter list: the player's holds every lip of every car.
    const auto& list = _ignored.size() < other._ignored.size() ? _ignored : other._ignored;
    // My list is searched for the other collider, and the other's list for me.
    uint64_t wanted = &list == &_ignored ? other.Identity() : Identity();
    return std::ranges::any_of(list, [&](const Ref<Collider>& ignored) { return ignored.Identity() == wanted; });
}

// In and out of the physics world

void Collider::Join() {
    if (_piece || !IsOn()) return;
    Body* body = GetObject().FindUp<Body>(Inactive::Include);
    if (body && !body->_rigid) return; // the body adds its colliders when it joins
    _piece = std::make_unique<Piece>(*this, body ? body->_rigid.get() : nullptr);
}

void Collider::Leave() { _piece.reset(); }

void Collider::Rejoin() {
    if (!_piece) return;
    // The old piece must go first, because Join returns at once while there is one.
    Leave();
    Join();
}

void Collider::OnEnabled() { Join(); }

void Collider::OnDisabled() { Leave(); }

void Collider::OnDestroyed() {
    World::Get().Triggers().Forget(*this);
    // Pairs are listed on both sides, so the others must drop this collider from their lists.
    for (const Ref<Collider>& other : _ignored) {
        if (other) std::erase_if(other->_ignored, [&](const Ref<Collider>& ignored) { return ignored.Identity() == Identity(); });
    }
}

void Collider::OnRegrouped() {
    if (!_piece) return Join();
    Body* body = GetObject().FindUp<Body>(Inactive::Include);
    // Only a new body or layer is worth a new piece. A static collider that stays static compares
    // null with null.
    bool isSame = body == (_piece->Carrier ? &_piece->Carrier->Owner : nullptr) && GetObject().Layer() == _piece->Layer;
    if (!isSame) Rejoin();
}

void Collider::OnPlaced(uint8_t what) {
    if (!_piece) return;
    // The scale is built into the solid, so a new place alone would not be enough. Without a new
    // scale, a static piece always follows its object, but one on a body only when the game is the
    // writer.
    if (what & Scaled)
        Rejoin();
    else if (!_piece->Carrier || World::Get().Writes() == World::Writer::Game)
        _piece->TakePlace();
}

} // namespace Vantor::Platform
