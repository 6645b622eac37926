#pragma once

#include "bandits/battle_areas/IBattleAreaHandler.h"
#include "platform/time/Routine.h"
#include "platform/view/ParticleEffect.h"
#include "units/feedback/NavigationType.h"
#include "world/buildings/AreaChecker.h"
#include "world/streaming/SceneRootsProvider.h"

#include <optional>
#include <vector>

namespace Vantor {

class DirectionArea;
class DoorEntrance;
class LootChestView;

// A place to fight in: its bounds, and what shows or closes them. BattleAreaService switches it.
class BattleArea final : public Component, public ISceneRootHost {
public:
    // What outlines the area while it is active for that kind of guidance.
    struct NavigationBinding {
        Vantor::NavigationType NavigationType{};
        std::vector<Ref<Object>> GameplayBoundsViews, MinimapBoundsViews;
    };

    void Init(); // switches everything off
    bool IsPointInsideBounds(Vector3 point) const; // always false while its part is inactive

    std::span<const Ref<AreaChecker>> AreaCheckers() const { return _areaCheckers; }

    std::optional<Vector3> TryGetNavigationPointerPosition() const;
    Vantor::LootChestView* LootChestView() const;

    void SetDirectionAreaActive(bool isActive);
    void SetWallsActive(bool isActive);
    void SetGameplayBoundsViewsActive(NavigationType navigationType, bool isActive);
    void SetMinimapBoundsViewsActive(NavigationType navigationType, bool isActive);
    void SetChestActive(bool isActive); // an open chest is hidden once it has closed
    void TrySetDoorEntranceOpened(bool isOpened);

    void ShowEnterFx() { SetEnterFxLooping(true); }

    void HideEnterFx() { SetEnterFxLooping(false); } // the running cycle plays out

    void AddSceneRoots(std::vector<Object*>& buffer) override { buffer.push_back(&GetObject()); }

    static void Describe(Describer<BattleArea>& type) {
        type.Fields<&BattleArea::_areaCheckers, &BattleArea::_navigationBindings>();
        type.Optional<&BattleArea::_enterFx, &BattleArea::_navigationPointerAnchor, &BattleArea::_colliderWalls, &BattleArea::_chestView,
            &BattleArea::_doorEntrance>();
    }

private:
    void SetEnterFxLooping(bool isLooping);

    Ref<ParticleEffect> _enterFx;
    Ref<Object> _navigationPointerAnchor;
    std::vector<Ref<AreaChecker>> _areaCheckers;
    std::vector<NavigationBinding> _navigationBindings;
    std::vector<Ref<Object>> _colliderWalls;
    Ref<Vantor::LootChestView> _chestView;
    RoutineHandle _chestHiding;
    Ref<DoorEntrance> _doorEntrance;
    std::vector<Ref<DirectionArea>> _directionAreas;
};

// Stops an area's enter effect while the player is inside. Not used in this city.
class BattleAreaEnterFxController final : public Owner, public IBattleAreaHandler {
public:
    void Enter(BattleArea& area) override { area.HideEnterFx(); }

    void Exit(BattleArea& area) override { area.ShowEnterFx(); }
};

} // namespace Vantor
