#include "player/Kinds.h"

#include "core/services/ServiceMakers.h"
#include "devtools/scripts/GameFacts.h"
#include "devtools/scripts/ScriptRunner.h"
#include "platform/data/Describe.h"
#include "platform/device/Input.h"
#include "player/input/RawInput.h"

namespace Vantor {

// "hold wd" presses these keys and no others, "hold" alone lets all go.
static Routine HoldKeys(std::string letters) {
    static std::string held;
    for (char letter : held)
        if (!letters.contains(letter)) Input::Put(Key(letter), false);
    for (char letter : letters)
        if (!held.contains(letter)) Input::Put(Key(letter), true);
    held = letters;
    co_return;
}

void AddPlayerKinds() {
    AddKinds<Content, RawInputConfig>();
    Described<RawInput>(); // for scripts
    ScriptRunner::AddCommand("hold", HoldKeys);
}

void AddPlayerServices(ServiceMakers& makers, GameplayServicesInitter&) {
    makers.Add<RawInput>([] { return Make<RawInput>(); });
}

} // namespace Vantor
