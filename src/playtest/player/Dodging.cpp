/*
 * Finds a place to step to when the ground under the player is threatened. The warnings and
 * bandits are read from the scene at each call, and FindDodge scores 60 places around the player,
 * five distances in twelve directions, by their distance to both. All distances are flat, so
 * height plays no part.
 */
#include "playtest/player/Dodging.h"

#include "bandits/battle_areas/BattleAreaService.h"
#include "bandits/spawning/BanditsNpcService.h"
#include "combat/weapons/SniperLineView.h"
#include "core/geometry/CircleSegmentDrawer.h"
#include "core/geometry/VectorExtensions.h"
#include "core/utility/GameplayUtility.h"
#include "core/utility/Helper.h"
#include "platform/scene/Scenes.h"
#include "playtest/player/Walker.h"
#include "units/widgets/FloorWidgets.h"

namespace Vantor {

// Metres from a place to the nearest warning on the ground; negative inside one.
static float DistanceToWarnings(Vector3 place) {
    constexpr float laneLength = 5, shotLength = 12, laneRadius = 1; // m
    float nearest = INFINITY;
    for (const auto* circle : Scenes::FindAll<CircleFloorWidget>(Inactive::Skip)) {
        const Object& shown = circle->GetObject();
        // The scale is the diameter: with a scale of 4, a place 5 m from the middle is 3 m clear,
        // and one at 1 m gives -1.
        nearest = std::min(nearest, Distance(ToXZ(place), ToXZ(shown.Position())) - shown.LocalScale().x / 2);
    }
    for (const auto* blast : Scenes::FindAll<CircleSegmentDrawer>(Inactive::Skip)) // of a grenade
        if (blast->IsEnabled()) nearest = std::min(nearest, Distance(ToXZ(place), ToXZ(blast->GetObject().Position())) - blast->Radius());
    for (const auto* arrow : Scenes::FindAll<ArrowFloorWidget>(Inactive::Skip)) {
        const Object& shown = arrow->GetObject();
        if (shown.LocalScale().z <= 1 || !shown.Parent()) continue; // at rest, or the lunge has begun
        Vector2 start = ToXZ(shown.Parent()->Position()), end = start + ToXZ(shown.Forward()) * laneLength;
        // The lane is a segment with a width: the distance to its nearest point, less 1 m to
        // either side.
        nearest = std::min(nearest, Distance(ToXZ(place), CalculateClosestPointOnSegment(start, end, ToXZ(place))) - laneRadius);
    }
    for (const auto* line : Scenes::FindAll<SniperLineView>(Inactive::Skip)) {
        const Object& shown = line->GetObject();
        Vector2 start = ToXZ(shown.Position()), end = start + ToXZ(shown.Forward()) * shotLength;
        if (!line->IsRed() || FlatDistanceTo(shown.Position()) < 1) continue; // of the player's own gun
        nearest = std::min(nearest, Distance(ToXZ(place), CalculateClosestPointOnSegment(start, end, ToXZ(place))) - laneRadius);
    }
    return nearest;
}

static float DistanceToBandits(Vector3 place) {
    float nearest = INFINITY;
    for (const auto& [point, context] : Services::Get<BanditsNpcService>().SpawnedContexts())
        if (!context.IsDeathStarted()) nearest = std::min(nearest, Distance(ToXZ(place), ToXZ(context.Character->Position())));
    return nearest;
}

std::optional<Vector3> FindDodge(Vector3 here) {
    constexpr float edge = 0.3f, clearance = 1.5f; // m; a walk ends short of its goal
    constexpr float farEnough = 6; // m; bandits further away don't matter
    // Empty means that no dodge is needed, but also, at the end, that no place will do.
    if (DistanceToWarnings(here) >= edge) return std::nullopt;
    std::optional<Vector3> best;
    float bestScore = -INFINITY;
    for (float reach : {2.0f, 3.0f, 4.0f, 5.0f, 6.0f})
        for (int heading = 0; heading < 360; heading += 30) {
            Vector3 way = AngleAxis(float(heading), WorldUp) * Vector3{0, 0, 1}, place = here + way * reach, beyond = place + way;
            float room = std::min(DistanceToWarnings(place), clearance);
            // Room counts most. With bandits far off, 2 m away and 1.5 m clear scores 6 - 3 + 15 =
            // 18, but only 8 if 0.5 m clear. A bandit 1 m from the first place lowers it to 13,
            // and a free place at 4 m wins with 15. The caps keep infinite distances out of the
            // sum.
            float score = std::min(DistanceToBandits(place), farEnough) - 1.5f * reach + 10 * room;
            // The way is checked 2 m past the place, so that the player does not end up right
            // against a wall. This test comes last, after the cheap ones.
            if (room < edge || score <= bestScore || HasObstacleOrCar(here, beyond + way)) continue;
            // Tested 1 m beyond the place, which keeps the dodge off the very edge of the battle
            // area.
            if (!Services::Get<BattleAreaService>().IsPointInsideEnteredActiveArea(beyond)) continue;
            best = place;
            bestScore = score;
        }
    return best;
}

} // namespace Vantor
