#include "player/Kinds.h"

#include "app/flow/GameplayServicesInitter.h"
#include "core/services/ServiceMakers.h"
#include "devtools/scripts/GameFacts.h"
#include "devtools/scripts/ScriptRunner.h"
#include "devtools/visitor/Visitor.h"
#include "platform/data/Describe.h"
#include "platform/device/Input.h"
#include "player/hub/PlayerStateProvider.h"
#include "player/input/RawInput.h"
#include "player/respawn/PlayerRespawnPoint.h"
#include "player/respawn/PlayerRespawnPointsService.h"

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
    AddKinds<Component, PlayerRespawnPoint>();
    AddKinds<Content, RawInputConfig>();
    Described<RawInput>(); // for scripts
    AddVisitorKinds();
    ScriptRunner::AddCommand("hold", HoldKeys);
}

void AddPlayerServices(ServiceMakers& makers, GameplayServicesInitter& level) {
    if (level.IsDungeon())
        makers.Add<IPlayerStateProvider, DungeonPlayerStateProvider>([] { return Make<DungeonPlayerStateProvider>(); });
    else
        makers.Add<IPlayerStateProvider, CityPlayerStateProvider>([] { return Make<CityPlayerStateProvider>(); });
    makers.Add<PlayerRespawnPointsService>([] { return Make<PlayerRespawnPointsService>(); });
    makers.Add<RawInput>([] { return Make<RawInput>(); });
}

} // namespace Vantor
