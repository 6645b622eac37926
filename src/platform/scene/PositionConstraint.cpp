/*
 * Sets the object's world position from the source's, leaving its rotation alone.
 */
#include "platform/scene/PositionConstraint.h"

namespace Vantor::Platform {

void PositionConstraint::OnLateFrame() {
    if (Source) GetObject().SetPosition(Source->Position() + Offset);
}

} // namespace Vantor::Platform
