#pragma once

#include "platform/base/Ref.h"
#include "platform/outside/Device.h"

namespace Vantor::Platform {

// Stand-ins for machines without these services.
Own<IReachability> AlwaysOnline();
Own<INotificationCenter> UnseenNotifications(); // accepts and numbers notifications, but never shows one

} // namespace Vantor::Platform
