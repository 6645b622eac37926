#pragma once

#include "platform/base/Text.h"
#include "platform/time/Clock.h"
#include "playtest/words/PlayerWords.h"
#include "units/character/Player.h"
#include "units/model/UnitService.h"

#include <algorithm>
#include <string>
#include <utility>

namespace Vantor {

// How a quest, fight or island went for the player. Look must be called every frame.
class Toll {
public:
    int Deaths = 0;
    float LowestHealth = 100; // percent

    void Look() {
        if (!HasPlayer()) return;
        bool isDead = Services::Get<UnitService>().IsDead(ThePlayer());
        if (isDead && !std::exchange(_wasDead, isDead)) ++Deaths;
        _wasDead = isDead;
        float health = isDead ? 0 : 100 * Services::Get<UnitService>().GetHealthPercentage(ThePlayer());
        if (health >= LowestHealth) return;
        if (LowestHealth == 100) _firstHit = Clock::Time();
        LowestHealth = health;
        _lowestAt = Clock::Time();
    }

    std::string Text() const { // a death within seconds of the first hit can hardly be prevented
        return Format("lowest health {0} %, deaths {1}, {2} s; lowest {3} s after the first hit", int(LowestHealth), Deaths,
            int(Clock::Time() - _start), int(_lowestAt - _firstHit));
    }

private:
    double _start = Clock::Time(), _firstHit = 0, _lowestAt = 0; // s
    bool _wasDead = false;
};

} // namespace Vantor
