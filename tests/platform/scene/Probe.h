/*
 * A component that writes down each of its hooks, and the fixture for tests that use it. Each hook
 * goes through Note, which adds "name.hook" to one list shared by all probes and then runs the
 * action, if there is one. A test reads the list with Take. The fixture starts with a fixed frame
 * time and an empty list.
 */
#pragma once

#include "platform/scene/Object.h"
#include "platform/time/Clock.h"

#include <gtest/gtest.h>

#include <functional>
#include <string>
#include <utility>
#include <vector>

namespace Vantor::Platform {

using Calls = std::vector<std::string>;

// Records each hook as "name.hook", and runs the test's action in it.
class Probe : public Component {
public:
    static inline Calls Heard;
    static inline std::function<void(Probe& probe, const std::string& call)> Then;

    static Calls Take() { return std::exchange(Heard, {}); }

    static Probe& Make(std::string name, Object* parent = nullptr) { return Object::Create(std::move(name), parent).Add<Probe>(); }

    void OnPrepared() override { Note("prepared"); }

    void OnCreated() override { Note("created"); }

    void OnEnabled() override { Note("enabled"); }

    void OnStarted() override { Note("started"); }

    void OnPhysicsStep() override { Note("step"); }

    void OnFrame() override { Note("frame"); }

    void OnLateFrame() override { Note("late"); }

    void OnDisabled() override { Note("disabled"); }

    void OnDestroyed() override { Note("destroyed"); }

    void OnPause(bool paused) override { Note(paused ? "pause" : "resume"); }

    void OnQuit() override { Note("quit"); }

private:
    void Note(const char* hook) {
        std::string call = GetObject().Name() + "." + hook;
        // Recorded before the action runs, so hooks that the action sets off come later in the
        // list.
        Heard.push_back(call);
        // Works on a copy, so the action may replace or clear Then while it is running.
        if (auto then = Then) then(*this, call);
    }
};

class SceneTest : public testing::Test {
protected:
    SceneTest() {
        Clock::UseFixedDelta();
        Probe::Heard.clear();
    }

    // The action may refer to locals of the test, which are gone by now.
    ~SceneTest() override { Probe::Then = nullptr; }
};

} // namespace Vantor::Platform
