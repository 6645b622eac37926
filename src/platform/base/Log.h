#pragma once

#include "platform/base/Event.h"

#include <array>
#include <concepts>
#include <cstdint>
#include <memory>
#include <source_location>
#include <stdexcept>
#include <string>
#include <string_view>

namespace Vantor::Platform {

enum class LogKind { Information, Error };

struct LogLine {
    LogKind Kind;
    std::string Text, Stack; // the stack: one call a line, the innermost first
    int64_t Frame;
};

// Stays in the shipped game. Any thread may write.
void Log(std::string_view text, const Owner* context = nullptr);
void LogError(std::string_view text, const Owner* context = nullptr);
Event<const LogLine&>& LogWritten(); // for every line of the main thread
bool IsMainThread();

// Where a call came from: only addresses, which cost next to nothing until somebody wants their names.
struct CallStack {
    std::array<void*, 24> Calls{};
    static CallStack Here();
    std::string Names() const;
};

class Error : public std::runtime_error {
public:
    const std::source_location Place;
    const CallStack Stack;
    explicit Error(const std::string& text, std::source_location place = std::source_location::current());
};

struct KeyNotFound : Error {
    using Error::Error;
};

struct InvalidOperation : Error {
    using Error::Error;
};

struct InvalidData : Error {
    using Error::Error;
};

struct ArgumentError : Error {
    using Error::Error;
};

struct OutOfRange : ArgumentError {
    using ArgumentError::ArgumentError;
};

struct FileNotFound : Error {
    using Error::Error;
};

struct TimedOut : Error {
    using Error::Error;
};

struct Cancelled : Error {
    using Error::Error;
};

// Names the work in hand; an error that passes through takes the name along into the log.
class Scope {
public:
    explicit Scope(std::string_view name); // the text must outlive the scope
    Scope(const Scope&) = delete;
    Scope& operator=(const Scope&) = delete;
    ~Scope();

    void Rename(std::string_view name) { _name = name; } // the next one in a long row

private:
    std::string_view _name;
    int _errors; // under way when the work began
};

void LogCaught(std::string_view what); // inside a catch: the error, its place and the scopes it passed through
bool GuardedCall(std::string_view what, void (*call)(void* on), void* on);

// Whatever goes wrong in the call is logged, with what was being done, and ends here. False on error.
template <std::invocable F> bool Guarded(std::string_view what, F&& call) {
    auto* on = std::addressof(call);
    return GuardedCall(what, [](void* it) { (*static_cast<decltype(on)>(it))(); }, const_cast<void*>(static_cast<const void*>(on)));
}

} // namespace Vantor::Platform
