#pragma once

#include "construction/constructs/ConstructConfigs.h"
#include "construction/constructs/TimeData.h"
#include "construction/constructs/Workbench.h"
#include "core/services/Hooks.h"
#include "core/services/Services.h"
#include "platform/base/Tables.h"
#include "story/PlayerSkillType.h"
#include "units/character/PlayerHooks.h"
#include "world/streaming/SceneReceivers.h"

#include <string>
#include <vector>

namespace Vantor {

struct AddRemoveConstructsConfig;

// The registry of the level's constructs. Quest steps add and remove them; when a level starts, the passed steps are replayed.
// Operations on an id that is not registered do nothing, except as noted.
class ConstructService final : public Owner, public IService, public ISceneReceiver, public IStart, public IPlayerCreated {
public:
    static bool IsHauling(ResourceType type); // carried by hand instead of in the wallet

    void OnStart() override;
    void AddScene(Scene scene) override;
    void OnPlayerCreated(Player& player) override; // starts the constructs

    // A construct whose part is not loaded yet is remembered, also whether it is interactable. A removed one cannot be added again
    // before the next level load.
    void Add(std::string_view id);
    void AddInteractable(std::string_view id);
    void AddRange(std::span<ConstructSpawnPoint* const> points); // not used in this city
    void Remove(std::string_view id);
    void Apply(const AddRemoveConstructsConfig& step);
    void SetInteractable(std::string_view id, bool interactable);
    void SetInteractable(std::span<ConstructSpawnPoint* const> points, bool interactable);

    Workbench* GetById(std::string_view id) const; // null if it is not registered
    ConstructSpawnPoint* TryGetSpawnPoint(std::string_view id) const;
    std::vector<Workbench*> GetAllAddedConstruct() const; // not used in this city
    bool IsAnyInteracted() const;

    // These report a completed timer for an id that has no such behaviour.
    TimeData GetConstructionTime(std::string_view id) const;
    TimeData GetProducingTime(std::string_view id) const;

    void SetProduceAmount(std::string_view id, int preferredAmount); // the size of the order that a producer offers
    // Sends a hauling producer's parts to a construction. Returns false for any other producer, or if the construction has no saved record.
    bool TryConnectOrderToConstruction(
        std::string_view constructionId, std::string_view produceWorkbenchId, int requiredAmount, Vector3 constructionPosition);
    void SetCharacterLocked(std::string_view workbenchId, bool isLocked); // only for producers of collectables
    void EnableSkillBlock(std::string_view workbenchId, PlayerSkillType skillType, std::string_view key, std::string_view title);
    void DisableSkillBlock(std::string_view workbenchId); // both only for hauling producers

private:
    void StoreAddedByQuestLine();
    void RefreshQuestLineBlockers();
    template <class T> T* FindOrder(std::string_view id) const;

    OrderedMap<std::string, Own<Workbench>> _constructsById;
    std::vector<Ref<ConstructSpawnPoint>> _storedSpawnPoints; // not used by a construct yet
    OrderedSet<std::string> _storedConstructIdToAdd, _storedConstructIdToAddInteractable; // waiting for their spawn point
    bool _started = false;
};

} // namespace Vantor
