#pragma once

#include "core/Core.h"
#include "platform/tweens/Tween.h"

namespace Vantor {

// The opacity of all flat renderers (sprites, texts, areas) on an object and its children: 1 is as authored, 0 is invisible.
float Visibility(const Object& top);
void SetVisibility(const Object& top, float part);
Tween FadeTo(Object& top, float part, float seconds); // replaces a running fade
void FadeAway(Component& shown, float seconds); // then deactivates the object
void StopFading(const Object& top);

} // namespace Vantor
