/*
 * Drives a lock whose price is paid in single units, together with the guidance around it.
 * RunRoutine shows the marker, the pointer and the overhead, waits for the player to come near,
 * then pays while the player stands in the area. If the wallet is short on arrival,
 * GuideBackRoutine runs beside it and replaces the pointer with a hint. The delegate holds the
 * paid count and Remaining is worked out from it, so both routines see a payment at once. Units
 * fly outside these routines, and _unitsInFlight tells RunRoutine when the last one has landed.
 */
#include "economy/locks/ResourcesLockPresenter.h"

#include "bandits/battle_areas/BattleAreaService.h"
#include "bandits/spawning/BanditsNpcService.h"
#include "core/persistence/ResourceService.h"
#include "economy/locks/ResourcesTaker.h"
#include "hud/feedback/ResourceAssets.h"
#include "navigation/guidance/NavigationPointerView.h"
#include "navigation/guidance/NavigationService.h"
#include "platform/content/Content.h"
#include "player/hub/PlayerService.h"
#include "transport/seats/CharacterTransportService.h"
#include "ui/overheads/OverheadWidgets.h"
#include "ui/overheads/UIOverheadSystem.h"
#include "ui/root/UISystem.h"
#include "units/character/Player.h"
#include "world/sound/SoundService.h"

