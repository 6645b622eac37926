#pragma once

#include "platform/base/Event.h"
#include "platform/data/Type.h"
#include "platform/physics/Physics.h"
#include "platform/scene/Object.h"

#include <memory>
#include <optional>
#include <vector>

namespace Vantor::Platform {

class Body;
class Mesh;
struct Contact;
class Solid;
struct Piece;

// A collision shape: a box, sphere, capsule, convex hull or triangle mesh. It belongs to the nearest Body at or above its object; without
// one it is static.
class Collider : public Component {
public:
    Collider();
    ~Collider() override;

    void SetShape(const Shape& shape, Vector3 center = {});
    void SetMesh(std::shared_ptr<const Mesh> mesh, bool convex); // always convex on a moving body
    std::optional<Box> LocalBox() const; // in its object's frame; empty unless it is a box

    const Mesh* GetMesh() const { return _mesh.get(); } // null if it has a Shape instead

    Vector3 Center() const { return _center; }

    Box WorldBounds() const;
    bool IsConvex() const;
    bool IsTrigger() const;
    void SetTrigger(bool trigger); // a trigger blocks nothing, and reports what overlaps it
    const PhysicsMaterial* GetMaterial() const;
    void SetMaterial(const PhysicsMaterial* material);

    Vector3 ClosestPoint(Vector3 point) const; // a point inside is returned unchanged
    std::optional<Hit> CastRay(const Ray& ray, float length) const; // against this collider only, whatever its layer

    Body* AttachedBody() const;
    template <class T> T* Find() const; // BelongsTo if that is a T, otherwise searches its object and the parents
    Ref<Component> BelongsTo; // its owner, if that is not among its parents: ragdolls, loose car parts

    Event<Collider&> TriggerEntered, TriggerStays, TriggerExited; // on the trigger, with the other collider
    Event<const Contact&> ContactBegan, ContactStays, ContactEnded; // raised here only if it has no body

    static void Describe(Describer<Collider>& type);
    void OnEnabled() override;
    void OnDisabled() override;
    void OnDestroyed() override;
    void OnRegrouped() override;
    void OnPlaced(uint8_t what) override;
    static constexpr bool MovesWithBody = true; // so it gets no OnPlaced when that moves

private:
    friend class Body;
    friend struct Piece;
    friend struct Rigid;
    friend struct Physics;
    friend bool MayMeet(const Piece& a, const Piece& b);
    bool Ignores(const Collider& other) const;
    void Join(); // enters the physics world, if it is ready to
    void Leave();
    void Rejoin();
    Solid MakeSolid() const;
    const Solid& GetSolid(std::optional<Solid>& made) const;

    Shape _shape = Shape::Box(Vector3(0.5f));
    Vector3 _center;
    std::shared_ptr<const Mesh> _mesh; // in place of the shape
    bool _isConvex = false, _isTrigger = false;
    const PhysicsMaterial* _material = nullptr;

    std::unique_ptr<Piece> _piece; // while it is in the physics world
    std::vector<Ref<Collider>> _ignored; // kept on both colliders of a pair
};

template <class T> T* Collider::Find() const {
    if (T* owner = dynamic_cast<T*>(BelongsTo.Get())) return owner;
    return GetObject().template FindUp<T>(Inactive::Include);
}

template <class T> T* Hit::Find() const {
    Collider* found = What.Get();
    return found ? found->Find<T>() : nullptr;
}

} // namespace Vantor::Platform
