// An object's pose is stored relative to its parent. The world matrix is cached until the object or a parent moves.
#include "platform/scene/Object.h"

#include <cmath>
#include <utility>

namespace Vantor::Platform {

namespace {

// Columns is one flat array with four floats to a column, so column 3, the position, starts at
// index 12. The fourth float is not returned.
Vector3 Column(const Matrix4& matrix, int column) {
    const float* from = &matrix.Columns[column * 4];
    return {from[0], from[1], from[2]};
}

void SetColumn(Matrix4& matrix, int column, Vector3 value) {
    float* to = &matrix.Columns[column * 4];
    to[0] = value.x;
    to[1] = value.y;
    to[2] = value.z;
}

// Applies turn, scale and shear but leaves out the position in column 3, so points need that
// added.
Vector3 Turned(const Matrix4& matrix, Vector3 v) { return Column(matrix, 0) * v.x + Column(matrix, 1) * v.y + Column(matrix, 2) * v.z; }

float Divided(float value, float by) { return by != 0 ? value / by : 0; }

} // namespace

// Builds scale, then rotation, then position, and puts the parent's matrix in front. With a parent
// at (10, 0, 0) scaled by 2, a local position of (1, 0, 0) becomes (2, 0, 0) + (10, 0, 0) = (12,
// 0, 0). The rotation is multiplied separately, because columns that carry scale or shear do not
// give it back directly.
void Object::Renew() const {
    SetColumn(_matrix, 0, _localRotation * Vector3(_localScale.x, 0, 0));
    SetColumn(_matrix, 1, _localRotation * Vector3(0, _localScale.y, 0));
    SetColumn(_matrix, 2, _localRotation * Vector3(0, 0, _localScale.z));
    SetColumn(_matrix, 3, _localPosition);
    _matrix.Columns[15] = 1;
    _rotation = _localRotation;
    if (_parent) {
        // Must come before the parent's matrix and rotation are read, as they may be stale
        // themselves.
        _parent->Refresh();
        const Matrix4& above = _parent->_matrix;
        for (int column = 0; column < 3; ++column) SetColumn(_matrix, column, Turned(above, Column(_matrix, column)));
        SetColumn(_matrix, 3, Turned(above, _localPosition) + Column(above, 3));
        _rotation = _parent->_rotation * _localRotation;
    }
    _isStale = false;
}

void Object::MarkMoved() {
    // The rule holds because Renew refreshes the parent before it clears its own flag. Moving
    // twice without a read in between therefore walks the subtree once.
    if (_isStale) return; // then all descendants are stale too
    _isStale = true;
    if (_hooks & HasStale) {
        for (Component* part : _components.Items())
            if (part->_kind->Hooks & HasStale && part->_hasJoined) part->OnStale();
    }
    for (Object* child : _children.Items()) child->MarkMoved();
}

// With a mover, components marked IsCarried and the mover itself are not told. A zero count in
// _followers ends the walk for the whole subtree. The loops go by index and read the size again at
// every step, so a hook may add to the lists.
void Object::TellPlaced(uint8_t what, const Component* mover) {
    if (!(mover ? _followers.Loose : _followers.Placed)) return;
    uint16_t relevant = mover ? HasPlaced | IsCarried : HasPlaced;
    for (size_t i = 0; _hooks & HasPlaced && i < _components.Size(); ++i) {
        Component* part = _components.Items()[i];
        if ((part->_kind->Hooks & relevant) == HasPlaced && part->_hasJoined && part != mover) part->OnPlaced(what);
    }
    if (what & (Component::Turned | Component::Scaled)) what |= Component::Moved; // turning or scaling a parent moves its children
    for (size_t i = 0; i < _children.Size(); ++i) _children.Items()[i]->TellPlaced(what, mover);
}

// The cache is marked stale before the hooks run, so a hook that asks for the pose gets the new
// one. Setting equal values tells nobody.
void Object::Place(Vector3 position, Quaternion rotation, const Component* mover) {
    uint8_t what = (position != _localPosition ? Component::Moved : 0) | (rotation != _localRotation ? Component::Turned : 0);
    if (!what) return;
    _localPosition = position;
    _localRotation = rotation;
    MarkMoved();
    TellPlaced(what, mover);
}

Vector3 Object::PositionInParent(Vector3 position) const { return _parent ? _parent->PointToLocal(position) : position; }

// World rotation is parent * local, so the parent's inverse has to stand on the left.
Quaternion Object::RotationInParent(Quaternion rotation) const { return _parent ? Inverse(_parent->Rotation()) * rotation : rotation; }

Pose Object::GetPose() const {
    Refresh();
    return {Column(_matrix, 3), _rotation};
}

void Object::SetPose(const Pose& pose) { Place(PositionInParent(pose.Position), RotationInParent(pose.Rotation)); }

void Object::Follow(const Pose& pose, const Component& mover) {
    Place(PositionInParent(pose.Position), RotationInParent(pose.Rotation), &mover);
}

void Object::SetPosition(Vector3 position) {
    // Comparing in world space first avoids a conversion whose rounding could report a move that
    // did not happen. The unchanged local rotation keeps Turned out of the report.
    if (position != Position()) Place(PositionInParent(position), _localRotation);
}

void Object::SetRotation(Quaternion rotation) {
    if (rotation != Rotation()) Place(_localPosition, RotationInParent(rotation));
}

void Object::SetLocalPosition(Vector3 position) { Place(position, _localRotation); }

void Object::SetLocalRotation(Quaternion rotation) { Place(_localPosition, rotation); }

Vector3 Object::LocalScale() const { return _localScale; }

void Object::SetLocalScale(Vector3 scale) {
    if (scale == _localScale) return;
    _localScale = scale;
    MarkMoved();
    TellPlaced(Component::Scaled);
}

// Projects the matrix columns onto the turned axes, which keeps the sign: a column of -2 times its
// axis gives -2, where its length would give 2. Shear from a parent is lost.
Vector3 Object::LossyScale() const {
    Refresh();
    return {Dot(_rotation * Vector3(1, 0, 0), Column(_matrix, 0)), Dot(_rotation * Vector3(0, 1, 0), Column(_matrix, 1)),
        Dot(_rotation * Vector3(0, 0, 1), Column(_matrix, 2))};
}

const Matrix4& Object::LocalToWorld() const {
    Refresh();
    return _matrix;
}

Vector3 Object::Forward() const { return Rotation() * Vector3(0, 0, 1); }

Vector3 Object::Right() const { return Rotation() * Vector3(1, 0, 0); }

Vector3 Object::Up() const { return Rotation() * Vector3(0, 1, 0); }

void Object::SetForward(Vector3 direction) {
    direction = Normalize(direction);
    // A direction that normalizes to zero has no rotation, so the old one stays.
    if (direction != Vector3()) SetRotation(LookRotation(direction));
}

void Object::SetUp(Vector3 direction) {
    direction = Normalize(direction);
    if (direction != Vector3()) SetRotation(FromTo(WorldUp, direction));
}

void Object::LookAt(Vector3 target, Vector3 up) {
    Vector3 direction = Normalize(target - Position());
    if (direction != Vector3()) SetRotation(LookRotation(direction, up));
}

Vector3 Object::PointToWorld(Vector3 point) const { return VectorToWorld(point) + Column(_matrix, 3); }

Vector3 Object::PointToLocal(Vector3 point) const { return VectorToLocal(point - Position()); }

// Uses the rotation alone, so unlike VectorToLocal it ignores scale.
Vector3 Object::DirectionToLocal(Vector3 direction) const { return Inverse(Rotation()) * direction; }

Vector3 Object::VectorToWorld(Vector3 vector) const {
    Refresh();
    return Turned(_matrix, vector);
}

// Solves for the three column factors with cross products instead of building an inverse matrix.
// With columns (2, 0, 0), (0, 1, 0) and (0, 0, 1), the volume is 2 and the vector (4, 0, 0) gives
// 4 / 2 = 2 for x.
Vector3 Object::VectorToLocal(Vector3 vector) const {
    Refresh();
    Vector3 x = Column(_matrix, 0), y = Column(_matrix, 1), z = Column(_matrix, 2);
    Vector3 yz = Cross(y, z);
    float volume = Dot(x, yz);
    if (std::abs(volume) > 1e-30f) return Vector3(Dot(yz, vector), Dot(Cross(z, x), vector), Dot(Cross(x, y), vector)) / volume;
    // A zero scale, as on a window that is about to grow, cannot be inverted. That axis gives 0.
    Vector3 scale = LossyScale();
    // Undoes the rotation, then the scale by axis. Unrotated with scale (0, 2, 1), the vector (5,
    // 4, 3) becomes (0, 2, 3).
    vector = Inverse(_rotation) * vector;
    return {Divided(vector.x, scale.x), Divided(vector.y, scale.y), Divided(vector.z, scale.z)};
}

} // namespace Vantor::Platform
