#pragma once

#include "quests/map/MapCameraController.h"
#include "quests/map/MapPresentationSession.h"
#include "ui/root/WindowPresentersChecker.h"

#include <string>

namespace Vantor {

class DistrictService;
class PlayerService;
class UIFadePanel;

// Opens and closes the world map, and plays its scripted presentations. The game runs on behind it. MapService owns it.
class MapPresenter final : public Owner, public IWindowPresenter {
public:
    static constexpr float DefaultZoom = 0.5f; // 0 is the farthest, 1 the nearest

    MapPresenter(); // needs the level's services and views
    ~MapPresenter() override;

    bool IsOpened() const override { return _isOpened; }

    void ShowMap(bool withFade); // ignored if it is open
    void HideMap(); // ignored if it is closed
    void Show(float zoom, bool withFade);
    void Hide();
    void Minimap_OnMapButtonClick(); // toggles the map
    void MapView_OnCloseButtonClick(); // ignored during a presentation

    void SetCloseAllowed(bool isAllowed);

    void SetScaleVisibility(bool isAllowed) { _mapView->SetScaleVisibility(isAllowed); }

    void CrossHead(int miniBossIndex) { _mapView->CrossHead(miniBossIndex); }

    void UnlockLastBoss() { _mapView->UnlockLastBoss(); }

    bool TrySetCombatPower(const BusinessId& businessId, int combatPower) {
        return _presentationSession.TryAddBusinessCombatPower(businessId, combatPower);
    }

    void RefreshDistrictColors(); // and how far the story is in each
    void SetGreyDistrictColors();

    Routine ShowMapTutorial();
    Routine ShowDistrictCaptured(std::string districtId, GangType gang, float newPercentage);
    Routine ShowMapBusinessTutorial(BusinessId businessId); // leaves the map open

private:
    Routine ShowRoutine(float zoom, bool withFade);
    void StopShowRoutine();
    void ShowMapView(float zoom);
    void RefreshBosses(); // crosses out the beaten ones

    Uses<PlayerService> _playerService;
    Uses<DistrictService> _districtService;
    Undo _heldPlayer, _hiddenStick;
    Ref<UIMapView> _mapView;
    Ref<UIFadePanel> _fadePanel;
    MapCameraController _mapCameraController;
    MapIconSpecificationFactory _iconSpecificationFactory{_mapCameraController};
    MapPresentationSession _presentationSession;
    RoutineHandle _setShownRoutine;
    bool _isCloseAllowed = true, _tutorialBusinessClicked = false, _isOpened = false;
};

} // namespace Vantor
