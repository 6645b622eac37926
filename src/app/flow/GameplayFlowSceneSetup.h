#pragma once

#include "core/services/ServicesInitter.h"

namespace Vantor {

// How a level's session goes. Stands in its main part.
class GameplayFlowSceneSetup final : public SceneServiceOf<GameplayFlowSceneSetup> {
public:
    bool ShouldShowUIAtStart = false;
    bool IsAlwaysShowIntro = false;
    bool IsIntroOnly = false; // the level ends with its intro

    bool CanHideBlackScreen() const;

    static void Describe(Describer<GameplayFlowSceneSetup>& type) {
        type.Fields<&GameplayFlowSceneSetup::ShouldShowUIAtStart, &GameplayFlowSceneSetup::IsAlwaysShowIntro,
            &GameplayFlowSceneSetup::IsIntroOnly, &GameplayFlowSceneSetup::_isBlackScreenDisabledByQuest>();
    }

private:
    bool _isBlackScreenDisabledByQuest = false; // it stays until a quest step has lifted it once
};

} // namespace Vantor
