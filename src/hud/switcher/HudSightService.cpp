#include "hud/switcher/HudSightService.h"

#include "bandits/spawning/BanditsNpcService.h"
#include "hud/switcher/HudVisibilitySwitcher.h"
#include "navigation/guidance/NavigationService.h"
#include "platform/scene/Scenes.h"
#include "platform/time/Clock.h"
#include "player/hub/Player.h"
#include "units/widgets/FloorWidgets.h"

namespace Vantor {

// The middle and the ends of all signs on the ground that warn of an attack.
template <class Widget> static void AddWarnedGround(std::vector<Vector3>& points) {
    for (const Widget* warning : Scenes::FindAll<Widget>(Inactive::Skip))
        for (Vector3 place : {Vector3(), Vector3(0.5f, 0, 0), Vector3(-0.5f, 0, 0), Vector3(0, 0, 0.5f), Vector3(0, 0, -0.5f)})
            points.push_back(warning->GetObject().PointToWorld(place));
}

// A near place that the arrow leads to, the ring around it, and the mark above it.
static void AddGoals(std::vector<Vector3>& points) {
    constexpr float near = 25; // m
    static std::vector<NavigationLayer> layers; // both are reused: this runs all the time
    static std::vector<Vector3> goals;
    const auto& guidance = Services::Get<NavigationService>();
    guidance.GetPathActiveLayers(layers);
    for (const NavigationLayer& layer : layers) {
        guidance.GetNavigationTargetPoints(layer, goals);
        std::erase_if(goals, [](Vector3 goal) { return Distance(goal, Services::Get<Player>().Position()) > near; });
        for (Vector3 goal : goals)
            for (Vector3 part : {Vector3(0, 0.1f, 0), Vector3(0, 1, 0), Vector3(0, 2.2f, 0), Vector3(1, 0.1f, 0), Vector3(-1, 0.1f, 0),
                     Vector3(0, 0.1f, 1), Vector3(0, 0.1f, -1)})
                points.push_back(goal + part);
    }
}

void HudSightService::OnUpdate() {
    static std::vector<Vector3> points; // reused: this runs all the time
    if (Clock::Frame() % 10 != 0) return;
    points.clear();
    auto add = [](const Character& character) {
        for (float height : {0.1f, 1.2f}) points.push_back(character.Position() + WorldUp * height);
    };
    for (const auto& [point, context] : Services::Get<BanditsNpcService>().SpawnedContexts())
        if (!context.IsDeathStarted() && context.Behaviour->IsAggroed()) add(*context.Character);
    if (!points.empty()) {
        add(Services::Get<Player>());
        AddWarnedGround<CircleFloorWidget>(points);
        AddWarnedGround<ArrowFloorWidget>(points);
    } else {
        AddGoals(points);
    }
    Services::Get<HudVisibilitySwitcher>().KeepInSight(points);
}

} // namespace Vantor
