#pragma once

#include "platform/base/Ref.h"
#include "platform/outside/Device.h"

namespace Vantor::Platform {

// A stand-in for machines without notifications: it accepts and numbers them, but never shows one.
Own<INotificationCenter> UnseenNotifications();

} // namespace Vantor::Platform
