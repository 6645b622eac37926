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
};

// These also log in the shipped game. Any thread may call them.
void Log(std::string_view text, const Owner* context = nullptr);
void LogError(std::string_view text, const Owner* context = nullptr);
Event<const LogLine&>& LogWritten(); // for every line of the main thread
bool IsMainThread();

// Logs an error with the calls that led to a call which the platform must ignore. Players' builds ignore it silently.
void LogMisuse(std::string_view text, std::string_view thing);
bool HearsMisuse(); // false in players' builds

// A call stack, kept as addresses. Function names are looked up only when it is printed.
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

// Names the current work. An exception that passes through the scope is logged with this name.
class Scope {
public:
    explicit Scope(std::string_view name); // the text must outlive the scope
    Scope(const Scope&) = delete;
    Scope& operator=(const Scope&) = delete;
    ~Scope();

    void Rename(std::string_view name) { _name = name; } // for a loop over many pieces of work

private:
    std::string_view _name;
    int _errors; // exceptions in flight when the scope began
};

void LogCaught(std::string_view what); // call it in a catch: logs the error, its place and its scopes
bool GuardedCall(std::string_view what, void (*call)(void* on), void* on);

// Runs the call and logs any exception together with what was being done. Returns false if there was one.
template <std::invocable F> bool Guarded(std::string_view what, F&& call) {
    auto* on = std::addressof(call);
    return GuardedCall(what, [](void* it) { (*static_cast<decltype(on)>(it))(); }, const_cast<void*>(static_cast<const void*>(on)));
}

} // namespace Vantor::Platform
