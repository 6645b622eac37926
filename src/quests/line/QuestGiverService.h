#pragma once

#include "core/services/Hooks.h"
#include "core/services/Services.h"

namespace Vantor {

// Says whether a new quest may start now: not while a window is open, a quest is ending or the player is in a fight.
class QuestGiverService final : public Owner, public IService, public IUpdate {
public:
    bool CanGiveQuest() const;
    bool HasWindowsAbove() const;

    void OnUpdate() override;

private:
    float _timeLeft = 0; // seconds of game time, counted down after the last window has closed
};

} // namespace Vantor
