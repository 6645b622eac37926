#include "devtools/pages/DebugHotkeys.h"

#include "activities/robbery_missions/RobberyMissionsService.h"
#include "app/cinematics/TimelineCinematicService.h"
#include "combat/weapons/WeaponAddonConfigCollection.h"
#include "core/time/GameTimeService.h"
#include "core/utility/DeveloperSwitch.h"
#include "devtools/pages/DebugCheatControllers.h"
#include "devtools/pages/DebugSkipQuest.h"
#include "devtools/pages/QualityDebugPage.h"
#include "economy/progression/RespectService.h"
#include "hud/controls/UIJoystick.h"
#include "hud/input/RawInput.h"
#include "hud/minimap/UIMinimap.h"
#include "inventory/InventoryService.h"
#include "online/ads/IBannerService.h"
#include "online/cloud/NetworkService.h"
#include "platform/data/Preferences.h"
#include "platform/time/Clock.h"
#include "player/creation/CharacterSetupPresenter.h"
#include "player/hub/PlayerService.h"
#include "quests/business/LocalQuestService.h"
#include "quests/line/QuestLineService.h"
#include "story/QuestLineProvider.h"
#include "transport/seats/CharacterTransportService.h"
#include "ui/developer/DebugMenuService.h"
#include "ui/developer/DebugStateService.h"
#include "ui/developer/UIFpsCounter.h"
#include "ui/root/UISystem.h"
#include "vehicles/drive/CarPlayerController.h"
#include "world/levels/CityLoadService.h"
#include "world/levels/TestLevel.h"

