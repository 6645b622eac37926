/*
 * Names parts of the HUD by explicit numbers; 6 and 10 are skipped, so a value is not its
 * position.
 */
#pragma once

namespace Vantor {

enum class HudElementType {
    Minimap = 0,
    InventoryButton = 1,
    PlayerProgressionPanel = 2,
    WeaponPanel = 3,
    Quests = 4,
    SettingsButton = 5,
    ResourcesCounter = 7,
    TransportEnterButton = 8,
    TransportSpawnButton = 9,
    DailyQuests = 11,
    InventoryBat = 12,
    TalentsButton = 13,
    ResourceFeedback = 14,
};

} // namespace Vantor
