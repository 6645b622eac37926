#pragma once

#include "core/Core.h"
#include "navigation/guidance/GuidanceMark.h"

#include <string>

namespace Vantor {

// Leads the player to a construct, or to its pile. While the construct is not in the world nothing is shown, and Update tries again.
class NavigationToConstruct {
public:
    NavigationToConstruct(std::string constructId, NavigationLayer layer, NavigationType type)
        : _constructId(std::move(constructId)), _layer(std::move(layer)), _type(type) {}

    void SetToPile() { _isToPile = true; }

    void Start();
    void Update();
    void Stop();

private:
    std::string _constructId;
    NavigationLayer _layer;
    NavigationType _type;
    GuidanceMark _mark;
    bool _isToPile = false, _isWanted = false, _isShown = false;
};

} // namespace Vantor
