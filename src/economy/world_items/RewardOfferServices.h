#pragma once

#include "economy/world_items/ItemOfferService.h"
#include "platform/content/Content.h"

#include <string>

namespace Vantor {

struct WeaponAssets;

// Where a reward lies that the player can take once.
class RewardOfferSpawnPoint : public Component {
public:
    const std::string& Id() const { return _id; }

    Vantor::Reward Reward;
    bool SpawnFromQuests = false; // false: it is there from the start
    bool Free = false; // taken by walking up to it, without a video

    static void Describe(Describer<RewardOfferSpawnPoint>& type) {
        using Point = RewardOfferSpawnPoint;
        type.Fields<&Point::_id, &Point::Reward, &Point::SpawnFromQuests, &Point::Free>();
    }

private:
    std::string _id; // saved once it is taken
};

void Check(const RewardOfferSpawnPoint& point, Problems& problems);

class ResourceCollectableSpawnPoint final : public RewardOfferSpawnPoint {};

class WeaponCollectableSpawnPoint final : public RewardOfferSpawnPoint {};

struct ResourceRewardedCollectablesConfig {
    float MaxShowDistance = 0; // m
    float MaxShowAd = 0; // m within which the offer counts as seen
    float SuckDistance = 0; // m within which a free item is taken
};

struct WeaponCollectablesConfig {
    float MaxShowDistance = 0, MaxShowAd = 0, SuckDistance = 0; // as for resources
};

// The base of the services that offer resources and weapons. Some of these offers appear without a quest, and some are free.
class RewardOfferService : public ItemOfferService {
protected:
    template <class Config> RewardOfferService(std::string_view placement, UsedList usedList, const Config& config)
        : ItemOfferService(placement, usedList),
          _maxShowDistance(config.MaxShowDistance),
          _maxShowAd(config.MaxShowAd),
          _suckDistance(config.SuckDistance) {}

    template <class T> void AddRewardPoints(Scene scene) {
        for (T* point : scene.Components<T>(Inactive::Include)) {
            AddPoint(point->Id(), *point);
            if (!point->SpawnFromQuests) TrySpawnUnused(point->Id());
        }
    }

    virtual UILayeredRewardOverhead& FillOverhead(const Reward& reward) = 0;

private:
    void Spawn(const std::string& id) final { _waitingIds.Add(id); }

    void Update() final;
    void ShowOffer(const Component& point) final;

    Routine Give(std::string id) final { return LootRoutine(std::move(id), false); }

    bool IsOfferSeen() const final;

    const float _maxShowDistance, _maxShowAd, _suckDistance;
    OrderedSet<std::string> _waitingIds; // spawned by Update, which runs only once the player exists
};

// Offers the resources that lie at ResourceCollectableSpawnPoints.
class ResourceRewardedCollectablesService final : public RewardOfferService {
public:
    ResourceRewardedCollectablesService();

    void OnStart() override;

    void AddScene(Scene loadedScene) override { AddRewardPoints<ResourceCollectableSpawnPoint>(loadedScene); }

private:
    void SpawnPassed() override;
    UILayeredRewardOverhead& FillOverhead(const Reward& reward) override;

    Ref<UIResourceCollectableOverhead> _overhead;
};

// Offers the weapons that lie at WeaponCollectableSpawnPoints.
class WeaponCollectablesService final : public RewardOfferService {
public:
    WeaponCollectablesService();

    static UIWeaponCollectableOverhead::Model GetWeaponModel(const WeaponSpecification& weapon);

    void OnStart() override;

    void AddScene(Scene loadedScene) override { AddRewardPoints<WeaponCollectableSpawnPoint>(loadedScene); }

private:
    void SpawnPassed() override;
    UILayeredRewardOverhead& FillOverhead(const Reward& reward) override;

    Ref<UIWeaponCollectableOverhead> _overhead;
};

} // namespace Vantor
