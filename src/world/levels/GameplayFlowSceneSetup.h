#pragma once

#include "core/services/ServicesInitter.h"
#include "world/levels/Cinematic.h"

namespace Vantor {

// Settings of a level's session: its intro and outro, and what shows at the start. Placed in the level's main part.
class GameplayFlowSceneSetup final : public SceneServiceOf<GameplayFlowSceneSetup> {
public:
    bool ShouldShowUIAtStart = false;
    bool IsAlwaysShowIntro = false;
    bool IsIntroOnly = false; // the level ends with its intro

    void Init(); // prepares both cinematics
    ICinematic& GetCityIntroCinematic() const; // the stub if the level has none
    ICinematic& GetCityOutroCinematic() const; // not used in this city
    bool CanHideBlackScreen() const;

    static void Describe(Describer<GameplayFlowSceneSetup>& type) {
        type.Fields<&GameplayFlowSceneSetup::ShouldShowUIAtStart, &GameplayFlowSceneSetup::IsAlwaysShowIntro,
            &GameplayFlowSceneSetup::IsIntroOnly, &GameplayFlowSceneSetup::_isBlackScreenDisabledByQuest>();
        type.Optional<&GameplayFlowSceneSetup::_cityIntroCinematic, &GameplayFlowSceneSetup::_cityOutroCinematic>();
    }

private:
    Ref<Cinematic> _cityIntroCinematic, _cityOutroCinematic;
    bool _isBlackScreenDisabledByQuest = false; // the black screen stays up until a quest step has lifted it once
};

} // namespace Vantor
