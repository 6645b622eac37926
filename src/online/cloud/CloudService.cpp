#include "online/cloud/CloudService.h"

#include "app/boot/SaveRepairService.h"
#include "app/scenes/AppScenes.h"
#include "app/scenes/CityLoadService.h"
#include "combat/weapons/WeaponStatsCalculator.h"
#include "construction/constructs/ConstructConfigs.h"
#include "core/persistence/Progress.h"
#include "core/time/GameTimeService.h"
#include "core/time/SystemClock.h"
#include "core/utility/DateTimeIdGenerator.h"
#include "core/utility/StringExt.h"
#include "core/utility/TaskUtils.h"
#include "economy/progression/RespectConfig.h"
#include "economy/rewards/ResourceService.h"
#include "platform/data/Describe.h"
#include "platform/data/Node.h"
#include "player/progress/QuestLineLevelCalculator.h"
#include "quests/line/QuestLineService.h"

#include <algorithm>
#include <ranges>
#include <set>

namespace Vantor {

// Any JSON object reads as a record full of defaults, which would be a new game. A real record names these fields.
template <class T> static std::shared_ptr<T> ReadRecord(const std::string& text, std::initializer_list<std::string_view> fields) {
    NodeTree tree(text, NodeTree::Roots::One);
    auto hasField = [&](std::string_view field) {
        const Node* value = tree.Things()[0].Find(field);
        return value && !value->IsWord("null");
    };
    int lost = 0; // of a damaged copy, what is left counts
    return !tree.Things().empty() && std::ranges::all_of(fields, hasField) ? SalvageJson<T>(text, lost) : nullptr;
}

static std::shared_ptr<GameState> ReadGame(const std::string& text) {
    return ReadRecord<GameState>(text, {"Version", "PlayerState", "QuestLineState"});
}

static std::shared_ptr<AnalyticsState> ReadAnalytics(const std::string& text) { return ReadRecord<AnalyticsState>(text, {"Guid"}); }

static int64_t ProgressOf(const GameState& game) { return ProgressOf(WriteJson(game)); }

static bool HasProgress(const GameState& game) { // since it last met the cloud
    return game.CloudState.Revision.empty() || ProgressOf(game) != game.CloudState.Progress;
}

// A choice is written as "account/choice". The first half stays when the player chooses again.
static std::string_view AccountOf(std::string_view choice) { return choice.substr(0, choice.find('/')); }

static std::string NewChoice(std::string_view before) { return Format("{0}/{1}", AccountOf(before), NewGuid()); }

static int CountChapters(const GameState& game) { // done
    int chapters = 0;
    for (const auto& [city, line] : game.QuestLineState.StatesByCityIndex) chapters += line.ChapterIndex;
    return chapters;
}

static Earnings EarningsOf(const LoadSaveResult& loaded) { return EarningsOf(*loaded.GameState, *loaded.AnalyticsState); }

static std::filesystem::path KnownCopyFile() { return Files::Persistent() / "account_copy.json"; }

void CloudService::OnAwake() {
    const CloudState& cloud = _gameStateService->GetGameState().CloudState;
    std::shared_ptr<KnownCopy> copy = StateFile<KnownCopy>::Read(KnownCopyFile());
    if (copy && (copy->Revision == cloud.Revision || copy->Revision == cloud.Attempt)) _known = *copy;
}

void CloudService::Know(KnownCopy copy) {
    _known = std::move(copy);
    Files::ReplaceSoon(KnownCopyFile(), WriteJson(_known));
}

void CloudService::Know(const LoadSaveResult& loaded) {
    Know(KnownCopy{loaded.Revision, loaded.GameState->CloudState.Choice, EarningsOf(loaded)});
}

static int TasksDone() {
    auto* quests = Services::TryGet<QuestLineService>();
    return quests ? quests->TasksDone() : 0;
}

Earnings CloudService::EarnedHere() const {
    return EarningsOf(_gameStateService->GetGameState(), _analyticsStateService->GetAnalyticsState(), TasksDone());
}

bool CloudService::HasEarnedHere() const { return HasEarned(_gameStateService->GetGameState(), TasksDone()); }

void CloudService::Settle() {
    _saveResolved = true;
    _putOffIn.reset();
}

bool CloudService::IsPutOff() const { return _putOffIn && *_putOffIn >= CountChapters(_gameStateService->GetGameState()); }

bool CloudService::HasNews() const { return _saveResolved && HasProgress(_gameStateService->GetGameState()); }

CloudStanding CloudService::Standing() const {
    if (HasNews()) return CloudStanding::Unsent;
    if (!_seen) return CloudStanding::Unknown;
    return *_seen == _gameStateService->GetGameState().CloudState.Revision ? CloudStanding::Kept : CloudStanding::OtherIsNewer;
}

void CloudService::Doubt() {
    if (Standing() == CloudStanding::Kept) _seen.reset();
}

static int64_t DeviceTime() { return DateTimeOffsetToTimestamp(Clock::DeviceUtc()); }

Task<LoadSaveResult> CloudService::LoadSaveAsync(CancellationToken token) {
    std::vector<std::string> keys{CloudConstants::GameStateKey, CloudConstants::AnalyticsStateKey};
    CloudRecords records;
    try {
        records = co_await TaskUtils::AwaitWithTimeout(_cloudSave->Load(keys), RequestTimeout);
        token.ThrowIfCancelled();
    } catch (...) {
        _seen.reset();
        co_return LoadSaveResult{CloudSaveError()};
    }
    _seen = records.Revision;
    auto& entries = records.Entries;
    LoadSaveResult loaded{.Revision = records.Revision};
    auto found = std::ranges::count_if(keys, [&](const std::string& key) { return entries.contains(key); });
    if (found < std::ssize(keys)) {
        loaded.TaskResult = TaskResult::CloudNoSave;
        loaded.IsPartial = found > 0;
        co_return loaded;
    }
    loaded.GameState = ReadGame(entries[CloudConstants::GameStateKey]);
    loaded.AnalyticsState = ReadAnalytics(entries[CloudConstants::AnalyticsStateKey]);
    if (loaded.GameState && IsOfNewerVersion(*loaded.GameState))
        loaded.TaskResult = TaskResult::CloudNewerVersion;
    else if (!loaded.GameState || !loaded.AnalyticsState)
        loaded.TaskResult = TaskResult::CloudJsonParseError;
    co_return loaded;
}

// A game that lies open beside the device that the player has gone on with writes nothing, or the two would conflict every minute.
// The name of a new copy is saved on the device first. So the game knows its own copy again, even if it ends before the answer comes.
Task<TaskResult> CloudService::WriteSaveAsync(CancellationToken token) {
    std::shared_ptr<GameState> game = _gameStateService->HoldState();
    if (!HasProgress(*game)) co_return TaskResult::Success; // takes no name: a backup of this device may go on on another one
    CloudState& cloud = game->CloudState;
    if (cloud.Attempt.empty()) cloud.Attempt = NewGuid() + DateTimeIdGenerator::Generate(); // neither is unique across devices alone
    cloud.PlayedTimeStamp = DeviceTime();
    std::string text = WriteJson(*game);
    int64_t progress = ProgressOf(text);
    KnownCopy copy{cloud.Attempt, cloud.Choice, EarnedHere()};
    _gameStateService->SaveSoon();

    CloudWrite write{{{CloudConstants::GameStateKey, std::move(text)},
                         {CloudConstants::AnalyticsStateKey, WriteJson(_analyticsStateService->GetAnalyticsState())}},
        cloud.Revision, cloud.Attempt};
    auto save = [this, write] { return _cloudSave->Save(write); };
    TaskResult result = co_await RunRequest(save, CloudSaveError, std::move(token));
    _seen.reset();
    if (result == TaskResult::Success) {
        _seen = cloud.Revision = write.Revision;
        cloud.Attempt = {};
        cloud.Progress = progress;
        if (_gameStateService->HoldState() == game) Know(std::move(copy));
    }
    co_return result;
}

Task<TaskResult> CloudService::LoadSaveAndResolve(Ref<UICloudResolveView> view, bool isBoot, CancellationToken token) {
    LoadSaveResult loaded = co_await LoadSaveAsync(token);
    co_return co_await ResolveSave(std::move(loaded), view, isBoot, token);
}

bool CloudService::HoldsTheSame(const LoadSaveResult& loaded) const {
    Earnings here = EarnedHere(), there = EarningsOf(loaded);
    bool isUnsentChoice = _gameStateService->GetGameState().CloudState.Progress == 0;
    return !isUnsentChoice && IsAllIn(here, there) && IsAllIn(there, here);
}

bool CloudService::HasWritten(const LoadSaveResult& loaded) const {
    const CloudState& own = _gameStateService->GetGameState().CloudState;
    return !loaded.Revision.empty() && (loaded.Revision == own.Revision || loaded.Revision == own.Attempt);
}

bool CloudService::WasJustRefused(const LoadSaveResult& loaded) const {
    constexpr double stands = 30; // seconds: a start with a choice takes so long until it is sent
    return !_refusedChoice.empty() && Clock::RealTime() - _refusedTime < stands && !HasWritten(loaded) &&
           loaded.GameState->CloudState.Choice == _refusedChoice;
}

// Whoever replaced a copy in the account knew it: a game that went on from it, or the player, who chose. So a game in which nothing was
// earned since it was the account's copy can always follow a later one. It does so only for something that it lacks, or for a choice.
CloudMeeting CloudService::Meet(const LoadSaveResult& loaded) const {
    const GameState& own = _gameStateService->GetGameState();
    if (loaded.TaskResult != TaskResult::Success || HasWritten(loaded) || WasJustRefused(loaded)) return CloudMeeting::GoesOn;
    if (!HasEarnedHere()) return HasEarned(*loaded.GameState) ? CloudMeeting::Follows : CloudMeeting::GoesOn;
    const CloudState &here = own.CloudState, &there = loaded.GameState->CloudState;
    bool haveMet = !(here.Revision.empty() && here.Attempt.empty()) && AccountOf(here.Choice) == AccountOf(there.Choice);
    if (!haveMet) return CloudMeeting::Asks;
    Earnings earnedHere = EarnedHere(), earnedThere = EarningsOf(loaded);
    bool isSameChoice = there.Choice == here.Choice;
    if ((isSameChoice || HoldsTheSame(loaded)) && IsAllIn(earnedThere, earnedHere)) return CloudMeeting::GoesOn;
    if (!HasProgress(own)) return CloudMeeting::Follows;

    // A game that the player has preferred to another one since the two last met may hold less than that one, and counts all the same.
    bool isUnsentChoice = here.Progress == 0, isKnownChoice = there.Choice == _known.Choice;
    if (!isUnsentChoice && IsAllIn(earnedHere, _known.Earned)) return CloudMeeting::Follows;
    if ((!isUnsentChoice || isSameChoice) && IsAllIn(earnedHere, earnedThere)) return CloudMeeting::Follows;
    if (isKnownChoice && IsAllIn(earnedThere, _known.Earned)) return CloudMeeting::GoesOn;
    if (isKnownChoice && IsAllIn(earnedThere, earnedHere)) return CloudMeeting::GoesOn;
    return CloudMeeting::Asks;
}

// Half a cloud save stays unresolved, or the next automatic write would destroy the half that is left.
Task<TaskResult> CloudService::ResolveSave(LoadSaveResult loaded, Ref<UICloudResolveView> view, bool isBoot, CancellationToken token) {
    bool isEmpty = loaded.TaskResult == TaskResult::CloudNoSave && !loaded.IsPartial;
    _saveResolved = false;
    if (loaded.TaskResult != TaskResult::Success && !isEmpty) co_return loaded.TaskResult;

    if (isEmpty) {
        CloudState& cloud = _gameStateService->GetGameState().CloudState;
        cloud.Revision = loaded.Revision;
        cloud.Choice = NewGuid(); // a game that begins in another empty cloud is another one
    } else {
        switch (Meet(loaded)) {
        case CloudMeeting::GoesOn: WasJustRefused(loaded) ? KeepOwn(loaded) : GoOn(loaded); break;
        case CloudMeeting::Follows: Follow(loaded, isBoot); break;
        case CloudMeeting::Asks: co_return co_await ManualResolve(std::move(loaded), view, isBoot, token);
        }
    }
    Settle();
    co_return TaskResult::Success;
}

// A copy that takes something earned on another device with it is kept here, even if this game has more of it: it is about to be replaced.
void CloudService::GoOn(const LoadSaveResult& loaded) {
    CloudState& cloud = _gameStateService->GetGameState().CloudState;
    bool isOther = !HasWritten(loaded), hasArrived = cloud.Attempt == loaded.Revision;
    bool isMissed = isOther && !HoldsTheSame(loaded) && !IsAllIn(EarningsOf(loaded), _known.Earned);
    if (isMissed) PutAside(*loaded.GameState, *loaded.AnalyticsState);
    const SavedText& choice = loaded.GameState->CloudState.Choice;
    bool isFirstCopy = AccountOf(cloud.Choice) != AccountOf(choice); // it arrived late, in a cloud that seemed empty
    if (isFirstCopy || (isOther && HoldsTheSame(loaded))) cloud.Choice = choice;
    if (hasArrived || (isOther && cloud.Progress != 0)) cloud.Progress = ProgressOf(*loaded.GameState);
    if (isOther || hasArrived) cloud.Attempt = {};
    cloud.Revision = loaded.Revision;
    if (_known.Revision != loaded.Revision) Know(loaded);
    if (isOther) Chosen.Raise();
}

void CloudService::KeepOwn(const LoadSaveResult& loaded) {
    PutAside(*loaded.GameState, *loaded.AnalyticsState);
    _refusedChoice = loaded.GameState->CloudState.Choice;
    _refusedTime = Clock::RealTime();
    _gameStateService->GetGameState().CloudState = {.Revision = loaded.Revision, .Choice = NewChoice(loaded.GameState->CloudState.Choice)};
    Know(loaded);
    Guarded("Saving the choice", [&] { _gameStateService->Save(); });
    Chosen.Raise();
}

void CloudService::OverrideLocalState(const LoadSaveResult& loaded, bool isBoot) {
    PutRunningAside();
    Replace(loaded, isBoot);
}

bool CloudService::WillKeepOwn(const LoadSaveResult& loaded) const {
    if (!HasEarnedHere()) return false;
    Earnings earned = EarnedHere();
    bool isDecidedAgainst = _gameStateService->GetGameState().CloudState.Choice != loaded.GameState->CloudState.Choice;
    return !IsAllIn(earned, _known.Earned) || (isDecidedAgainst && !IsAllIn(earned, EarningsOf(loaded)));
}

void CloudService::Follow(const LoadSaveResult& loaded, bool isBoot) {
    if (WillKeepOwn(loaded)) PutRunningAside();
    Replace(loaded, isBoot);
}

void CloudService::Replace(const LoadSaveResult& loaded, bool isBoot) {
    SavedText choice = loaded.GameState->CloudState.Choice;
    Know(loaded);
    SaveRepairService::Repair(*loaded.GameState, *loaded.AnalyticsState);
    loaded.GameState->CloudState = {.Revision = loaded.Revision, .Progress = ProgressOf(*loaded.GameState), .Choice = choice};
    PlayOn(loaded, isBoot);
}

// The game is on the disk at once, because the app may end during the reload. Returns false if that failed.
bool CloudService::PlayOn(const LoadSaveResult& loaded, bool isBoot) {
    loaded.GameState->QualityState = _gameStateService->GetGameState().QualityState; // it belongs to the device
    _gameStateService->OverrideState(loaded.GameState);
    _analyticsStateService->OverrideState(loaded.AnalyticsState);
    bool isSaved = Guarded("Saving the chosen game", [&] {
        _gameStateService->Save();
        _analyticsStateService->Save();
    });
    if (isBoot) return isSaved;

    // As at the app's start, a mission that was under way is over, and an unknown city is replaced by the first.
    auto& cities = Services::Get<CityLoadService>();
    int& city = loaded.GameState->CityLoadState.ActiveCityIndex;
    if (AppScenes::IsIslandScene(city)) city = loaded.GameState->RobberyMissionsState.HomeCityIndex;
    if (city < 0 || !cities.HasCity(city)) city = 1;

    // The old level plays on while the screen fades. What it writes into the new record meanwhile is discarded, also on the disk.
    cities.ReloadAndRunActiveCity([this, state = loaded.GameState, untouched = *loaded.GameState]() mutable {
        untouched.CloudState = state->CloudState; // a write to the cloud may have ended
        *state = untouched;
        if (_gameStateService->HoldState() == state) _gameStateService->SaveSoon();
    });
    return isSaved;
}

// A game that was put aside lies beside the running one, as "save.dat.replaced3", and its analytics under the same number.
static std::filesystem::path ReplacedFile(const std::filesystem::path& file, int number) {
    return file.parent_path() / Format("{0}.replaced{1}", file.filename().string(), number);
}

static std::set<int> FindReplaced(const std::filesystem::path& file) {
    std::string beginning = ReplacedFile(file, 0).filename().string();
    beginning.pop_back();
    std::set<int> numbers;
    std::error_code ignored; // no folder, no copies
    for (const auto& entry : std::filesystem::directory_iterator(file.parent_path(), ignored)) {
        std::string name = entry.path().filename().string();
        if (!name.starts_with(beginning)) continue;
        if (auto number = TryConvert<int>(name.substr(beginning.size()))) numbers.insert(*number);
    }
    return numbers;
}

void CloudService::RemoveReplaced(int number) const {
    std::error_code ignored;
    for (const auto& file : {_gameStateService->File(), _analyticsStateService->File()})
        std::filesystem::remove(ReplacedFile(file, number), ignored);
}

// An error ends the resolve before anything is replaced. `exchanged` is the number of a game that is about to go on.
void CloudService::PutAside(const GameState& game, const AnalyticsState& analytics, int exchanged) const {
    constexpr size_t mostKept = 8;
    std::set<int> numbers = FindReplaced(_gameStateService->File());
    int latest = numbers.empty() ? 1 : *numbers.rbegin() + 1;
    Files::Replace(ReplacedFile(_analyticsStateService->File(), latest), WriteJson(analytics));
    Files::Replace(ReplacedFile(_gameStateService->File(), latest), WriteJson(game));
    numbers.erase(exchanged);
    Earnings earned = EarningsOf(game, analytics);
    TaskResult ignored{};
    for (const KeptGame& kept : ReadKept(ignored)) { // an earlier state of the same game would only hide the others
        bool isSameGame = kept.Game->CloudState.Choice == game.CloudState.Choice; // the player has decided nothing between the two
        if (!numbers.contains(kept.Number) || !isSameGame || !IsAllIn(EarningsOf(*kept.Game, *kept.Analytics), earned)) continue;
        RemoveReplaced(kept.Number);
        numbers.erase(kept.Number);
    }
    for (; numbers.size() >= mostKept; numbers.erase(numbers.begin())) RemoveReplaced(*numbers.begin());
}

void CloudService::PutRunningAside(int exchanged) const {
    GameState& game = _gameStateService->GetGameState();
    game.CloudState.PlayedTimeStamp = DeviceTime();
    PutAside(game, _analyticsStateService->GetAnalyticsState(), exchanged);
}

bool CloudService::HasPutAside() const { return !FindReplaced(_gameStateService->File()).empty(); }

// A damaged one stays where it is, and the others can be reached.
std::vector<CloudService::KeptGame> CloudService::ReadKept(TaskResult& problem) const {
    std::vector<KeptGame> games;
    for (int number : FindReplaced(_gameStateService->File()) | std::views::reverse) {
        Guarded("Reading a game that was put aside", [&] {
            auto game = ReadGame(Files::Read(ReplacedFile(_gameStateService->File(), number)));
            std::filesystem::path analyticsFile = ReplacedFile(_analyticsStateService->File(), number);
            auto analytics = std::filesystem::exists(analyticsFile) ? ReadAnalytics(Files::Read(analyticsFile)) : nullptr;
            if (!game || IsOfNewerVersion(*game))
                problem = game ? TaskResult::CloudNewerVersion : TaskResult::CloudJsonParseError;
            else
                games.push_back({number, game, analytics ? analytics : std::make_shared<AnalyticsState>()});
        });
    }
    return games;
}

static std::string AgoText(int64_t unixSeconds) {
    int64_t minutes = (DeviceTime() - unixSeconds) / 60, hours = minutes / 60, days = hours / 24;
    if (unixSeconds <= 0) return "EARLIER";
    if (days > 1) return Format("{0} DAYS AGO", days);
    if (hours > 1) return Format("{0} HOURS AGO", hours);
    return minutes > 1 ? Format("{0} MINUTES AGO", minutes) : "JUST NOW";
}

static std::string MissionOf(const std::vector<QuestOfLine>& quests) {
    for (const auto& [quest, isDone] : quests)
        if (!isDone && !quest.VisualName.empty()) return quest.VisualName;
    return "STORY DONE";
}

static std::string DurationText(float seconds) {
    int minutes = int(seconds / 60);
    return minutes < 60 ? Format("{0} MIN", minutes) : Format("{0} H {1} MIN", minutes / 60, minutes % 60);
}

// A game that is older than the count of payments shows at least what its building sites have taken.
static int CountMaterialsPaid(const GameState& game) {
    int paid = 0, entered = 0;
    for (const auto& [type, amount] : game.ResourcesState.Resources)
        if (type != ResourceType::Dollar) paid += ResourceService::Paid(game, type);
    for (const ConstructionState& site : game.ConstructStates.ConstructionStates)
        for (ResourceAmount part : site.ResourcesEntered)
            if (part.Type != ResourceType::Dollar) entered += part.Amount;
    return std::max(paid, entered);
}

static SaveModel SummaryOf(const GameState& game, const AnalyticsState& analytics, SavePlace place, int64_t playedTimeStamp) {
    int city = game.CityLoadState.ActiveCityIndex;
    if (AppScenes::IsIslandScene(city)) city = game.RobberyMissionsState.HomeCityIndex;
    auto chapters = Content::Only<QuestLineConfig>().GetCityChapters(city);
    LevelQuestLineState line = game.QuestLineState.StatesByCityIndex.ValueOr(city);
    if (std::exchange(line.IsQuestPassed, false)) ++line.QuestIndex; // as when the game begins
    std::vector<QuestOfLine> quests = ListQuests(chapters, line);
    QuestLineLevelCalculator calculator(chapters, line);
    calculator.UpdateLevelState();
    size_t chapter = std::min(size_t(std::max(line.ChapterIndex, 0)), chapters.size() - 1); // the last one stays when all are done
    int guns = 0, gunLevels = 0, materials = 0;
    size_t clothes = game.InventoryState.InventoryClothes.size() + game.InventoryState.EquippedClothes.size();
    for (const auto* slots : {&game.InventoryState.EquippedWeapons, &game.InventoryState.InventoryWeapons}) {
        for (const WeaponSlotState& slot : *slots) {
            if (!slot.Exists) continue;
            ++guns;
            gunLevels += WeaponStatsCalculator::CalculateLevel(slot.Specification) + 1; // as in the bag
        }
    }
    for (const auto& [type, amount] : game.ResourcesState.Resources)
        if (type != ResourceType::Dollar) materials += amount;
    bool isBatInWork = std::ranges::any_of(game.ConstructStates.WorkbenchStates, [](const WorkbenchState& bench) {
        return bench.TimerState && bench.TimerState->Started && GetConstructConfigs(0).TryGetUpgradeWorkbenchConfig(bench.Id);
    });
    return {
        .Place = place,
        .Respect = Content::Only<RespectConfig>().GetRank(game.PlayerState.MaxRespect) + 1, // as on the HUD
        .Level = calculator.Level + 1,
        .Chapter = chapters.empty() ? 0 : chapters[chapter]->ChapterNumber,
        .Dollars = game.ResourcesState.GetResource(ResourceType::Dollar),
        .Guns = guns,
        .GunLevels = gunLevels,
        .Clothes = int(clothes),
        .Materials = materials,
        .BuiltWith = CountMaterialsPaid(game),
        .Missions = int(std::ranges::count_if(quests, &QuestOfLine::IsDone)),
        .BatLevel = game.PlayerState.ToolLevel + 1,
        .IsBatInWork = isBatInWork,
        .Name = game.PlayerState.PlayerName,
        .Mission = MissionOf(quests),
        .Played = AgoText(playedTimeStamp),
        .PlayTime = DurationText(analytics.PlayTimeInSeconds),
    };
}

static SaveModel SummaryOf(const LoadSaveResult& loaded) {
    return SummaryOf(*loaded.GameState, *loaded.AnalyticsState, SavePlace::Cloud, loaded.GameState->CloudState.PlayedTimeStamp);
}

static SaveModel SummaryOfRunning(SavePlace place) {
    return SummaryOf(SavedGame(), Services::Get<AnalyticsStateService>().GetAnalyticsState(), place, DeviceTime());
}

static SaveModel SummaryOfKept(const GameState& game, const AnalyticsState& analytics) {
    return SummaryOf(game, analytics, SavePlace::Kept, game.CloudState.PlayedTimeStamp);
}

bool CloudService::HasKeptMore(const SaveModel& local, const SaveModel& cloud) const {
    TaskResult ignored{};
    return std::ranges::any_of(ReadKept(ignored), [&](const KeptGame& kept) {
        SaveModel model = SummaryOfKept(*kept.Game, *kept.Analytics);
        return IsFurtherOn(model, local) && IsFurtherOn(model, cloud);
    });
}

using ChoiceOfGame = std::pair<CloudManualResolveResult, size_t>; // with CloudSaveChosen: which of the others

// The game stands still while the player decides. The player can look through the others.
static Task<ChoiceOfGame> CloudManualResolveProcess(
    Ref<UICloudResolveView> view, CloudResolveModel model, std::vector<SaveModel> others, CancellationToken token) {
    Owner subscriptions;
    auto* time = Services::TryGet<GameTimeService>();
    Undo resumed = time ? time->PauseFor(subscriptions) : Undo();
    size_t shown = 0;
    auto showOther = [&](size_t index) {
        shown = index % others.size();
        model.CloudSave = others[shown];
        model.OtherIndex = int(shown);
        model.OtherCount = int(others.size());
        view->SetModel(model);
    };
    showOther(0);
    view->Show();
    Undo hide([view] {
        if (view) view->Hide();
    });
    CompletionSource<ChoiceOfGame> choice;
    view->LocalButtonClicked.Subscribe(subscriptions, [&] { choice.TrySetResult({CloudManualResolveResult::LocalSaveChosen, 0}); });
    view->CloudButtonClicked.Subscribe(subscriptions, [&] { choice.TrySetResult({CloudManualResolveResult::CloudSaveChosen, shown}); });
    view->CloseButtonClicked.Subscribe(subscriptions, [&] { choice.TrySetResult({CloudManualResolveResult::Closed, 0}); });
    view->NextButtonClicked.Subscribe(subscriptions, [&] { showOther(shown + 1); });
    view->PreviousButtonClicked.Subscribe(subscriptions, [&] { showOther(shown + others.size() - 1); });
    co_return co_await choice.Result(token);
}

Task<TaskResult> CloudService::ManualResolve(LoadSaveResult loaded, Ref<UICloudResolveView> view, bool isBoot, CancellationToken token) {
    if (loaded.TaskResult != TaskResult::Success) co_return co_await ResolveSave(loaded, view, isBoot, token); // there is no choice
    _saveResolved = false; // no automatic write while the player decides
    if (!view) co_return TaskResult::CloudConflict; // nobody can be asked, so both games stay as they are
    _putOffIn = CountChapters(_gameStateService->GetGameState()); // nothing else asks meanwhile
    CloudResolveModel model{.LocalSave = SummaryOfRunning(SavePlace::Device), .CloudSave = SummaryOf(loaded), .CanClose = !isBoot};
    model.IsKeptFurtherOn = HasKeptMore(model.LocalSave, model.CloudSave);
    auto choice = CloudManualResolveResult::Closed;
    {
        Owner watching; // the other device may play on while the player decides
        watching.StartRoutine([&]() -> Routine { // the choice is about the latest copy, and the card shows it
            for (;;) {
                co_await Seconds(3, TimeKind::Real);
                LoadSaveResult newest = co_await LoadSaveAsync({});
                if (!view) co_return;
                if (newest.TaskResult != TaskResult::Success || newest.Revision == loaded.Revision) continue;
                loaded = std::move(newest);
                model.CloudSave = SummaryOf(loaded);
                view->SetModel(model);
            }
        });
        choice = (co_await CloudManualResolveProcess(view, model, std::vector{model.CloudSave}, token)).first;
    }
    if (choice == CloudManualResolveResult::Closed) co_return TaskResult::GamesPlatformCanceled;
    _putOffIn.reset(); // the level may end before the account knows the choice: CloudAutoSaveService then goes on with it
    if (choice == CloudManualResolveResult::CloudSaveChosen) {
        OverrideLocalState(loaded, isBoot);
    } else {
        KeepOwn(loaded);
        // The start doesn't wait for the network: CloudAutoSaveService sends the chosen game later.
        for (TaskResult result; !isBoot && (result = co_await WriteSaveAsync(token)) != TaskResult::Success;) {
            if (result == TaskResult::CloudConflict) co_return co_await LoadSaveAndResolve(view, isBoot, token); // it has changed again
            co_await TaskAfter(1, TimeKind::Real, token);
        }
    }
    Settle();
    co_return TaskResult::Success;
}

// The cloud's copy is not touched here. It is the running game, which is put aside, so the next write may replace it.
Task<TaskResult> CloudService::ChooseAgain(Ref<UICloudResolveView> view, bool isBoot, CancellationToken token) {
    TaskResult problem = TaskResult::CloudJsonParseError;
    std::vector<KeptGame> games = ReadKept(problem);
    if (games.empty()) co_return problem;
    auto isRunning = [running = EarnedHere()](const KeptGame& kept) { // under another name, it would only hide the others
        Earnings earned = EarningsOf(*kept.Game, *kept.Analytics);
        return IsAllIn(earned, running) && IsAllIn(running, earned);
    };
    if (!std::ranges::all_of(games, isRunning)) std::erase_if(games, isRunning);
    std::vector<SaveModel> others;
    for (const KeptGame& kept : games) others.push_back(SummaryOfKept(*kept.Game, *kept.Analytics));
    CloudResolveModel model{.LocalSave = SummaryOfRunning(SavePlace::Running), .CanClose = true};
    auto [choice, which] = co_await CloudManualResolveProcess(view, model, others, token);
    if (choice == CloudManualResolveResult::LocalSaveChosen && _saveResolved) {
        LoadSaveResult loaded = co_await LoadSaveAsync(token);
        if (Meet(loaded) == CloudMeeting::Follows) co_return co_await ManualResolve(std::move(loaded), view, isBoot, token);
    }
    if (choice != CloudManualResolveResult::CloudSaveChosen) co_return TaskResult::Success;
    const KeptGame& chosen = games[which];
    LoadSaveResult open{TaskResult::CloudNoSave}; // the account's game, which the player wanted to decide about later: this is the decision
    if (_putOffIn) open = co_await LoadSaveAsync(token);
    PutRunningAside(chosen.Number);
    SaveRepairService::Repair(*chosen.Game, *chosen.Analytics);
    const CloudState& cloud = _gameStateService->GetGameState().CloudState;
    Know(KnownCopy{cloud.Revision, cloud.Choice, EarnedHere()}); // a copy that holds no more leads to no question
    chosen.Game->CloudState = {.Revision = cloud.Revision, .Attempt = cloud.Attempt, .Choice = NewChoice(cloud.Choice)};
    if (PlayOn({.GameState = chosen.Game, .AnalyticsState = chosen.Analytics}, isBoot)) RemoveReplaced(chosen.Number);
    if (open.TaskResult == TaskResult::Success) {
        KeepOwn(open);
        Settle();
    }
    Chosen.Raise();
    co_return TaskResult::Success;
}

} // namespace Vantor
