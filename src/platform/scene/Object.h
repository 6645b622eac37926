#pragma once

#include "platform/base/Ref.h"
#include "platform/math/Math.h"
#include "platform/scene/ComponentKind.h"
#include "platform/scene/LentList.h"

#include <climits>
#include <concepts>
#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

namespace Vantor::Platform {

class Component;
class CopyPlan;
class Scene;
struct SceneState;
enum class Inactive { Skip, Include };
enum class Keep { World, Local }; // which pose is kept when the parent changes

// An object in a scene: a name, a pose, a parent, children and components.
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

    bool IsActiveInTree() const { return _isActiveInTree; }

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
    template <class T> T& Get() const;
    template <class T> T* Find() const; // on this object only; T may be a class, a base or an interface
    template <class T> T& GetUp(Inactive inactive) const;
    template <class T> T* FindUp(Inactive inactive) const;
    template <class T> T& GetDown(Inactive inactive) const;
    template <class T> T* FindDown(Inactive inactive) const;
    template <class Entry> void FindAllDown(std::vector<Entry>& into, Inactive inactive) const; // T* to use now, Ref<T> to keep
    Pose GetPose() const;
    void SetPose(const Pose& pose);

    Vector3 Position() const {
        Refresh();
        return {_matrix.Columns[12], _matrix.Columns[13], _matrix.Columns[14]};
    }

    void SetPosition(Vector3 position);

    Quaternion Rotation() const {
        Refresh();
        return _rotation;
    }

    void SetRotation(Quaternion rotation);

    Vector3 LocalPosition() const { return _localPosition; }

    void SetLocalPosition(Vector3 position);

    Quaternion LocalRotation() const { return _localRotation; }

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
    Vector3 PointToWorld(Vector3 point) const;
    Vector3 PointToLocal(Vector3 point) const;
    Vector3 DirectionToLocal(Vector3 direction) const; // rotation only
    Vector3 VectorToWorld(Vector3 vector) const;
    Vector3 VectorToLocal(Vector3 vector) const; // rotation and scale

    // Internal to the platform:
    void Follow(const Pose& pose, const Component& mover); // SetPose for the body that moves it: that body gets no OnPlaced
    // Creates the root of a template or of a scene under construction. It is outside every scene, so its components get no hooks.
    static Object& CreateOutside(std::string name);

    bool IsOutside() const { return !_scene; }

    // Called when an object gets a parent, before any hook. Canvases use it to add a Rectangle to the new objects.
    static inline void (*Joined)(Object& top) = nullptr;

private:
    friend class Component;
    friend class Lifecycle;
    friend class CopyPlan;
    friend class SceneIndex;
    friend struct SceneState;
    friend struct Scenes;
    explicit Object(std::string name);
    ~Object() override;
    bool ApplyLayer(uint8_t layer, bool withChildren);
    void Attach(Component& part, const ComponentKind& kind);
    void MoveTo(Object* parent, SceneState* scene, Keep keep);
    void Join(Object* parent, SceneState* scene); // as the last child or root
    void Leave();
    void EnterScene(SceneState* scene);
    void Detach(Component& part);
    void NoteChange(); // tells the index of its scene
    LentList<Object>& Siblings() const;

    struct Followers { // how many components mirror their object's pose elsewhere
        int Placed = 0, Loose = 0; // those with OnPlaced; those of them that no body carries
        int All = 0;
    };

    static Followers FollowersOf(const ComponentKind& kind);
    void CountFollowers(const Followers& some, int sign);

    void Refresh() const {
        if (_isStale) Renew();
    }

    void Renew() const;
    void MarkMoved();
    void TellPlaced(uint8_t what, const Component* mover = nullptr);
    void TellRegrouped(const Component* except = nullptr);
    void ForgetPlans(); // drops cached clone plans after the tree below has changed
    void Place(Vector3 position, Quaternion rotation, const Component* mover = nullptr);
    Vector3 PositionInParent(Vector3 position) const;
    Quaternion RotationInParent(Quaternion rotation) const;

    // Every frame moves thousands of objects, and waits mostly for memory. So the fields that this reads most come first, close together.
    Object* _parent = nullptr;
    LentList<Object> _children;
    LentList<Component> _components;
    Followers _followers; // here and below
    // The world pose is computed on demand. While an object's is stale, so are those of all its children.
    mutable bool _isStale = true;
    bool _isActiveInTree = true;
    uint16_t _hooks = 0; // those that its components have, or had

    mutable Matrix4 _matrix;
    mutable Quaternion _rotation;
    Vector3 _localPosition;
    Quaternion _localRotation;
    Vector3 _localScale{1};
    bool _isActive = true;
    uint8_t _layer = 0;
    SceneState* _scene = nullptr; // null outside every scene
    std::string _name;
    std::unique_ptr<CopyPlan> _plan;
};

// The base of all components. A class overrides the hooks that it needs; the others cost nothing.
class Component : public Owner {
public:
    Object& GetObject() const { return *_object; }

    bool IsActiveSelf() const;

    bool IsActiveInTree() const { return _object->IsActiveInTree(); }

    bool MayRunRoutines() const final { return IsActiveInTree(); }

    void SetActive(bool active); // switches its whole object
    bool IsEnabled() const;

    void SetEnabled(bool enabled); // switches only this component's ticks
    void Remove();
    void RemoveNow(); // removes only this component; the object stays

    virtual void OnPrepared() {}

    virtual void OnCreated() {}

    virtual void OnEnabled() {}

    virtual void OnStarted() {}

    virtual void OnPhysicsStep() {}

    virtual void OnFrame() {}

    virtual void OnLateFrame() {}

    virtual void OnDisabled() {} // also first thing in Destroy and Remove

