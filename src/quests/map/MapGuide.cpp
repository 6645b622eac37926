#include "quests/map/MapGuide.h"

#include "bandits/battle_areas/BattleAreaService.h"
#include "bandits/spawning/BanditsNpcService.h"
#include "cameras/rig/CameraMover.h"
#include "cameras/scripted/CameraAnchorService.h"
#include "core/persistence/StateServices.h"
#include "hud/input/RawInput.h"
#include "hud/minimap/UIMinimap.h"
#include "inventory/screen/UIInventoryButton.h"
#include "platform/device/Input.h"
#include "platform/time/Clock.h"
#include "player/hub/PlayerService.h"
#include "quests/business/BusinessSpotService.h"
#include "quests/business/LocalQuestService.h"
#include "quests/line/QuestLineService.h"
#include "quests/map/MapPresenter.h"
#include "quests/map/UIMapButton.h"
#include "ui/root/UISystem.h"
#include "units/character/Player.h"
#include "world/districts/DistrictService.h"

#include <algorithm>

namespace Vantor {

static constexpr float LookPause = 0.5f; // s between two looks at what has changed

// From then on the map is on its way to the player.
static bool IsSecondDistrictInSight() {
    return std::ranges::count_if(Services::Get<DistrictService>().GetGangsByDistricts(),
               [](const auto& entry) { return entry.first.DistrictLockState != DistrictLockState::Locked; }) > 1;
}

MapGuide::MapGuide(MapPresenter& map) : _map(map), _button(UISystem::Get<UIMapButtonView>()), _minimap(UISystem::Get<UIMinimap>()) {
    _button->Click.Subscribe(*this, [this] { _map->Minimap_OnMapButtonClick(); });
    _minimap->Clicked.Subscribe(*this, [this] {
        if (_isOffered) _map->ShowMap(true);
    });
}

void MapGuide::Run() { StartRoutine(GuideRoutine()); }

void MapGuide::Offer() {
    _isOffered = true;
    _button->SetActive(true);
}

// The button hangs on the minimap, and comes and goes with it.
void MapGuide::Update() {
    if (_map->IsOpened() && Input::KeyWentDown(Key::M)) _map->MapView_OnCloseButtonClick(); // the key that opened it
    if (!_isOffered) return;
    _button->SetAlpha(_minimap->Alpha());
    _button->SetInteractable(_minimap->Alpha() == 1);
}

MapGuide::News MapGuide::ReadNews() {
    News news;
    Services::Get<DistrictService>().GetUnlockedDistrictIds(news.Districts);
    Services::Get<BusinessSpotService>().GetUnlockedBusinessIds(news.Businesses);
    return news;
}

static bool HoldsDistrict(GangType gang) {
    return Contains(Services::Get<DistrictService>().GetGangsByDistricts(), gang, &std::pair<DistrictState, GangType>::second);
}

Routine MapGuide::GuideRoutine() {
    while (QuestLineService::IsPaused) co_await NextFrame(); // a scripted run about something else
    _seen = ReadNews();
    while (!IsSecondDistrictInSight()) co_await Seconds(LookPause);
    if (!SavedGame().TutorialsState.IsMapCompleted) {
        co_await UntilQuiet();
        if (HoldsDistrict(GangType::Razors)) { // an older game may have beaten them already
            co_await _map->ShowMapTutorial();
            // At once, and also if the game was left since: later, the task in between would seem to have won the district.
            for (const std::string& district : ReadNews().Districts) co_await PresentCapture(district);
        }
        co_await PresentRoutine();
        SavedGame().TutorialsState.IsMapCompleted = true;
        co_await IntroduceRoutine();
    }
    Offer();
    for (;; co_await Seconds(LookPause)) co_await PresentRoutine();
}

Routine MapGuide::PresentCapture(std::string district) {
    _seen.Districts.push_back(district);
    auto& districts = Services::Get<DistrictService>();
    GangType gang = districts.GetDistrictGangType(district);
    co_await _map->ShowDistrictCaptured(district, gang, UIMapView::GetCapturedShare(districts.GetGangsByDistricts()));
}

Routine MapGuide::PresentRoutine() {
    News now = ReadNews();
    for (const std::string& district : now.Districts) {
        if (Contains(_seen.Districts, district)) continue;
        co_await UntilQuiet();
        if (!Contains(_seen.Districts, district)) co_await PresentCapture(district); // the story may have shown it meanwhile
    }
    for (const BusinessId& business : now.Businesses) {
        if (Contains(_seen.Businesses, business)) continue;
        std::vector<Vector3> job;
        Services::Get<LocalQuestService>().GetBusinessNavigationTargetPoints(business, job);
        if (job.empty()) continue; // it shows on the map once it has work
        co_await UntilQuiet();
        _seen.Businesses.push_back(business);
        co_await _map->ShowMapBusinessTutorial(business);
    }
}

// The button flies to its place and waits for its first press, but not for ever: the player can't do anything else meanwhile, such as
// steer a car, or close a window that opened at the same moment. The bag's hand comes first: two hands would point at two things.
Routine MapGuide::IntroduceRoutine() {
    constexpr float patience = 8; // s
    co_await UntilQuiet();
    _button->SetActive(true);
    _button->EnableNotification();
    co_await _button->StartTutorialRoutine();
    Offer();
    RoutineHandle press = StartRoutine(_button->CompleteTutorialRoutine());
    co_await UntilWithin(patience, [&press] {
        return !press.IsRunning() || UISystem::Get<UIInventoryButton>().ShowingTutorial() || UISystem::Instance().IsWindowOpen() ||
               !Services::Get<PlayerService>().IsOnFoot();
    });
    press.Stop();
    _button->EndTutorial();
    _button->DisableNotification();
}

// Whether the story is in the middle of telling something.
static bool IsStoryBusy() {
    const auto& story = Services::Get<QuestLineService>();
    return story.AtTransition() || story.IsPreparingNewQuest() || story.AnimationInProgress() ||
           !Services::Get<CameraMover>().IsCameraIntroFinished();
}

// The player is on foot, out of danger, and sees the whole game: no film, flight, window or announcement.
static bool CanPlayerLook() {
    constexpr float nearFight = 20; // m
    auto& service = Services::Get<PlayerService>();
    if (!service.HasPlayer() || Clock::Scale() != 1 || UISystem::Get<UIMinimap>().Alpha() < 1 || UISystem::Instance().IsWindowOpen())
        return false;
    const Player& player = service.Player();
    auto isNear = [&](const auto& entry) { return Distance(entry.Value.Character->Position(), player.Position()) < nearFight; };
    return Services::Get<CameraAnchorService>().CanStartMagnifierLook() && Services::Get<RawInput>().CanSteer() &&
           Services::Get<PlayerService>().IsOnFoot() && !Services::Get<BattleAreaService>().IsPlayerEnteredActiveArea() &&
           std::ranges::none_of(Services::Get<BanditsNpcService>().SpawnedContexts(), isNear);
}

static bool IsQuiet() { return !IsStoryBusy() && CanPlayerLook(); }

Routine MapGuide::PresentVictory(std::string district) {
    constexpr float patience = 2; // s
    if (!_isOffered || Contains(_seen.Districts, district)) co_return;
    if (co_await UntilWithin(patience, CanPlayerLook)) co_await PresentCapture(district);
}

Routine MapGuide::UntilQuiet() {
    constexpr float quiet = 0.7f, patience = 5; // s: the moment must last, and a thumb on the stick is waited for
    constexpr float rideEnd = 2.5f; // s on foot: a task that ended with the ride is paid and completed first
    float quietTime = 0, footTime = rideEnd;
    for (float restTime = 0; restTime < quiet && quietTime < patience; co_await NextFrame()) {
        float time = Clock::RealDelta();
        footTime = Services::Get<PlayerService>().IsOnFoot() ? footTime + time : 0;
        quietTime = footTime >= rideEnd && IsQuiet() ? quietTime + time : 0;
        restTime = quietTime > 0 && !Services::Get<PlayerService>().IsMovingStick() ? restTime + time : 0;
    }
}

} // namespace Vantor
