#pragma once

#include "Online.h"

#include "core/utility/TaskResult.h"

#include <map>

namespace Vantor {

enum class Timing { AtOnce, Late, Twice, TooLate, Never };

// The script of the recorders: it notes their calls in order, and answers each one as the test has set.
struct Answers : Owner {
    Timing When = Timing::AtOnce;
    std::map<std::string, std::exception_ptr> Errors; // by the call's first word
    std::vector<std::string> Calls;

    Task<> Request(std::string call) {
        Calls.push_back(call);
        float delay = When == Timing::Never ? 1e9f : When == Timing::TooLate ? RequestTimeout + 5 : 0.5f;
        if (When != Timing::AtOnce) co_await TaskAfter(delay, TimeKind::Real);
        if (auto error = Errors.find(call.substr(0, call.find(' '))); error != Errors.end()) std::rethrow_exception(error->second);
    }

    // The second answer differs from the first, so that a test sees which one counted.
    template <class T> void CallBack(std::string call, std::function<void(T)> done, T first, T second) {
        Calls.push_back(call);
        if (When == Timing::AtOnce || When == Timing::Twice) done(first);
        if (When == Timing::Twice) done(second);
        if (When != Timing::Late) return;
        StartRoutine([done, first]() -> Routine {
            co_await Seconds(0.5f, TimeKind::Real);
            done(first);
        });
    }
};

template <class E> std::exception_ptr Failure() { return std::make_exception_ptr(E("scripted")); }

// Runs frames until the task has ended, 5 s at most, and gives its result or error.
template <class T> T Finish(Task<T> task) {
    for (int frame = 0; frame < 300 && !task.IsDone(); ++frame) App::RunFrame();
    if (!task.IsDone()) throw TimedOut("still waiting");
    return TaskWait<T>(task, true).await_resume();
}

} // namespace Vantor
