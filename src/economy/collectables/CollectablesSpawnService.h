#pragma once

#include "core/Core.h"
#include "core/services/Hooks.h"
#include "core/services/Services.h"
#include "economy/collectables/CollectableSpawnPoint.h"
#include "platform/scene/Scenes.h"
#include "units/character/PlayerHooks.h"
#include "world/streaming/SceneReceivers.h"

#include <string_view>
#include <vector>

namespace Vantor {

class Player;
class RepeatedCollectablesController;

// Gathers the collectable points of the city's parts and hands those of the active parts to RepeatedCollectablesController.
class CollectablesSpawnService final : public Owner,
                                       public IService,
                                       public IUpdate,
                                       public ISceneReceiver,
                                       public ISceneContent,
                                       public IPlayerCreated {
public:
    CollectablesSpawnService();
    ~CollectablesSpawnService() override;

    void OnPlayerCreated(Player& player) override; // until then the points wait

    void TrySetReward(std::string_view pointId, const Reward& reward); // an unknown id is skipped
    CollectableSpawnPoint* FindPoint(std::string_view pointId) const;

    void AddScene(Scene loadedScene) override;
    void SetSceneActive(Scene scene, bool isEnabled) override;
    void OnUpdate() override;

private:
    void LoadFromQuestLine();

    std::vector<Ref<CollectableSpawnPoint>> _points, _pointsToAdd, _pointsToRemove;
    Own<RepeatedCollectablesController> _repeatedCollectablesController;
};

} // namespace Vantor
