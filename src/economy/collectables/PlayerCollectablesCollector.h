#pragma once

#include "core/Core.h"
#include "core/services/Services.h"
#include "platform/base/Tables.h"
#include "platform/math/Math.h"
#include "platform/time/Routine.h"

namespace Vantor {

class CollectableItem;
class PlayerService;

// The steps that an item's flight is made of: waiting for the player, being pulled in, being thrown back. None of them credits or
// releases the item, and each ends early when the item is released.
class PlayerCollectablesCollector final : public Owner, public IService {
public:
    static constexpr float CollectionDistance = 0.65f; // m
    static constexpr float MotionStopDelay = 1.2f; // seconds of free flight after which an item hangs in the air

    Vector3 GetAttractionPosition() const;
    bool CloseToCollect(const CollectableItem& item) const;
    bool CloseToCollectByItemDistance(const CollectableItem& item) const; // within its attraction range, whatever the height

    void SetAttractionEligible(CollectableItem& item);
    bool RemoveAttractionEligibleMark(const CollectableItem& item); // false: it had none

    // The waits. Each ends by marking the item eligible. After maxDuration seconds any distance will do, unless the player is in a fight.
    Routine StaticFlightRoutine(Lease<CollectableItem> item);
    Routine FreeFlightRoutine(Lease<CollectableItem> item, float maxDuration);
    Routine SimpleFreeFlight(Lease<CollectableItem> item, float maxDuration); // never stops in the air; not used in this city

    Routine AttractRoutine(Lease<CollectableItem> item, float delay); // until it is at the player
    Routine DropRoutine(Vector3 flyInDirection, Lease<CollectableItem> item); // 3.5 s

private:
    bool CanSeePlayer(const CollectableItem& item) const;

    OrderedSet<Ref<CollectableItem>> _attractionEligibleItems;
    Uses<PlayerService> _playerService;
};

} // namespace Vantor
