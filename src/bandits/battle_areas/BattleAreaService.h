#pragma once

#include "bandits/battle_areas/BattleArea.h"
#include "bandits/spawning/BanditHandles.h"
#include "core/services/Hooks.h"
#include "core/services/Services.h"
#include "platform/base/Tables.h"
#include "units/character/PlayerHooks.h"
#include "world/streaming/SceneReceivers.h"

#include <vector>

namespace Vantor {

// Knows which battle areas are active, and tells its handlers when the player enters or leaves one. An area may be switched before its part
// is loaded: its outlines then come on with the part.
class BattleAreaService final : public Owner, public IService, public IUpdate, public ISceneReceiver, public IPlayerCreated {
public:
    void OnPlayerCreated(Player& player) override;

    void OnUpdate() override;
    void AddScene(Scene scene) override;

    void AddBattleAreaHandler(IBattleAreaHandler& handler) { _areaHandlers.emplace_back(handler); } // until it is removed or gone

    void RemoveBattleAreaHandler(IBattleAreaHandler& handler);

    void SetActive(NavigationType navigationType, BattleAreaHandle areaHandle, bool isActive); // handlers are told in the next frame
    void SetBoundsViewsActive(BattleAreaHandle areaHandle, NavigationType navigationType, bool isActive);
    void SetGameplayBoundsViewsActive(BattleAreaHandle areaHandle, NavigationType navigationType, bool isActive);
    void SetMinimapBoundsViewsActive(BattleAreaHandle areaHandle, NavigationType navigationType, bool isActive);
    void SetWallsActive(BattleAreaHandle areaHandle, bool isActive); // only of a loaded area

    BattleArea* FindArea(BattleAreaHandle areaHandle) const { return _areas.ValueOr(areaHandle).Get(); } // null: not loaded yet

    LootChestView* GetLootChestView(BattleAreaHandle areaHandle) const;

    BattleArea* EnteredActiveArea() const { return _enteredActiveArea.Get(); }

    bool IsPlayerEnteredActiveArea() const { return EnteredActiveArea(); }

    bool IsEnteredActiveArea(BattleAreaHandle areaHandle) const { // not used in this city
        return EnteredActiveArea() && EnteredActiveArea() == FindArea(areaHandle);
    }

    bool IsEnteredArea(BattleAreaHandle areaHandle) const; // active or not; not used in this city

    bool IsPointInsideEnteredActiveArea(Vector3 point) const {
        return _enteredActiveArea && _enteredActiveArea->IsPointInsideBounds(point);
    }

private:
    void RefreshEnteredActiveArea(Vector3 playerPosition);
    void Notify(void (IBattleAreaHandler::*change)(BattleArea&), BattleArea& area);

    std::vector<Ref<IBattleAreaHandler>> _areaHandlers;
    OrderedSet<BattleAreaHandle> _activeAreaHandles;
    OrderedMap<BattleAreaHandle, Ref<BattleArea>> _areas;
    OrderedMap<BattleAreaHandle, OrderedSet<NavigationType>> _gameplayBoundsViewNavigationTypes, _minimapBoundsViewNavigationTypes;
    Ref<Object> _player;
    Ref<BattleArea> _enteredActiveArea;
};

} // namespace Vantor
