/*
 * Keeps the saved quality state, the engine's settings and the settings screen in step: SetQuality
 * and SetFps each store a choice, apply it and show it. OnStart, the player's changes and the
 * benchmark all go through these two. OnAwake has to run before OnStart, because it records the
 * fog distances that SetQuality overwrites and Destroy puts back.
 */
#include "app/quality/QualityService.h"

#include "app/quality/QualityConfig.h"
#include "app/quality/QualityTestBenchmark.h"
#include "app/settings/SettingsPresenter.h"
#include "cameras/rig/CameraMover.h"
#include "core/persistence/StateServices.h"
#include "core/utility/StringConstants.h"
#include "platform/frame/Frame.h"
#include "platform/time/Clock.h"
#include "platform/view/Environment.h"
#include "ui/root/UISystem.h"
#include "vehicles/props/PropsService.h"

namespace Vantor {

static const QualityLevelConfig& ConfigOf(QualityLevel level) { return Content::Only<QualityServiceConfig>().GetQualityLevelConfig(level); }

QualityState& QualityService::State() { return SavedGame().QualityState; }

void QualityService::OnAwake() {
    _fogStartBefore = Environment::FogStart;
    _fogEndBefore = Environment::FogEnd;
}

void QualityService::OnStart() {
    QualityState& state = State();
    // The saved values count only after a completed test and if both are valid. With three rates
    // an index of 3 fails, and High with index 2, which is 60 frames a second, is used instead.
    bool isKnown = state.QualityTestCompleted && !NameOf(state.QualityTestResult).empty() && state.TargetFpsIndex >= 0 &&
                   state.TargetFpsIndex < std::ssize(Fps);
    SetQuality(isKnown ? state.QualityTestResult : QualityLevel::High);
    SetFps(isKnown ? state.TargetFpsIndex : static_cast<int>(Fps.size()) - 1);

    std::vector<std::string> fpsNames;
    for (int fps : Fps) fpsNames.push_back(std::to_string(fps));
    Services::Get<SettingsPresenter>().SetNames({StringConstants::QualityNames.begin(), StringConstants::QualityNames.end()}, fpsNames);
    auto& view = UISystem::Get<UISettingsView>();
    // The index becomes the level by a plain cast, so the names given to the settings have to be
    // in the order of the enum's values.
    view.QualityChanged.Subscribe(*this, [this](int index) { SetQuality(static_cast<QualityLevel>(index)); });
    view.FpsChanged.Subscribe(*this, &QualityService::SetFps);
}

void QualityService::ShowInSettings() {
    Services::Get<SettingsPresenter>().SetQualityModel(static_cast<int>(State().QualityTestResult), State().TargetFpsIndex);
}

void QualityService::Destroy() {
    Environment::FogStart = _fogStartBefore;
    Environment::FogEnd = _fogEndBefore;
}

void QualityService::SetQuality(QualityLevel level) {
    // Looked up first, so that a level without a config throws before anything is stored or
    // applied.
    const QualityLevelConfig& config = ConfigOf(level);
    State().QualityTestResult = level;
    Environment::Quality = static_cast<int>(level);
    Clock::SetFixedStep(config.FixedDeltaTime);
    auto& camera = Services::Get<CameraMover>();
    camera.SetCustomCullingMatrixEnabled(config.CustomCullingMatrixEnabled);
    if (config.HasFarRenderedObjects)
        camera.SetCameraFarPlaneByLayer(config.CameraFarPlane, config.FogEndDistance);
    else
        camera.SetCameraFarPlane(config.CameraFarPlane);
    Services::Get<PropsService>().SetEnabled(config.ArePropsEnabled);
    Services::Get<MainCameraService>().SetRenderScale(config.RenderScale);
    Environment::FogStart = config.FogStartDistance;
    Environment::FogEnd = config.FogEndDistance;
    ShowInSettings();
}

void QualityService::SetFps(int index) {
    // A negative index becomes a huge one by the cast, so at throws for it too, before the state
    // changes.
    App::TargetFrameRate = Fps.at(static_cast<size_t>(index));
    State().TargetFpsIndex = index;
    ShowInSettings();
}

QualityLevel QualityService::GetCurrentQuality() const { return State().QualityTestResult; }

bool QualityService::GetPropsState() const { return ConfigOf(GetCurrentQuality()).ArePropsEnabled; }

void QualityService::TryStartQualityTest() {
    // OnStart stores its default level without setting this flag, so the test can still run
    // afterwards.
    if (!State().QualityTestCompleted) StartRoutine(QualityTestRoutine());
}

Routine QualityService::QualityTestRoutine() {
    QualityLevel level = co_await QualityTestBenchmark::Run();
    // Marked only once the run has ended, so an interrupted test is repeated at the next call.
    State().QualityTestCompleted = true;
    SetQuality(level);
    // The level's number doubles as the index into Fps, so the levels and the rates have to match
    // in order and count.
    SetFps(static_cast<int>(level));
}

} // namespace Vantor
