/*
 * Pays for killed citizens: the recorded cause of death decides whether the kill counts, and then
 * each configured reward is created half a metre above the victim's position.
 */
#include "economy/rewards/NpcRewardFactory.h"

#include "city_life/citizens/NpcConfig.h"
#include "economy/collectables/CollectablesService.h"
#include "platform/data/Content.h"
#include "units/character/Character.h"
#include "units/model/CharacterUnitService.h"
#include "vehicles/body/Car.h"
#include "vehicles/drive/CarDriver.h"

namespace Vantor {

static bool IsKilledByPlayer(const Character& victim) {
    const DeathContext* death = Services::Get<CharacterUnitService>().TryGetDeathContext(victim);
    // The source of a death can be a car, and then its driver decides. Without a recorded death
    // the killer is null, so both casts give null as well.
    const IUnitView* killer = death ? death->Source.Get() : nullptr;
    const auto* car = dynamic_cast<const Car*>(killer);
    return car ? IsDrivenByPlayer(*car) : IsPlayerCharacter(dynamic_cast<const Character*>(killer));
}

void NpcRewardFactory::CreateForCitizenKill(const Character& character) const {
    if (!IsKilledByPlayer(character)) return; // accidents happen in any street, and would pay a player who only stands near
    Vector3 start = character.Position() + WorldUp * 0.5f;
    for (const Reward& reward : Content::Only<NpcConfig>().CitizenKillRewards)
        Services::Get<CollectablesService>().CreateAttractedReward({.Reward = reward, .Position = start, .BatchCount = reward.Amount}, 0);
}

} // namespace Vantor
