/*
 * Opens and closes the world map, answers taps on its icons and plays the scripted showings of it.
 * Both the plain Show and the scripted routines go through ShowRoutine, which stops the game,
 * draws the map and marks it open; Hide gives back what ShowRoutine took. Taps change either the
 * chosen place or the followed job, and ShowChosen then frames the one that holds the arrow.
 * Scripted routines switch closing off before the map appears and on again at their end.
 */
#include "navigation/map/MapPresenter.h"

#include "core/services/Delay.h"
#include "core/time/GameTimeService.h"
#include "hud/controls/UIJoystick.h"
#include "navigation/guidance/MinimapPointsSystem.h"
#include "platform/time/Clock.h"
#include "player/hub/Player.h"
#include "player/hub/PlayerService.h"
#include "quests/business/BusinessAssets.h"
#include "quests/business/LocalQuestService.h"
#include "quests/hud/QuestListViewPresenter.h"
#include "story/LastingSteps.h"
#include "story/QuestLineProvider.h"
#include "story/QuestLineStateService.h"
#include "ui/overheads/UIOverheadSystem.h"
#include "ui/root/UISystem.h"
#include "ui/widgets/Fades.h"
#include "world/districts/DistrictConfigs.h"
#include "world/districts/DistrictService.h"
#include "world/sound/SoundService.h"

#include <algorithm>
#include <array>

