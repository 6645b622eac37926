#pragma once

#include "core/Core.h"
#include "core/services/Services.h"
#include "economy/collectables/CollectableItem.h"
#include "economy/collectables/CollectableRewardRequest.h"
#include "platform/scene/Scenes.h"
#include "platform/time/Routine.h"
#include "units/character/PlayerHooks.h"
#include "world/streaming/SceneReceivers.h"

#include <span>
#include <vector>

namespace Vantor {

class CollectableRewardItemFactory;
class InventoryService;
class PlayerCollectablesCollector;
class PlayerService;
class SoundService;

// Turns rewards into items in the world that fly to the player. Items in a part of the city that is switched off wait there and fly on
// when it comes back.
class CollectablesService final : public Owner, public IService, public ISceneContent, public IPlayStarted {
public:
    // Items that the caller collects later, with one of the two routines below.
    std::vector<CollectableRewardItem> CreateManualFlightReward(const CollectableRewardRequest& request); // they fly freely until then
    std::vector<CollectableRewardItem> CreateStaticFlightReward(const CollectableRewardRequest& request); // no routine moves them

    Routine ManualFlightCollectRoutine(const CollectableRewardItem& item, float delay, bool noLoot); // noLoot: flies in without credit
    Routine StaticFlightCollectRoutine(const CollectableRewardItem& item); // waits for the player to come near; not used in this city

    // Items that collect themselves. They only show what the player has from the start, because the game may end before they arrive.
    void CreateFreeFlightReward(CollectableRewardRequest request);
    void CreateFarmFlightReward(Vector3 position, const Reward& reward, int flyingItems); // 0: one item for each unit
    void CreateFreeRewardWithAttractionDelay(CollectableRewardRequest request); // pop up, then come from any distance
    void CreateAttractedReward(CollectableRewardRequest request, float attractionDelay);

    // Resources and weapons are the player's at once. Other rewards count when they arrive.
    static RewardCredit TryCredit(const Reward& reward);

    // Remove items without credit. Those that are already gone are skipped.
    void ClearItem(const CollectableRewardItem& item);
    void RemoveItems(std::span<const CollectableRewardItem> items);

    int ItemCount() const { return static_cast<int>(_flights.size()); }

    void OnPlayStarted() override; // throws out again what found no room in the bag

    void SetVisible(bool isVisible);
    void SetSceneActive(Scene changedScene, bool isEnabled) override;

private:
    enum class Mode { Undriven, Manual, ManualCollect, ManualClear, StaticCollect, Free, Attracted };

    struct Flight {
        CollectableRewardItem Item;
        Mode Kind = Mode::Undriven;
        RoutineHandle Driver{};
        bool IsInterrupted = false; // its part of the city was switched off while the routine ran
        bool IsHidden = false;
    };

    std::vector<CollectableRewardItem> CreateItems(const CollectableRewardRequest& request, Mode mode, float delay = 0);
    void StartFlight(const CollectableRewardItem& item, Mode mode, float delay);
    Routine Drive(const CollectableRewardItem& item, Mode mode, float delay);

    Routine ManualFlightRoutine(Lease<CollectableItem> item);
    Routine FlyInRoutine(CollectableRewardItem item, float delay, bool noLoot);
    Routine WaitAndCollectRoutine(CollectableRewardItem item);
    Routine FreeFlightCollectRoutine(CollectableRewardItem item);
    Routine AttractedCollectRoutine(CollectableRewardItem item, float attractionDelay);
    RoutineHandle Collect(const CollectableRewardItem& item); // returns the fly-in of a weapon's icon, if one begins

    OrderedMap<Ref<CollectableItem>, Flight> _flights;
    Uses<CollectableRewardItemFactory> _rewardItemFactory;
    Uses<PlayerCollectablesCollector> _collector;
    Uses<PlayerService> _playerService;
    Uses<InventoryService> _inventoryService;
    Uses<SoundService> _soundService;
};

} // namespace Vantor
