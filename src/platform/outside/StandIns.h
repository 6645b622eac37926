#pragma once

#include "platform/base/Ref.h"
#include "platform/outside/Device.h"

namespace Vantor::Platform {

// For machines that have nothing of the kind.
Own<IReachability> AlwaysOnline();
Own<INotificationCenter> UnseenNotifications(); // allowed and numbered, and nobody is ever shown one

} // namespace Vantor::Platform
