/*
 * Finds the settings of a car template by its address and checks the table behind that lookup. A
 * spawned clone has another address, so callers must pass the template itself.
 */
#include "transport/service/TransportConfig.h"

#include "platform/base/Text.h"
#include "platform/content/Content.h"
#include "transport/service/TransportMovingBlocker.h"

namespace Vantor {

const CarConfig& TransportConfig::GetPrefabCarConfig(const Car& carPrefab) const {
    const SceneCarConfigBinding* binding = FindBy(SceneCarConfigs, &carPrefab, &SceneCarConfigBinding::CarPrefab);
    if (!binding) throw InvalidOperation(Format("The car {0} has no config", carPrefab.GetObject().Name()));
    return *binding->Config;
}

void Check(const TransportConfig& config, Problems& problems) {
    for (const Car* car : Content::All<Car>())
        if (!FindBy(config.SceneCarConfigs, car, &TransportConfig::SceneCarConfigBinding::CarPrefab))
            problems.Add("SceneCarConfigs", Format("has no config for {0}", car->GetObject().Name()));
    for (const auto& binding : config.SceneCarConfigs) {
        const Object& root = binding.CarPrefab->GetObject();
        auto need = [&](bool holds, const char* what) {
            if (!holds) problems.Add("SceneCarConfigs", Format("{0} needs {1}", root.Name(), what));
        };
        const Body* body = root.FindDown<Body>(Inactive::Include);
        need(root.FindDown<CarHitRootProvider>(Inactive::Include), "a CarHitRootProvider");
        need(body && body->GetSprings(), "a body with four spring points");
        // BlockCar sets the mass to 1000, which must be an increase: a template of 1200 would get
        // lighter when blocked. A missing body passes here because the check above has already
        // reported it.
        need(!body || body->Mass() < TransportMovingBlocker::CarBigMass, "less mass than a blocked car has");
    }
}

} // namespace Vantor
