#include "hud/Kinds.h"

#include "hud/controls/UIClickableZoneJoystick.h"
#include "hud/controls/UIJoystick.h"
#include "platform/data/Describe.h"

namespace Vantor {

void AddHudKinds() { AddKinds<Component, UIClickableZoneJoystick, UIJoystick, UIJoystickZone>(); }

void AddHudServices(ServiceMakers&, GameplayServicesInitter&) {}

} // namespace Vantor
