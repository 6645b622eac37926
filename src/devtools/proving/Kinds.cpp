#include "devtools/proving/Kinds.h"

#include "devtools/proving/ProvingCar.h"
#include "devtools/proving/ProvingGround.h"
#include "devtools/proving/ProvingPerson.h"
#include "devtools/scripts/ScriptRunner.h"
#include "platform/data/Describe.h"

namespace Vantor {

void AddProvingKinds() {
    AddKinds<Component, ProvingGround, ProvingPerson, ProvingCar>();
    ScriptRunner::AddCommand("open", [](std::string) { return Services::Get<ProvingGround>().OpenDoor(); });
}

} // namespace Vantor
