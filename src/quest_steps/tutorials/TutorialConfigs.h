/*
 * Holds the parameters of the tutorial steps; only the last upgrade lesson takes one.
 */
#pragma once

#include "core/Core.h"

#include <string>

namespace Vantor {

struct ShowPlayerMovementTutorialConfig {};

struct CameraRotateTutorialConfig {};

struct EnableWeaponPanelSwitchTutorialConfig {};

struct UpgradeTutorialLastStageConfig {
    std::string Title;
};

} // namespace Vantor
