#pragma once

#include "player/tools/PlayerTool.h"

namespace Vantor {

// The bat's place as a weapon against people. It ranks first among the tools, but the game never switches it on: people are fought with
// guns.
class PlayerMeleeAttackerTool final : public IPlayerTool {
public:
    bool ShouldBeActive() const override { return false; }

    void SecondaryUpdate(float) override {}

    void Activate(IPlayerTool*) override {}

    void Deactivate(IPlayerTool*) override {}

    void ActiveUpdate(float) override {}
};

} // namespace Vantor
