#pragma once

#include "core/Core.h"
#include "core/services/Services.h"
#include "core/utility/StringConstants.h"
#include "economy/collectables/CollectableRewardRequest.h"
#include "platform/time/Routine.h"

#include <string_view>
#include <vector>

namespace Vantor {

class CollectablesService;
class NavigationPointerView;
class UIWeaponCollectOverhead;

// A weapon that lies in the world under its name plate and is then flown to the player. Call Init, then either AutoRun, or
// CreateOverheadAndPointer and later CollectWeaponAndFinalize.
class CollectWeaponCore final : public Owner {
public:
    void Init(const WeaponSpecification& weaponSpecification, Vector3 position, Vector3 direction, float spreadSpeed, float spreadAngle,
        RewardCredit credit = RewardCredit::OnArrival);

    void Init(const WeaponSpecification& weaponSpecification, Vector3 position, float spreadSpeed) {
        Init(weaponSpecification, position, {}, spreadSpeed, 0);
    }

    void CreateOverheadAndPointer(bool showPointer);
    Routine AutoRun(bool showPointer); // rarer weapons lie longer
    Routine CollectWeaponAndFinalize(bool showPointer, bool realLoot); // without realLoot the inventory stays unchanged

    const std::vector<CollectableRewardItem>& CollectableItems() const { return _collectableRewardItems; }

    static std::string_view GetQuestAnnouncerText() { return StringConstants::CollectWeapon; } // not used in this city

private:
    void CreateOverhead();

    Uses<CollectablesService> _collectablesService;
    std::vector<CollectableRewardItem> _collectableRewardItems;
    WeaponSpecification _weaponSpecification;
    Ref<UIWeaponCollectOverhead> _uiOverhead;
    std::vector<Ref<NavigationPointerView>> _navigationPointers;
};

} // namespace Vantor
