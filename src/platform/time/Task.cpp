/*
 * Builds small tasks from the scheduler's waits: for a time, for a condition, and for the first of
 * several endings, whose index is the result.
 */
#include "platform/time/Task.h"

#include <utility>

namespace Vantor::Platform {

Task<> TaskAfter(float seconds, TimeKind kind, CancellationToken token) {
    EndsOnCancel ends(token);
    co_await Seconds(seconds, kind);
}

Task<> TaskUntil(Function<bool()> condition, CancellationToken token) {
    EndsOnCancel ends(token);
    co_await Until(std::move(condition));
}

static Task<> Report(size_t index, uint64_t end, CompletionSource<size_t> first) {
    try {
        co_await Wait(Wait::Kind::End, 0, end);
    } catch (...) {
        // the error is for the awaiters of that task
    }
    first.TrySetResult(index);
}

Task<size_t> WhenAnyOver(std::vector<uint64_t> ends) {
    CompletionSource<size_t> first;
    // Each reporter runs on after its Task is dropped; the first to set a result wins.
    for (size_t i = 0; i < ends.size(); ++i) Task<> runsOn = Report(i, ends[i], first);
    return first.Result();
}

} // namespace Vantor::Platform
