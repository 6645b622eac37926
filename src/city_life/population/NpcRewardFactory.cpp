/*
 * Turns one citizen's death into the rewards listed in NpcConfig, asking the collectables service
 * for each of them at a point 0.5 above the character's position.
 */
#include "city_life/population/NpcRewardFactory.h"

#include "city_life/citizens/NpcConfig.h"
#include "economy/collectables/CollectablesService.h"
#include "platform/content/Content.h"
#include "units/character/Character.h"

namespace Vantor {

void NpcRewardFactory::CreateForCitizenKill(const Character& character) const {
    Vector3 start = character.Position() + WorldUp * 0.5f;
    for (const Reward& reward : Content::Only<NpcConfig>().CitizenKillRewards)
        Services::Get<CollectablesService>().CreateAttractedReward({.Reward = reward, .Position = start, .BatchCount = reward.Amount}, 0);
}

} // namespace Vantor
