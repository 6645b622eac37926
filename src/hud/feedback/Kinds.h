#pragma once

namespace Vantor {

void AddHudFeedbackKinds(); // counters, fly-ins and progress bars

} // namespace Vantor
