#pragma once

namespace Vantor {

class CheckedLevel;

// What the code expects of the level's views: each kind of view is in the pack exactly once, and has the clips that it plays by name.
void CheckViews(const CheckedLevel& level);

} // namespace Vantor
