#include "playtest/words/Words.h"

#include "app/flow/GameplayServicesInitter.h"
#include "app/scenes/CityLoadService.h"
#include "app/scenes/LoadingViewService.h"
#include "app/scenes/SceneService.h"
#include "playtest/runner/GameFacts.h"
#include "playtest/runner/ScriptRunner.h"
#include "world/rendering/ShaderProperties.h"

namespace Vantor {

Routine UntilLevelStands() {
    while (Services::Get<SceneService>().IsChangingLevel()) co_await NextFrame();
}

void AddLevelWords() {
    GameFacts::Add("screen.isBlack", [] { return Services::Get<LoadingViewService>().IsBlackScreenActive(); });
    GameFacts::Add("lamps", [] { return ShaderGlobals::Values().Float(ShaderProperties::InteriorId); });
    ScriptRunner::AddPreparation(
        "shuffle", [](const std::string& seed, bool) { GameplayServicesInitter::ShuffleSeed = static_cast<unsigned>(std::stoul(seed)); });
    ScriptRunner::AddCommand("city", [](std::string index) {
        Services::Get<CityLoadService>().ChangeAndRunCity(std::stoi(index));
        return UntilLevelStands();
    });
    ScriptRunner::AddCommand("reload", [](std::string) {
        Services::Get<CityLoadService>().ReloadAndRunActiveCity();
        return UntilLevelStands();
    });
}

} // namespace Vantor
