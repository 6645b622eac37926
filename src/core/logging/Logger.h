#pragma once

#include "core/services/Services.h"
#include "core/utility/DeveloperSwitch.h"
#include "platform/base/Log.h"
#include "platform/base/Text.h"
#include "platform/math/Math.h"

#include <chrono>
#include <string>

namespace Vantor {

enum class LogLevel { None, Critical, Normal, Verbose, UltraVerbose };

// "[GameStateService] 14:03:07.045 (frame=120): ", or without the frame on other threads.
std::string FormatLogMessage(std::string_view tag, std::string_view message);

// Log lines that belong to no class, filtered by level.
struct DLog {
    using Level = LogLevel;
    static constexpr Level CurrentLevel = Level::Normal;

    static void Log(std::string_view text, Level level = Level::Normal, const Owner* context = nullptr) {
        if (DeveloperSwitch::IsOn() && level <= CurrentLevel) Platform::Log(text, context);
    }

    static void Log(std::string_view text, Color color, Level level = Level::Normal, const Owner* context = nullptr);

    static void Error(std::string_view text, Level level = Level::Normal, const Owner* context = nullptr) {
        if (DeveloperSwitch::IsOn() && level <= CurrentLevel) Platform::LogError(text, context);
    }
};

// The log of one class, with patterns and arguments as in Format. Without the developer switch no line is even formatted.
template <class T> class Logger {
public:
    template <class... A> void Log(std::string_view pattern, const A&... arguments) const {
        if (DeveloperSwitch::IsOn()) Platform::Log(FormatLogMessage(_tag, Format(pattern, arguments...)));
    }

    template <class... A> void Error(std::string_view pattern, const A&... arguments) const {
        if (DeveloperSwitch::IsOn()) LogError(FormatLogMessage(_tag, Format(pattern, arguments...)));
    }

    // The forms with a level, a context or a color. DLog decides which levels are written.
    void Log(LogLevel level, std::string_view message, const Owner* context = nullptr) const {
        if (DeveloperSwitch::IsOn()) DLog::Log(FormatLogMessage(_tag, message), level, context);
    }

    void Log(Color color, std::string_view message, LogLevel level = LogLevel::Normal, const Owner* context = nullptr) const {
        if (DeveloperSwitch::IsOn()) DLog::Log(FormatLogMessage(_tag, message), color, level, context);
    }

    void Error(LogLevel level, std::string_view message, const Owner* context = nullptr) const {
        if (DeveloperSwitch::IsOn()) DLog::Error(FormatLogMessage(_tag, message), level, context);
    }

    std::string_view Tag() const { return _tag; }

private:
    std::string_view _tag = TypeOf<T>().Name();
};

// Gives every class its one logger.
class LoggerFactory final : public Owner, public IService {
public:
    template <class T> const Logger<T>& Create() const {
        static const Logger<T> logger;
        return logger;
    }
};

// With the developer switch, logs how long a slow step such as loading took.
class TimerScope {
public:
    explicit TimerScope(std::string name) : _name(std::move(name)) {}

    TimerScope(const TimerScope&) = delete;
    TimerScope& operator=(const TimerScope&) = delete;
    ~TimerScope();

private:
    std::string _name;
    std::chrono::steady_clock::time_point _startTime = std::chrono::steady_clock::now();
};

} // namespace Vantor
