/*
 * Only the first blow after each OnUpdate is played, and the rest of that frame is dropped.
 */
#include "world/sound/HapticManager.h"

#include <gmock/gmock.h>

namespace Vantor {

TEST(HapticTest, ABurstOfBlowsIsFeltOnce) {
    auto& haptics = Object::Create("haptics").Add<HapticManager>();
    auto frame = [&](std::initializer_list<Haptic> blows) {
        haptics.OnUpdate();
        for (Haptic blow : blows) HapticManager::ForceHaptic(blow);
    };
    frame({Haptic::LightImpact, Haptic::HeavyImpact});
    // The warning is not played, yet it uses up its frame, so switching haptics on again does not
    // let the next blow through.
    HapticManager::SetEnabled(false);
    frame({Haptic::Warning});
    HapticManager::SetEnabled(true);
    HapticManager::ForceHaptic(Haptic::Failure); // this frame has already vibrated
    frame({Haptic::MediumImpact});
    EXPECT_THAT(PlayedHaptics(), testing::ElementsAre(Haptic::LightImpact, Haptic::MediumImpact));
}

} // namespace Vantor
