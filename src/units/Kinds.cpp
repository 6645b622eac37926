#include "units/Kinds.h"

#include "core/services/ServiceMakers.h"
#include "platform/data/Describe.h"
#include "units/character/CharacterAnimator.h"
#include "units/character/CharacterDeathService.h"
#include "units/character/CharacterRig.h"
#include "units/character/Humanoids.h"
#include "units/model/UnitService.h"
#include "units/skin/CharacterSkinService.h"

namespace Vantor {

void AddUnitKinds() {
    AddKinds<Component, Bandit, Bot, CharacterAnimator, CharacterAnimatorEvents, CharacterRig, CharacterSkin, Citizen, HeistPoliceman,
        Passenger>();
    AddKinds<Content, RagdollConfig>();
}

void AddUnitServices(ServiceMakers& makers, GameplayServicesInitter&) {
    makers.Add<CharacterDeathService>([] { return Make<CharacterDeathService>(); });
    makers.Add<CharacterSkinService>([] { return Make<CharacterSkinService>(); });
    makers.Add<CharacterUnitService>([] { return Make<CharacterUnitService>(); });
    makers.Add<UnitService>([] { return Make<UnitService>(std::vector<IUnitService*>{&Services::Get<CharacterUnitService>()}); });
}

} // namespace Vantor