namespace Vantor {

// Overwrites the stored layer and pointer, so a caller that has already shown them must hide them
// first, as GuideBackRoutine does.
void ResourcesLockNavigationPresenter::ShowUnlockAreaCheckerNavigation(AreaChecker& areaChecker) {
    constexpr NavigationType type = NavigationType::QuestLine;
    // Ends the hint first, so that its speech and bouncing icons do not carry on beside the
    // pointer.
    HideResourcesNavigation();
    auto& navigation = Services::Get<NavigationService>();
    _navigationLayer = navigation.CreateLayer(_navigationLayerName);
    navigation.AddTarget(*_navigationLayer, areaChecker.GetObject(), type, NavigationPointConfig::CreateVisible(true), false, true);
    _pointerView = navigation.InstantiateObjectPointer(*_navigationLayer, type, areaChecker.GetObject(), 0);
}

void ResourcesLockNavigationPresenter::HideUnlockAreaCheckerNavigation() {
    auto& navigation = Services::Get<NavigationService>();
    // The exchange empties the members, so hiding twice does nothing the second time. The pointer
    // goes before the layer it was created on.
    if (auto pointer = std::exchange(_pointerView, {})) navigation.HideAndDestroyPointer(*pointer);
    if (auto layer = std::exchange(_navigationLayer, {})) navigation.ReleaseLayer(*layer);
}

void ResourcesLockNavigationPresenter::ShowResourcesNavigation(ResourceType resourceType) {
    if (resourceType == ResourceType::Token) StartRoutine(ShowBanditsNavigationRoutine());
}

void ResourcesLockNavigationPresenter::HideResourcesNavigation() {
    StopRoutines();
    // The hint may be stopped at any of its waits, before it reaches its own last line, so the
    // speech and the icons are reset here too.
    Services::Get<PlayerService>().StopSpeaking();
    Services::Get<BanditsNpcService>().SetMinimapIconsBouncing(false);
}

// Goes in steps: the player speaks, then the icons bounce until the player has entered an active
// battle area.
Routine ResourcesLockNavigationPresenter::ShowBanditsNavigationRoutine() {
    auto& player = Services::Get<PlayerService>();
    player.Speak("NEED MORE");
    while (player.IsSpeaking()) co_await NextFrame();
    Services::Get<BanditsNpcService>().SetMinimapIconsBouncing(true);
    while (!Services::Get<BattleAreaService>().IsPlayerEnteredActiveArea()) co_await NextFrame();
    Services::Get<BanditsNpcService>().SetMinimapIconsBouncing(false);
}

ResourcesLockPresenter::ResourcesLockPresenter(ResourceType resourceType, int requiredAmount, AreaChecker& areaChecker,
    Object& overheadPivot, IResourcesLockDelegate& lockDelegate, std::string overheadTag, std::string navigationLayerName)
    : _resourceType(resourceType),
      _requiredAmount(requiredAmount),
      _areaChecker(areaChecker),
      _overheadPivot(overheadPivot),
      _lockDelegate(lockDelegate),
      _overheadTag(std::move(overheadTag)),
      _navigationPresenter(Make<ResourcesLockNavigationPresenter>(std::move(navigationLayerName))) {}

// A lock that is already paid ends at once and shows nothing. Otherwise the routine returns after
// the last landing, not after the last payment.
Routine ResourcesLockPresenter::RunRoutine() {
    constexpr float approachDistance = 8, minInterval = 0.025f; // metres; seconds
    if (Remaining() == 0) co_return;
    _areaChecker->GetObject().Parent()->SetActive(true); // the marker on the ground
    _navigationPresenter->ShowUnlockAreaCheckerNavigation(*_areaChecker);
    Ref<UIUnlockRequirementOverhead> overhead = CreateOverhead();

    while (_areaChecker->CalculateDistance(Services::Get<PlayerService>().Player().Position()) > approachDistance) co_await NextFrame();
    // Started without waiting for it, so a player who is short can still pay what there is. With
    // 70 left to pay and 50 in the wallet, the hint runs while those 50 are taken. The wallet is
    // compared with the rest just once, on arrival.
    if (!CanPayRest()) StartRoutine(GuideBackRoutine());

    // The timer adds up the waits of one unbroken run of payments and sets their pace. Leaving the
    // area, sitting in a car or running out of the resource resets it, so payment starts slowly
    // again.
    for (float timer = 0; Remaining() > 0;) {
        if (CanPayUnit()) {
            PayUnit(*overhead);
            float wait = ResourcesTaker::GetTimeToWait(timer, minInterval);
            timer += wait;
            co_await Seconds(wait);
        } else {
            timer = 0;
            co_await NextFrame();
        }
    }
    while (_unitsInFlight > 0) co_await NextFrame();
    // No unit is in the air now, so no landing will touch the overhead after it is removed.
    _navigationPresenter->HideUnlockAreaCheckerNavigation();
    UISystem::Get<UIOverheadSystem>().HideAndRemove(*overhead);
}

bool ResourcesLockPresenter::CanPayRest() const { return Services::Get<ResourceService>().Get(_resourceType) >= Remaining(); }

// One unit in the wallet is enough here, unlike CanPayRest, which asks for the whole remainder.
bool ResourcesLockPresenter::CanPayUnit() const {
    auto& player = Services::Get<PlayerService>();
    return !IsPlayerInCar() && _areaChecker->Contains(player.Player().Position()) &&
           Services::Get<ResourceService>().Get(_resourceType) > 0;
}

UIUnlockRequirementOverhead& ResourcesLockPresenter::CreateOverhead() const {
    // Wider than the 8 m at which RunRoutine goes on to payment, so the price can be read before
    // that.
    constexpr float showDistance = 15; // metres
    auto& overheads = UISystem::Get<UIOverheadSystem>();
    auto& overhead = *overheads.Add<UIUnlockRequirementOverhead>(*_overheadPivot);
    overhead.SetIcon(Content::Only<ResourceAssets>().TypeBindings.Get(_resourceType).WhiteOutlineSprite);
    overhead.SetAmount(Remaining(), Remaining());
    overheads.ShowWithAutoHide(overhead, OverheadAutoHideData::CreateWithShowPlayerDistance(showDistance).WithCameraIntroTag(_overheadTag));
    return overhead;
}

// Swaps the guidance for the hint until the wallet covers the rest.
Routine ResourcesLockPresenter::GuideBackRoutine() {
    // For a resource other than tokens there is no hint, and the pointer is just gone until the
    // wallet covers the rest. A payment lowers the wallet and the rest alike, so with 50 of 70 the
    // gap stays 20 until the player earns more.
    _navigationPresenter->HideUnlockAreaCheckerNavigation();
    _navigationPresenter->ShowResourcesNavigation(_resourceType);
    while (!CanPayRest()) co_await NextFrame();
    _navigationPresenter->ShowUnlockAreaCheckerNavigation(*_areaChecker);
}

// The unit is spent and counted when it leaves, not when it lands. At full pace units leave every
// 0.025 s and fly for 0.75 s, so about 30 can be in the air, and counting them on landing would
// take too many.
void ResourcesLockPresenter::PayUnit(UIUnlockRequirementOverhead& overhead) {
    Services::Get<ResourceService>().Spend(_resourceType, 1);
    _lockDelegate.AddUnlockUsedResourceCount(1);
    ++_unitsInFlight;
    // The presenter is passed as the owner, so the callback, which uses `this`, is skipped once
    // the presenter is gone. The payment is already counted by then. `left` is read after the
    // count went up: with 5 required and 2 paid before, it is 2.
    ResourcesTaker::FlyUnit(_resourceType, _lockDelegate.GetUnlockCollectablesTargetPoint(), *this,
        [this, overhead = Ref(overhead), left = Remaining()](Vector3 place) {
            --_unitsInFlight;
            Services::Get<SoundService>().PlayCollectSound(_resourceType, place);
            overhead->SetAmount(left, _requiredAmount);
            overhead->Bump();
        });
}

} // namespace Vantor
