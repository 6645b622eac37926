/*
 * Moves an object along a curve through a randomly shifted middle point while it grows, shrinks
 * and turns. The routine ends with the movement.
 */
#include "hud/feedback/ResourcesFlyHelper.h"

#include "platform/base/Random.h"
#include "platform/tweens/Tween.h"

#include <array>

namespace Vantor {

Routine ResourcesFlyHelper::FlyRoutine(Ref<Object> thing, ResourcesFlyData data) {
    Vector3 start = thing->Position(), middle = (start + data.EndPoint) / 2;
    Vector3 aside = Normalize(Cross(data.EndPoint - middle, WorldUp));
    // An offset of (2, 0.5) shifts the middle by up to 1 m to either side and lifts it 0.5 m.
    middle += aside * (GameRandom().Between(-0.5f, 0.5f) * data.MiddleOffset.x) + WorldUp * data.MiddleOffset.y;

    thing->SetRotation(FromEuler({0, GameRandom().Between(0, 360), 0}));
    thing->SetLocalScale({});
    ScaleTo(*thing, 1, 0.2f * data.FlyTime);
    // With a FlyTime of 1 s it grows until 0.2 s and shrinks from 0.6 s to the end.
    ScaleTo(*thing, 0.25f, 0.4f * data.FlyTime).Delayed(0.6f * data.FlyTime);
    TurnLocalTo(*thing, -aside * data.RotateAngle, data.FlyTime, Turn::AddLocal);
    co_await MoveAlong(*thing, std::array{start, middle, data.EndPoint}, data.FlyTime).With(Ease::OutQuad);
}

} // namespace Vantor
