#pragma once

#include "core/Core.h"
#include "core/services/Hooks.h"
#include "core/services/Services.h"

namespace Vantor {

// What other features ask of the bat as a possession: giving it to the player, and its badge on the HUD.
class ToolService final : public Owner, public IService, public IStart {
public:
    void OnStart() override;

    void AddTool(); // when the player picks the bat up
    void Disable(); // nothing can be broken until AddTool
    void LevelUp();

    void ActivateGoldenBat();
    void DeactivateGoldenBat();
    void SetGoldenBatTimer(float timeLeftSeconds, float maxTimeSeconds);
    void StartGoldenBatBlinking();

private:
    Undo _noFarming;
};

} // namespace Vantor
