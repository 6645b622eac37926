/*
 * Keeps the ids of the unlocked businesses and plays the scene that presents a new one. Views are
 * gathered as scenes are added, and districts unlocked by finished steps are entered at the start
 * without a show. SpotsUnlockRoutine holds the player, loads the places behind a black screen,
 * visits each matching spot and then records the id. A visit starts and ends in black, which hides
 * the camera's jumps.
 */
#include "quests/business/BusinessSpotService.h"

#include "cameras/rig/CameraMover.h"
#include "core/geometry/VectorExtensions.h"
#include "core/services/CoroutineHost.h"
#include "hud/announcers/UIAnnouncerPanel.h"
#include "player/hub/PlayerService.h"
#include "story/LastingSteps.h"
#include "story/QuestLineStateService.h"
#include "ui/root/UISystem.h"
#include "world/levels/LoadingViewService.h"
#include "world/streaming/LevelStreamingService.h"
#include "world/streaming/SceneRootsProvider.h"
#include "world/streaming/WorldPreprocessConfig.h"

#include <algorithm>
#include <utility>

namespace Vantor {

void BusinessSpotService::OnStart() {
    for (const auto* step : Services::Get<QuestLineStateService>().FindDone<UnlockDistrictConfig>())
        for (const std::string& id : step->BusinessIdValues) UnlockSpotInstantly({id});
}

void BusinessSpotService::AddScene(Scene scene) {
    for (BusinessSpotView* view : FindAllPlaced<BusinessSpotView>(scene)) _views.emplace_back(view);
}

void BusinessSpotService::UnlockSpotInstantly(const BusinessId& businessId) {
    // A business can arrive here more than once, from a finished step and from the scene; the
    // check keeps each id single.
    if (!Contains(_unlockedIds, businessId)) _unlockedIds.push_back(businessId);
}

Routine BusinessSpotService::SpotsUnlockRoutine(BusinessId businessId) {
    std::span<const Vector3> points = Services::Get<LevelPreprocessConfig>().GetBusinessSpotWorldPoints(businessId);
    if (points.empty()) co_return;
    auto& streaming = Services::Get<LevelStreamingService>();
    auto& loading = Services::Get<LoadingViewService>();
    Undo heldPlayer = Services::Get<PlayerService>().Disable();
    // Each request lasts as long as its Undo, so the list has to live until the last visit is
    // over.
    std::vector<Undo> requests;
    for (Vector3 point : points) requests.push_back(streaming.AddWorldPointRequest(point));
    co_await loading.ShowBlackScreenRoutine();
    // A point outside the streamed world never loads, so waiting for it would leave the screen black.
    const auto& world = Content::Only<WorldPreprocessConfig>();
    co_await Until([&] {
        return std::ranges::all_of(points, [&](Vector3 point) { return !world.Contains(point) || streaming.IsWorldPointLoaded(point); });
    });

    bool hasLooked = false;
    for (size_t index = 0; index < _views.size(); ++index) { // by index: a level part may load during the wait and add views
        if (_views[index]->BusinessId() != businessId) continue;
        hasLooked = true;
        co_await VisitRoutine(_views[index]);
    }

    requests.clear();
    // The screen is black here, so the jump back is not seen. If no view matched, the camera was
    // never moved.
    if (hasLooked) Services::Get<CameraMover>().ReturnFromGranularInstant();
    heldPlayer.Now();
    UnlockSpotInstantly(businessId);
    co_await loading.HideBlackScreenRoutine();
}

Routine BusinessSpotService::VisitRoutine(Ref<BusinessSpotView> view) {
    constexpr float orbitTime = 1.5f; // seconds
    auto& camera = Services::Get<CameraMover>();
    auto& loading = Services::Get<LoadingViewService>();
    Pose placement = view->GetUnlockCameraPlacement();
    camera.LookGranularInstant(placement);
    co_await loading.HideBlackScreenRoutine();
    UISystem::Get<UIAnnouncerPanel>().ShowBusinessUnlocked();
    float angle = CalculateAngleToRotate(placement.Position, view->GetObject().GetPose());
    // Runs beside this routine; the wait of the same length below lets the orbit finish before the
    // screen goes black.
    Services::Get<CoroutineHost>().StartRoutine(camera.RotateAbout(view->GetUnlockCameraRotationPivot(), angle, orbitTime, Ease::OutSine));
    co_await Seconds(orbitTime);
    co_await loading.ShowBlackScreenRoutine();
}

float BusinessSpotService::CalculateAngleToRotate(Vector3 cameraPosition, const Pose& spot) {
    // Compares the view towards the spot with the spot's own axis, both laid flat. If the camera
    // faces the front, the axis is turned round, so that the angle between them stays within a
    // right angle. Doubling and negating it swings the camera to the mirrored side: 20 degrees off
    // the axis gives a turn of 40 back across it.
    Vector3 toSpot = Normalize(Flat(spot.Position - cameraPosition)), forward = Normalize(Flat(spot.Rotation * Vector3{0, 0, 1}));
    return -2 * SignedAngle(Dot(toSpot, forward) < 0 ? -forward : forward, toSpot, WorldUp);
}

} // namespace Vantor
