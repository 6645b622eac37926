#pragma once

#include "core/Core.h"
#include "core/services/Services.h"
#include "economy/collectables/CollectableRewardRequest.h"
#include "economy/collectables/CollectableSpawnPoint.h"
#include "online/analytics/RepeatedAdInteractionTracker.h"
#include "platform/base/Tables.h"
#include "platform/time/Routine.h"

#include <string>
#include <vector>

namespace Vantor {

class CollectablesService;
class Player;
class UIRepeatedCollectableOverhead;
struct CollectablesState;

// Runs the active collectable points: spawns the reward, pays it out for a video, counts down and spawns it again. One overhead serves
// whichever point is nearest. CollectablesSpawnService drives it.
class RepeatedCollectablesController final : public Owner {
public:
    explicit RepeatedCollectablesController(Player& player);

    bool CanSpawn(const CollectableSpawnPoint& point) const; // false once the point is used up
    void AddSpawnPoint(CollectableSpawnPoint& point);
    void RemoveSpawnPoint(const CollectableSpawnPoint& point);
    void TrySetReward(CollectableSpawnPoint& point, const Reward& reward); // for the next take only; resets the point's count

    void InteractionUpdate();
    void OverheadUpdate();

private:
    struct Offer {
        Ref<CollectableSpawnPoint> SpawnPoint;
        Vantor::Reward Reward;
        std::vector<CollectableRewardItem> RewardItems;
        bool AdButtonClicked = false;
        Ref<Object> Ghost; // during the cooldown
        RoutineHandle Cycle;

        bool IsLaid() const;
    };

    Routine RepeatedRoutine(std::string id);
    Routine WaitUntilAdWatched(std::string id);
    Routine TimerRoutine(std::string id);
    void LayReward(Offer& offer, const Reward& reward);
    void ShowModel(const Offer& offer);
    void OnClick();

    Ref<Player> _player;
    CollectablesState& _collectablesState;
    Uses<CollectablesService> _collectablesService;
    OrderedMap<std::string, Offer> _offers; // by point id; each lives as long as its routine
    Ref<UIRepeatedCollectableOverhead> _overhead;
    std::string _activeOverheadId; // empty: the overhead belongs to no point
    RepeatedAdInteractionTracker<std::string> _interactionTracker;
};

} // namespace Vantor
