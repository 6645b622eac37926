#pragma once

namespace Vantor {

// The announcements that a quest can ask for. Each waits for a tap.
enum class AnnouncerType { WeaponUpgrade = 1, ShopUnlock, Salvage };

} // namespace Vantor
