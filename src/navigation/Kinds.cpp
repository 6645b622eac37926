#include "navigation/Kinds.h"

#include "navigation/guidance/SpritePathView.h"
#include "platform/data/Describe.h"

namespace Vantor {

void AddGuidanceKinds() { AddKinds<Component, SpritePathView>(); }

} // namespace Vantor
