#pragma once

#include "core/Core.h"
#include "core/services/Services.h"

namespace Vantor {

// The talent that multiplies the drop of every few nodes that the player breaks. The gap between two bonuses grows by one each time, then
// starts over.
class TalentBonusRewardService final : public Owner, public IService {
public:
    void AddBonusReward(int multiply, int cycleMin, int cycleMax) {
        _multiply = multiply;
        _cycleMin = _counter = _cycleCurrent = cycleMin;
        _cycleMax = cycleMax;
        _enabled = true;
    }

    void IncreaseBonusRewardCounter() { // once per broken node
        if (!_enabled || --_counter >= 0) return;
        _counter = _cycleCurrent = _cycleCurrent < _cycleMax ? _cycleCurrent + 1 : _cycleMin;
    }

    bool IsBonusRewardCounterSuccessful() const { return _enabled && _counter < 1; }

    int GetBonusRewardCoefficient() const { return _multiply; }

private:
    int _multiply = 1, _cycleMin = 0, _cycleMax = 0;
    int _counter = 0; // nodes left until the next bonus
    int _cycleCurrent = 0;
    bool _enabled = false;
};

} // namespace Vantor
