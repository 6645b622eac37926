#pragma once

#include "platform/base/Ref.h"
#include "platform/time/Clock.h"

#include <cstdint>
#include <functional>
#include <initializer_list>
#include <memory>

namespace Vantor::Platform {

struct Cancellation;

// Tells a job whether it has been cancelled. A default token never is.
class CancellationToken {
public:
    bool IsCancelled() const;
    void ThrowIfCancelled() const; // throws Cancelled

private:
    friend class CancellationSource;
    friend class EndsOnCancel;
    std::shared_ptr<Cancellation> _cancellation;
};

// Creates tokens and cancels them. It is also cancelled when one of its linked tokens is.
class CancellationSource {
public:
    explicit CancellationSource(std::initializer_list<CancellationToken> linked = {});

    CancellationToken Token() const { return _token; }

    void Cancel();
    void CancelAfter(float seconds, TimeKind kind);

private:
    CancellationToken _token;
};

// While this object exists, the task's waits throw Cancelled as soon as the token is cancelled.
class EndsOnCancel {
public:
    explicit EndsOnCancel(const CancellationToken& token); // throws if it is cancelled already
    EndsOnCancel(const EndsOnCancel&) = delete;
    EndsOnCancel& operator=(const EndsOnCancel&) = delete;
    ~EndsOnCancel();

private:
    std::shared_ptr<Cancellation> _cancellation;
    uint64_t _task = 0;
};

} // namespace Vantor::Platform
