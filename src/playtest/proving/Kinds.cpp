/*
 * Makes the proving ground, its persons and its cars known as components, and lets a script open
 * the door.
 */
#include "playtest/proving/Kinds.h"

#include "platform/data/Describe.h"
#include "playtest/proving/ProvingCar.h"
#include "playtest/proving/ProvingGround.h"
#include "playtest/proving/ProvingPerson.h"
#include "playtest/runner/ScriptRunner.h"

namespace Vantor {

void AddProvingKinds() {
    AddKinds<Component, ProvingGround, ProvingPerson, ProvingCar>();
    // The ground is looked up when the command runs, so its scene must be loaded by then.
    ScriptRunner::AddCommand("open", [](std::string) { return Services::Get<ProvingGround>().OpenDoor(); });
}

} // namespace Vantor
