/*
 * Takes components from their first hook to their deletion and calls the hooks of each frame in
 * between. Begin and Switch collect the affected components in a shared batch that is used like a
 * stack: a call appends its range, runs hooks over it by index and cuts the batch back, so hooks
 * may nest. A component that turns on waits in newcomers or returned until StartNew or
 * SeatReturned gives it seats in the lists that Run walks. End switches off, unlinks and queues.
 * FinishEnded then runs the last hooks, and FreeEnded, which calls none, has to come after it.
 */
#include "platform/scene/Lifecycle.h"

#include "platform/base/Log.h"
#include "platform/scene/SceneState.h"
#include "platform/time/Clock.h"
#include "platform/time/TimeWork.h"

#include <algorithm>
#include <array>
#include <bit>
#include <limits>

namespace Vantor::Platform {

namespace {

struct Due {
    double Time;
    // A Ref, not a pointer, because the object may be destroyed before its time comes; FinishEnded
    // then finds null and skips the entry.
    Ref<Object> Thing;

    bool operator<(const Due& other) const { return Time > other.Time; } // the next one on top of the heap
};

constexpr int NoRank = std::numeric_limits<int>::max();

// The components whose hooks are being called. Nested calls append to it, so only indexes stay valid.
std::vector<Component*> batch;
std::vector<Object*> objects; // the same for the objects of trees that are being destroyed

struct Ended { // only one of the two is set
    Object* Top;
    Component* Part;
};

// A pass must be listed here, or TakeSeat gives its components no seat and SweepSeats never cleans
// its list. NameOfPass and Call need a case for it too, since both fall back to OnQuit.
constexpr std::array Passes{HasPhysicsStep, HasFrame, HasLateFrame, HasPause, HasQuit};

uint32_t turns = 0;
int running = 0; // the passes in progress
// _isStarted decides which of the two lists a component joins in TurnOn.
std::vector<Component*> newcomers, returned; // join the tick lists before the next pass; newcomers also get OnStarted
bool hasEmptySeats = false;
// Filled by End. FinishEnded runs the hooks but leaves the entries, because FreeEnded still needs
// them to free the memory.
std::vector<Ended> ended;
std::vector<Due> due;

std::string_view NameOfPass(Hook pass) {
    switch (pass) {
    case HasPhysicsStep: return "OnPhysicsStep";
    case HasFrame: return "OnFrame";
    case HasLateFrame: return "OnLateFrame";
    case HasPause: return "OnPause";
    default: return "OnQuit";
    }
}

// Calls back for a range of the batch. An exception is logged and does not stop the others.
template <class F> void CallBatch(std::string_view what, size_t from, size_t to, F call) {
    // The index moves on before the call, so after an exception the loop below resumes with the
    // next component. If the range is 3 to 6 and number 4 throws, the second round starts at 5.
    auto rest = [&] {
        while (from < to) {
            Component& part = *batch[from++];
            call(part);
        }
    };
    while (from < to) Guarded(what, rest);
}

} // namespace

// Creation

void Lifecycle::Begin(std::span<Object* const> tops) {
    size_t from = batch.size();
    // The active flags of all trees are settled before the first hook runs. What ApplySwitches
    // adds to the batch is dropped again, because Gather collects the inactive components as well,
    // and they need OnRegrouped and OnPrepared too.
    for (Object* top : tops) ApplySwitches(*top, !top->_parent || top->_parent->_isActiveInTree);
    batch.resize(from);
    for (Object* top : tops) Gather(*top);
    Prepare(from);
}

void Lifecycle::Begin(Component& part) {
    if (!part._kind->Hooks) return;
    batch.push_back(&part);
    Prepare(batch.size() - 1);
}

// Works in rounds: with A and B in the range, both get OnRegrouped before A gets OnPrepared. The
// end is fixed at the start, so what nested calls append is left to them. Each flag is set before
// its hook, so a nested call or an exception cannot make the hook run twice.
void Lifecycle::Prepare(size_t from) {
    size_t to = batch.size();
    CallBatch("OnRegrouped", from, to, [](Component& part) {
        if (part._hasJoined || part.IsGone()) return;
        part._hasJoined = true;
        if (part._kind->Hooks & HasRegrouped) part.OnRegrouped();
    });
    CallBatch("OnPrepared", from, to, [](Component& part) {
        if (part._isPrepared || part.IsGone()) return;
        part._isPrepared = true;
        if (part._kind->Hooks & HasPrepared) part.OnPrepared();
    });
    Activate(from, to);
    batch.resize(from);
}

void Lifecycle::Gather(const Object& top) {
    for (Component* part : top._components.Items()) {
        if (part->_kind->Hooks) batch.push_back(part);
    }
    for (const Object* child : top._children.Items()) Gather(*child);
}

// Every component that is active now gets OnCreated, even if one of them deactivates the others. Only those still active get OnEnabled.
void Lifecycle::Activate(size_t from, size_t to) {
    // The candidates are copied behind the range before any hook runs. That fixes who gets
    // OnCreated, whatever the hooks switch meanwhile.
    size_t active = batch.size();
    for (size_t i = from; i < to; ++i) {
        Component* part = batch[i];
        if (!part->_isCreated && part->_object->_isActiveInTree) batch.push_back(part);
    }
    CallBatch("OnCreated", active, batch.size(), [](Component& part) {
        if (part._isCreated || part.IsGone()) return;
        part._isCreated = true;
        if (part._kind->Hooks & HasCreated) part.OnCreated();
    });
    batch.resize(active);
    // Goes over the whole range again, not just the new ones: components created earlier may have
    // to turn on as well. Switch looks at the state of this moment.
    CallBatch("OnEnabled", from, to, [](Component& part) { Switch(part); });
}

// On and off

void Lifecycle::Switch(Object& top) {
    size_t from = batch.size();
    if (!ApplySwitches(top, !top._parent || top._parent->_isActiveInTree)) return;
    size_t to = batch.size();
    if (top._isActiveInTree) {
        Activate(from, to);
    } else {
        // A round of its own, so SwitchOff has been called for the whole tree before the first
        // OnDisabled runs.
        CallBatch("Switching off", from, to, [](Component& part) { Slots::SwitchOff(part); });
        CallBatch("OnDisabled", from, to, [](Component& part) { Switch(part); });
    }
    batch.resize(from);
}

// Adds to the batch the components of all objects whose active state changed. Returns false if none did.
bool Lifecycle::ApplySwitches(Object& object, bool isParentActive) {
    bool isActive = isParentActive && object._isActive;
    // If this object keeps its state, nothing below it can change either, so the walk stops. A
    // child whose own flag is off stays off when its parent turns on, and its children are not
    // visited.
    if (isActive == object._isActiveInTree) return false;
    object._isActiveInTree = isActive;
    // Outside a scene only the flags change; no component is batched, so none gets a hook.
    if (object._scene) {
        for (Component* part : object._components.Items()) {
            object._scene->Index->NoteSwitch(*part->_kind);
            batch.push_back(part);
        }
    }
    for (Object* child : object._children.Items()) ApplySwitches(*child, isActive);
    return true;
}

// Compares the wanted state with the present one and acts only on a difference, so extra calls do
// no harm. Until _isCreated is set the wanted state is off, which keeps OnEnabled behind
// OnCreated.
void Lifecycle::Switch(Component& part) {
    bool isOn = part._isCreated && part._isEnabled && part._object->_isActiveInTree;
    if (isOn && !part._isOn) TurnOn(part);
    if (!isOn && part._isOn) TurnOff(part);
}

void Lifecycle::TurnOn(Component& part) {
    // Set before the hook, so that a component that disables itself in OnEnabled is seen as on and
    // gets its OnDisabled.
    part._isOn = true;
    // A component that goes off and on again before SweepSeats still has its seat. It keeps that
    // seat and its old turn, and is not listed twice.
    if (part._kind->Hooks & (HasStarted | HasTicks) && !part._hasSeat) {
        part._hasSeat = true;
        part._turn = ++turns;
        (part._isStarted ? returned : newcomers).push_back(&part);
    }
    if (part._kind->Hooks & HasEnabled) part.OnEnabled();
}

void Lifecycle::TurnOff(Component& part) {
    part._isOn = false;
    // The seat itself stays, since a pass may be walking the list right now. Run skips it until
    // SweepSeats removes it.
    hasEmptySeats = true;
    if (part._kind->Hooks & HasDisabled) part.OnDisabled();
}

// In every frame

std::vector<Component*>& Lifecycle::SeatsOf(Hook pass) {
    static std::array<std::vector<Component*>, 16> seats;
    // The list number is the position of the flag's single bit: 1 << 3 gives list 3. The pass must
    // be exactly one flag within the lowest 16 bits.
    return seats[std::countr_zero(static_cast<unsigned>(pass))];
}

// Inserts by rank, then by turn, searching from the end. With seats of rank and turn (0, 1), (0,
// 4), (5, 2), a component with (0, 7) passes the last one, stops behind (0, 4) and lands third.
void Lifecycle::TakeSeat(Component& part) {
    auto isBefore = [](const Component& a, const Component& b) {
        int rankA = a._kind->Described.Rank(), rankB = b._kind->Described.Rank();
        return rankA != rankB ? rankA < rankB : a._turn < b._turn;
    };
    for (Hook pass : Passes) {
        if (!(part._kind->Hooks & pass)) continue;
        std::vector<Component*>& seats = SeatsOf(pass);
        auto place = seats.end(); // nearly all belong at the end
        while (place != seats.begin() && isBefore(part, *place[-1])) --place;
        seats.insert(place, &part);
    }
}

void Lifecycle::SeatReturned() {
    if (running) return; // the lists must not change during a pass
    for (Component* part : returned) {
        // One that went off while it waited gets no seat. Clearing the flag lets TurnOn list it
        // again later.
        part->_hasSeat = part->_isOn;
        if (part->_isOn) TakeSeat(*part);
    }
    returned.clear();
}

// Call it between passes: TakeSeat inserts into the lists that Run walks by index, and a shift
// could make Run call a component twice. Components that an OnStarted hook activates for the first
// time are started in the same loop.
void Lifecycle::StartNew() {
    SeatReturned();
    size_t next = 0;
    auto rest = [&] {
        while (next < newcomers.size()) { // the list may grow meanwhile
            Component& part = *newcomers[next++];
            part._hasSeat = part._isOn;
            if (!part._isOn) continue;
            // Seated and marked before the hook, so a component whose OnStarted throws still ticks
            // and is not started again.
            TakeSeat(part);
            part._isStarted = true;
            if (!(part._kind->Hooks & HasStarted)) continue;
            Scope scope(part._kind->Described.Name());
            part.OnStarted();
        }
    };
    while (next < newcomers.size()) Guarded("OnStarted", rest);
    newcomers.clear();
}

void Lifecycle::Run(Hook pass, bool isPaused) {
    SeatReturned();
    std::vector<Component*>& seats = SeatsOf(pass);
    // The index lives outside the lambda, so after an exception the pass goes on with the next
    // component.
    size_t next = 0, end = seats.size();
    auto rest = [&] {
        Scope scope("");
        while (next < end) {
            Component& part = *seats[next++];
            if (!part._isOn) continue;
            scope.Rename(part._kind->Described.Name());
            Call(part, pass, isPaused);
        }
    };
    // A count and not a flag: when a pass that was run from inside another ends, the lists stay
    // fixed for the outer one.
    ++running;
    while (next < end) Guarded(NameOfPass(pass), rest);
    --running;
}

void Lifecycle::Call(Component& part, Hook pass, bool isPaused) {
    switch (pass) {
    case HasPhysicsStep: return part.OnPhysicsStep();
    case HasFrame: return part.OnFrame();
    case HasLateFrame: return part.OnLateFrame();
    case HasPause: return part.OnPause(isPaused);
    default: return part.OnQuit();
    }
}

void Lifecycle::SweepSeats() {
    if (!hasEmptySeats) return;
    auto isEmpty = [](Component* part) {
        // Without this, TurnOn would believe the component still had a seat and would not list it
        // again.
        if (!part->_isOn) part->_hasSeat = false;
        return !part->_isOn;
    };
    for (Hook pass : Passes) std::erase_if(SeatsOf(pass), isEmpty);
    std::erase_if(newcomers, isEmpty);
    std::erase_if(returned, isEmpty);
    hasEmptySeats = false;
}

// Destruction

// What is destroyed is switched off first, so OnDisabled finds it whole.
void Lifecycle::End(Object& top) {
    if (top.IsGone()) return;
    // The tree is switched off while it still hangs in its place, then unlinked, then ended. Since
    // Leave takes it out of its parent's list, Free cannot reach it a second time through the
    // parent.
    top._isActive = false;
    Switch(top);
    if (top.IsGone()) return; // a hook has destroyed it meanwhile
    top.Leave();
    EndTree(top);
    ended.push_back({&top, nullptr});
}

void Lifecycle::End(Component& part) {
    if (part.IsGone()) return;
    // SetEnabled calls the hook directly and not through CallBatch. Without the guard an exception
    // would skip the steps below and leave the component half removed.
    Guarded("OnDisabled", [&] { part.SetEnabled(false); });
    if (part.IsGone()) return;
    part._object->Detach(part);
    Slots::End(part);
    ended.push_back({nullptr, &part});
}

void Lifecycle::EndAfter(Object& object, float seconds) {
    // With a clock at 10 and a delay of 2.5 the entry is due at 12.5. FinishEnded takes it up.
    due.push_back({Clock::Time() + seconds, object});
    std::push_heap(due.begin(), due.end());
}

// Ending an owner may run game code that destroys or reparents descendants, so the objects are listed first.
void Lifecycle::EndTree(Object& top) {
    size_t from = objects.size();
    GatherObjects(top);
    size_t to = objects.size();
    for (size_t i = from; i < to; ++i) {
        Object* object = objects[i];
        // Skips what a hook has moved out of the tree meanwhile. The listed pointers can still be
        // read, because ending only queues and FreeEnded frees.
        if (!IsBelow(object, top)) continue;
        Slots::End(*object);
        for (size_t k = 0; k < object->_components.Size(); ++k) Slots::End(*object->_components.Items()[k]);
    }
    objects.resize(from);
}

void Lifecycle::GatherObjects(Object& top) {
    objects.push_back(&top);
    for (Object* child : top._children.Items()) GatherObjects(*child);
}

// Climbs the parents until it meets top or runs out. An object counts as below itself, so EndTree
// includes top.
bool Lifecycle::IsBelow(const Object* object, const Object& top) {
    while (object && object != &top) object = object->_parent;
    return object;
}

void Lifecycle::FinishNow(Object& top) {
    EndTree(top); // also ends children that were added since
    size_t from = batch.size();
    Gather(top);
    Finish(from);
}

void Lifecycle::FinishNow(Component& part) {
    batch.push_back(&part);
    Finish(batch.size() - 1);
}

// May run twice for the same component, as after DestroyNow, when FinishEnded meets the queued
// entry again. The flags _isOn and _isCreated make the second run do nothing. Clearing _isCreated
// also keeps Switch from turning the component on again, and one that never got OnCreated gets no
// OnDestroyed.
void Lifecycle::Finish(size_t from) {
    size_t to = batch.size();
    CallBatch("OnDisabled", from, to, [](Component& part) {
        if (part._isOn) TurnOff(part);
    });
    CallBatch("OnDestroyed", from, to, [](Component& part) {
        if (!part._isCreated) return;
        part._isCreated = false;
        if (part._kind->Hooks & HasDestroyed) part.OnDestroyed();
    });
    batch.resize(from);
}

void Lifecycle::EndRanked(std::span<SceneState* const> scenes) {
    size_t from = batch.size();
    for (SceneState* scene : scenes) {
        for (Object* root : scene->Roots.Items()) Gather(*root);
    }
    auto rankOf = [](Component* part) { return part->_kind->Described.Rank(); };
    auto begin = [&] { return batch.begin() + static_cast<ptrdiff_t>(from); };
    // Only ranked components stay in this call's part of the batch; the ranges of outer calls
    // before it are untouched. The sort puts high ranks first: 1, 5, 3 becomes 5, 3, 1.
    batch.erase(std::remove_if(begin(), batch.end(), [&](Component* part) { return rankOf(part) == NoRank; }), batch.end());
    std::ranges::stable_sort(begin(), batch.end(), std::greater(), rankOf); // in reverse order of creation
    Finish(from);
}

void Lifecycle::EndAll(std::span<Object* const> roots) {
    // Two loops, so all the trees are switched off and ended before the first OnDestroyed runs.
    for (Object* root : roots) End(*root);
    for (Object* root : roots) FinishNow(*root);
}

void Lifecycle::FinishEnded() {
    while (!due.empty() && due.front().Time <= Clock::Time() + TimeWork::Tolerance) {
        std::pop_heap(due.begin(), due.end());
        // Taken off the heap before End, whose hooks may call EndAfter and so change the heap.
        Ref<Object> thing = due.back().Thing;
        due.pop_back();
        if (thing) End(*thing);
    }
    for (size_t i = 0; i < ended.size(); ++i) { // hooks may destroy more
        // Copied, because a hook that destroys something appends to the list and may move its
        // entries.
        auto [top, part] = ended[i];
        if (top)
            FinishNow(*top);
        else
            FinishNow(*part);
    }
}

void Lifecycle::FreeEnded() {
    // Has to come before the deletes, as the lists still point to components that were switched
    // off.
    SweepSeats();
    for (auto [top, part] : ended) {
        if (top) Free(*top);
        delete part;
    }
    ended.clear();
}

void Lifecycle::Free(Object& top) {
    for (Object* child : top._children.Items()) Free(*child);
    for (Component* part : top._components.Items()) delete part;
    delete &top;
}

// Runs no hooks. Call it only when no seated component lives on: _hasSeat is not cleared here, so
// TurnOn would give such a component no new seat.
void Lifecycle::Reset() {
    for (Hook pass : Passes) SeatsOf(pass).clear();
    newcomers.clear();
    returned.clear();
    due.clear();
    hasEmptySeats = false;
    FreeEnded();
}

} // namespace Vantor::Platform
