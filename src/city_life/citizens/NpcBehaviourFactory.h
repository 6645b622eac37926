#pragma once

#include "city_life/citizens/CitizenNpcBehaviour.h"
#include "city_life/citizens/NpcConfig.h"
#include "city_life/passengers/PassengerBehaviours.h"
#include "core/services/Services.h"
#include "platform/content/Content.h"

namespace Vantor {

// Makes the behaviours of the city's people. The caller calls their Init and Run.
class NpcBehaviourFactory final : public Owner, public IService {
public:
    Own<CitizenNpcBehaviour> CreateCitizen(Character& character, Object* spawnPointTransform = nullptr) const { // null for a car's occupant
        return Make<CitizenNpcBehaviour>(character, _npcConfig.CitizenConfig, spawnPointTransform);
    }

    Own<TaxiPassengerBehaviour> CreateTaxiPassengerBehaviour(Character& character) const {
        return Make<TaxiPassengerBehaviour>(_npcConfig.TaxiPassengerConfig, character);
    }

    Own<RescueMemberBehaviour> CreateRescuePassengerBehaviour(Character& character, const RescueMemberConfig& config) const {
        return Make<RescueMemberBehaviour>(config, character);
    }

private:
    const NpcConfig& _npcConfig = Content::Only<NpcConfig>();
};

} // namespace Vantor
