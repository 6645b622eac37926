#include "navigation/map/MapPresenter.h"

#include "core/services/Delay.h"
#include "hud/controls/UIJoystick.h"
#include "navigation/guidance/MinimapPointsSystem.h"
#include "player/hub/Player.h"
#include "player/hub/PlayerService.h"
#include "ui/root/UISystem.h"
#include "ui/widgets/Fades.h"
#include "world/districts/DistrictConfigs.h"
#include "world/districts/DistrictService.h"

#include <array>

namespace Vantor {

static constexpr float MapFadeDuration = 0.5f; // s

MapPresenter::MapPresenter()
    : _mapView(UISystem::Get<UIMapView>()),
      _fadePanel(UISystem::Get<UIFadePanel>()),
      _presentationSession(*_mapView, _mapCameraController, _iconSpecificationFactory) {
    _mapView->DrawLevel(_mapCameraController);
    ShaderGlobals::SetArray(PropertyOf("_DistrictUnlocks"), std::array<float, MapMask::DistrictCountLimit>{});
    Services::Get<Delay>().AfterFrames(*this, 5, [this] { RefreshDistrictColors(); }); // the districts' states are known by then
}

MapPresenter::~MapPresenter() {
    if (_isOpened) MinimapPointsSystem::MapMode = false; // the flag outlives the level
}

void MapPresenter::ShowMap(bool withFade) {
    if (!_isOpened) Show(DefaultZoom, withFade);
}

void MapPresenter::HideMap() {
    if (_isOpened) Hide();
}

void MapPresenter::Minimap_OnMapButtonClick() { _isOpened ? Hide() : Show(DefaultZoom, true); }

void MapPresenter::MapView_OnCloseButtonClick() {
    if (_isCloseAllowed) Hide();
}

void MapPresenter::SetCloseAllowed(bool isAllowed) {
    _isCloseAllowed = isAllowed;
    _mapView->SetCloseButtonVisibility(isAllowed);
}

void MapPresenter::Show(float zoom, bool withFade) {
    RefreshDistrictColors();
    StopShowRoutine();
    _setShownRoutine = StartRoutine(ShowRoutine(zoom, withFade));
}

// The routine only ever waits for a fade, which must not leave the screen dark.
void MapPresenter::StopShowRoutine() {
    if (!_setShownRoutine.IsRunning()) return;
    _setShownRoutine.Stop();
    StartRoutine(_fadePanel->SetActiveRoutine(false, MapFadeDuration));
}

Routine MapPresenter::ShowRoutine(float zoom, bool withFade) {
    _isOpened = true;
    _hiddenStick = UISystem::Get<UIJoystick>().SetEnabled(false);
    _heldPlayer = _playerService->Disable();
    if (withFade) co_await _fadePanel->SetActiveRoutine(true, MapFadeDuration);
    ShowMapView(zoom);
    _presentationSession.Start();
    if (withFade) co_await _fadePanel->SetActiveRoutine(false, MapFadeDuration);
    _mapView->CloseButtonClick.Unsubscribe(*this);
    _mapView->CloseButtonClick.Subscribe(*this, &MapPresenter::MapView_OnCloseButtonClick);
    MinimapPointsSystem::MapMode = true;
}

void MapPresenter::ShowMapView(float zoom) {
    MapIconSpecification player = _iconSpecificationFactory.CreatePlayerSpecification();
    _mapView->Show(player, player.MapCameraViewportPoint, zoom);
    _mapView->SetLockedBusinessIcons(_iconSpecificationFactory.CreateLockedBusinessSpecifications());
}

void MapPresenter::Hide() {
    StopShowRoutine();
    _mapView->CloseButtonClick.Unsubscribe(*this);
    _presentationSession.Stop();
    _mapView->Hide();
    _heldPlayer.Now();
    _hiddenStick.Now();
    MinimapPointsSystem::MapMode = false;
    _isOpened = false;
}

void MapPresenter::RefreshDistrictColors() { _mapView->SetMapState(_districtService->GetGangsByDistricts()); }

void MapPresenter::SetGreyDistrictColors() {
    auto districtGangs = _districtService->GetGangsByDistricts();
    for (auto& [state, gang] : districtGangs) state.DistrictLockState = DistrictLockState::Locked;
    _mapView->SetMapState(districtGangs);
}

Routine MapPresenter::ShowMapTutorial() {
    SetCloseAllowed(false);
    SetGreyDistrictColors();
    co_await NextFrame();
    co_await ShowRoutine(UIMapView::GetGangFillInitialZoom(), false);
    co_await _mapView->AnimateGangFill(GangType::Razors, Content::Only<DistrictConfigs>().LanceRazorWords);
    Hide();
    SetCloseAllowed(true);
    RefreshDistrictColors();
}

Routine MapPresenter::ShowDistrictCaptured(std::string districtId, GangType gang, float newPercentage) {
    co_await Seconds(1, TimeKind::Real);
    co_await ShowRoutine(UIMapView::GetCaptureInitialZoom(), false); // with the colors from before the capture
    SetCloseAllowed(false);
    SetScaleVisibility(false);
    co_await Seconds(0.6f, TimeKind::Real);
    co_await _mapView->AnimateDistrictCaptured(districtId);
    co_await Seconds(0.1f, TimeKind::Real);
    co_await _mapView->IncreaseIconPercentage(gang, newPercentage);
    co_await Seconds(0.7f, TimeKind::Real);
    Hide();
    SetCloseAllowed(true);
    SetScaleVisibility(true);
    RefreshDistrictColors();
    co_await Seconds(0.2f, TimeKind::Real);
}

Routine MapPresenter::ShowMapBusinessTutorial(BusinessId businessId) {
    RefreshDistrictColors();
    co_await NextFrame();
    SetCloseAllowed(false);
    SetScaleVisibility(false);
    Show(DefaultZoom, true);
    _tutorialBusinessClicked = false;
    co_await _setShownRoutine;

    Owner listener;
    _mapView->LoopedBusinessIconClick.Subscribe(listener, [&](const BusinessId& id) { _tutorialBusinessClicked |= id == businessId; });
    _mapView->StartIconBounce(businessId);
    // With no icon to tap, the player could never leave.
    co_await Until([&] { return _tutorialBusinessClicked || !_mapView->FindLoopedBusinessIcon(businessId); });
    _mapView->StopIconBounce(businessId);
    SetScaleVisibility(true);
    SetCloseAllowed(true);
}

} // namespace Vantor
