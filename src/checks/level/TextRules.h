#pragma once

namespace Vantor {

class CheckedLevel;

// Reports labels and quest texts that hold a place such as {0}, which no code fills.
void CheckTexts(const CheckedLevel& level);

} // namespace Vantor
