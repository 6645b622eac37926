/*
 * Carries a cancellation from a source to the tasks that wait under its token. A source and its
 * tokens share one Cancellation; EndsOnCancel enters the current root task there, and Cancel
 * interrupts the entered tasks, then goes on to the linked cancellations. Links run from the older
 * token to the newer source and are weak, so a long-lived token doesn't keep finished sources
 * alive.
 */
#include "platform/time/Cancellation.h"

#include "platform/base/Log.h"
#include "platform/time/Scheduler.h"
#include "platform/time/Task.h"

#include <algorithm>
#include <utility>
#include <vector>

namespace Vantor::Platform {

struct Cancellation {
    bool IsCancelled = false;
    std::vector<uint64_t> Tasks; // the tasks to interrupt
    std::vector<std::weak_ptr<Cancellation>> Linked;

    void Cancel() {
        // The flag is set first, so a second call, or one that arrives over another link, does
        // nothing.
        if (std::exchange(IsCancelled, true)) return;
        // The loop walks a list moved out of the member, so an EndsOnCancel destroyed meanwhile
        // can't erase from under it.
        for (uint64_t task : std::exchange(Tasks, {}))
            scheduler.Interrupt(task, std::make_exception_ptr(Cancelled("Cancelled while it waited")));
        for (const auto& linked : std::exchange(Linked, {})) {
            if (auto other = linked.lock()) other->Cancel();
        }
    }
};

bool CancellationToken::IsCancelled() const { return _cancellation && _cancellation->IsCancelled; }

void CancellationToken::ThrowIfCancelled() const {
    if (IsCancelled()) throw Cancelled("Cancelled");
}

CancellationSource::CancellationSource(std::initializer_list<CancellationToken> linked) {
    _token._cancellation = std::make_shared<Cancellation>();
    for (const CancellationToken& other : linked) {
        if (!other._cancellation) continue;
        if (other.IsCancelled()) Cancel();
        // Without this, the list of a long-lived token would grow with each source ever linked to
        // it.
        std::erase_if(other._cancellation->Linked, [](const auto& old) { return old.expired(); });
        other._cancellation->Linked.push_back(_token._cancellation);
    }
}

void CancellationSource::Cancel() { _token._cancellation->Cancel(); }

static Task<> CancelLater(std::shared_ptr<Cancellation> cancellation, float seconds, TimeKind kind) {
    co_await Seconds(seconds, kind);
    cancellation->Cancel();
}

void CancellationSource::CancelAfter(float seconds, TimeKind kind) { Task<> runsOn = CancelLater(_token._cancellation, seconds, kind); }

EndsOnCancel::EndsOnCancel(const CancellationToken& token) : _cancellation(token._cancellation) {
    if (!_cancellation) return;
    token.ThrowIfCancelled();
    // The root is entered because Wait::await_resume takes its error from the root.
    _task = scheduler.NumberOf(*scheduler.Current().Root);
    _cancellation->Tasks.push_back(_task);
}

EndsOnCancel::~EndsOnCancel() {
    if (_cancellation) std::erase(_cancellation->Tasks, _task);
}

} // namespace Vantor::Platform
