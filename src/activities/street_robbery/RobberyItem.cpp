/*
 * Switches the looks and ground markers of a robbable item. Two flags, robbable and quest, decide
 * together which marker shows, and a robbed item shows neither.
 */
#include "activities/street_robbery/RobberyItem.h"

#include "core/utility/Fading.h"

namespace Vantor {

void Check(const RobberyObjectConfig& config, Problems& problems) {
    // Equal values are refused too, since the maximum is exclusive.
    if (config.MoneyReward[0] >= config.MoneyReward[1]) problems.Add("MoneyReward", "the first must be below the second");
    if (config.Spraying && !config.InHandItem) problems.Add("InHandItem", "spraying needs a can");
}

void RobberyItem::SetRobbable(bool isRobbable) {
    _isRobbable = isRobbable;
    _visualObjectCracked->SetActive(!isRobbable);
    SwitchZone(_isQuest);
}

void RobberyItem::SwitchZone(bool isQuest) {
    _isQuest = isQuest;
    _normalAreaZone->SetActive(_isRobbable && !isQuest);
    _questAreaZone->SetActive(_isRobbable && isQuest);
}

void StreetRobberyItem::SetRobbable(bool isRobbable) {
    // Must compare before the base call overwrites the flag, so the particles play only on a real
    // change.
    if (isRobbable != IsRobbable()) _particles->Play();
    RobberyItem::SetRobbable(isRobbable);
    _visualObject->SetActive(isRobbable);
}

void SprayRobberyItem::SetProgress(float percentage) {
    // SetRobbable(true) hides this visual, so progress has to be set after it.
    _visualObjectCracked->SetActive(true);
    SetVisibility(*_visualObjectCracked, percentage);
}

} // namespace Vantor