    virtual void OnDestroyed() {}

    virtual void OnPause(bool) {}

    virtual void OnQuit() {}

    // For platform components that mirror their object's pose elsewhere: in the physics world or on a canvas.
    enum Placed : uint8_t { Moved = 1, Turned = 2, Scaled = 4 };

    virtual void OnPlaced(uint8_t) {} // called on every write to its own or a parent's pose, with what changed

    virtual void OnStale() {} // its world pose has changed; called once until the pose is read again

    // The first hook, also for inactive objects. Called again when its or a parent's parent or layer changes, when its object moves
    // among its siblings, or when a component above it is added or removed.
    virtual void OnRegrouped() {}

protected:
    bool IsOn() const { return _isOn; } // between OnEnabled and OnDisabled

private:
    friend class Object;
    friend class Lifecycle;
    friend class CopyPlan;
    friend class SceneIndex;
    template <class T> friend class Casts;
    Object* _object = nullptr;
    const ComponentKind* _kind = nullptr;
    uint32_t _turn = 0; // the order of activation, which is the order of ticks
    bool _hasSeat = false; // in the tick lists
    bool _isEnabled = true; // its own switch
    bool _hasJoined = false, _isPrepared = false, _isCreated = false, _isStarted = false; // hooks that run only once
    bool _isOn = false;
};

// Copies the described fields and the whole tree below; references inside it point into the copy.
// T is Object, or a component: then the copy's matching one is returned.
template <class T> T& Clone(const T& original, Object* parent = nullptr);
template <class T>
T& Clone(const T& original, const Pose& pose, Object* parent = nullptr); // at a world pose; the form above keeps the local pose

Object& CloneOutside(const Object& original); // the root of another template, or of a scene that is being built
Object& CloneObject(const Object& original, const Pose* pose, Object* parent);
Component& CloneComponent(const Component& original, const Pose* pose, Object* parent);
[[noreturn]] void ThrowGone(const Object& where);
[[noreturn]] void ThrowMissing(const Object& where, const char* type);

// Caches, for each component class, the offset of its T base, so that dynamic_cast runs once a class.
template <class T> class Casts {
public:
    static T* To(Component* part) { // null if it is not a T
        if constexpr (std::same_as<T, Component>) return part;
        size_t kind = part->_kind->Number;
        if (kind >= _shifts.size()) _shifts.resize(kind + 16, Unknown);
        int& shift = _shifts[kind];
        if (shift == Unknown) {
            T* found = dynamic_cast<T*>(part);
            shift = found ? static_cast<int>(reinterpret_cast<char*>(found) - reinterpret_cast<char*>(part)) : IsNone;
        }
        return shift == IsNone ? nullptr : reinterpret_cast<T*>(reinterpret_cast<char*>(part) + shift);
    }

    static bool MayBe(int kind) { // answers from the cache alone
        return static_cast<size_t>(kind) >= _shifts.size() || _shifts[kind] != IsNone;
    }

private:
    static constexpr int Unknown = INT_MIN, IsNone = INT_MIN + 1;
    static constinit inline std::vector<int> _shifts;
};

template <class T> Component& AddComponent(Object& object) { return object.Add<T>(); }

template <class T> T& Object::Add() {
    if (IsGone()) ThrowGone(*this);
    T* part = new T;
    Attach(*part, KindOf<T>());
    return *part;
}

template <class T> T* Object::Find() const {
    for (Component* part : _components.Items()) {
        if (T* found = Casts<T>::To(part)) return found;
    }
    return nullptr;
}

template <class T> T* Object::FindUp(Inactive inactive) const {
    for (const Object* object = this; object; object = object->_parent) {
        if (inactive == Inactive::Skip && !object->_isActiveInTree) continue;
        if (T* found = object->Find<T>()) return found;
    }
    return nullptr;
}

template <class T> T* Object::FindDown(Inactive inactive) const {
    if (inactive == Inactive::Skip && !_isActiveInTree) return nullptr;
    if (T* found = Find<T>()) return found;
    for (Object* child : _children.Items()) {
        if (T* found = child->FindDown<T>(inactive)) return found;
    }
    return nullptr;
}

template <class Entry> void Object::FindAllDown(std::vector<Entry>& into, Inactive inactive) const {
    using T = std::remove_reference_t<decltype(*std::declval<Entry&>())>;
    if (inactive == Inactive::Skip && !_isActiveInTree) return;
    for (Component* part : _components.Items()) {
        if (T* found = Casts<T>::To(part)) into.emplace_back(found);
    }
    for (Object* child : _children.Items()) child->FindAllDown(into, inactive);
}

template <class T> T& Object::Get() const {
    T* found = Find<T>();
    if (!found) ThrowMissing(*this, __PRETTY_FUNCTION__);
    return *found;
}

template <class T> T& Object::GetUp(Inactive inactive) const {
    T* found = FindUp<T>(inactive);
    if (!found) ThrowMissing(*this, __PRETTY_FUNCTION__);
    return *found;
}

template <class T> T& Object::GetDown(Inactive inactive) const {
    T* found = FindDown<T>(inactive);
    if (!found) ThrowMissing(*this, __PRETTY_FUNCTION__);
    return *found;
}

template <class T> T& Clone(const T& original, Object* parent) {
    if constexpr (std::same_as<T, Object>)
        return CloneObject(original, nullptr, parent);
    else
        return dynamic_cast<T&>(CloneComponent(original, nullptr, parent));
}

template <class T> T& Clone(const T& original, const Pose& pose, Object* parent) {
    if constexpr (std::same_as<T, Object>)
        return CloneObject(original, &pose, parent);
    else
        return dynamic_cast<T&>(CloneComponent(original, &pose, parent));
}

} // namespace Vantor::Platform
