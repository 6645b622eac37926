/*
 * Tracks the spawn points of the loaded scenes and passes their switching on and off to the
 * controller. SetSceneActive only queues the points, and OnUpdate hands them over once the player,
 * and with it the controller, exists. Rewards from finished quest steps reach a point by one of
 * two ways: LoadFromQuestLine for points known when the player is created, AddScene for those
 * loaded later.
 */
#include "economy/collectables/CollectablesSpawnService.h"

#include "economy/collectables/RepeatedCollectablesController.h"
#include "story/LastingSteps.h"
#include "story/QuestLineStateService.h"

namespace Vantor {

// Defined here because the header only declares RepeatedCollectablesController, and Own needs the
// full type to destroy it.
CollectablesSpawnService::CollectablesSpawnService() = default;
CollectablesSpawnService::~CollectablesSpawnService() = default;

void CollectablesSpawnService::OnPlayerCreated(Player& player) {
    _repeatedCollectablesController = Make<RepeatedCollectablesController>(player);
    // Must follow the creation of the controller, which TrySetReward uses.
    LoadFromQuestLine();
}

void CollectablesSpawnService::LoadFromQuestLine() {
    // If several steps name the same point, the reward of the last one stays.
    for (const auto* step : Services::Get<QuestLineStateService>().FindDone<SetCollectableRewardConfig>())
        for (const std::string& id : step->RewardSpawnPointIds) TrySetReward(id, step->NewReward);
}

void CollectablesSpawnService::TrySetReward(std::string_view pointId, const Reward& reward) {
    if (CollectableSpawnPoint* point = FindPoint(pointId)) _repeatedCollectablesController->TrySetReward(*point, reward);
}

CollectableSpawnPoint* CollectablesSpawnService::FindPoint(std::string_view pointId) const {
    for (const auto& point : _points)
        if (point->Id() == pointId) return point.Get();
    return nullptr;
}

void CollectablesSpawnService::AddScene(Scene loadedScene) {
    for (CollectableSpawnPoint* point : loadedScene.Components<CollectableSpawnPoint>(Inactive::Include)) {
        _points.emplace_back(point);
        // Without a controller there is nothing to do yet: LoadFromQuestLine will go through this
        // point too.
        if (!_repeatedCollectablesController) continue;
        // This part was loaded after LoadFromQuestLine ran, so the passed steps are applied to its points now.
        for (const auto* step : Services::Get<QuestLineStateService>().FindDone<SetCollectableRewardConfig>())
            if (Contains(step->RewardSpawnPointIds, point->Id())) TrySetReward(point->Id(), step->NewReward);
    }
}

void CollectablesSpawnService::SetSceneActive(Scene scene, bool isEnabled) {
    for (const auto& point : _points) {
        if (point->GetObject().GetScene() != scene) continue;
        if (isEnabled) std::erase(_pointsToRemove, point); // off and on again before the next update
        (isEnabled ? _pointsToAdd : _pointsToRemove).push_back(point);
    }
}

void CollectablesSpawnService::OnUpdate() {
    if (!_repeatedCollectablesController) return;
    RepeatedCollectablesController& controller = *_repeatedCollectablesController;
    // Additions go first, so a point switched on and then off before this update ends up removed.
    // A point queued twice is harmless, as AddSpawnPoint skips one that has an offer.
    for (const auto& point : _pointsToAdd) controller.AddSpawnPoint(*point);
    for (const auto& point : _pointsToRemove) controller.RemoveSpawnPoint(*point);
    _pointsToAdd.clear();
    _pointsToRemove.clear();

    controller.InteractionUpdate();
    controller.OverheadUpdate();
}

} // namespace Vantor
