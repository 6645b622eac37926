#pragma once

#include "platform/base/Event.h"
#include "platform/physics/Physics.h"
#include "platform/scene/Object.h"

#include <memory>
#include <optional>

namespace Vantor::Platform {

class Body;
class Mesh;
struct Contact;

class Collider : public Component {
public: // box, sphere, capsule, convex piece, or sheet of triangles
    void SetShape(const Shape& shape, Vector3 center = {});
    void SetMesh(std::shared_ptr<const Mesh> mesh, bool convex);
    bool IsTrigger() const;
    void SetTrigger(bool trigger);
    bool IsConvex() const;
    const PhysicsMaterial* GetMaterial() const;
    void SetMaterial(const PhysicsMaterial* material);
    std::optional<Box> LocalBox() const;
    Box WorldBounds() const; // the first: in its object's frame, none unless a box
    Vector3 ClosestPoint(Vector3 point) const;
    std::optional<Hit> CastRay(const Ray& ray, float length) const; // this one alone
    Body* AttachedBody() const;
    template <class T> T* Find() const; // BelongsTo if it is a T, else its object and the parents
    Ref<Component> BelongsTo; // said where the parents do not tell: ragdolls, loose car parts
    Event<Collider&> TriggerEntered, TriggerStays, TriggerExited; // on the trigger, with the other collider
    Event<const Contact&> ContactBegan, ContactStays, ContactEnded; // here only without a body
};

} // namespace Vantor::Platform
