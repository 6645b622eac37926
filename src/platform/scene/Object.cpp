/*
 * Keeps the tree of objects and its bookkeeping in step while objects and components are created,
 * moved and removed. Leave and Join unlink and link an object; they also adjust the follower
 * counts of its parents and report the change to the scene's index or, outside every scene, drop
 * cached clone plans. Attach and Detach do the same for a single component. Create and MoveTo are
 * built on Join, and calls that lead to hooks of the moved or added part go to Lifecycle once the
 * links and counts are in place.
 */
#include "platform/scene/Object.h"

#include "platform/base/Log.h"
#include "platform/base/Text.h"
#include "platform/scene/CopyPlan.h"
#include "platform/scene/Lifecycle.h"
#include "platform/scene/SceneState.h"
#include "platform/scene/Scenes.h"

#include <algorithm>

namespace Vantor::Platform {

int ComponentKind::NextNumber() {
    // Hands out 0, 1, 2 and so on without gaps, which keeps a table indexed by these numbers
    // small.
    static int number = 0;
    return number++;
}

void ThrowGone(const Object& where) { throw InvalidOperation("\"" + where.Name() + "\" is gone, nothing can be added to it"); }

// The callers in the header pass __PRETTY_FUNCTION__ as type, not a bare type name.
void ThrowMissing(const Object& where, const char* type) { throw KeyNotFound("\"" + where.Name() + "\" has no " + TypeNameIn(type)); }

Object::Object(std::string name) : _name(std::move(name)) {}

Object::~Object() = default;

Object& Object::Create(std::string name, Object* parent) {
    if (parent && parent->IsGone()) ThrowGone(*parent);
    auto& object = *new Object(std::move(name));
    // Without a parent it becomes a root of the active scene. Below a template it stays outside,
    // as the parent's scene is null.
    object.Join(parent, parent ? parent->_scene : &SceneState::Active());
    // Set directly and not through Lifecycle::Switch, because a new object has no components to
    // tell.
    object._isActiveInTree = !parent || parent->_isActiveInTree;
    if (Joined && parent) Joined(object);
    return object;
}

Object& Object::Create(std::string name, const Pose& pose, Object* parent) {
    Object& object = Create(std::move(name), parent);
    object.SetPose(pose);
    return object;
}

Object& Object::CreateOutside(std::string name) {
    auto& object = *new Object(std::move(name));
    object.Join(nullptr, nullptr);
    return object;
}

// A delay of zero or less ends the object at once, but OnDestroyed still waits for FinishEnded.
void Object::Destroy(float afterSeconds) {
    if (afterSeconds > 0)
        Lifecycle::EndAfter(*this, afterSeconds);
    else
        Lifecycle::End(*this);
}

void Object::DestroyNow() {
    // End checks this as well, but FinishNow does not. Without this line, an object that Destroy
    // has already queued would get its last hooks early.
    if (IsGone()) return;
    Lifecycle::End(*this);
    Lifecycle::FinishNow(*this);
}

void Object::SurviveSceneChanges() {
    // A child is cut from its parent and becomes a root of the kept scene. One that is already
    // such a root is left alone.
    if (!IsGone() && (_parent || _scene != &SceneState::Kept())) MoveTo(nullptr, &SceneState::Kept(), Keep::World);
}

const std::string& Object::Name() const { return _name; }

void Object::SetName(std::string name) { _name = std::move(name); }

int Object::Layer() const { return _layer; }

void Object::SetLayer(int layer, bool withChildren) {
    // Checked before the cast to eight bits, which would turn 256 into layer 0.
    if (layer < 0 || layer > 31) throw OutOfRange("Layers run from 0 to 31");
    if (ApplyLayer(static_cast<uint8_t>(layer), withChildren)) TellRegrouped();
}

bool Object::ApplyLayer(uint8_t layer, bool withChildren) {
    bool isNew = _layer != layer;
    _layer = layer;
    if (!withChildren) return isNew;
    // The call stands on the right of |= so that it runs for each child. With || the walk would
    // stop at the first change and leave the other children on their old layer.
    for (Object* child : _children.Items()) isNew |= child->ApplyLayer(layer, true);
    return isNew;
}

bool Object::IsActiveSelf() const { return _isActive; }

void Object::SetActive(bool active) {
    if (_isActive == active || IsGone()) return;
    _isActive = active;
    Lifecycle::Switch(*this);
}

Object* Object::Parent() const { return _parent; }

void Object::SetParent(Object* parent, Keep keep) {
    // Without a new parent it stays in its scene and becomes a root there.
    if (parent != _parent && !IsGone()) MoveTo(parent, parent ? parent->_scene : _scene, keep);
}

void Object::MoveTo(Object* parent, SceneState* scene, Keep keep) {
    // The search starts at the new parent itself, so hanging an object below itself is refused
    // too. All checks come before the first change, so a refused move leaves the tree as it was.
    for (Object* above = parent; above; above = above->_parent) {
        if (above == this) throw InvalidOperation("\"" + _name + "\" cannot hang below itself");
    }
    if (parent && parent->IsGone()) ThrowGone(*parent);
    if (_scene && !scene) throw InvalidOperation("\"" + _name + "\" stands in a scene and cannot become part of a template");

    // Read before Join, which replaces _scene and _parent. The world pose and scale below depend
    // on the old parents as well.
    bool isNew = !_scene;
    Pose pose = GetPose();
    Vector3 scale = LossyScale();
    Leave();
    Join(parent, scene);
    if (keep == Keep::World) {
        Vector3 above = parent ? parent->LossyScale() : Vector3(1);
        // The local scale is the world scale divided by the parent's: 6 below a parent of 2 gives
        // 3. A parent scale of 0 gives 0 instead of a division by zero.
        auto part = [](float whole, float by) { return by != 0 ? whole / by : 0; };
        _localScale = {part(scale.x, above.x), part(scale.y, above.y), part(scale.z, above.z)};
        _localPosition = PositionInParent(pose.Position);
        _localRotation = RotationInParent(pose.Rotation);
        MarkMoved();
    }
    if (Joined && parent) Joined(*this);
    // Begin settles the active flags and calls the first OnRegrouped itself, so the steps below
    // are only for objects that were in a scene already, or still are in none.
    if (isNew && _scene) return Lifecycle::Begin(*this);
    TellRegrouped();
    // Keep::World carries the world pose over, so only the other case is reported as a move.
    if (keep == Keep::Local) TellPlaced(Component::Moved | Component::Turned | Component::Scaled);
    // The new parent may be active where the old one was not, or the reverse. If the state stays
    // the same, this does nothing.
    Lifecycle::Switch(*this);
}

int Object::SiblingIndex() const { return static_cast<int>(Siblings().IndexOf(this)); }

void Object::SetSiblingIndex(int index) {
    LentList<Object>& siblings = Siblings();
    size_t last = siblings.Size() - 1;
    // Negative and too large indexes both mean the last place: among 4 siblings, -1 and 9 give 3.
    // After the removal 3 are left, so inserting at 3 appends.
    size_t place = index < 0 ? last : std::min<size_t>(index, last);
    if (IsGone() || siblings.IndexOf(this) == place) return;
    siblings.Remove(this);
    siblings.Insert(place, this);
    NoteChange();
    for (size_t i = 0; _scene && i < _components.Size(); ++i) {
        Component* part = _components.Items()[i];
        // A component still waiting for its first OnRegrouped is left to Lifecycle::Prepare. The
        // loop counts by index because a hook may change the list.
        if (part->_kind->Hooks & HasRegrouped && part->_hasJoined) part->OnRegrouped();
    }
}

std::span<Object* const> Object::Children() const { return _children.Lend(); }

std::span<Component* const> Object::Components() const { return _components.Lend(); }

Object* Object::FindChild(std::string_view path) const {
    size_t end = path.find('/');
    for (Object* child : _children.Items()) {
        if (child->_name != path.substr(0, end)) continue;
        // If the rest of the path is not found here, the search goes on with the next child of the
        // same name. With two children "Arm" of which only the second has a "Hand", "Arm/Hand"
        // still finds it.
        Object* found = end == path.npos ? child : child->FindChild(path.substr(end + 1));
        if (found) return found;
    }
    return nullptr;
}

void Object::Attach(Component& part, const ComponentKind& kind) {
    part._object = this;
    part._kind = &kind;
    _components.Add(&part);
    _hooks |= kind.Hooks;
    CountFollowers(FollowersOf(kind), 1);
    if (!_scene) return ForgetPlans();
    _scene->Index->NoteChange(kind);
    Lifecycle::Begin(part);
    // The new component is left out, since Begin has just dealt with its own hook.
    TellRegrouped(&part);
}

// The component keeps its _object, so hooks that run later can still reach it. _hooks is not
// reduced, as other components may share the flags.
void Object::Detach(Component& part) {
    _components.Remove(&part);
    CountFollowers(FollowersOf(*part._kind), -1);
    if (!_scene) return ForgetPlans();
    _scene->Index->NoteChange(*part._kind);
    TellRegrouped();
}

LentList<Object>& Object::Siblings() const {
    if (_parent) return _parent->_children;
    return _scene ? _scene->Roots : SceneState::Outside();
}

void Object::Join(Object* parent, SceneState* scene) {
    _parent = parent;
    // Comes before Siblings, which picks the root list by _scene when there is no parent.
    if (_scene != scene) EnterScene(scene);
    Siblings().Add(this);
    if (_parent) _parent->CountFollowers(_followers, 1);
    NoteChange();
    MarkMoved();
}

// _parent and _scene stay set, so a call must be followed by Join or by the end of the object.
void Object::Leave() {
    NoteChange();
    Siblings().Remove(this);
    if (_parent) _parent->CountFollowers(_followers, -1);
}

void Object::EnterScene(SceneState* scene) {
    _scene = scene;
    for (Object* child : _children.Items()) child->EnterScene(scene);
}

void Object::NoteChange() {
    if (!_scene) return ForgetPlans();
    for (Component* part : _components.Items()) _scene->Index->NoteChange(*part->_kind);
    for (Object* child : _children.Items()) child->NoteChange();
}

Object::Followers Object::FollowersOf(const ComponentKind& kind) {
    bool isPlaced = kind.Hooks & HasPlaced;
    // CountFollowers ignores a kind whose All is 0, so Follows has to cover the other two counts.
    // A kind with HasPlaced and IsCarried counts as Placed 1, Loose 0.
    return {isPlaced, isPlaced && !(kind.Hooks & IsCarried), (kind.Hooks & Follows) != 0};
}

void Object::CountFollowers(const Followers& some, int sign) {
    if (!some.All) return;
    // Each object counts its whole tree, so a change goes up to the root. If a subtree with 3
    // followers leaves, every object above it loses 3.
    for (Object* object = this; object; object = object->_parent) {
        object->_followers.Placed += sign * some.Placed;
        object->_followers.Loose += sign * some.Loose;
        object->_followers.All += sign * some.All;
    }
}

void Object::TellRegrouped(const Component* except) {
    // A count of 0 skips the whole subtree without visiting it.
    if (!_followers.All || !_scene) return;
    for (size_t i = 0; i < _components.Size(); ++i) {
        Component* part = _components.Items()[i];
        if (part->_kind->Hooks & HasRegrouped && part->_hasJoined && part != except) part->OnRegrouped();
    }
    for (size_t i = 0; i < _children.Size(); ++i) _children.Items()[i]->TellRegrouped(except);
}

void Object::ForgetPlans() {
    // A plan covers the tree below its object, so a change here outdates those of all parents too.
    for (Object* object = this; object; object = object->_parent) object->_plan.reset();
}

bool Component::IsActiveSelf() const { return _object->IsActiveSelf(); }

void Component::SetActive(bool active) { _object->SetActive(active); }

bool Component::IsEnabled() const { return _isEnabled; }

void Component::SetEnabled(bool enabled) {
    if (_isEnabled == enabled || IsGone()) return;
    _isEnabled = enabled;
    // Outside a scene only the flag changes; Switch reads it once the component has been created
    // in one.
    if (_object->_scene) Lifecycle::Switch(*this);
}

void Component::Remove() { Lifecycle::End(*this); }

void Component::RemoveNow() {
    if (IsGone()) return;
    Lifecycle::End(*this);
    Lifecycle::FinishNow(*this);
}

} // namespace Vantor::Platform
