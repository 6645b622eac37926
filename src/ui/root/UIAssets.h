#pragma once

#include "ui/widgets/UIImageAndTitle.h"

namespace Vantor {

// View templates that gameplay code copies itself.
struct UIAssets {
    const UIImageAndTitle* UiModifierSkill = nullptr; // one perk of a boss
};

} // namespace Vantor
