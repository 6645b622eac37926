#pragma once

#include "core/Core.h"
#include "platform/base/Random.h"

namespace Vantor {

// The spread of one shot in a volley, in degrees, and the shot's random position within that spread.
struct RecoilData {
    int ShotNumber = 0; // in the volley, from 0
    int MaxRecoilAtShotNumber = 0; // the spread stops growing at this shot
    float FirstShotRecoil = 0, MaxRecoil = 0;
    float RecoilNormalizedDeviation = 0; // -1 to 1

    static RecoilData WithFullRandom(int shotNumber, int maxRecoilAtShotNumber, float firstShotRecoil, float maxRecoil) {
        auto deviation = static_cast<float>(GameRandom().Fraction());
        return {shotNumber, maxRecoilAtShotNumber, firstShotRecoil, maxRecoil, ToEitherSide(deviation)};
    }

    // The deviation is at least 0.4, so the shot never goes straight ahead.
    static RecoilData WithBorderRandom(int shotNumber, int maxRecoilAtShotNumber, float firstShotRecoil, float maxRecoil) {
        float deviation = static_cast<float>(GameRandom().Fraction()) * 0.6f + 0.4f;
        return {shotNumber, maxRecoilAtShotNumber, firstShotRecoil, maxRecoil, ToEitherSide(deviation)};
    }

private:
    static float ToEitherSide(float deviation) { return GameRandom().Fraction() > 0.5 ? -deviation : deviation; }
};

} // namespace Vantor
