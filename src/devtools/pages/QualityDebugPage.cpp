#include "devtools/pages/QualityDebugPage.h"

#include "app/quality/QualityService.h"
#include "core/utility/StringExt.h"
#include "platform/base/Text.h"
#include "platform/view/Environment.h"
#include "ui/developer/UIDebugGroup.h"
#include "vehicles/props/PropsService.h"
#include "world/rendering/MainCameraService.h"
#include "world/rendering/PostProcessEffectService.h"
#include "world/streaming/LevelStreamingService.h"
#include "world/streaming/SceneRootsActivator.h"

namespace Vantor {

static void AddBloomGroups(UIDebugGroup& page) {
    Uses<PostProcessEffectService> effects;
    auto captured = std::make_shared<BloomSettings>(effects->GetBloomSettings());
    auto add = [&](UIDebugGroup& row, std::string_view label, float BloomSettings::* field, float max) {
        row.AddFloatWidget(label, *captured.*field, 0, max, [effects, captured, field](float value) {
            *captured.*field = value;
            effects->SetBloomSettings(*captured);
        });
    };
    UIDebugGroup& first = page.AddHorizontalGroup("BLOOM 01", false);
    add(first, "Threshold", &BloomSettings::Threshold, 2);
    add(first, "Intensity", &BloomSettings::Intensity, 200);
    add(page.AddHorizontalGroup("BLOOM 02", false), "Scatter", &BloomSettings::Scatter, 2);
}

static void AddStreamingGroup(UIDebugGroup& group) {
    using Streaming = LevelStreamingService;
    Uses<Streaming> streaming;
    auto addBands = [&](std::string_view label, std::span<const Streaming::ProximityBand> bands, float min, float max,
                        void (Streaming::*set)(LevelPartProximity, float)) {
        UIDebugGroup& row = group.AddHorizontalGroup(label, true);
        for (const auto& band : bands)
            row.AddFloatWidget(UpperCased(NameOf(band.Proximity)), band.Distance, min, max,
                [streaming, set, proximity = band.Proximity](float value) { (*streaming.*set)(proximity, value); });
    };
    addBands("PLAYER DISTANCE PROXIMITY", streaming->GetLevelPartPlayerDistancesByProximity(), 0, 200,
        &Streaming::SetLevelPartPlayerDistanceByProximity);
    group.AddToggleWidget("CAMERA FRUSTUM PROXIMITY", streaming->IsCameraFrustumPartProximityEnabled,
        [streaming](bool isOn) { streaming->IsCameraFrustumPartProximityEnabled = isOn; });
    addBands("CAMERA FRUSTUM PROXIMITY", streaming->GetCameraFrustumFarClipPlaneOffsetsByProximity(), -100, 100,
        &Streaming::SetCameraFrustumFarClipPlaneOffsetsByProximity);

    Uses<SceneRootsActivatorFactory> factory; // all activators read their times from it
    UIDebugGroup& timings = group.AddHorizontalGroup("ACTIVATION TIMINGS", true);
    timings.AddFloatWidget("TARGET PER FRAME (MSEC)", float(factory->TargetActivationDurationPerFrame * 1000), 0, 60,
        [factory](float milliseconds) { factory->TargetActivationDurationPerFrame = milliseconds / 1000.0; });
    timings.AddFloatWidget(" TIME LIMIT (SEC)", float(factory->ActivationTimeLimit), 0, 10,
        [factory](float seconds) { factory->ActivationTimeLimit = seconds; });
}

void InitQualityDebugPage(UIDebugGroup& page) {
    Uses<QualityService> quality;
    UIDebugGroup& levels = page.AddHorizontalGroup("QUALITY", true);
    for (auto [level, name] : MembersOf<QualityLevel>())
        levels.AddButtonWidget(UpperCased(name), [quality, level] { quality->SetQuality(level); });

    Uses<MainCameraService> camera;
    page.AddFloatWidget("RENDER SCALE", camera->GetRenderScale(), 0.2f, 1, [camera](float scale) {
        if (scale > 0) camera->SetRenderScale(scale); // "0" is typed on the way to "0.5"
    });

    UIDebugGroup& fog = page.AddHorizontalGroup("FOG", false);
    fog.AddFloatWidget("START DIST", Environment::FogStart, 0, 150, [](float metres) { Environment::FogStart = metres; });
    fog.AddFloatWidget("END DIST", Environment::FogEnd, 0, 150, [](float metres) { Environment::FogEnd = metres; });

    page.AddToggleWidget("PROPS", quality->GetPropsState(), [](bool isOn) { Services::Get<PropsService>().SetEnabled(isOn); });

    Uses<PostProcessEffectService> effects;
    UIDebugGroup& kinds = page.AddHorizontalGroup("POST PROCESS", true);
    for (auto [kind, name] : MembersOf<PostProcessEffectKind>())
        kinds.AddToggleWidget(name, effects->IsEffectEnabled(kind), [effects, kind](bool isOn) { effects->SetEffectActive(kind, isOn); });

    AddBloomGroups(page);
    AddStreamingGroup(page.AddVerticalGroup("LEVEL STREAMING"));
}

} // namespace Vantor
