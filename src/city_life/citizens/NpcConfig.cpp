/*
 * Checks citizen settings on which movement and driving rely, and adds a problem for each that
 * fails instead of stopping at the first.
 */
#include "city_life/citizens/NpcConfig.h"

#include "platform/content/Content.h"

namespace Vantor {

void Check(const NpcConfig& config, Problems& problems) {
    const CitizenConfig& citizen = config.CitizenConfig;
    auto need = [&](bool holds, std::string text) {
        if (!holds) problems.Add("CitizenConfig", std::move(text));
    };
    need(citizen.Health > 0, "Health must be more than 0");
    // The panic routine ends a leg within 1 m of its goal, so a shorter one would be over at once.
    need(citizen.PanicConfig.PanicRunDistance > 1, "PanicRunDistance must be more than 1, within which a leg counts as run");
    need(citizen.PointsWalkConfig.AnimationReferenceSpeed > 0, "AnimationReferenceSpeed must be more than 0");
    // CalculateControls divides by it.
    need(citizen.CarFsmControllerConfig.MaxEasyRotateAng > 0, "MaxEasyRotateAng must be more than 0");
    need(citizen.CarControlConfig.DriveThroughObstacleConfig.SideOffset > 1,
        "SideOffset must be more than 1, or no car passes on the right");
}

} // namespace Vantor
