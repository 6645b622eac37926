#include "online/cloud/CloudAutoSaveService.h"

#include "app/cinematics/TimelineCinematicService.h"
#include "app/scenes/SceneService.h"
#include "core/time/GameTimeService.h"
#include "hud/announcers/UIAnnouncerPanel.h"
#include "online/auth/AuthenticationService.h"
#include "platform/device/Input.h"
#include "platform/frame/Frame.h"
#include "player/combat/PlayerCombatController.h"
#include "player/input/RawInput.h"
#include "quests/line/QuestLineService.h"
#include "transport/seats/CharacterTransportService.h"
#include "ui/root/UISystem.h"

namespace Vantor {

static constexpr float WriteCooldown = 60, RetryCooldown = 20, UnreadableCooldown = 900; // seconds

void CloudAutoSaveService::OnAwake() {
    StartRoutine(AutoSaveRoutine());
    StartRoutine(SignInAgainRoutine());
    StartRoutine(LayAsideRoutine());
    _cloudService->Chosen.Subscribe(*this, &CloudAutoSaveService::SendSoon);
}

// During a level change, the level that ends still writes into the saved game.
auto CloudAutoSaveService::Turn(float cooldown) const {
    return Until([this, end = Clock::RealTime() + cooldown] {
        auto* scenes = Services::TryGet<SceneService>();
        return (_isUrgent || Clock::RealTime() >= end) && !(scenes && scenes->IsChangingLevel());
    });
}

Routine CloudAutoSaveService::AutoSaveRoutine() {
    for (;;) {
        co_await Turn(WriteCooldown);
        co_await Until([this] { return _cloudService->SaveResolved(); });
        while (_cloudService->SaveResolved()) {
            bool wasUrgent = _isUrgent;
            if (_isLooking) co_await ResolveRoutine();
            if (!_cloudService->SaveResolved()) break; // the player is asked
            TaskResult result = co_await _cloudService->WriteSaveAsync({});
            if (wasUrgent) _isUrgent = false; // otherwise it began too early to hold everything
            if (result == TaskResult::Success && !_isLooking) break;
            if (result == TaskResult::CloudConflict) co_await ResolveRoutine();
            co_await Turn(_isUnreadable ? UnreadableCooldown : RetryCooldown);
        }
    }
}

Routine CloudAutoSaveService::SignInAgainRoutine() {
    for (;;) {
        co_await Seconds(_isUnreadable ? UnreadableCooldown : RetryCooldown, TimeKind::Real);
        auto& authentication = Services::Get<AuthenticationService>();
        if (_cloudService->SaveResolved() || _cloudService->IsPutOff() || !authentication.RemembersPlayer()) continue;
        if (co_await authentication.SignInAgainAsync({}) == TaskResult::Success) co_await ResolveRoutine();
    }
}

void CloudAutoSaveService::LookSoon() {
    _cloudService->Doubt();
    _isLooking = _isUrgent = true;
}

// The player is on foot and out of any fight, and no window is open.
static bool IsQuiet() {
    if (!Services::TryGet<UISystem>() || Services::Get<SceneService>().IsChangingLevel() || Clock::Scale() == 0) return false;
    auto* input = Services::TryGet<RawInput>();
    auto* combat = Services::TryGet<PlayerCombatController>();
    if (!combat || combat->IsFighting() || IsPlayerInCar()) return false;
    return input && input->CanSteer() && !UISystem::Instance().IsAnyWindowOpened();
}

// The player has moved the quest on since coming back to this phone. In another game it would begin anew.
bool CloudAutoSaveService::IsTaskUnderWay() const {
    auto* quests = Services::TryGet<QuestLineService>();
    return quests && quests->TasksDone() > 0 && quests->LastTaskTime() > _takenUpTime;
}

bool CloudAutoSaveService::IsWelcome(CloudMeeting meeting) const {
    return meeting == CloudMeeting::GoesOn || (IsQuiet() && !(meeting == CloudMeeting::Follows && IsTaskUnderWay()));
}

Routine CloudAutoSaveService::QuietRoutine(float seconds) {
    for (double since = Clock::RealTime(); Clock::RealTime() - since < seconds; co_await NextFrame())
        if (!IsQuiet()) since = Clock::RealTime();
}

Routine CloudAutoSaveService::ResolveRoutine() {
    LoadSaveResult loaded = co_await _cloudService->LoadSaveAsync({});
    Ref<UICloudResolveView> view;
    Undo resumesPlay;
    CloudMeeting meeting = _cloudService->Meet(loaded);
    if (meeting != CloudMeeting::GoesOn) {
        do {
            co_await Until([&] { return IsWelcome(meeting); });
            co_await QuietRoutine(meeting == CloudMeeting::Follows ? 1 : 3);
            loaded = co_await _cloudService->LoadSaveAsync({}); // the other device has played on
            meeting = _cloudService->Meet(loaded);
        } while (!IsWelcome(meeting));
        if (_cloudService->IsPutOff()) co_return; // the player was asked meanwhile
        if (meeting == CloudMeeting::Follows) {
            resumesPlay = TimelineCinematicService::HoldPlay(); // what the player would earn now is lost
            UISystem::Get<UIAnnouncerPanel>().ShowNotice("LOADING YOUR OTHER PHONE'S GAME");
            co_await Seconds(3, TimeKind::Real);
        }
        view = UISystem::Get<UICloudResolveView>();
    }
    TaskResult result = loaded.IsPartial ? TaskResult::CloudJsonParseError : loaded.TaskResult;
    bool isUnreadable = result == TaskResult::CloudJsonParseError || result == TaskResult::CloudNewerVersion;
    if (!isUnreadable && result != TaskResult::Success && result != TaskResult::CloudNoSave) co_return; // it is tried again
    if (!std::exchange(_isUnreadable, isUnreadable) && isUnreadable)
        StartRoutine(TellRoutine(Format("YOUR ACCOUNT: {0}", WordsFor(result))));
    if (isUnreadable) co_return;
    _isLooking = false;
    auto& games = Services::Get<GameStateService>();
    std::shared_ptr<GameState> game = games.HoldState();
    bool isKept = meeting == CloudMeeting::Follows && _cloudService->WillKeepOwn(loaded);
    // Not awaited: if the level ends while the player decides, it never ends, and the player can sign in again.
    StartTask(_cloudService->ResolveSave(std::move(loaded), view, false, {}));
    if (games.HoldState() != game)
        StartRoutine(TellRoutine(isKept ? "YOUR OTHER PHONE'S GAME GOES ON. THIS ONE IS KEPT IN SETTINGS" : "YOU GO ON FROM YOUR OTHER PHONE"));
}

Routine CloudAutoSaveService::TellRoutine(std::string text) {
    co_await QuietRoutine(3);
    UISystem::Get<UIAnnouncerPanel>().ShowNotice(text);
}

void CloudAutoSaveService::OnApplicationPause(bool isPaused) {
    if (!isPaused) {
        _finishing.Stop(); // the player doesn't wait for the cloud
        _takenUpTime = Clock::RealTime();
        LookSoon();
    } else if (!IsFinishing() && _cloudService->HasNews()) {
        _finishing = StartRoutine(FinishRoutine());
    }
}

// A device that lies open without a touch may lie beside the one on which the player goes on.
Routine CloudAutoSaveService::LayAsideRoutine() {
    constexpr float pause = 8; // seconds
    for (double touched = Clock::RealTime();; co_await NextFrame()) {
        if (!Input::Pointers().empty()) touched = Clock::RealTime();
        if (Clock::RealTime() - touched < pause) continue;
        if (_cloudService->HasNews()) SendSoon();
        co_await Until([] { return !Input::Pointers().empty(); });
        _takenUpTime = Clock::RealTime();
        if (_cloudService->SaveResolved()) LookSoon();
    }
}

// Sends what was earned since the last write, so that another device can go on with it. The game stands still meanwhile.
Routine CloudAutoSaveService::FinishRoutine() {
    constexpr float mostWaiting = 2; // seconds
    Undo background([before = std::exchange(App::RunInBackground, true)] { App::RunInBackground = before; });
    auto* time = Services::TryGet<GameTimeService>();
    Undo resumed = time ? time->PauseFor(*this) : Undo();
    _isUrgent = true;
    co_await Until([this, end = Clock::RealTime() + mostWaiting] { return !_isUrgent || Clock::RealTime() >= end; });
}

} // namespace Vantor
