#pragma once

#include "core/logging/Logger.h"

namespace Vantor {

// Logs now and then how many of the player's bullets hit: a help for tuning the spread of guns.
struct BulletCounter {
    int BulletsAmount = 0, BulletsCaught = 0;

    void Catch() { ++BulletsCaught; }

    void Shoot() {
        if (++BulletsAmount % 25 != 24) return;
        Logger<BulletCounter>().Log("{0} % of the last bullets hit", BulletsCaught * 100 / BulletsAmount);
        BulletsAmount = BulletsCaught = 0;
    }
};

} // namespace Vantor
