#pragma once

namespace Vantor {

class BattleArea;

// Hears from BattleAreaService when the player enters or leaves an active battle area. Implemented by an Owner.
struct IBattleAreaHandler {
    virtual ~IBattleAreaHandler() = default;
    virtual void Enter(BattleArea& area) = 0;
    virtual void Exit(BattleArea& area) = 0; // also when the area stops being active
};

} // namespace Vantor
