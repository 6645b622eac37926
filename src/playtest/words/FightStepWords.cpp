/*
 * Registers a command that walks the player to the target of the current guidance, and a fact that
 * tells whether an active backpack object hangs under the player. The command takes its target
 * once, at the start, and from then on only watches whether the guidance still has one.
 */
#include "playtest/words/Words.h"

#include "core/geometry/VectorExtensions.h"
#include "navigation/guidance/NavigationService.h"
#include "player/hub/BackpackObject.h"
#include "playtest/runner/GameFacts.h"
#include "playtest/runner/ScriptRunner.h"
#include "playtest/words/PlayerWords.h"
#include "units/character/Player.h"

namespace Vantor {

// "follow": runs to where the guidance leads now, and stops early when that target is taken away.
static Routine FollowGuidance(std::string) {
    // Only the first active layer is asked. With no active layer the points stay empty, so that
    // case and a layer without points both end in nullopt.
    auto findTarget = []() -> std::optional<Vector3> {
        std::vector<NavigationLayer> layers;
        std::vector<Vector3> points;
        Services::Get<NavigationService>().GetPathActiveLayers(layers);
        if (!layers.empty()) Services::Get<NavigationService>().GetNavigationTargetPoints(layers.front(), points);
        return points.empty() ? std::nullopt : std::optional(points.front());
    };
    std::optional<Vector3> target = findTarget();
    if (!target) throw InvalidData("the guidance leads nowhere");
    RoutineHandle walk = ThePlayer().StartRoutine(GoTo(ToXZ(*target)));
    Undo stand([&walk] { walk.Stop(); });
    // This tests only that a target exists. If the guidance moves on to another point, the walk
    // still heads for the first one.
    co_await Until([&] { return !walk.IsRunning() || !findTarget(); });
}

void AddFightStepWords() {
    ScriptRunner::AddCommand("follow", FollowGuidance);
    GameFacts::Add("player.hasBackpack", [] { return ThePlayer().GetObject().FindDown<BackpackObject>(Inactive::Skip) != nullptr; });
}

} // namespace Vantor
