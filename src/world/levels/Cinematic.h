#pragma once

#include "core/Core.h"
#include "platform/scene/Object.h"

#include <string>

namespace Vantor {

// A level's intro or outro.
struct ICinematic {
    virtual ~ICinematic() = default;
    virtual Routine RunRoutine() = 0;
};

// A cinematic that is placed in a scene.
class Cinematic : public Component, public ICinematic {
public:
    virtual void Init() {}
};

// Takes the place of a cinematic that a level doesn't have.
struct StubCinematic final : ICinematic {
    static StubCinematic& Instance() {
        static StubCinematic instance;
        return instance;
    }

    Routine RunRoutine() override { return DoNothing(); }

private:
    static Routine DoNothing() { co_return; }
};

// Plays a sequence by its id, with all parts of the level switched on. Not used in this city.
class TimelineCinematic final : public Cinematic {
public:
    Routine RunRoutine() override;

    static void Describe(Describer<TimelineCinematic>& type) {
        type.Fields<&TimelineCinematic::_sequenceId, &TimelineCinematic::_activateBlackScreenBeforeComplete>();
    }

private:
    std::string _sequenceId;
    bool _activateBlackScreenBeforeComplete = false;
};

} // namespace Vantor
