#pragma once

namespace Vantor {

void PlayPressFeedback(); // the light vibration and the click of a HUD button

} // namespace Vantor
