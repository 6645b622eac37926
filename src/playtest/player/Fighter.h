#pragma once

#include "playtest/player/Walker.h"

namespace Vantor {

class Character;

// Fights as a simple player does: walks up to a bandit and lets go of the stick, so that the gun fires by itself.
class Fighter final : public Owner {
public:
    enum class Dodges { No, Yes, HalfOfThem }; // steps out of the circles, lanes and red aim lines that warn of an attack

    Fighter(Walker& walker, Dodges dodges) : _walker(walker), _dodges(dodges) {}

    Routine Fight(Ref<Character> bandit); // for a moment; the caller then chooses a bandit again

private:
    Walker& _walker;
    Dodges _dodges;
    double _lastHit = 0; // game time at which any bandit last lost health, or a dodge ended
    float _banditHealth = 0;
    double _warnedAt = 0; // game time
    bool _seesWarning = true;
};

enum class BanditsIn { City, EnteredArea }; // the latter with those who have chased the player out of it
Character* NearestBandit(BanditsIn where); // a living one, or null

} // namespace Vantor
