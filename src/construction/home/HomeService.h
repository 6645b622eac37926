#pragma once

#include "construction/home/HomePresenter.h"
#include "core/services/Hooks.h"
#include "core/services/Services.h"
#include "platform/base/Tables.h"
#include "units/character/PlayerHooks.h"
#include "world/streaming/SceneReceivers.h"

namespace Vantor {

class Player;

// The player's homes. Quest steps unlock and build them. Nothing is saved: the passed steps are replayed whenever a part is switched.
class HomeService final : public Owner,
                          public IService,
                          public IStart,
                          public ILateUpdate,
                          public ISceneReceiver,
                          public ISceneContent,
                          public IPlayerCreated {
public:
    void OnPlayerCreated(Player& player) override;

    void UnlockHome(const std::string& homeId); // works before its level part has loaded
    void SetHomeBuild(std::string_view homeId, bool isBuild, bool isActiveEnterFx); // only the look; also if it is locked
    void BuildHomeRoom(std::string_view homeId, std::string_view roomId, bool isActiveEnterFx); // only in an unlocked home
    void SetActiveHomeFx(std::string_view homeId, bool isActive); // throws KeyNotFound for an unknown home
    void ForceRoofHide(std::string_view homeId, bool isVisible);

    bool IsInsideHome(std::string_view homeId, Vector3 point) const; // false while it is locked
    bool IsPlayerAtHome() const; // in any of them
    Vector3 GetHomeNavigationPosition(std::string_view homeId) const; // throws KeyNotFound for an unknown home

    HomeView* GetHomeView(std::string_view targetHomeId) const { return _allHomeViews.ValueOr(targetHomeId).Get(); }

    std::optional<std::string> TryGetConstructHome(std::string_view constructId) const; // the unlocked home in which it stands

    void AddScene(Scene scene) override;

    void SetSceneActive(Scene, bool) override { ReplayBuildStates(); }

    void OnStart() override;
    void OnLateUpdate() override;

private:
    void AddHome(HomeView& view);
    void ReplayBuildStates();
    void HandOverDoors(const HomePresenter& home) const;

    OrderedMap<std::string, Ref<HomeView>> _allHomeViews;
    OrderedMap<std::string, HomePresenter> _unlockedHomes;
    OrderedSet<std::string> _unlockedHomeIds;
    Ref<Object> _player;
};

} // namespace Vantor
