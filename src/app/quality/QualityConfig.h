#pragma once

#include "core/persistence/QualityLevel.h"
#include "platform/content/Content.h"

#include <vector>

namespace Vantor {

// The settings of one quality level.
struct QualityLevelConfig {
    Vantor::QualityLevel QualityLevel = QualityLevel::Low;
    float FixedDeltaTime = 0.02f; // seconds a physics step
    bool CustomCullingMatrixEnabled = false;
    bool ArePropsEnabled = true; // breakable street objects
    float RenderScale = 1; // rendered pixels per screen pixel, along each side
    float FogStartDistance = 60, FogEndDistance = 250; // metres
    bool HasFarRenderedObjects = false; // only the FarRendered layer is drawn beyond the fog
    float CameraFarPlane = 300;
};

struct QualityServiceConfig {
    std::vector<QualityLevelConfig> QualityLevels; // one per QualityLevel

    const QualityLevelConfig& GetQualityLevelConfig(QualityLevel level) const;
};

void Check(const QualityServiceConfig& config, Platform::Problems& problems);

} // namespace Vantor
