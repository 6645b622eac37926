/*
 * Lets scripts switch or reload the city and set the seed for the shuffled name order, and
 * supplies the wait for a level change that other words use as well. Both city commands start the
 * change and then return that wait, which checks once per frame until the scene service reports no
 * change.
 */
#include "playtest/words/Words.h"

#include "core/services/NameOrder.h"
#include "playtest/runner/GameFacts.h"
#include "playtest/runner/ScriptRunner.h"
#include "world/levels/CityLoadService.h"
#include "world/levels/LoadingViewService.h"
#include "world/levels/SceneService.h"
#include "world/rendering/ShaderProperties.h"

namespace Vantor {

Routine UntilLevelStands() {
    while (Services::Get<SceneService>().IsChangingLevel()) co_await NextFrame();
}

void AddLevelWords() {
    GameFacts::Add("screen.isBlack", [] { return Services::Get<LoadingViewService>().IsBlackScreenActive(); });
    GameFacts::Add("lamps", [] { return ShaderGlobals::Values().Float(ShaderProperties::InteriorId); });
    ScriptRunner::AddPreparation(
        "shuffle", [](const std::string& seed, bool) { NameOrder::ShuffleSeed = static_cast<unsigned>(std::stoul(seed)); });
    ScriptRunner::AddCommand("city", [](std::string index) {
        // Must come before the wait: UntilLevelStands looks at once and ends immediately if no
        // change is under way.
        Services::Get<CityLoadService>().ChangeAndRunCity(std::stoi(index));
        return UntilLevelStands();
    });
    ScriptRunner::AddCommand("reload", [](std::string) {
        Services::Get<CityLoadService>().ReloadAndRunActiveCity();
        return UntilLevelStands();
    });
}

} // namespace Vantor
