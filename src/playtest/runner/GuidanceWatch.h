#pragma once

#include "core/Core.h"

namespace Vantor {

// Checks that all signs of a task lead to one place: the arrow, the route and the marks on the world map. A fault is thrown as InvalidData.
class GuidanceWatch {
public:
    void Look(); // once a frame

private:
    float _apartFor = 0; // s
};

} // namespace Vantor
