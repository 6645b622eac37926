#pragma once

#include "core/Core.h"
#include "platform/look/Material.h"

#include <string_view>

namespace Vantor {

// The names of the shader properties. This city does not use all of them.
struct ShaderProperties {
    static constexpr std::string_view BendingFeature = "_WORLDBEND"; // a keyword

    static constexpr float CalculateLockedMaterialPropValue(bool isLocked) { return isLocked ? 1 : 0; }

    static inline const PropertyId
        // Daylight
        InteriorId = PropertyOf("_Interior"), // how many lamps and windows are on, 0 to 1
        SunDirection = PropertyOf("_SunDirection"), SunSizeId = PropertyOf("_SunSize"), SunBrightnessId = PropertyOf("_SunBrightness"),
        SunColorId = PropertyOf("_SunColor"), TintColorId = PropertyOf("_TintColor"),
        CubemapTransitionId = PropertyOf("_CubemapTransition"),

        // World bending and unscaled time
        BendAmountId = PropertyOf("_BendAmount"), BendPowerId = PropertyOf("_BendPower"), UnscaledTimeId = PropertyOf("_UnscaledTime"),

        // Locked things
        LockedId = PropertyOf("_Locked"), LockedColorBattleAreaId = PropertyOf("_LockedColorBZ"),
        LockedColorDistrictId = PropertyOf("_LockedColorDistrict"),

        // Glass and water
        TransparencyId = PropertyOf("_Transparency"), IorId = PropertyOf("_IOR"), ColorDepthId = PropertyOf("_ColorDepth"),
        ColorSurfaceId = PropertyOf("_ColorSurface"),

        // People
        SkinColorId = PropertyOf("_SkinColor"), HairColorId = PropertyOf("_HairColor"),
        AddColorId = PropertyOf("_AddColor"), // added to all other colors, for flashes

        // Cars
        LightsId = PropertyOf("_Lights"), CarAddAngleId = PropertyOf("_AddAngle"), CarAngleAxisId = PropertyOf("_RotationAxis"),

        // Bars, rings, workbenches
        ColorId = PropertyOf("_Color"), ProgressId = PropertyOf("_Progress"), BlinkAmount = PropertyOf("_BlinkAmount"),
        FillId = PropertyOf("_Fill"), BlurId = PropertyOf("blur"),

        // The map
        DistrictIndexId = PropertyOf("_DistrictIndex"), ObjectKindId = PropertyOf("_ObjectKind"),
        DistrictCountLimitId = PropertyOf("_DistrictCountLimit"), DistrictColorsId = PropertyOf("_DistrictColors"),
        DistrictUnlocksId = PropertyOf("_DistrictUnlocks"), ObjectKindCountLimitId = PropertyOf("_ObjectKindCountLimit"),
        MapObjectColorsId = PropertyOf("_MapObjectColors"), MapCircleDistrictMaskIndex = PropertyOf("_CircleDistrictMaskIndex"),
        MapCircleCenterPosition = PropertyOf("_CircleCenterPosition"), MapCircleRadius = PropertyOf("_CircleRadius"),
        MapCircleDistrictColor = PropertyOf("_CircleDistrictColor");
};

} // namespace Vantor
