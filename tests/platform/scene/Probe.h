#pragma once

#include "platform/scene/Object.h"

#include <functional>
#include <string>
#include <vector>

namespace Vantor::Platform {

// Writes down each hook as "name.hook", and does what the test asks for there.
class Probe : public Component {
public:
    static inline std::vector<std::string> Calls;
    static inline std::function<void(Probe&, const std::string& call)> Then;

    static std::vector<std::string> TakeCalls() { return std::exchange(Calls, {}); }

    void OnPrepared() override { Note("prepared"); }

    void OnCreated() override { Note("created"); }

    void OnEnabled() override { Note("enabled"); }

    void OnStarted() override { Note("started"); }

    void OnPhysicsStep() override { Note("step"); }

    void OnFrame() override { Note("frame"); }

    void OnLateFrame() override { Note("late"); }

    void OnDisabled() override { Note("disabled"); }

    void OnDestroyed() override { Note("destroyed"); }

private:
    void Note(const char* hook) {
        std::string call = GetObject().Name() + "." + hook;
        Calls.push_back(call);
        if (Then) Then(*this, call);
    }
};

} // namespace Vantor::Platform
