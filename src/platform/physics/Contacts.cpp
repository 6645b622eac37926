/*
 * Turns the contact manifolds of a physics step into began, stays and ended events. Gather notes
 * each manifold from both sides, merges what it finds into one touch for each receiver and other
 * object, and compares that with the touches kept from earlier steps to queue messages. SortPoints
 * then gives each message its range of points, and Tell raises the events. Tell must run before
 * the next Gather, which clears the messages and points that handlers are reading.
 */
#include "platform/physics/Contacts.h"

#include "platform/base/Log.h"
#include "platform/physics/Piece.h"
#include "platform/physics/Rigid.h"

#include <algorithm>
#include <functional>
#include <tuple>

namespace Vantor::Platform {

namespace {

template <class T> bool HasContactListeners(const T& receiver) {
    return receiver.ContactBegan.HasListeners() || receiver.ContactStays.HasListeners() || receiver.ContactEnded.HasListeners();
}

// The kinds must stay in the order of Contacts::Kind, which Tell casts to a number.
template <class T> Event<const Contact&>& EventOf(T& receiver, int kind) {
    return kind == 0 ? receiver.ContactBegan : kind == 1 ? receiver.ContactStays : receiver.ContactEnded;
}

// An object without a Rigid counts as standing still.
btVector3 VelocityBefore(const Rigid* rigid) { return rigid ? rigid->VelocityBefore : btVector3(0, 0, 0); }

// A static object has a single piece, so the index matters only within a rigid body. It can be
// null if the body has no piece at that index.
Collider* ColliderOf(const btCollisionObject& object, int index) {
    if (Piece* alone = AloneOf(object)) return &alone->Owner;
    const Piece* piece = RigidOf(object)->PieceAt(index);
    return piece ? &piece->Owner : nullptr;
}

} // namespace

// A crash among parked cars and crates touches at hundreds of points at once. A list that grew then would cost a frame.
Contacts::Contacts() {
    constexpr size_t mostPoints = 4096;
    _found.reserve(mostPoints);
    _points.reserve(mostPoints);
}

void Contacts::Gather(Simulation& world) {
    _found.clear();
    // Note adds to the impulse, so it must start from zero. The rest of About stays, so that an
    // ended message can still name the other object.
    for (Touch& touch : _touches) {
        touch.IsSeen = false;
        touch.About.Impulse = {};
    }
    btDispatcher& dispatcher = *world.getDispatcher();
    for (int i = 0; i < dispatcher.getNumManifolds(); ++i) {
        const btPersistentManifold& manifold = *dispatcher.getManifoldByIndexInternal(i);
        if (manifold.getNumContacts() == 0) continue;
        const btCollisionObject &a = *manifold.getBody0(), &b = *manifold.getBody1();
        // If neither object is active, the touch stays unseen here, and IsResting decides whether
        // it goes on.
        if ((!a.isActive() && !b.isActive()) || !dispatcher.needsResponse(&a, &b)) continue;
        Note(manifold, true);
        Note(manifold, false);
    }

    _messages.clear();
    for (size_t i = 0; i < _touches.size(); ++i) {
        Touch& touch = _touches[i];
        // A touch begins only once it carries an impulse, since a manifold can hold points that
        // are near but do not press. After that it stays even without one: impulses of 0, 3 and 0
        // give nothing, Began and Stays, and then Ended when the manifold is gone, unless both
        // sides rest.
        bool isBlow = touch.About.Impulse != Vector3();
        if (touch.IsSeen && (touch.HasBegun || isBlow)) {
            _messages.push_back({touch.HasBegun ? Kind::Stays : Kind::Began, touch.Receiver, touch.About, i});
            touch.HasBegun = true;
        } else if (!touch.IsSeen && touch.HasBegun && !IsResting(touch)) {
            _messages.push_back({Kind::Ended, touch.Receiver, touch.About, i});
            touch.HasBegun = false;
        }
    }
    SortPoints();
    // Drops ended touches and those that went away without ever beginning. Resting ones have begun
    // and remain, so waking does not raise a second Began. Removal shifts the indexes, so it waits
    // until the messages have their points.
    std::erase_if(_touches, [](const Touch& touch) { return !touch.IsSeen && !touch.HasBegun; });
}

void Contacts::Note(const btPersistentManifold& manifold, bool isFirst) {
    const btCollisionObject& me = *(isFirst ? manifold.getBody0() : manifold.getBody1());
    const btCollisionObject& other = *(isFirst ? manifold.getBody1() : manifold.getBody0());
    Rigid *mine = RigidOf(me), *its = RigidOf(other);
    Component* receiver = mine ? static_cast<Component*>(&mine->Owner) : &AloneOf(me)->Owner;
    // Leaving before a touch is made keeps objects that nobody listens to out of the search below.
    if (mine ? !HasContactListeners(mine->Owner) : !HasContactListeners(AloneOf(me)->Owner)) return;

    Object& object = its ? its->Owner.GetObject() : AloneOf(other)->Owner.GetObject();
    // One pair of objects can have several manifolds, one for each pair of their colliders. They
    // all end up in the same touch.
    auto touch = std::ranges::find_if(_touches,
        [&](const Touch& known) { return known.Receiver.Identity() == receiver->Identity() && known.Other == object.Identity(); });
    if (touch == _touches.end()) {
        _touches.push_back({*receiver, {object, its ? &its->Owner : nullptr}, object.Identity()});
        // Adding may have moved the list, so the iterator is taken anew.
        touch = _touches.end() - 1;
    }
    touch->IsSeen = true;
    touch->About.RelativeVelocity = From(VelocityBefore(mine) - VelocityBefore(its));

    for (int i = 0; i < manifold.getNumContacts(); ++i) {
        const btManifoldPoint& point = manifold.getContactPoint(i);
        // Bullet's normal leads from the second object to the first. It is turned for the second,
        // so that each receiver sees it leading towards itself.
        Vector3 normal = From(point.m_normalWorldOnB) * (isFirst ? 1.0f : -1.0f);
        // The position is on the other object's surface, whichever side is being noted.
        Vector3 position = From(isFirst ? point.getPositionWorldOnB() : point.getPositionWorldOnA());
        Collider* itsCollider = ColliderOf(other, isFirst ? point.m_index1 : point.m_index0);
        // Two points on a level floor with impulses of 2 and 3 sum to (0, 5, 0) for the body on
        // it.
        touch->About.Impulse += normal * point.getAppliedImpulse();
        touch->About.OtherCollider = itsCollider;
        // Holds an index and not a pointer, because the list of touches may still grow. The
        // running number keeps the points of a touch in the order found, which the sort alone
        // would not.
        _found.push_back({static_cast<size_t>(touch - _touches.begin()), _found.size(),
            {position, normal, ColliderOf(me, isFirst ? point.m_index0 : point.m_index1), itsCollider}});
    }
}

// Sleeping bodies still touch, although the library computes no contacts for them.
bool Contacts::IsResting(const Touch& touch) {
    // A body rests if it is in the physics world and asleep, a static collider if it is in that
    // world at all. A destroyed one gives null and does not rest, so its touch ends.
    auto rests = [](const Component* thing) {
        if (auto* body = dynamic_cast<const Body*>(thing)) return Rigid::Of(*body) && !Rigid::Of(*body)->IsAwake();
        auto* collider = dynamic_cast<const Collider*>(thing);
        return collider && Piece::Of(*collider);
    };
    const Component* other = touch.About.OtherBody.Get();
    return rests(touch.Receiver.Get()) && rests(other ? other : touch.About.OtherCollider.Get());
}

void Contacts::SortPoints() {
    std::ranges::sort(_found, {}, [](const FoundPoint& point) { return std::tuple(point.Touch, point.Number); });
    _points.clear();
    // All points are copied before any span is taken, as growth of the list would leave earlier
    // spans dangling.
    for (const FoundPoint& found : _found) _points.push_back(found.Point);
    size_t next = 0;
    // One pass serves both lists. If the points belong to touches 0, 0 and 2, messages for touches
    // 0, 1 and 2 get two points, none and one. An ended touch has no points in this step, so its
    // span is empty.
    for (Message& message : _messages) { // the messages are sorted by touch too
        while (next < _found.size() && _found[next].Touch < message.Touch) ++next;
        size_t first = next;
        while (next < _found.size() && _found[next].Touch == message.Touch) ++next;
        message.About.Points = std::span(_points).subspan(first, next - first);
    }
}

void Contacts::Tell() {
    size_t next = 0;
    auto rest = [&] {
        while (next < _messages.size()) {
            // The count moves on before the handler runs. If a handler throws, the outer loop
            // continues with the next message and does not repeat this one.
            const Message& message = _messages[next++];
            Component* receiver = message.Receiver.Get();
            // A handler may have destroyed or switched off a later receiver. A destroyed one is
            // passed over, but one that is switched off still hears of an end, so that it can
            // close what it began.
            if (!receiver || (message.What != Kind::Ended && !receiver->GetObject().IsActiveInTree())) continue;
            int kind = static_cast<int>(message.What);
            if (auto* body = dynamic_cast<Body*>(receiver))
                EventOf(*body, kind).Raise(message.About);
            else
                EventOf(static_cast<Collider&>(*receiver), kind).Raise(message.About);
        }
    };
    while (next < _messages.size()) Guarded("Telling of a contact", rest);
}

} // namespace Vantor::Platform
