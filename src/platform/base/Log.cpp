/*
 * Writes log lines to the standard error output and passes those of the main thread on to
 * listeners, with a call stack. It also gathers, for each thread, the names of the scopes that an
 * exception leaves: Scope's destructor appends them during unwinding, and LogCaught takes them in
 * the catch. ForgetOlderErrors drops the names left by errors that were caught without LogCaught,
 * so it runs when an error, a scope or a guarded call begins.
 */
#include "platform/base/Log.h"

#include "platform/base/Text.h"

#include <cstdio>
#include <cstdlib>
#include <cxxabi.h>
#include <dlfcn.h>
#include <exception>
#include <execinfo.h>
#include <memory>
#include <thread>
#include <typeinfo>

namespace Vantor::Platform {

namespace {

const std::thread::id mainThread = std::this_thread::get_id();

// The scopes that the latest error has left so far, innermost first.
thread_local std::string passed;
constinit thread_local bool hasPassed = false; // every scope checks this, which is cheaper than checking the text

void ForgetOlderErrors() { // those have been caught by now
    // While an exception is in flight, the text may still belong to it and is kept.
    if (!hasPassed || std::uncaught_exceptions() > 0) return;
    passed.clear();
    hasPassed = false;
}

std::string Readable(const char* symbol) {
    // The demangler's buffer comes from malloc, hence the free. It is null for a name that cannot
    // be demangled.
    std::unique_ptr<char, void (*)(void*)> name(abi::__cxa_demangle(symbol, nullptr, nullptr, nullptr), std::free);
    return name ? name.get() : symbol;
}

// Keeps only the game's own functions of a call stack; the platform's add no information.
std::string GameCalls(std::string_view names) {
    std::string calls;
    for (size_t end; (end = names.find('\n')) != names.npos; names.remove_prefix(end + 1)) {
        std::string_view name = names.substr(0, end);
        if (name.starts_with("Vantor::") && !name.starts_with("Vantor::Platform::")) calls += Format("    in {0}\n", name);
    }
    return calls;
}

void Write(LogKind kind, std::string text, const CallStack* stackOfError) {
    static bool isTelling = false; // listeners are not told of their own log lines and errors
    // The thread is checked first, so other threads do not touch isTelling or the event, which
    // have no lock here.
    bool isHeard = IsMainThread() && !isTelling && LogWritten().HasListeners();
    std::string names = stackOfError ? stackOfError->Names() : isHeard ? CallStack::Here().Names() : "";

    std::string line = (kind == LogKind::Error ? "Error: " : "") + text + '\n';
    if (stackOfError) line += GameCalls(names);
    std::fwrite(line.data(), 1, line.size(), stderr); // one write, so that the lines of different threads do not mix

    if (!isHeard) return;
    isTelling = true;
    // Nothing may escape from here, or isTelling would stay set and listeners would hear no
    // further line.
    try {
        LogWritten().Raise({kind, std::move(text), std::move(names)});
    } catch (const std::exception& error) {
        std::fprintf(stderr, "Error: A listener of the log failed: %s\n", error.what());
    } catch (...) {
        std::fputs("Error: A listener of the log failed\n", stderr);
    }
    isTelling = false;
}

std::string WithContext(std::string_view text, const Owner* context) {
    return context ? Format("{0} ({1})", text, Readable(typeid(*context).name())) : std::string(text);
}

} // namespace

void Log(std::string_view text, const Owner* context) { Write(LogKind::Information, WithContext(text, context), nullptr); }

void LogError(std::string_view text, const Owner* context) { Write(LogKind::Error, WithContext(text, context), nullptr); }

// Only players' builds are optimized and run without a sanitizer.
bool HearsMisuse() {
#if defined(__OPTIMIZE__) && !__has_feature(address_sanitizer)
    return false;
#else
    return true;
#endif
}

void LogMisuse(std::string_view text, std::string_view thing) {
    if (!HearsMisuse()) return;
    CallStack stack = CallStack::Here();
    Write(LogKind::Error, Format("{0}: {1}", text, thing), &stack);
}

Event<const LogLine&>& LogWritten() {
    static auto& written = *new Event<const LogLine&>; // never freed, so that destructors of statics can log
    return written;
}

bool IsMainThread() { return std::this_thread::get_id() == mainThread; }

CallStack CallStack::Here() {
    CallStack stack;
    // Entries beyond the depth of the stack stay null, and Names skips them.
    backtrace(stack.Calls.data(), static_cast<int>(stack.Calls.size()));
    return stack;
}

std::string CallStack::Names() const {
    std::string names;
    for (void* call : Calls) {
        Dl_info place;
        if (!call || !dladdr(call, &place)) continue;
        // Without a symbol, an address 0x5234 in a library loaded at 0x5000 is given as the offset
        // 0x234, which does not depend on where the library was loaded.
        if (place.dli_sname)
            names += Readable(place.dli_sname);
        else // for a symbolizer
            names += Format("{0} +{1}", place.dli_fname, static_cast<char*>(call) - static_cast<char*>(place.dli_fbase));
        names += '\n';
    }
    return names;
}

Error::Error(const std::string& text, std::source_location place) : runtime_error(text), Place(place), Stack(CallStack::Here()) {
    // The new error has not been thrown yet, so it does not count as uncaught here.
    ForgetOlderErrors();
}

Scope::Scope(std::string_view name) : _name(name), _errors(std::uncaught_exceptions()) { ForgetOlderErrors(); }

Scope::~Scope() {
    // A scope in a destructor that runs during unwinding may begin with a count of 1. If it ends
    // normally, the count is still 1 and its name is not added; a further exception makes it 2.
    if (std::uncaught_exceptions() <= _errors) return;
    (passed += ", in ") += _name;
    hasPassed = true;
}

void LogCaught(std::string_view what) {
    // Taken first, because a listener told below may open scopes of its own, which would clear the
    // text.
    std::string scopes = std::exchange(passed, {});
    try {
        throw;
    } catch (const Error& error) {
        std::string_view file = error.Place.file_name();
        // For src/base/Log.cpp this removes 9 characters. Without a slash, rfind gives npos, and
        // adding 1 wraps to 0.
        file.remove_prefix(file.rfind('/') + 1);
        Write(LogKind::Error, Format("{0}: {1}{2} ({3}:{4})", what, error.what(), scopes, file, error.Place.line()), &error.Stack);
    } catch (const std::exception& error) {
        Write(LogKind::Error, Format("{0}: {1}{2}", what, error.what(), scopes), nullptr);
    } catch (...) {
        Write(LogKind::Error, Format("{0}: an unknown error{1}", what, scopes), nullptr);
    }
}

bool GuardedCall(std::string_view what, void (*call)(void*), void* on) {
    ForgetOlderErrors();
    try {
        call(on);
        return true;
    } catch (...) {
        LogCaught(what);
        return false;
    }
}

} // namespace Vantor::Platform
