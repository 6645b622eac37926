#include "units/Kinds.h"

#include "core/services/ServiceMakers.h"
#include "platform/data/Describe.h"
#include "units/character/CharacterAnimator.h"
#include "units/character/Humanoids.h"
#include "units/model/UnitService.h"
#include "units/skin/CharacterSkin.h"

namespace Vantor {

void AddUnitKinds() {
    AddKinds<Component, Bandit, Bot, CharacterAnimator, CharacterAnimatorEvents, CharacterSkin, Citizen, HeistPoliceman, Passenger>();
}

void AddUnitServices(ServiceMakers& makers, GameplayServicesInitter&) {
    makers.Add<CharacterUnitService>([] { return Make<CharacterUnitService>(); });
    makers.Add<UnitService>([] { return Make<UnitService>(std::vector<IUnitService*>{&Services::Get<CharacterUnitService>()}); });
}

} // namespace Vantor
