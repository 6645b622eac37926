#pragma once

#include "core/Core.h"
#include "platform/time/Tween.h"

namespace Vantor {

// How much is seen of all flat things of the world (sprites, words, areas) at and below an object: 1 is how they were made, 0 nothing.
float Visibility(const Object& top);
void SetVisibility(const Object& top, float part);
Tween FadeTo(Object& top, float part, float seconds); // in place of the fade before
void FadeAway(Component& shown, float seconds); // and is switched off then
void StopFading(const Object& top);

} // namespace Vantor