namespace Vantor {

// A faded opening takes this twice, once to dark and once back, so one second in all.
static constexpr float MapFadeDuration = 0.5f; // s

MapPresenter::MapPresenter()
    : _mapView(UISystem::Get<UIMapView>()),
      _fadePanel(UISystem::Get<UIFadePanel>()),
      _presentationSession(*_mapView, _mapCameraController, _iconSpecificationFactory) {
    _mapView->DrawLevel(_mapCameraController);
    ShaderGlobals::SetArray(PropertyOf("_DistrictUnlocks"), std::array<float, MapMask::DistrictCountLimit>{});
    _mapView->LoopedBusinessIconClick.Subscribe(*this, &MapPresenter::OnBusinessClick);
    _mapView->PlaceIconClick.Subscribe(*this, &MapPresenter::OnPlaceClick);
    _mapView->QuestLineNavigationTargetClick.Subscribe(
        *this, [] { Services::Get<QuestListViewPresenter>().LineQuestClicked.Raise(); }); // as a tap on its row
    Services::Get<Delay>().AfterFrames(*this, 5, [this] { RefreshDistrictColors(); }); // the districts' states are known by then
}

MapPresenter::~MapPresenter() {
    if (!_isOpened) return;
    MinimapPointsSystem::MapMode = false; // the flag and the pause outlive the level
    if (auto* time = Services::TryGet<GameTimeService>()) time->SetPausedBy(*this, false);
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

// Besides the close button, this governs taps on icons: while closing is off, a tap on a place
// does nothing and a tap on a business only selects its icons.
void MapPresenter::SetCloseAllowed(bool isAllowed) {
    _isCloseAllowed = isAllowed;
    _mapView->SetCloseButtonVisibility(isAllowed);
}

// A presentation only introduces the business: the story keeps the arrow.
void MapPresenter::OnBusinessClick(const BusinessId& id) {
    if (!_isCloseAllowed) return _mapView->SelectLoopedBusinessIcons(id);
    _destination.Drop();
    auto& jobs = Services::Get<LocalQuestService>();
    // The toggle both starts and ends following, so Followed() is read afterwards to tell which of
    // the two has just happened.
    jobs.ToggleFollowed(id);
    const auto& texts = Content::Only<MapPlacesConfig>();
    _mapView->ShowInfo(
        Content::Only<BusinessAssets>().IdBindings.Get(id.Value).Title, jobs.Followed() == id ? texts.FollowedBusiness : texts.LeftPlace);
    ShowChosen();
}

void MapPresenter::OnPlaceClick(const UIMapIcon& icon) {
    if (!_isCloseAllowed) return;
    _destination.Toggle(*icon.Place());
    // There is one arrow: once the player has arrived, it leads to the story's task, not to a job that was chosen before.
    auto& jobs = Services::Get<LocalQuestService>();
    if (BusinessId followed = jobs.Followed(); !followed.Value.empty()) jobs.ToggleFollowed(followed);
    const auto& texts = Content::Only<MapPlacesConfig>();
    if (_destination.Place())
        _mapView->ShowInfo(Format(texts.FollowedPlaceFormat, icon.Title()), icon.Description());
    else
        _mapView->ShowInfo(icon.Title(), texts.LeftPlace);
    ShowChosen();
}

// With a frame around what the arrow leads to, because a second tap ends that.
void MapPresenter::ShowChosen() {
    _mapView->SelectPlaceIcon(_destination.Place());
    // A chosen place takes precedence: the businesses then get an empty id, the same that
    // Followed() gives when there is no job.
    _mapView->SelectLoopedBusinessIcons(_destination.Place() ? BusinessId() : Services::Get<LocalQuestService>().Followed());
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
    // Set before the first wait, so that a second tap on the minimap's button during the fade
    // hides the map instead of starting another showing.
    _isOpened = true;
    _hiddenStick = UISystem::Get<UIJoystick>().SetEnabled(false);
    _heldPlayer = _playerService->Disable();
    SetGameBehindRunning(false);
    // The view is swapped in while the screen is dark. Without the fade the routine has no wait at
    // all and runs straight to its end.
    if (withFade) co_await _fadePanel->SetActiveRoutine(true, MapFadeDuration);
    ShowMapView(zoom);
    _presentationSession.Start();
    ShowChosen();
    if (withFade) co_await _fadePanel->SetActiveRoutine(false, MapFadeDuration);
    // Dropping any earlier subscription first keeps one tap from being handled twice. The button
    // starts to answer only once the fade is over.
    _mapView->CloseButtonClick.Unsubscribe(*this);
    _mapView->CloseButtonClick.Subscribe(*this, &MapPresenter::MapView_OnCloseButtonClick);
    MinimapPointsSystem::MapMode = true;
}

// Nobody can fight or steer behind the map.
void MapPresenter::SetGameBehindRunning(bool isRunning) {
    Services::Get<GameTimeService>().SetPausedBy(*this, !isRunning);
    _hiddenOverheads = UISystem::Get<UIOverheadSystem>().SetVisibleAllOverheads(isRunning);
}

void MapPresenter::ShowMapView(float zoom) {
    MapIconSpecification player = _iconSpecificationFactory.CreatePlayerSpecification();
    _mapView->Show(player, player.MapCameraViewportPoint, zoom);
    _mapView->SetLockedBusinessIcons(_iconSpecificationFactory.CreateLockedBusinessSpecifications());
    _mapView->SetPlaceIcons(_iconSpecificationFactory.CreatePlaceSpecifications());
}

void MapPresenter::Hide() {
    // Comes first, because a show routine still in its fade would otherwise go on and bring up the
    // map after it was hidden.
    StopShowRoutine();
    _mapView->CloseButtonClick.Unsubscribe(*this);
    _presentationSession.Stop();
    _mapView->Hide();
    _heldPlayer.Now();
    _hiddenStick.Now();
    SetGameBehindRunning(true);
    MinimapPointsSystem::MapMode = false;
    _isOpened = false;
}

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
    auto& line = Services::Get<IQuestLineProvider>();
    for (const auto& [quest, isDone] : ListQuests(line.GetChapters(), line.GetState())) {
        // The capturing quest counts towards its own district. With three quests since the last
        // capture and two of them done, the district shows 2/3.
        ++quests, done += isDone;
        for (const std::string& district : FindCapturedBy(quest)) {
            bool isCaptured = _districtService->GetCurrentGangType(district) == GangType::Player;
            // A district that the player holds shows 1 whatever the count says. The max keeps the
            // divisor above zero for a second district of the same quest, whose count has just
            // been reset.
            _mapView->SetDistrictProgress(district, isCaptured ? 1 : float(done) / float(std::max(quests, 1)));
            quests = done = 0;
        }
    }
}

int MapPresenter::CountBeatenBosses() {
    return int(std::ranges::count_if(Services::Get<QuestLineStateService>().FindDone<SendTutorialStepConfig>(),
        [](const SendTutorialStepConfig* step) { return step->Name.ends_with("boss_killed"); }));
}

void MapPresenter::RefreshBosses() {
    for (int i = 0, beaten = CountBeatenBosses(); i < beaten; ++i) CrossHead(i);
}

void MapPresenter::SetGreyDistrictColors() {
    auto districtGangs = _districtService->GetGangsByDistricts();
    for (auto& [state, gang] : districtGangs) state.DistrictLockState = DistrictLockState::Locked;
    _mapView->SetMapState(districtGangs);
}

Routine MapPresenter::ShowMapTutorial() {
    SetCloseAllowed(false);
    SetGreyDistrictColors();
    co_await NextFrame();
    // Awaited directly rather than through Show, which would call RefreshDistrictColors and so
    // undo the grey set above.
    co_await ShowRoutine(UIMapView::GetGangFillInitialZoom(), false);
    co_await _mapView->AnimateGangFill(GangType::Razors, Content::Only<DistrictConfigs>().LanceRazorWords);
    // Hide does not look at _isCloseAllowed, so the routine can close the map while the player's
    // close button is off.
    Hide();
    SetCloseAllowed(true);
    RefreshDistrictColors();
}

Routine MapPresenter::ShowDistrictCaptured(std::string districtId, GangType gang, float newPercentage) {
    co_await Seconds(1, TimeKind::Real);
    SetCloseAllowed(false);
    // The map begins with the colors from before the capture.
    auto districtGangs = _districtService->GetGangsByDistricts();
    // `gang` is drawn as the owner from before the capture, and it is also the gang whose icon
    // gets the new percentage further down.
    for (auto& [state, owner] : districtGangs)
        if (state.DistrictId == districtId) state.DistrictLockState = DistrictLockState::Available, owner = gang;
    _mapView->SetMapState(districtGangs);
    _mapView->SetDistrictProgress(districtId, 0.9f);
    co_await ShowRoutine(UIMapView::GetCaptureInitialZoom(), false);
    SetScaleVisibility(false);
    // Real seconds, because the open map holds the game time paused.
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

Routine MapPresenter::ShowBossBeaten() {
    SetCloseAllowed(false);
    RefreshDistrictColors();
    co_await ShowRoutine(DefaultZoom, false);
    SetScaleVisibility(false);
    co_await Seconds(0.6f, TimeKind::Real);
    Services::Get<SoundService>().PlayBossUnlocked();
    // The latest head is the last index, so with three bosses counted it is head 2. The step of
    // this boss must already be done when the routine gets here.
    CrossHead(CountBeatenBosses() - 1);
    co_await Seconds(1.6f, TimeKind::Real);
    Hide();
    SetCloseAllowed(true);
    SetScaleVisibility(true);
}

// Opens the map, points at the business's icon until it is tapped, and leaves the map open for the
// player to close. The id is taken by value because it must last through the waits.
Routine MapPresenter::ShowMapBusinessTutorial(BusinessId businessId) {
    RefreshDistrictColors();
    co_await NextFrame();
    SetCloseAllowed(false);
    SetScaleVisibility(false);
    Show(DefaultZoom, true);
    _tutorialBusinessClicked = false;
    co_await _setShownRoutine;

    // Subscribes beside OnBusinessClick, which with closing off merely selects the icons. The
    // listener is local, so that its subscription lasts no longer than the variables that the
    // handler refers to.
    Owner listener;
    _mapView->LoopedBusinessIconClick.Subscribe(listener, [&](const BusinessId& id) { _tutorialBusinessClicked |= id == businessId; });
    if (const UIMapIcon* icon = _mapView->FindLoopedBusinessIcon(businessId))
        _mapView->Scroll(icon->MapPoint()); // it may lie off the screen
    _mapView->StartIconBounce(businessId);
    // After a while the close button comes back in any case: an icon may be gone, or stand where no thumb gets at it.
    constexpr double patience = 12; // s
    double end = Clock::RealTime() + patience;
    auto isAwaited = [&] { return !_tutorialBusinessClicked && Clock::RealTime() < end; };
    // The icon is looked up anew in each frame; once it is gone the loop ends, as it does after
    // the tap or when the time is up.
    for (const UIMapIcon* icon; isAwaited() && (icon = _mapView->FindLoopedBusinessIcon(businessId)); co_await NextFrame())
        _mapView->PointAt(icon);
    _mapView->PointAt(nullptr);
    _mapView->StopIconBounce(businessId);
    SetScaleVisibility(true);
    SetCloseAllowed(true);
}

} // namespace Vantor
