/*
 * Describes an obstacle as a solid in the world and keeps its registration with Ground in step
 * with being enabled.
 */
#include "platform/navigation/NavObstacle.h"

#include "platform/navigation/Ground.h"

namespace Vantor::Platform {

NavSolid NavObstacle::Shape() const {
    const Object& object = GetObject();
    return {{object.PointToWorld(Center), object.Rotation()}, Size * object.LossyScale() / 2, Round};
}

Vector3 NavObstacle::Corner() const { return GetObject().PointToWorld(Center + Size / 2); }

void NavObstacle::Switch(bool on) {
    bool lies = on && Mode != Cuts::Never;
    // Only a change goes on to Ground, so each Remove follows an Add.
    if (lies == _lies) return;
    _lies = lies;
    lies ? Ground::Get().Add(*this) : Ground::Get().Remove(*this);
}

void NavObstacle::OnEnabled() { Switch(true); }

void NavObstacle::OnDisabled() { Switch(false); }

void NavObstacle::OnPlaced(uint8_t) {
    if (_lies) Ground::Get().Look(*this);
}

} // namespace Vantor::Platform
