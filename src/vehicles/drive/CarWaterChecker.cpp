/*
 * Compares the car's height with the water's in each physics step; without a WaterService nothing
 * happens.
 */
#include "vehicles/drive/CarWaterChecker.h"

#include "world/water/WaterService.h"

namespace Vantor {

void CarWaterChecker::OnFixedUpdate() {
    Scope scope("CarWaterChecker.OnFixedUpdate");
    auto* water = Services::TryGet<WaterService>();
    if (HasDrowned || !water || _carTransform.Position().y >= water->CarY()) return;
    // Set before the event, so handlers already see it.
    HasDrowned = true;
    Drowned.Raise();
}

} // namespace Vantor
