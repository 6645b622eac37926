#pragma once

#include "core/Core.h"

namespace Vantor {

// Checks that the arrow leads to a place that the world map marks, if it marks any. A fault is thrown as InvalidData.
class GuidanceWatch {
public:
    void Look(); // once a frame

private:
    float _apartFor = 0; // s
};

} // namespace Vantor
