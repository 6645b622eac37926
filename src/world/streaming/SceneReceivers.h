#pragma once

#include "platform/scene/Scenes.h"

namespace Vantor {

// A service that registers objects from the level's parts. AddScene is called once for each part.
struct ISceneReceiver {
    virtual ~ISceneReceiver() = default;
    virtual void AddScene(Platform::Scene scene) = 0;
};

// A service whose objects exist only while their part is active. It is called after a part is switched on, and before it is switched off.
struct ISceneContent {
    virtual ~ISceneContent() = default;
    virtual void SetSceneActive(Platform::Scene scene, bool isActive) = 0;
};

} // namespace Vantor
