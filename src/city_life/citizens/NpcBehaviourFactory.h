#pragma once

#include "city_life/citizens/CitizenNpcBehaviour.h"
#include "city_life/citizens/NpcConfig.h"
#include "core/services/NotYet.h"
#include "core/services/Services.h"
#include "platform/data/Content.h"

namespace Vantor {

// Makes the behaviours of the city's people. The caller calls their Init and Run.
class NpcBehaviourFactory final : public Owner, public IService {
public:
    NpcBehaviourFactory() {
        NotYet("TaxiPassengerBehaviour"); // it also makes passengers and rescued friends
    }

    Own<CitizenNpcBehaviour> CreateCitizen(Character& character, Object* spawnPointTransform = nullptr) const { // none: a car's occupant
        return Make<CitizenNpcBehaviour>(character, _npcConfig.CitizenConfig, spawnPointTransform);
    }

private:
    const NpcConfig& _npcConfig = Content::Only<NpcConfig>();
};

} // namespace Vantor
