#pragma once

#include "core/persistence/QualityLevel.h"
#include "platform/data/Content.h"

#include <vector>

namespace Vantor {

// What a level of quality costs and shows.
struct QualityLevelConfig {
    Vantor::QualityLevel QualityLevel = QualityLevel::Low;
    float FixedDeltaTime = 0.02f; // seconds a physics step
    bool CustomCullingMatrixEnabled = false;
    bool ArePropsEnabled = true; // things that break
    float RenderScale = 1; // pixels drawn to pixels of the screen, along each side
    float FogStartDistance = 60, FogEndDistance = 250; // metres
    bool HasFarRenderedObjects = false; // beyond the fog only these are drawn
    float CameraFarPlane = 300;
};

struct QualityServiceConfig {
    std::vector<QualityLevelConfig> QualityLevels; // one of each

    const QualityLevelConfig& GetQualityLevelConfig(QualityLevel level) const;
};

void Check(const QualityServiceConfig& config, Platform::Problems& problems);

} // namespace Vantor
