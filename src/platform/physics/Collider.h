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

// What can be touched: a box, sphere, capsule, convex piece or sheet of triangles. It belongs to the nearest body above it; without one it
// stands still. Switched on and off by its enabled flag.
class Collider : public Component {
public:
    Collider();
    ~Collider() override;

    void SetShape(const Shape& shape, Vector3 center = {});
    void SetMesh(std::shared_ptr<const Mesh> mesh, bool convex); // on a body that moves always convex
    std::optional<Box> LocalBox() const; // in its object's frame; none unless a box

    const Mesh* GetMesh() const { return _mesh.get(); } // none: it has a shape

    Vector3 Center() const { return _center; }

    Box WorldBounds() const;
    bool IsConvex() const;
    bool IsTrigger() const;
    void SetTrigger(bool trigger); // lets everything through and tells of it
    const PhysicsMaterial* GetMaterial() const;
    void SetMaterial(const PhysicsMaterial* material);

    Vector3 ClosestPoint(Vector3 point) const; // of a point inside: that point, exactly
    std::optional<Hit> CastRay(const Ray& ray, float length) const; // this one alone, whatever its layer

    Body* AttachedBody() const;
    template <class T> T* Find() const; // BelongsTo if it is a T, else its object and the parents
    Ref<Component> BelongsTo; // said where the parents do not tell: ragdolls, loose car parts

    Event<Collider&> TriggerEntered, TriggerStays, TriggerExited; // on the trigger, with the other collider
    Event<const Contact&> ContactBegan, ContactStays, ContactEnded; // here only without a body

    static void Describe(Describer<Collider>& type);
    void OnEnabled() override;
    void OnDisabled() override;
    void OnGone() override;
    void OnDestroyed() override;
    void OnWorldChanged() override;
    void OnRegrouped() override;
    void OnPlaced(uint8_t what) override;

private:
    friend class Body;
    friend struct Piece;
    friend struct Rigid;
    friend struct Physics;
    friend bool MayMeet(const Piece& a, const Piece& b);
    bool Ignores(const Collider& other) const;
    void Join(); // the physics world, if all is there that it takes
    void Leave();
    void Rejoin();
    Solid MakeSolid() const;
    const Solid& GetSolid(std::optional<Solid>& made) const;

    Shape _shape = Shape::Box(Vector3(0.5f));
    Vector3 _center;
    std::shared_ptr<const Mesh> _mesh; // in place of the shape
    bool _isConvex = false, _isTrigger = false;
    const PhysicsMaterial* _material = nullptr;

    bool _isOn = false;
    std::unique_ptr<Piece> _piece; // while it is in the physics world
    std::vector<Ref<Collider>> _ignored; // both sides remember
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
