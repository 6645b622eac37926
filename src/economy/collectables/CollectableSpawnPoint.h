#pragma once

#include "core/Core.h"
#include "core/utility/Reward.h"
#include "core/utility/TimeSpanExtensions.h"
#include "platform/content/Content.h"
#include "platform/data/Type.h"
#include "platform/scene/Object.h"

#include <string>

namespace Vantor {

// A place where a reward lies that the player can take for a video, several times and with a cooldown in between.
class CollectableSpawnPoint final : public Component {
public:
    const std::string& Id() const { return _id; }

    const Vantor::Reward& Reward() const { return _reward; }

    int Tier() const { return _tier; }

    int CollectionCount() const { return _collectionCount; }

    Vector3 Position() const { return GetObject().Position(); }

    TimeSpan RespawnCooldown() const { return TimeSpan(_respawnCooldownInSeconds); }

    bool Repeated() const { return _collectionCount > 1; } // not used in this city

    bool IsWeapon() const { return _reward.IsWeapon(); }

    friend void Check(const CollectableSpawnPoint& point, Problems& problems);

    static void Describe(Describer<CollectableSpawnPoint>& type) {
        using Point = CollectableSpawnPoint;
        type.Fields<&Point::_id, &Point::_reward, &Point::_tier, &Point::_collectionCount, &Point::_respawnCooldownInSeconds>();
    }

private:
    std::string _id; // the key of its saved count
    Vantor::Reward _reward;
    int _tier = 0;
    int _collectionCount = 0; // times that it can be taken in the whole game
    float _respawnCooldownInSeconds = 0;
};

} // namespace Vantor
