#pragma once

namespace Vantor {

class BattleArea;

// Notified by BattleAreaService when the player enters or leaves an active battle area. An implementation also derives from Owner.
struct IBattleAreaHandler {
    virtual ~IBattleAreaHandler() = default;
    virtual void Enter(BattleArea& area) = 0;
    virtual void Exit(BattleArea& area) = 0; // also when the area stops being active
};

} // namespace Vantor
