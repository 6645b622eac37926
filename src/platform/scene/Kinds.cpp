/*
 * Makes PositionConstraint known as a Component that content files can name.
 */
#include "platform/scene/Kinds.h"

#include "platform/data/Describe.h"
#include "platform/scene/PositionConstraint.h"

namespace Vantor::Platform {

void AddSceneKinds() { AddKinds<Component, PositionConstraint>(); }

} // namespace Vantor::Platform
