#pragma once

#include "core/Core.h"
#include "platform/base/Event.h"

namespace Vantor::Platform {
class Button;
}

namespace Vantor {

void PlayPressFeedback(); // the light vibration and the click of a HUD button

void RaiseWithPressFeedback(Button& button, Owner& view, Event<>& event); // at each click, as long as the view exists

} // namespace Vantor