namespace Vantor {

static constexpr std::string_view SlowTimeKey = "kDbgSpeedUp";

static void ShowAdsDebugger() { Services::Get<IAdsDebugService>().ShowDebuggerIfPossible(); }

static void InitTransportPhysicsDebugPage(UIDebugGroup& page) {
    auto add = [&](std::string_view label, float& value, float max) {
        page.AddFloatWidget(label, value, 0, max, [&value](float chosen) { value = chosen; });
    };
    CarControlsDebugSettings& settings = CarPlayerController::DebugSettings;
    page.AddLabel("Transport Physics");
    add("TUTOR SPD", settings.TutorMaxSpeed, 20);
    add("TUTOR TURN", settings.TutorTurningSpeed, 200);
    add("TUTOR ACCEL", settings.TutorMaxAcc, 20);
    add("SPORT SPD", settings.SportMaxSpeed, 20);
    add("SPORT TURN", settings.SportTurningSpeed, 200);
    add("SPORT ACCEL", settings.SportMaxAcc, 20);
}

static void InitActivitiesDebugPage(UIDebugGroup& page) {
    Uses<DebugStateService> state;
    Uses<RespectService> respect;
    page.AddToggleWidget(
        "LONG CHARACTER DEATH", state->IsLongCharacterDeathEnabled, [state](bool isOn) { state->IsLongCharacterDeathEnabled = isOn; });
    UIDebugGroup& row = page.AddHorizontalGroup("", true);
    Ref chosen = row.AddIntWidget("MAX RESPECT", respect->GetMaxRespect(), 0, 10000, [](int) {});
    row.AddButtonWidget("APPLY", [respect, chosen] { respect->ChangeMaxRespect(int(chosen->Data())); });
}

static void InitAdsDebugPage(UIDebugGroup& page) { page.AddButtonWidget("MEDIATION DEBUG", ShowAdsDebugger); }

// Pages 2 and 3 belong to the camera.
void DebugHotkeys::OnStart() {
    if (!DeveloperSwitch::IsOn()) return;
    auto& menu = Services::Get<DebugMenuService>();
    InitMainDebugPage(menu.GetPageGroup(0));
    menu.GetPageGroup(1).GetObject().Add<DebugResourceController>().Init();
    menu.GetPageGroup(4).GetObject().Add<DebugWeaponController>().Init();
    InitTransportPhysicsDebugPage(menu.GetPageGroup(5));
    InitControlsDebugPage(menu.GetPageGroup(5));
    InitActivitiesDebugPage(menu.GetPageGroup(6));
    InitAdsDebugPage(menu.GetPageGroup(6));
    InitQualityDebugPage(menu.GetPageGroup(7));
    RefreshTestLevelButton();
    RefreshSpeedUp();
}

void DebugHotkeys::InitMainDebugPage(UIDebugGroup& page) {
    UIDebugGroup& grid = page.AddGridGroup("");
    _testLevelButton = grid.AddButtonWidget("TEST LEVEL", nullptr);
    grid.AddButtonWidget("RESET CHAPTER", [] {
        LevelQuestLineState& state = SavedGame().QuestLineState.StatesByCityIndex[SavedGame().CityLoadState.ActiveCityIndex];
        state.ChapterIndex = state.QuestIndex = 0;
    });
    grid.AddButtonWidget("SKIP QUEST", [] { Services::Get<QuestLineService>().DebugSkipQuest(); });
    grid.AddButtonWidget("SKIP LOCAL QUEST", [] { Services::Get<LocalQuestService>().DebugSkipQuest(); });
    grid.AddToggleWidget("GOD MODE", false, [](bool isOn) {
        auto& state = Services::Get<DebugStateService>();
        state.IsPlayerBlockingDamage = state.DoesPlayerHaveInfiniteAmmo = isOn;
    });
    grid.AddButtonWidget("CHARACTER\nSETUP", [this] {
        if (!_characterSetup.IsRunning()) _characterSetup = StartRoutine(ReloadCityWinNewSkin());
    });
    grid.AddButtonWidget(
        "ADD ADDON", [] { Services::Get<InventoryService>().AddAddon(Content::Only<WeaponAddonConfigCollection>().GetRandomId()); });
    grid.AddButtonWidget("MediationDebugger", ShowAdsDebugger);
    grid.AddButtonWidget("TOOLS UP!", [] { Services::Get<PlayerService>().SetToolLevel(SavedGame().PlayerState.ToolLevel + 1); });
    grid.AddToggleWidget("TOGGLE MINIMAP", true, [](bool isOn) { UISystem::Get<UIMinimap>().SetActive(isOn); }); // its camera follows
    grid.AddButtonWidget("RESET ROBBERY\nMISSIONS", [] { Services::Get<RobberyMissionsService>().DebugResetTimer(); });
    grid.AddToggleWidget("SKIP\nCUTSCENES", false, [](bool isOn) { Services::Get<TimelineCinematicService>().IsDebugSkip = isOn; });
    grid.AddToggleWidget("DISABLE\nINTERNET", false, [](bool isOn) { Services::Get<NetworkService>().DisableByDebug(isOn); });
    grid.AddButtonWidget("SPEED UP", ToggleSpeedUp);
    DebugSkipQuest::AddDebugSkipQuest(page);

    UIDebugGroup& row = page.AddHorizontalGroup("", true);
    row.AddToggleWidget("SHOW FPS", false, [](bool isOn) { UISystem::Get<UIFpsCounter>().SetActive(isOn); });
    row.AddButtonWidget("SLOW TIME", [] {
        SetSlowTimeScale(!IsSlowTimeScale());
        RefreshSpeedUp();
    });
}

// Toggles fire at each level start, so these only store their value: the steering changes when SET CONTROLS is pressed.
void DebugHotkeys::InitControlsDebugPage(UIDebugGroup& page) {
    UIDebugGroup& row = page.AddHorizontalGroup("Car Controls", true);
    row.AddToggleWidget("SOFT CONTROLS", _softControls, [this](bool isOn) { _softControls = isOn; });
    row.AddToggleWidget("FLAT CONTROLS", _flatControls, [this](bool isOn) { _flatControls = isOn; });
    row.AddButtonWidget("SET CONTROLS", [this] { SetControls(); });
}

Routine DebugHotkeys::ReloadCityWinNewSkin() {
    if (auto& menu = Services::Get<DebugMenuService>(); menu.IsOpened()) menu.ToggleOpenMenu(); // it lies above the window
    SavedGame().PlayerState.PlayerName = "";
    auto presenter = Make<CharacterSetupPresenter>();
    co_await presenter->InitCustomizationWindowAndShow();
    Services::Get<CityLoadService>().ReloadAndRunActiveCity();
}

void DebugHotkeys::RefreshTestLevelButton() {
    bool isThere = SavedGame().CityLoadState.ActiveCityIndex == TestLevelIndex;
    _testLevelButton->Init(isThere ? "TO CITY SCENE" : "TO TEST SCENE", [isThere] {
        SavedGame().CityLoadState.ActiveCityIndex = isThere ? 1 : TestLevelIndex;
        Services::Get<CityLoadService>().ReloadAndRunActiveCity();
    });
}

bool DebugHotkeys::IsSlowTimeScale() { return Preferences::Get(SlowTimeKey, 0) == 1; }

void DebugHotkeys::SetSlowTimeScale(bool isSlow) { Preferences::Set(SlowTimeKey, isSlow ? 1 : 0); }

void DebugHotkeys::ToggleSpeedUp() {
    auto& time = Services::Get<GameTimeService>();
    time.SetTimeScaleMode(time.CalculateTimeScale() > 1 ? TimeScaleMode::Normal : TimeScaleMode::Fast);
    SetSlowTimeScale(false);
}

void DebugHotkeys::RefreshSpeedUp() {
    Services::Get<GameTimeService>().SetTimeScaleMode(IsSlowTimeScale() ? TimeScaleMode::Slow : TimeScaleMode::Normal);
}

void DebugHotkeys::SetControls() const {
    auto& player = Services::Get<PlayerService>();
    player.SetFlatControlsEnabled(_flatControls);
    player.SetSoftControlsEnabled(_softControls);
    bool isBig = _flatControls || _softControls;
    if (isBig && !IsPlayerInCar()) return;
    auto& joystick = UISystem::Get<UIJoystick>();
    isBig ? joystick.RefreshJoystickAsBig() : joystick.RefreshJoystickAsSmall();
    Services::Get<RawInput>().Big = isBig;
}

} // namespace Vantor
