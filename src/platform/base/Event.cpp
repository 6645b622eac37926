/*
 * Keeps an event's handlers in a linked list that may change while the event is being raised.
 * Unsubscribing only sets a listener's owner to 0; Sweep later unlinks and frees it, together with
 * those whose owners are gone. Nothing is swept during a raise, which holds pointers into the
 * list, so the outermost Raised does it at the end.
 */
#include "platform/base/Event.h"

#include <algorithm>

namespace Vantor::Platform {

Listeners::~Listeners() {
    if (!_list) return;
    Clear();
    if (_list->Raising)
        _list->IsAbandoned = true; // the running Raise frees it
    else
        delete _list;
}

void Listeners::Add(Listener* listener) {
    if (!_list) _list = new List;
    if (_list->Count >= _list->SweepAt && !_list->Raising) { // or an event that is never raised would keep its dead listeners for ever
        _list->Sweep();
        // With 8 living listeners the next sweep comes at 16, with 3 at 8 again, so the cost for
        // each subscription stays small.
        _list->SweepAt = std::max(8, _list->Count * 2);
    }
    (_list->Last ? _list->Last->Next : _list->First) = listener;
    _list->Last = listener;
    ++_list->Count;
}

void Listeners::Unsubscribe(const Owner& owner) {
    if (!_list) return;
    for (Listener* listener = _list->First; listener; listener = listener->Next) {
        if (listener->OwnerId == owner.Identity()) {
            listener->OwnerId = 0;
            _list->HasGone = true;
        }
    }
    if (_list->HasGone && !_list->Raising) _list->Sweep();
}

bool Listeners::HasListeners() const {
    for (Listener* listener = _list ? _list->First : nullptr; listener; listener = listener->Next) {
        if (Slots::IsAlive(listener->OwnerId)) return true;
    }
    return false;
}

void Listeners::Clear() {
    if (!_list) return;
    for (Listener* listener = _list->First; listener; listener = listener->Next) listener->OwnerId = 0;
    _list->HasGone = true;
    if (!_list->Raising) _list->Sweep();
}

void Listeners::List::Sweep() {
    // Dead listeners are unlinked first and freed afterwards, because freeing a handler's captures may re-enter this list.
    Listener** place = &First;
    Listener* gone = nullptr;
    Last = nullptr;
    // Reset before anything is freed, so a mark set by a re-entrant call is not lost.
    HasGone = false;
    while (Listener* listener = *place) {
        if (Slots::IsAlive(listener->OwnerId)) {
            Last = listener;
            place = &listener->Next;
        } else {
            *place = listener->Next;
            listener->Next = gone;
            gone = listener;
            --Count;
        }
    }
    while (gone) delete std::exchange(gone, gone->Next);
}

Listeners::Raised::~Raised() {
    if (--_list.Raising) return;
    // The list does not free its listeners by itself, so an abandoned one must be swept before it
    // is deleted.
    if (_list.HasGone) _list.Sweep();
    if (_list.IsAbandoned) delete &_list;
}

} // namespace Vantor::Platform
