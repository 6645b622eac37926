#include "economy/collectables/CollectableSpawnPoint.h"

#include "combat/weapons/WeaponConfigCollection.h"
#include "economy/collectables/CollectableAssets.h"
#include "platform/base/Text.h"

namespace Vantor {

// The ghost of the cooldown is looked up by resource type, whatever the reward's kind.
void Check(const CollectableSpawnPoint& point, Problems& problems) {
    const auto* tiers = Content::Only<CollectableAssets>().Resources.Find(point._reward.ResourceType);
    if (!tiers || point._tier < 0 || point._tier >= std::ssize(*tiers))
        problems.Add("tier", Format("{0} has no item of tier {1}", point._reward.ResourceType, point._tier));
    if (point.IsWeapon()) CheckGun(point._reward.Weapon, "reward", problems);
}

} // namespace Vantor
