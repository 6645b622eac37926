/*
 * Turns the overlaps found after each physics step into enter, stay and exit events. Gather
 * compares the overlaps with the remembered visits and only queues messages; Tell raises them
 * later, when handlers may destroy colliders or change the world. Forget works outside that queue
 * and raises the exits of an ending collider at once.
 */
#include "platform/physics/TriggerEvents.h"

#include "platform/base/Log.h"
#include "platform/physics/Piece.h"
#include "platform/physics/Queries.h"

#include <algorithm>
#include <functional>

namespace Vantor::Platform {

void TriggerEvents::Gather(Simulation& world) {
    _messages.clear();
    for (Visit& visit : _visits) visit.IsSeen = false;
    for (const TriggerPair& pair : world.NearTriggers()) {
        const Rigid *mine = pair.Trigger->Carrier, *its = CarrierOf(*pair.Other);
        if (mine && its && mine->Family == its->Family) continue;
        EachPiece(*pair.Other, [&](Piece& other) {
            if (MayMeet(*pair.Trigger, other) && Overlap(*pair.Trigger, other)) Note(pair.Trigger->Owner, other.Owner);
        });
    }
    // A destroyed collider gets its exit from Forget.
    std::erase_if(_visits, [&](const Visit& visit) {
        // A visit whose trigger is gone is dropped silently, since nothing is left to raise its
        // exit.
        if (visit.IsSeen || (visit.Trigger && !visit.Other)) return false;
        if (visit.Trigger) _messages.push_back({Kind::Exited, visit.Trigger, visit.Other, visit.Other.Get()});
        return true;
    });
}

void TriggerEvents::Note(Collider& trigger, Collider& other) {
    auto known = std::ranges::find_if(_visits,
        [&](const Visit& visit) { return visit.Trigger.Identity() == trigger.Identity() && visit.Other.Identity() == other.Identity(); });
    bool isNew = known == _visits.end();
    if (isNew)
        _visits.push_back({trigger, other});
    else
        known->IsSeen = true;
    _messages.push_back({isNew ? Kind::Entered : Kind::Stays, trigger, other});
}

void TriggerEvents::Tell() {
    size_t next = 0;
    auto rest = [&] {
        while (next < _messages.size()) {
            // The message is copied and next advanced before the event is raised, so if a handler
            // throws, the outer loop resumes with the message after it.
            auto [kind, trigger, other, leaving] = _messages[next++];
            if (!trigger) continue;
            if (kind == Kind::Exited)
                trigger->TriggerExited.Raise(*leaving);
            else if (other && trigger->GetObject().IsActiveInTree())
                (kind == Kind::Entered ? trigger->TriggerEntered : trigger->TriggerStays).Raise(*other);
        }
    };
    while (next < _messages.size()) Guarded("Telling a trigger", rest);
}

void TriggerEvents::Forget(Collider& ended) {
    for (size_t i = 0; i < _visits.size();) {
        if (_visits[i].Other.Identity() != ended.Identity()) {
            ++i;
            continue;
        }
        Ref<Collider> trigger = _visits[i].Trigger;
        // Erased before the event is raised, so that a handler that leads back here cannot raise
        // this exit again. The next visit moves into place i, which therefore stays.
        _visits.erase(_visits.begin() + static_cast<ptrdiff_t>(i));
        if (trigger) Guarded("Telling a trigger", [&] { trigger->TriggerExited.Raise(ended); });
    }
}

} // namespace Vantor::Platform
