#pragma once

#include "core/services/Services.h"
#include "platform/data/Content.h"
#include "platform/math/Math.h"

namespace Vantor {

struct MinimapCameraConfig {
    float HorizontalAngle = 60; // degrees down; it looks where the gameplay camera looks
    float BackDistance = 40, UpDistance = 0; // metres from what it follows
    float MaxCarSpeed = 20; // m/s; at this speed it stands MaxK further away
    float MaxK = 0.5f;
    Color BackgroundColor;
};

struct CameraConfig {
    MinimapCameraConfig CityMinimapCamera, DungeonMinimapCamera;
};

// The minimap's camera for levels of this kind.
class IMinimapCameraConfigProvider : public IService {
public:
    virtual const MinimapCameraConfig& Provide(const CameraConfig& config) const = 0;
};

class CityMinimapCameraConfigProvider final : public Owner, public IMinimapCameraConfigProvider {
public:
    const MinimapCameraConfig& Provide(const CameraConfig& config) const override { return config.CityMinimapCamera; }
};

class DungeonMinimapCameraConfigProvider final : public Owner, public IMinimapCameraConfigProvider {
public:
    const MinimapCameraConfig& Provide(const CameraConfig& config) const override { return config.DungeonMinimapCamera; }
};

} // namespace Vantor
