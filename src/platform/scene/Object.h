#pragma once

#include "platform/base/Ref.h"
#include "platform/math/Math.h"

#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace Vantor::Platform {

class Component;
class Scene;
class Type;
enum class Inactive { Skip, Include };
enum class Keep { World, Local }; // which pose a change of parent leaves as it was

class Object final : public Owner {
public:
    static Object& Create(std::string name, Object* parent = nullptr);
    static Object& Create(std::string name, const Pose& pose, Object* parent = nullptr);
    void Destroy(float afterSeconds = 0);
    void DestroyNow();
    void SurviveSceneChanges();
    const std::string& Name() const;
    void SetName(std::string name);
    int Layer() const;
    void SetLayer(int layer, bool withChildren = false);
    bool IsActiveSelf() const;
    bool IsActiveInTree() const;
    void SetActive(bool active);
    Scene GetScene() const;
    Object* Parent() const;
    void SetParent(Object* parent, Keep keep);
    int SiblingIndex() const;
    void SetSiblingIndex(int index); // -1 = last
    std::span<Object* const> Children() const;
    std::span<Component* const> Components() const;
    Object* FindChild(std::string_view path) const; // names joined by "/"
    template <class T> T& Add();
    Component& Add(const Type& kind);
    template <class T> T& Get() const;
    template <class T> T* Find() const; // its own; T: a class, a base or an interface
    template <class T> T& GetUp(Inactive inactive) const;
    template <class T> T* FindUp(Inactive inactive) const;
    template <class T> T& GetDown(Inactive inactive) const;
    template <class T> T* FindDown(Inactive inactive) const;
    template <class Entry> void FindAllDown(std::vector<Entry>& into, Inactive inactive) const; // T* to use now, Ref<T> to keep
    Pose GetPose() const;
    void SetPose(const Pose& pose);
    Vector3 Position() const;
    void SetPosition(Vector3 position);
    Quaternion Rotation() const;
    void SetRotation(Quaternion rotation);
    Vector3 LocalPosition() const;
    void SetLocalPosition(Vector3 position);
    Quaternion LocalRotation() const;
    void SetLocalRotation(Quaternion rotation);
    Vector3 LocalScale() const;
    void SetLocalScale(Vector3 scale);
    Vector3 LossyScale() const;
    const Matrix4& LocalToWorld() const;
    Vector3 Forward() const;
    Vector3 Right() const;
    Vector3 Up() const;
    void SetForward(Vector3 direction);
    void SetUp(Vector3 direction);
    void LookAt(Vector3 target, Vector3 up = WorldUp);
    bool TakeMoved(); // it or a parent moved since the last call
    Vector3 PointToWorld(Vector3 point) const;
    Vector3 PointToLocal(Vector3 point) const;
    Vector3 DirectionToWorld(Vector3 direction) const;
    Vector3 DirectionToLocal(Vector3 direction) const; // rotation only
    Vector3 VectorToWorld(Vector3 vector) const;
    Vector3 VectorToLocal(Vector3 vector) const; // rotation and scale

    // For the platform's own parts:
    bool IsInWorld() const; // its level has joined the physics world, the navigation mesh and the searches
    void Follow(const Pose& pose); // SetPose without OnPlaced for its own components: the body that moves it knows already
};

class Component : public Owner {
public:
    Object& GetObject() const;
    bool IsActiveSelf() const;
    void SetActive(bool active); // its object's switch
    bool IsEnabled() const;
    void SetEnabled(bool enabled); // its own ticks alone
    void Remove();
    void RemoveNow(); // it alone, the object stays

    virtual void OnPrepared() {}

    virtual void OnCreated() {}

    virtual void OnEnabled() {}

    virtual void OnStarted() {}

    virtual void OnPhysicsStep() {}

    virtual void OnFrame() {}

    virtual void OnLateFrame() {}

    virtual void OnDisabled() {}

    virtual void OnDestroyed() {}

    virtual void OnPause(bool) {}

    virtual void OnQuit() {}

    // For the platform's own components, which keep a double of their object elsewhere: in the physics world, on a canvas.
    enum Placed : uint8_t { Moved = 1, Turned = 2, Scaled = 4 };

    virtual void OnPlaced(uint8_t) {} // inside every write to its pose or a parent's: what was written there, as seen from here

    virtual void OnRegrouped() {} // it or a parent has another parent or layer; a body or canvas above may have come or gone

    virtual void OnWorldChanged() {} // its level joined the world
};
template <class T> T& Clone(const T& original, Object* parent = nullptr); // T: Object, or a component: the same one of the copy
template <class T>
T& Clone(const T& original, const Pose& pose, Object* parent = nullptr); // placed in the world; the first keeps the local pose

} // namespace Vantor::Platform
