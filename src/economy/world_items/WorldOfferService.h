#pragma once

#include "core/services/Hooks.h"
#include "core/services/Services.h"
#include "hud/overheads/RewardOverheads.h"
#include "online/ads/OverheadWithNoInternetContainer.h"
#include "online/analytics/RepeatedAdInteractionTracker.h"
#include "platform/base/Tables.h"
#include "platform/scene/Scenes.h"
#include "units/character/PlayerHooks.h"
#include "world/streaming/SceneReceivers.h"

#include <string>

namespace Vantor {

class PlayerService;

// The base of the services that offer something in the world for a video. It knows the spawn points by id, hangs one overhead over the
// nearest offer, and runs the claim.
class WorldOfferService : public Owner, public IService, public IStart, public IUpdate, public ISceneReceiver, public IPlayStarted {
public:
    void OnPlayStarted() override; // brings back the offers of passed quest steps, and starts the service
    void TrySpawn(const std::string& spawnPointId); // remembered if the point's part is not loaded yet
    void OnClick();

    virtual bool IsOffered(std::string_view spawnPointId) const = 0;

    std::string_view NearestId() const { return _nearestId; } // empty while nothing is offered

    virtual bool IsActive() const { return false; } // a timed reward is running, and nothing is offered meanwhile

    void OnUpdate() final;

protected:
    explicit WorldOfferService(std::string_view placement) : _placement(placement) {}

    virtual void SpawnPassed() = 0;
    virtual void Spawn(const std::string& id) = 0; // called for a known point that has no offer
    virtual void Update() = 0;
    virtual void ShowOffer(const Component& point) = 0; // fills the overhead and calls ShowOverhead
    virtual Routine Give(std::string id) = 0;

    virtual bool IsOfferSeen() const { return _container->IsShown(); } // for the analytics

    template <class T> void SetOverhead(T& overhead) {
        overhead.Clicked.Subscribe(*this, [this] { OnClick(); });
        _container = Make<OverheadWithNoInternetContainer<T>>(overhead);
    }

    template <class T> void AddPoints(Scene scene) {
        for (T* point : scene.Components<T>(Inactive::Include)) AddPoint(point->Id(), *point);
    }

    template <class T> T& PointOf(std::string_view id) const { return static_cast<T&>(*_points.Get(id)); }

    void AddPoint(const std::string& id, Component& point);
    void ShowOverhead(const Component& point, float height, float maxDistance, bool isFree = false);
    void WithdrawOffer();
    float DistanceTo(const Component& point) const; // from the player
    void GiveForFree(); // the nearest offer

    bool IsClaiming() const { return _claim.IsRunning(); }

    Uses<PlayerService> _playerService;
    OrderedMap<std::string, Ref<Component>> _points;

private:
    void ActivatePopupIfNecessary();
    Routine ClaimRoutine(std::string id);

    const std::string _placement;
    Own<IOverheadContainer> _container;
    RepeatedAdInteractionTracker<std::string> _interactionTracker;
    OrderedSet<std::string> _cachedIds; // asked for before their point was known
    std::string _nearestId;
    RoutineHandle _claim;
    bool _enabled = false;
};

} // namespace Vantor
