#include "world/Kinds.h"

#include "core/services/ServiceMakers.h"
#include "platform/data/Describe.h"
#include "world/districts/DistrictConfigs.h"
#include "world/rendering/MainCameraService.h"
#include "world/streaming/SceneRootsProvider.h"
#include "world/streaming/WorldPreprocessConfig.h"

namespace Vantor {

void AddWorldKinds() {
    AddKinds<Component, SceneRootsProvider>();
    AddKinds<Content, DistrictConfigs, LevelPreprocessConfig, WorldPreprocessConfig>();
}

void AddWorldServices(ServiceMakers& makers, GameplayServicesInitter&) {
    makers.Add<MainCameraService>([] { return Make<MainCameraService>(); });
}

} // namespace Vantor
