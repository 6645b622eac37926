/*
 * Opens, closes and scripts the world map on top of a game that keeps running. Both ways to open
 * it end in ShowRoutine: Show runs it behind a handle that can be stopped, while the tutorial and
 * capture presentations await it directly and without a fade. It takes the stick and the player's
 * control away, shows the view and starts the session that keeps the live content fresh; Hide
 * undoes all of this. District colors are set apart from opening, so a presentation can put other
 * colors on the view first and must call RefreshDistrictColors afterwards.
 */
#include "quests/map/MapPresenter.h"

#include "core/persistence/StateServices.h"
#include "core/services/Delay.h"
#include "hud/controls/UIJoystick.h"
#include "navigation/guidance/MinimapPointsSystem.h"
#include "player/hub/PlayerService.h"
#include "story/LastingSteps.h"
#include "story/QuestLineProvider.h"
#include "transport/seats/CharacterTransportService.h"
#include "ui/root/UISystem.h"
#include "ui/widgets/Fades.h"
#include "units/character/Player.h"
#include "world/districts/DistrictConfigs.h"
#include "world/districts/DistrictService.h"
#include "world/sound/SoundService.h"

#include <algorithm>
#include <array>

namespace Vantor {

static constexpr float MapFadeDuration = 0.5f; // s

MapPresenter::MapPresenter()
    : _mapView(UISystem::Get<UIMapView>()),
      _fadePanel(UISystem::Get<UIFadePanel>()),
      _presentationSession(*_mapView, _mapCameraController, _iconSpecificationFactory) {
    _mapView->DrawLevel(_mapCameraController);
    // Shader globals are not tied to this object, so values set before are zeroed here.
    ShaderGlobals::SetArray(PropertyOf("_DistrictUnlocks"), std::array<float, MapMask::DistrictCountLimit>{});
    Services::Get<Delay>().AfterFrames(*this, 5, [this] { RefreshDistrictColors(); }); // the districts' states are known by then
}

MapPresenter::~MapPresenter() {
    // The flag is static, so a map still open at destruction would leave it set.
    if (_isOpened) MinimapPointsSystem::MapMode = false; // it outlives the level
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

// Unlike ShowMap, this also runs while the map is open. An opening still in progress is stopped
// first, so two routines never fade and show the view at once.
void MapPresenter::Show(float zoom, bool withFade) {
    RefreshDistrictColors();
    StopShowRoutine();
    _setShownRoutine = StartRoutine(ShowRoutine(zoom, withFade));
}

// The routine only ever waits for a fade, which must not leave the screen dark.
void MapPresenter::StopShowRoutine() {
    // A finished routine has already faded back in, so there is nothing to undo.
    if (!_setShownRoutine.IsRunning()) return;
    _setShownRoutine.Stop();
    StartRoutine(_fadePanel->SetActiveRoutine(false, MapFadeDuration));
}

// With a fade, the view appears only once the screen is covered, and the close button works only
// after the screen has cleared. Without one, the routine has nothing to wait for and runs straight
// through.
Routine MapPresenter::ShowRoutine(float zoom, bool withFade) {
    // Set before the first wait, so a press of the map button during the fade closes the map
    // instead of opening it again.
    _isOpened = true;
    _hiddenStick = UISystem::Get<UIJoystick>().SetEnabled(false);
    // In a car the player is not disabled here. Both undo handles are kept until Hide.
    if (!IsPlayerInCar()) _heldPlayer = _playerService->Disable();
    if (withFade) co_await _fadePanel->SetActiveRoutine(true, MapFadeDuration);
    ShowMapView(zoom);
    _presentationSession.Start();
    if (withFade) co_await _fadePanel->SetActiveRoutine(false, MapFadeDuration);
    // Show can run again without a Hide between, and a second subscription would then handle each
    // click twice.
    _mapView->CloseButtonClick.Unsubscribe(*this);
    _mapView->CloseButtonClick.Subscribe(*this, &MapPresenter::MapView_OnCloseButtonClick);
    MinimapPointsSystem::MapMode = true;
}

void MapPresenter::ShowMapView(float zoom) {
    RefreshBosses();
    // The player's own point is also passed to the view beside the icon, with the zoom.
    MapIconSpecification player = _iconSpecificationFactory.CreatePlayerSpecification();
    _mapView->Show(player, player.MapCameraViewportPoint, zoom);
    _mapView->SetLockedBusinessIcons(_iconSpecificationFactory.CreateLockedBusinessSpecifications());
}

void MapPresenter::Hide() {
    // This has to come first: a routine still waiting for its fade would otherwise go on and show
    // the view after the map was closed.
    StopShowRoutine();
    _mapView->CloseButtonClick.Unsubscribe(*this);
    _presentationSession.Stop();
    _mapView->Hide();
    _heldPlayer.Now();
    _hiddenStick.Now();
    MinimapPointsSystem::MapMode = false;
    _isOpened = false;
}

// Lists the districts that a quest's steps turn to Captured, in step order. The list is empty for
// a quest that captures none.
static std::vector<std::string> FindCapturedBy(const QuestConfig& quest) {
    std::vector<std::string> districts;
    for (const SegmentConfigs* steps : quest.StepLists())
        for (const OneOf<ISegmentConfig>& step : *steps) {
            const auto* unlock = step.As<UnlockDistrictConfig>();
            if (!unlock) continue;
            for (const DistrictState& state : unlock->NewDistrictStates)
                if (state.DistrictLockState == DistrictLockState::Captured) districts.push_back(state.DistrictId);
        }
    return districts;
}

void MapPresenter::RefreshDistrictColors() {
    _mapView->SetMapState(_districtService->GetGangsByDistricts());
    // The way to a district's capture are the quests since the capture before it.
    int quests = 0, done = 0;
    // Both counters run over the quests in story order and start again at each capture. If the
    // third quest captures a district and two of the three are done, it gets 2 / 3, about 0.67;
    // the next district counts from the fourth quest.
    auto& line = Services::Get<IQuestLineProvider>();
    for (const auto& [quest, isDone] : ListQuests(line.GetChapters(), line.GetState())) {
        ++quests, done += isDone;
        for (const std::string& district : FindCapturedBy(quest)) {
            bool isCaptured = _districtService->GetCurrentGangType(district) == GangType::Player;
            // A district the player holds shows as full whatever the counts say. A second district
            // captured by the same quest finds both counters at 0, and the max turns 0 / 0 into 0
            // / 1.
            _mapView->SetDistrictProgress(district, isCaptured ? 1 : float(done) / float(std::max(quests, 1)));
            quests = done = 0;
        }
    }
}

void MapPresenter::RefreshBosses() {
    const auto& won = SavedGame().OneTimeSegmentState.CompletedIds;
    // The head's index is the district's position in the config, so it must advance for unbeaten
    // bosses too.
    for (int head = 0; const auto& district : Content::Only<DistrictConfigs>().IdBindings) {
        if (won.Contains(district.BossFight)) CrossHead(head);
        ++head;
    }
}

// Changes only the list handed to the view. The next RefreshDistrictColors brings the real states
// back.
void MapPresenter::SetGreyDistrictColors() {
    auto districtGangs = _districtService->GetGangsByDistricts();
    for (auto& [state, gang] : districtGangs) state.DistrictLockState = DistrictLockState::Locked;
    _mapView->SetMapState(districtGangs);
}

Routine MapPresenter::ShowMapTutorial() {
    // Closing stays blocked until after Hide, so a click on the close button cannot cut the
    // animation short.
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
    SetCloseAllowed(false);
    // The map starts from the gang's color, even if it has been opened since the capture.
    auto districtGangs = _districtService->GetGangsByDistricts();
    // Only the captured district is altered, and only in this list: it is drawn as still held by
    // the gang, which gives AnimateDistrictCaptured its starting point.
    for (auto& [state, owner] : districtGangs)
        if (state.DistrictId == districtId) state.DistrictLockState = DistrictLockState::Available, owner = gang;
    _mapView->SetMapState(districtGangs);
    co_await ShowRoutine(UIMapView::GetCaptureInitialZoom(), false);
    SetScaleVisibility(false);
    co_await Seconds(0.6f, TimeKind::Real);
    Services::Get<SoundService>().PlayMissionCompleted();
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

// The id is taken by value because the coroutine, and the listener that refers to it, still use it
// after the caller's statement has ended.
Routine MapPresenter::ShowMapBusinessTutorial(BusinessId businessId) {
    RefreshDistrictColors();
    co_await NextFrame();
    SetCloseAllowed(false);
    SetScaleVisibility(false);
    Show(DefaultZoom, true);
    _tutorialBusinessClicked = false;
    // The routine starts the session, which presents the business icons, so the search for the
    // icon has to wait for it.
    co_await _setShownRoutine;

    Owner listener;
    // A click on another business leaves the flag as it is, so only the wanted one ends the wait.
    _mapView->LoopedBusinessIconClick.Subscribe(listener, [&](const BusinessId& id) { _tutorialBusinessClicked |= id == businessId; });
    if (const UIMapIcon* icon = _mapView->FindLoopedBusinessIcon(businessId))
        _mapView->Scroll(icon->MapPoint()); // it may lie off the screen
    _mapView->StartIconBounce(businessId);
    // Without an icon, nothing could end the wait.
    for (const UIMapIcon* icon; !_tutorialBusinessClicked && (icon = _mapView->FindLoopedBusinessIcon(businessId)); co_await NextFrame())
        _mapView->PointAt(icon);
    _mapView->PointAt(nullptr);
    _mapView->StopIconBounce(businessId);
    SetScaleVisibility(true);
    SetCloseAllowed(true);
}

} // namespace Vantor
