#pragma once

#include "transport/spawning/TrafficTransportSpawnPoint.h"

namespace Vantor {

// The spawn point of a car that quests and jobs request by id. It is empty until then.
class QuestTransportSpawnPoint final : public ConfiguredTransportSpawnPoint {
public:
    const std::string& Id() const { return _id; }

    bool IsForceSpawn() const override { return _isForceSpawn; }

    static void Describe(Describer<QuestTransportSpawnPoint>& type) {
        type.Base<ConfiguredTransportSpawnPoint>().Fields<&QuestTransportSpawnPoint::_id, &QuestTransportSpawnPoint::_isForceSpawn>();
    }

private:
    std::string _id;
    bool _isForceSpawn = false;
};

} // namespace Vantor
