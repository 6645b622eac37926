#pragma once

#include "platform/base/Event.h"

#include <cstdint>
#include <functional>
#include <source_location>
#include <stdexcept>
#include <string>
#include <string_view>

namespace Vantor::Platform {

enum class LogKind { Information, Error };

struct LogLine {
    LogKind Kind;
    std::string Text, Stack;
    int64_t Frame;
};

void Log(std::string_view text, const Owner* context = nullptr);
void LogError(std::string_view text, const Owner* context = nullptr);
Event<const LogLine&>& LogWritten();
bool IsMainThread();

class Error : public std::runtime_error {
public:
    const std::source_location Place;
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

class Scope {
public: // names the work in hand; an error that passes through takes the name along
    explicit Scope(std::string_view name);
    Scope(const Scope&) = delete;
    ~Scope();
};

bool Guarded(std::string_view what, const std::function<void()>& call); // catches all, logs "what" and place; false on error

} // namespace Vantor::Platform
