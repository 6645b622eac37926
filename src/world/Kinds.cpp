#include "world/Kinds.h"

#include "core/services/ServiceMakers.h"
#include "platform/data/Describe.h"
#include "world/districts/DistrictConfigs.h"
#include "world/streaming/WorldPreprocessConfig.h"

namespace Vantor {

void AddWorldKinds() { AddKinds<Content, DistrictConfigs, LevelPreprocessConfig, WorldPreprocessConfig>(); }

void AddWorldServices(ServiceMakers&, GameplayServicesInitter&) {}

} // namespace Vantor
