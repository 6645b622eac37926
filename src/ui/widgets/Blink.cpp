/*
 * Shifts a shine by rewriting vertex data: SetPosition stores the new position and marks the
 * graphic changed, and a rebuild then reaches ModifyMesh through the hook set in OnPrepared.
 * Tweens animate it by calling SetPosition, until OnDisabled kills them.
 */
#include "ui/widgets/Blink.h"

#include "ui/tweening/TweenElement.h"

namespace Vantor {

void Blink::OnPrepared() {
    GetObject().Get<Graphic>().OnBuild = [this](std::vector<UiVertex>& triangles) {
        if (IsActiveInTree() && IsEnabled()) ModifyMesh(triangles);
    };
}

void Blink::ModifyMesh(std::vector<UiVertex>& triangles) const {
    Vector2 size = Rectangle::Of(*this).Size();
    for (UiVertex& vertex : triangles) {
        Vector2 place{vertex.Position.x / size.x, vertex.Position.y / size.y};
        // In an image of 200 by 100, the vertex (150, 50) has the place (0.75, 0.5); with
        // _position (0.25, 0) it gets (0, 0), the shine's origin.
        vertex.Uv[1] = (place - Vector2(0.5f) - _position) * _tiling;
    }
}

void Blink::SetPosition(Vector2 position) {
    if (position == _position) return;
    _position = position;
    GetObject().Get<Graphic>().MarkChanged();
}

Tween Blink::DoPosition(Vector2 position, float duration) {
    return To(*this, &Blink::GetPosition, &Blink::SetPosition, position, duration);
}

Tween Blink::DoPlayAnimation() {
    Sequence all(*this);
    if (!_isAnimate) return all;
    SetPosition(_fromPosition);
    return all.Append(DoPosition(_targetPosition, _duration).With(_ease))
        .Interval(_delayLoop)
        .Looped(_loop, _loopType)
        .On(ClockOf(_ignoreTimeScale));
}

void Blink::OnEnabled() {
    if (_isAnimateOnEnable) DoPlayAnimation();
}

void Blink::OnDisabled() { KillTweens(*this); }

} // namespace Vantor
