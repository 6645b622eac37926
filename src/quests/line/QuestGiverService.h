#pragma once

#include "core/services/Hooks.h"
#include "core/services/Services.h"

namespace Vantor {

// Tells every runner of quests whether a new quest may start now: not behind a window, between two quests or in a fight.
class QuestGiverService final : public Owner, public IService, public IUpdate {
public:
    bool CanGiveQuest() const;
    bool HasWindowsAbove() const;

    void OnUpdate() override;

private:
    float _timeLeft = 0; // seconds of game time, counted down after the last window has closed
};

} // namespace Vantor
