/*
 * Collects input between frames and turns it into one steady snapshot that is read for the whole
 * frame. Events go into queues through Put and PutText. TakeSnapshot replays them into the lists
 * of presses, picks or follows the one primary pointer, and hands over the text. It must run once
 * a frame, before anything reads, because it also ages and removes old presses.
 */
#include "platform/device/Input.h"

#include "platform/base/Reset.h"

#include <algorithm>
#include <iterator>
#include <string>
#include <vector>

namespace Vantor::Platform {

namespace {

// Tracks the fingers, mouse buttons or keys that are down. Began and Ended last one frame each, so even the shortest press takes two.
class Presses {
public:
    std::vector<Touch> Down; // oldest first

    void Put(Touch touch) { _put.push_back(touch); }

    const Touch* Find(int id) const {
        auto found = std::ranges::find(Down, id, &Touch::Id);
        return found == Down.end() ? nullptr : &*found;
    }

    // Ages last frame's presses first, then replays the queue. A tap whose Began and Ended arrive
    // together shows as Began in this frame, as Ended in the next, and is gone in the one after.
    void Advance(bool (*mayCome)(const Touch&)) {
        std::erase_if(Down, [](const Touch& touch) { return touch.Phase == TouchPhase::Ended; });
        for (Touch& touch : Down) touch.Phase = TouchPhase::Still;

        _waiting.clear();
        for (const Touch& touch : _put) {
            // A deferred event also defers the later events of the same finger.
            bool isBehind = std::ranges::find(_waiting, touch.Id, &Touch::Id) != _waiting.end();
            if (isBehind || !Accept(touch, mayCome)) _waiting.push_back(touch);
        }
        std::swap(_put, _waiting);
    }

private:
    bool Accept(const Touch& touch, bool (*mayCome)(const Touch&)) { // false defers it to the next frame
        auto* known = const_cast<Touch*>(Find(touch.Id));
        if (touch.Phase == TouchPhase::Began) {
            // A second Began while the finger is down is dropped. One that follows its Ended waits
            // a frame, so that the release is still seen.
            if (known) return known->Phase != TouchPhase::Ended;
            // A rejected press counts as handled. Its later moves and its end find no known press
            // and are dropped too.
            if (mayCome(touch)) Down.push_back(touch);
            return true;
        }
        if (!known || known->Phase == TouchPhase::Ended) return true; // a press that was rejected, or has ended
        if (known->Phase == TouchPhase::Began) return false;
        if (touch.Phase == TouchPhase::Ended)
            known->Phase = TouchPhase::Ended;
        else if (touch.Position != known->Position)
            known->Phase = TouchPhase::Moved;
        known->Position = touch.Position;
        return true;
    }

    std::vector<Touch> _put, _waiting;
};

struct Snapshot {
    Presses Pointers, Keys;
    std::vector<Touch> Fingers;
    Touch Primary;
    bool HasPrimary = false;
    std::string PutText, Typed;
};

Snapshot& Now() {
    static Snapshot snapshot;
    [[maybe_unused]] static bool isCleared = (OnReset([] {
        Now() = {};
        Input::MultiTouch = true;
    }),
        true);
    return snapshot;
}

bool IsFinger(const Touch& touch) { return touch.Id >= 0; }

bool IsFingerDown(const Touch& touch) { return IsFinger(touch) && touch.Phase != TouchPhase::Ended; }

bool MayTouch(const Touch& touch) {
    // Advance has already added the presses it accepted earlier in the same pass. With MultiTouch
    // off, only the first of two fingers that land in one frame gets in.
    return !IsFinger(touch) || Input::MultiTouch || std::ranges::none_of(Now().Pointers.Down, IsFingerDown);
}

void FollowPrimary() {
    auto& [pointers, keys, fingers, primary, hasPrimary, putText, typed] = Now();
    if (hasPrimary && primary.Phase == TouchPhase::Ended) hasPrimary = false;
    if (hasPrimary) {
        // Find can't return null here: Advance removes only presses that had ended by the last
        // snapshot, and such a primary was let go above.
        primary = *pointers.Find(primary.Id);
        return;
    }
    for (const Touch& touch : pointers.Down) {
        // Only a fresh press takes over. A finger that was already down when the primary one
        // lifted does not.
        if (touch.Phase != TouchPhase::Began || touch.Id == Input::RightButton) continue;
        primary = touch;
        hasPrimary = true;
        return;
    }
}

int IdOf(Key key) { return static_cast<int>(key); }

} // namespace

void Input::TakeSnapshot() {
    Snapshot& now = Now();
    now.Pointers.Advance(MayTouch);
    now.Keys.Advance([](const Touch&) { return true; });
    now.Fingers.clear();
    std::ranges::copy_if(now.Pointers.Down, std::back_inserter(now.Fingers), IsFinger);
    FollowPrimary();
    std::swap(now.Typed, now.PutText);
    now.PutText.clear();
}

std::span<const Touch> Input::Touches() { return Now().Fingers; }

std::span<const Touch> Input::Pointers() { return Now().Pointers.Down; }

Vector2 Input::Pointer() { return Now().Primary.Position; }

// A default Touch has the phase Began, so without HasPrimary this would be true before any press.
bool Input::WentDown() { return Now().HasPrimary && Now().Primary.Phase == TouchPhase::Began; }

bool Input::KeyWentDown(Key key) {
    const Touch* press = Now().Keys.Find(IdOf(key));
    return press && press->Phase == TouchPhase::Began;
}

bool Input::IsKeyHeld(Key key) {
    const Touch* press = Now().Keys.Find(IdOf(key));
    return press && press->Phase != TouchPhase::Ended;
}

std::string_view Input::Typed() { return Now().Typed; }

void Input::Put(Touch touch) { Now().Pointers.Put(touch); }

void Input::Put(Key key, bool held) { Now().Keys.Put({.Id = IdOf(key), .Phase = held ? TouchPhase::Began : TouchPhase::Ended}); }

void Input::PutText(std::string_view typed) { Now().PutText += typed; }

} // namespace Vantor::Platform
