/*
 * Flies a list of items to a destination by giving each its own tween sequence, with starts a
 * short interval apart. In each flight, flyOut gets the item's index just before its sequence is
 * built and flyIn gets it on completion. Flights within one call last equally long, so a routine
 * awaits only the tween started last. Items must outlive their flights, as some completion
 * callbacks hold plain references to them.
 */
#include "ui/tweening/UIAnimations.h"

#include "core/utility/GameplayCameraWrapper.h"
#include "platform/base/Random.h"
#include "platform/tweens/Tween.h"

#include <cmath>

namespace Vantor {

namespace {

constexpr float RotatePower = 360; // degrees
constexpr Vector3 Right{1, 0, 0}, Ahead{0, 0, 1};

Vector3 RandomDirection() {
    Vector2 direction = Normalize(GameRandom().InUnitCircle());
    return {direction.x, direction.y, 0};
}

void CallIfSet(const UIAnimations::FlyCall& call, size_t index) {
    if (call) call(int(index));
}

// Scatters all items at once from one point.
void Burst(const UIAnimations::Points& points, Vector3 startPos, float scatterMagnitude) {
    for (const auto& point : points) {
        Object& item = point->GetObject();
        item.SetActive(true);
        item.SetPosition(startPos);
        MoveTo(item, startPos + RandomDirection() * scatterMagnitude, 0.5f).With(Ease::OutQuad);
        ScaleTo(item, 1, 0.35f).With(Ease::OutQuad);
        TurnLocalTo(item, WorldUp * RotatePower, 1.3f, Turn::AddLocal);
    }
}

Tween FlyAlong(Object& item, std::initializer_list<Vector3> path, Ease ease) {
    // The shrink starts at 0.4 and lasts 0.4 seconds, so it ends together with the 0.8 second
    // path.
    return Sequence(item).Join(MoveAlong(item, path, 0.8f).With(ease)).Insert(0.4f, ScaleTo(item, 0.33f, 0.4f).With(Ease::InQuad));
}

} // namespace

Routine UIAnimations::CircleAnim2d(Points points, Vector3 destination, CircleAnimationConfig config, FlyCall flyOut, FlyCall flyIn) {
    Tween last;
    for (const auto& point : points) {
        Object& item = point->GetObject();
        item.SetLocalScale(Vector3(0));
        float turn = GameRandom().Between(10.0f, 20.0f) * (GameRandom().Between(0.0f, 1.0f) > 0.5f ? 1 : -1);
        last = Sequence(item)
                   .Append(ScaleTo(item, 1.2f, 0.15f).With(Ease::Linear))
                   .Append(ScaleTo(item, 1, 0.15f).With(Ease::Linear))
                   .Insert(0, MoveLocalTo(item, item.LocalPosition() + RandomDirection() * 200, config.ScatterDuration).With(Ease::OutExpo))
                   .Insert(0, TurnLocalTo(item, Ahead * turn, config.ScatterDuration, Turn::AddLocal).With(Ease::OutQuad))
                   .On(TimeKind::Scaled);
    }
    // All scatters start together and last equally long, so the last stands for all. An empty list
    // leaves no tween to await.
    if (!points.empty()) co_await last;

    for (size_t i = 0; i < points.size(); ++i) {
        CallIfSet(flyOut, i);
        Object& item = points[i]->GetObject();
        // LocalPosition is relative to the parent, so the world destination must be converted
        // before the two are subtracted.
        Vector3 goal = item.Parent() ? item.Parent()->PointToLocal(destination) : destination;
        float whole = config.BackFlightDuration + config.ForwardFlightDuration;
        // Backs off by 60 units before flying in: with the goal to the right, the item first moves
        // left. Shrinking and turning span both parts, 0.2 + 0.7 = 0.9 seconds by default.
        last = Sequence(item)
                   .Append(MoveLocalTo(item, Normalize(goal - item.LocalPosition()) * -60, config.BackFlightDuration)
                           .With(Ease::Linear)
                           .Relative())
                   .Append(MoveTo(item, destination, config.ForwardFlightDuration).With(Ease::OutCubic))
                   .Insert(0, ScaleTo(item, 0.3f, whole).With(Ease::InQuad))
                   .Insert(0, TurnLocalTo(item, Ahead * RotatePower, whole, Turn::AddLocal).With(Ease::Linear))
                   .On(TimeKind::Scaled)
                   .OnComplete(item, [&item, flyIn, i] {
                       // Clears the 0.3 scale and the tilt left from the scatter before flyIn
                       // runs.
                       item.SetLocalScale(Vector3(1));
                       item.SetLocalRotation({});
                       CallIfSet(flyIn, i);
                   });
        co_await Seconds(config.FlightInterval);
    }
    co_await last;
}

Routine UIAnimations::CircleAnim3d(
    Points points, Vector3 startPos, Vector3 destination, FlyCall flyOut, FlyCall flyIn, float scatterMagnitude) {
    Burst(points, startPos, scatterMagnitude);
    Tween last;
    for (size_t i = 0; i < points.size(); ++i) {
        if (i > 0) co_await Seconds(0.05f, TimeKind::Real);
        CallIfSet(flyOut, i);
        Object& item = points[i]->GetObject();
        // Read only now, since the burst may have moved the item: the fifth leaves after about 0.2
        // seconds, during the 0.5 second scatter.
        Vector3 from = item.Position(), middle = (from + destination) / 2;
        Vector3 aside = Normalize(Cross(destination - middle, WorldUp)) * GameRandom().Between(0.0f, 5.0f);
        // The z offset is forced to be negative or zero whichever way the item flies. From (0, 0,
        // 0) to (10, 0, 0), with WorldUp (0, 1, 0) and a random 3, the bend is (5, 0, -3).
        Vector3 bend = middle + Vector3(aside.x, aside.y, -std::abs(aside.z));
        last = FlyAlong(item, {from, bend, destination}, Ease::InQuad).OnComplete(item, [&item, flyIn, i] {
            CallIfSet(flyIn, i);
            item.Destroy();
        });
    }
    co_await last;
}

Routine UIAnimations::CircleAnim3d(
    Points points, Vector3 startPos, Vector3 midPos, Vector3 destination, FlyCall flyOut, FlyCall flyIn, float scatterMagnitude) {
    if (points.empty()) co_return;
    Burst(points, startPos, scatterMagnitude);
    // As long as the move in Burst, so that the items have spread before the first one leaves.
    co_await Seconds(0.5f, TimeKind::Real);
    Tween last;
    for (size_t i = 0; i < points.size(); ++i) {
        if (i > 0) co_await Seconds(0.08f, TimeKind::Real);
        CallIfSet(flyOut, i);
        Object& item = points[i]->GetObject();
        Vector3 bend = midPos + Right * GameRandom().Between(0.0f, 2.0f);
        last = FlyAlong(item, {item.Position(), bend, destination}, Ease::InOutCirc).OnComplete(item, [&item, flyIn, i] {
            CallIfSet(flyIn, i);
            item.SetActive(false);
        });
    }
    co_await last;
}

Routine UIAnimations::ChestTokenAnim3d(Points points, Vector3 destination, FlyCall flyOut, FlyCall flyIn) {
    constexpr float Half = 0.325f; // seconds
    for (const auto& point : points) {
        point->SetActive(true);
        point->GetObject().SetLocalScale(Vector3(0));
    }
    Tween last;
    for (size_t i = 0; i < points.size(); ++i) {
        if (i > 0) co_await Seconds(0.08f, TimeKind::Real);
        CallIfSet(flyOut, i);
        Object& item = points[i]->GetObject();
        Vector3 from = item.Position(), middle = (from + destination) / 2;
        // The ends are shifted by 10 and the middle by 20 towards negative z, so the path bulges
        // that way.
        std::initializer_list<Vector3> path{from - Ahead * 10, middle + Vector3(1.5f, 1, -20), destination - Ahead * 10};
        last = Sequence(item)
                   .Join(MoveAlong(item, path, 2 * Half).With(Ease::OutQuad))
                   .Join(ScaleTo(item, 1, Half))
                   .Insert(Half, ScaleTo(item, 0, Half))
                   .OnComplete(item, [flyIn, i] { CallIfSet(flyIn, i); });
    }
    co_await last;
}

Routine UIAnimations::RotateAnim(Points points) {
    for (const auto& point : points) {
        Object& item = point->GetObject();
        Vector3 angles = ToEuler(item.Rotation());
        for (int half = 0; half < 2; ++half) {
            // Two targets are needed because a full turn as one rotation equals its start. At 179
            // degrees, just under a half turn, the shorter way round is unambiguous.
            angles.y += 179;
            co_await TurnTo(item, FromEuler(angles), 0.1f).With(Ease::Linear);
        }
    }
}

Vector3 WorldToastUtility::CalculateToastPosition(
    const GameplayCameraWrapper& gameplayCamera, const Rectangle& toastParent, Vector3 worldPoint) {
    Vector3 seen = gameplayCamera.WorldToViewportPoint(worldPoint);
    Rect place = toastParent.Local();
    // With Min (-400, -300) and Size (800, 600), a point seen at (0.75, 1.2) is clamped to (0.75,
    // 1) and gives the local point (200, 300).
    Vector2 local = place.Min + Vector2(Clamp01(seen.x), Clamp01(seen.y)) * place.Size;
    return toastParent.GetObject().PointToWorld({local.x, local.y, 0});
}

} // namespace Vantor
