/*
 * Validates a car's movement settings. Each broken rule is reported under the name of its field
 * and the checks go on, so one pass can list several problems.
 */
#include "vehicles/body/CarConfig.h"

#include "platform/content/Content.h"

namespace Vantor {

void Check(const CarMovementConfig& config, Problems& problems) {
    if (config.MaxSpeed <= 0) problems.Add("MaxSpeed", "must be more than 0");
    if (config.FromHitMaxTime <= 0) problems.Add("FromHitMaxTime", "must be more than 0");
    // Ends the pass early, because the checks below read the first and last gear, which an empty
    // list does not have.
    if (config.Gears.size() < 2) return problems.Add("Gears", "a car needs a reverse gear and at least one forward gear");
    if (!std::ranges::is_sorted(config.Gears, {}, &TransportGear::MaxSpeed)) problems.Add("Gears", "must be listed by rising speed");
    if (config.Gears.front().MaxSpeed >= 0) problems.Add("Gears", "the first gear is the reverse gear and must end below 0");
    // A speed's place within a gear is a share of this span, which would be undefined at zero
    // width.
    for (const TransportGear& gear : config.Gears)
        if (gear.MinSpeed == gear.MaxSpeed) problems.Add("Gears", "MinSpeed and MaxSpeed of a gear must differ");
    for (const TransportGear* gear : {&config.Gears.front(), &config.Gears.back()}) {
        if (gear->AccelerationFromSpeed.At(1) != 0)
            problems.Add("Gears", "the first and last gear must end at 0: nothing else caps the speed");
    }
}

} // namespace Vantor
