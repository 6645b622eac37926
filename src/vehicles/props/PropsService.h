#pragma once

#include "core/services/Services.h"
#include "vehicles/props/Prop.h"
#include "world/streaming/SceneReceivers.h"

#include <vector>

namespace Vantor {

// Runs the level's props. A prop is alive while its part is active and the quality level allows props.
class PropsService final : public Owner, public IService, public ISceneReceiver, public ISceneContent {
public:
    void AddScene(Scene scene) override;
    void SetSceneActive(Scene scene, bool isActive) override;
    void SetEnabled(bool isEnabled);

private:
    void Refresh(Scene scene) const;

    std::vector<Ref<Prop>> _props;
    std::vector<Scene> _activeScenes;
    bool _arePropsEnabled = true;
};

} // namespace Vantor
