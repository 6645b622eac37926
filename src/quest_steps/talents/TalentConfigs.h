/*
 * Holds an empty config, as the TalentsTutorial step reads no settings.
 */
#pragma once

#include "core/Core.h"

namespace Vantor {

struct TalentsTutorialConfig {};

} // namespace Vantor
