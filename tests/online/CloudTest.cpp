#include "Answers.h"

#include "app/boot/SaveRepairService.h"
#include "core/persistence/Progress.h"
#include "economy/rewards/ResourceService.h"
#include "online/cloud/CloudService.h"
#include "platform/base/Random.h"

#include <iterator>
#include <set>
#include <sstream>

using namespace Vantor;

namespace {

// Loses requests and answers, and lets some requests arrive late.
struct BadNetwork : ICloudSave {
    BadNetwork(CloudRecords& stored, std::vector<CloudWrite>& late, RandomSource& dice) : Stored(stored), Late(late), Dice(dice) {}

    Task<CloudRecords> Load(std::vector<std::string>) override {
        if (LosesLoads && Dice.Below(6) == 0) throw CloudError("lost");
        co_return Stored;
    }

    Task<> Save(CloudWrite write) override {
        BeforeSave();
        uint32_t luck = Dice.Below(8);
        if (luck == 0) throw CloudError("the request is lost");
        if (luck == 1) Late.push_back(write);
        if (luck == 1) throw CloudError("the request is late");
        Store(Stored, write);
        if (luck == 2) throw CloudError("the answer is lost");
        co_return;
    }

    static void Store(CloudRecords& stored, const CloudWrite& write) {
        if (stored.Revision != write.Replaces) throw CloudConflict("another device has written");
        for (const auto& [key, text] : write.Entries) stored.Entries[key] = text;
        stored.Revision = write.Revision;
    }

    CloudRecords& Stored;
    std::vector<CloudWrite>& Late;
    RandomSource& Dice;
    std::function<void()> BeforeSave = [] {};
    bool LosesLoads = true;
};

using Names = std::set<std::string>;

// What the player has earned, each thing under a name of its own. A catch of planks has one, too, and so has what was built with them.
Names In(const GameState& game) { return {game.OneTimeSegmentState.CompletedIds.begin(), game.OneTimeSegmentState.CompletedIds.end()}; }

Names CatchesIn(const GameState& game) { return {game.PlayerState.UsedGoldenBats.begin(), game.PlayerState.UsedGoldenBats.end()}; }

Names AllIn(const GameState& game) {
    Names names = In(game);
    names.merge(CatchesIn(game));
    return names;
}

bool AreIn(const Names& names, const Names& others) { return std::ranges::includes(others, names); }

struct PlayedDevice {
    std::filesystem::path Folder;
    Own<CloudService> Cloud; // none: the game is not running
    std::shared_ptr<GameState> Game;
    std::string Disk = WriteJson(GameState());
    Names Met = {}; // what was earned when the game last met the account
};

struct Answer {
    Names Chosen, Refused;

    bool IsAbout(const Names& later, const Names& refused) const { // the chosen game goes on, and the refused one holds nothing new
        Names known = Refused;
        known.insert(Chosen.begin(), Chosen.end());
        bool isRecognised = !AreIn(Chosen, Refused); // or it could be either of the two
        return isRecognised && AreIn(Chosen, later) && AreIn(refused, known);
    }
};

class CloudTest : public OnlineTest {
protected:
    void SetUp() override {
        OnlineTest::SetUp();
        LoadContent();
        _view = Clone(Content::Get<UICloudResolveView>("cloud_resolve_view"));
    }

    void TearDown() override {
        _view->GetObject().Destroy();
        OnlineTest::TearDown();
    }

    static GameState& Game() { return Services::Get<GameStateService>().GetGameState(); }

    void Take(PlayedDevice& device) {
        Files::FinishReplacing();
        std::filesystem::create_directories(device.Folder);
        Files::SetFolders(device.Folder, Files::Shipped());
        bool isStarting = !device.Cloud;
        if (isStarting) {
            auto network = Make<BadNetwork>(_stored, _late, _dice);
            network->BeforeSave = [this, &device] { SaveOnDevice(device); }; // as the game does
            device.Cloud = Make<CloudService>(std::move(network));
            device.Game = TryReadJson<GameState>(device.Disk);
        }
        Services::Get<GameStateService>().OverrideState(device.Game);
        if (isStarting) device.Cloud->OnAwake();
    }

    void CatchPlanks(int round) {
        int amount = 1 + int(_dice.Below(20));
        Game().ResourcesState.AddResource(ResourceType::Plank, amount);
        _caught[Game().PlayerState.UsedGoldenBats.Add(std::to_string(round))] = amount;
    }

    int PlanksOf(const GameState& game) const { // with those that are spent
        int planks = 0;
        for (const std::string& each : CatchesIn(game))
            if (auto caught = _caught.find(each); caught != _caught.end()) planks += caught->second;
        return planks;
    }

    // The player puts some or all planks into a building site, an order that runs, or something that leaves no other trace.
    void PayPlanks(int round) {
        int owned = Game().ResourcesState.GetResource(ResourceType::Plank);
        if (owned == 0) return;
        int amount = _dice.Below(2) == 0 ? owned : 1 + int(_dice.Below(uint32_t(owned)));
        ResourceService wallet;
        wallet.OnAwake();
        wallet.Spend(ResourceType::Plank, amount);
        Game().PlayerState.UsedGoldenBats.Add(std::to_string(round));
        ConstructStates& home = Game().ConstructStates;
        uint32_t use = _dice.Below(3);
        if (use == 0 && home.ConstructionStates.empty())
            home.ConstructionStates.Add({.Id = "site"}).ResourcesEntered.Add({ResourceType::Plank, 0});
        if (use == 0) home.ConstructionStates[0].ResourcesEntered[0].Amount += amount;
        if (use == 1 && home.WorkbenchStates.empty()) home.WorkbenchStates.Add({.Id = "bench"});
        if (use == 1) home.WorkbenchStates[0] = {.Id = "bench", .ProducingAmount = amount, .TimerState = TimerState{.Started = true}};
    }

    void SaveOnDevice(PlayedDevice& device) {
        device.Disk = WriteJson(Game());
        for (const std::string& earned : In(Game()))
            if (!_givenUp.contains(earned)) _saved.insert(earned);
    }

    // The player chooses at random, and gives up what only the other game holds.
    void SignIn(PlayedDevice& device) {
        const GameState before = Game();
        int choices = _choices;
        Task<TaskResult> task = device.Cloud->LoadSaveAndResolve(*_view, true, {});
        for (int frame = 0; frame < 100'000 && !task.IsDone(); ++frame) {
            App::RunFrame();
            if (!_view->IsActiveSelf()) continue;
            bool keepsLocal = _dice.Below(2) == 0;
            Names local = AllIn(Game()), cloud = AllIn(*TryReadJson<GameState>(_stored.Entries[CloudConstants::GameStateKey]));
            bool isSure = before.CloudState.Attempt.empty(); // no answer is missing
            if (isSure) ASSERT_FALSE(WasAnswered(local, cloud)) << "the player is asked twice, and nothing was earned since";
            const Names &chosen = keepsLocal ? local : cloud, &refused = keepsLocal ? cloud : local;
            std::erase_if(_answers, [&](const Answer& earlier) { return earlier.IsAbout(refused, chosen); }); // it is taken back
            _answers.push_back({chosen, refused});
            for (const std::string& lost : refused)
                if (!chosen.contains(lost)) _givenUp.insert(lost), _saved.erase(lost);
            ++_choices;
            keepsLocal ? _view->LocalButtonClicked.Raise() : _view->CloudButtonClicked.Raise();
            App::RunFrame();
            ASSERT_EQ(AllIn(*StateFile<GameState>::Read(_folder / "save.dat")), chosen) << "the phone may go off at any moment";
            ASSERT_EQ(AllIn(*StateFile<GameState>::Read(_folder / Format("save.dat.replaced{0}", *PutAside().rbegin()))), refused);
            for (int i = 0; i < 31 * 60; ++i) App::RunFrame(); // what the other device earns from now on counts again
        }
        ASSERT_TRUE(task.IsDone());
        if (device.Cloud->SaveResolved() && !_stored.Revision.empty()) {
            const GameState stored = *TryReadJson<GameState>(_stored.Entries[CloudConstants::GameStateKey]);
            if (_choices == choices) {
                ExpectNothingDropped(before);
                ExpectNothingDropped(stored);
                if (device.Game != Services::Get<GameStateService>().HoldState()) ExpectRightlyReplaced(device, before, stored);
            }
            device.Met = PlanksOf(Game()) == PlanksOf(stored) ? AllIn(Game()) : AllIn(stored);
        }
        device.Game = Services::Get<GameStateService>().HoldState();
        device.Disk = WriteJson(Game());
    }

    void Send(PlayedDevice& device) {
        if (!device.Cloud->SaveResolved()) return;
        TaskResult result = Finish(device.Cloud->WriteSaveAsync({}));
        if (result == TaskResult::CloudConflict) SignIn(device);
        if (result == TaskResult::Success && Game().CloudState.Revision == _stored.Revision) device.Met = AllIn(Game());
    }

    // Unasked. Another catch of planks makes up for one that is no larger.
    void ExpectNothingDropped(const GameState& game) {
        for (const std::string& earned : AllIn(game)) {
            if (AllIn(Game()).contains(earned) || !_givenUp.insert(earned).second) continue;
            EXPECT_FALSE(In(game).contains(earned)) << earned;
            EXPECT_GE(PlanksOf(Game()), PlanksOf(game)) << earned;
        }
    }

    // Unasked, by the account's game. An equal catch of planks is nothing new.
    void ExpectRightlyReplaced(const PlayedDevice& device, const GameState& before, const GameState& stored) {
        ++_replaced;
        bool isChosen = before.CloudState.Choice != stored.CloudState.Choice, hasBegun = !AllIn(before).empty();
        auto unspent = [](const GameState& game) { return game.ResourcesState.GetResource(ResourceType::Plank); };
        bool holdsMore = !AreIn(AllIn(stored), AllIn(before)) || unspent(stored) > unspent(before);
        EXPECT_TRUE(isChosen || holdsMore || !hasBegun) << "the other game holds nothing new";
        Names known = AllIn(stored);
        known.insert(device.Met.begin(), device.Met.end());
        if (AreIn(AllIn(before), known)) return;
        ASSERT_FALSE(PutAside().empty()) << "a game in which something was earned is gone";
        auto kept = StateFile<GameState>::Read(_folder / Format("save.dat.replaced{0}", *PutAside().rbegin()));
        EXPECT_EQ(AllIn(*kept), AllIn(before)) << "a game in which something was earned is gone";
    }

    bool WasAnswered(const Names& one, const Names& other) const {
        return std::ranges::any_of(
            _answers, [&](const Answer& answer) { return answer.IsAbout(one, other) || answer.IsAbout(other, one); });
    }

    std::set<int> PutAside() const { // the numbers
        std::set<int> numbers;
        std::string beginning = "save.dat.replaced";
        for (const auto& entry : std::filesystem::directory_iterator(_folder))
            if (std::string name = entry.path().filename(); name.starts_with(beginning))
                numbers.insert(std::stoi(name.substr(beginning.size())));
        return numbers;
    }

    Ref<UICloudResolveView> _view;
    RandomSource _dice{uint32_t(testing::UnitTest::GetInstance()->random_seed())}; // --gtest_random_seed=N plays another thousand rounds
    CloudRecords _stored;
    std::vector<CloudWrite> _late;
    std::map<std::string, int> _caught; // planks
    Names _saved, _givenUp; // what the player saw saved, without what a choice has given up since
    std::vector<Answer> _answers;
    int _choices = 0, _replaced = 0;
};

TEST_F(CloudTest, TwoDevicesAndABadNetworkLoseNothingThatWasSaved) {
    PlayedDevice devices[]{{.Folder = _folder / "phone"}, {.Folder = _folder / "tablet"}};
    for (int round = 0, inHand = 0; round < 1000; ++round) {
        if (_dice.Below(4) == 0) { // the player changes over, mostly with a connection
            Take(devices[inHand]);
            if (_dice.Below(3) > 0) Send(devices[inHand]);
            inHand = 1 - inHand;
            Take(devices[inHand]);
            if (_dice.Below(3) > 0) SignIn(devices[inHand]);
        }
        PlayedDevice& device = devices[inHand];
        Take(device);
        switch (_dice.Below(10)) {
        case 0: Game().OneTimeSegmentState.CompletedIds.Add(std::to_string(round)); break;
        case 1: CatchPlanks(round); break;
        case 2: SaveOnDevice(device); break;
        case 3: Send(device); break;
        case 4: SignIn(device); break;
        case 5: device = {.Folder = device.Folder, .Disk = device.Disk, .Met = device.Met}; break; // killed
        case 7: PayPlanks(round); break;
        case 8:
        case 9: Game().InventoryState.SelectedWeaponSlotIndex = int(_dice.Below(3)); break; // nothing that matters
        case 6:
            for (const CloudWrite& write : std::exchange(_late, {})) {
                try {
                    BadNetwork::Store(_stored, write);
                } catch (const CloudConflict&) {}
            }
        }
        if (HasFatalFailure()) return;
        Names kept;
        for (const PlayedDevice& each : devices) kept.merge(In(each.Game ? *each.Game : *TryReadJson<GameState>(each.Disk)));
        if (!_stored.Revision.empty()) kept.merge(In(*TryReadJson<GameState>(_stored.Entries[CloudConstants::GameStateKey])));
        for (const std::string& earned : _saved) ASSERT_TRUE(kept.contains(earned)) << earned << " is lost in round " << round;
    }
    EXPECT_GT(_replaced, 0);
    EXPECT_GT(_choices, 5);
    EXPECT_LT(_choices, 200) << "the player is asked only where two games differ";
    EXPECT_GT(_saved.size(), 5u);
}

TEST_F(CloudTest, TheLastGamesThatWereNotChosenAreKeptAndCanBeReached) {
    GameState other;
    PlayedDevice device;
    std::vector<int> refused; // by what each game holds
    auto become = [](GameState& game, int respect, int jobs) { // neither of two such games is an earlier state of the other
        game.PlayerState.MaxRespect = respect;
        game.DailyQuestsState.QuestsCompleted = jobs;
    };
    for (int round = 1; round <= 10; ++round) {
        become(other, round + 100, 100 - round);
        _stored = {{{CloudConstants::GameStateKey, WriteJson(other)}, {CloudConstants::AnalyticsStateKey, WriteJson(AnalyticsState())}},
            "other" + std::to_string(round)};
        become(Game(), round, 200 - round);
        Game().CloudState = {};
        device.Cloud = Make<CloudService>(Make<BadNetwork>(_stored, _late, _dice));
        while (!device.Cloud->SaveResolved()) SignIn(device);
        _answers.clear();
        refused.push_back(Game().PlayerState.MaxRespect == round ? round + 100 : round);
    }
    EXPECT_THAT(PutAside(), testing::ElementsAre(3, 4, 5, 6, 7, 8, 9, 10));

    // The player looks through them, and goes on with the oldest each time. None is lost on the way.
    refused.erase(refused.begin(), refused.begin() + 2);
    refused.push_back(Game().PlayerState.MaxRespect);
    for (bool goesBack = false; int expected : refused) {
        Task<TaskResult> task = device.Cloud->ChooseAgain(*_view, true, {});
        App::RunFrame();
        goesBack = !goesBack; // from the latest to the oldest
        for (int i = 0; i < 7 && !goesBack; ++i) _view->NextButtonClicked.Raise();
        if (goesBack) _view->PreviousButtonClicked.Raise();
        _view->CloudButtonClicked.Raise();
        Finish(std::move(task));
        EXPECT_EQ(Game().PlayerState.MaxRespect, expected);
        EXPECT_EQ(PutAside().size(), 8u);
    }

    auto leave = [&](int respect) { // for another game
        become(Game(), respect, 500);
        device.Cloud->OverrideLocalState(
            {.GameState = std::make_shared<GameState>(Game()),
                .AnalyticsState = std::make_shared<AnalyticsState>(Services::Get<AnalyticsStateService>().GetAnalyticsState())},
            true);
    };
    auto isKept = [&](int respect) {
        return std::ranges::any_of(PutAside(), [&](int number) {
            return StateFile<GameState>::Read(_folder / Format("save.dat.replaced{0}", number))->PlayerState.MaxRespect == respect;
        });
    };
    leave(500);
    leave(501);
    EXPECT_TRUE(isKept(501));
    EXPECT_FALSE(isKept(500)) << "an earlier state of the game that is left would only hide the others";

    Game().CloudState.Choice = "account/another";
    leave(502);
    EXPECT_TRUE(isKept(501)) << "the player decided against it, and may change their mind even if a later game has more of everything";
}

TEST_F(CloudTest, ANewPhoneWithABackupOfTheOldOneWritesUnderANameOfItsOwn) {
    Game().CloudState = {.Revision = "the old phone's", .Progress = ProgressOf(WriteJson(Game()))};
    std::set<std::string> names;
    auto network = Make<BadNetwork>(_stored, _late, _dice);
    network->BeforeSave = [&] { names.emplace(Game().CloudState.Attempt); };
    CloudService cloud(std::move(network));
    EXPECT_EQ(Finish(cloud.WriteSaveAsync({})), TaskResult::Success) << "there is nothing new";
    std::string backup = WriteJson(Game());
    for (int phone = 0; phone < 2; ++phone) {
        Game() = *TryReadJson<GameState>(backup);
        Game().PlayerState.MaxRespect = 5;
        Finish(cloud.WriteSaveAsync({}));
    }
    EXPECT_EQ(names.size(), 2u);
}

TEST_F(CloudTest, AnUpdateOfTheGameIsNothingThatTheCloudLacks) {
    GameState game;
    game.Version = 3;
    game.PlayerState.MaxRespect = 5;
    game.CloudState = {.Revision = "this phone's", .Progress = ProgressOf(WriteJson(game))};
    Files::Replace(_folder / "save.dat", WriteJson(game));
    Services::Get<GameStateService>().OnAwake();
    SaveRepairService().OnAwake();
    ASSERT_NE(Game().Version, 3);

    auto later = std::make_shared<GameState>();
    later->PlayerState.MaxRespect = 9;
    LoadSaveResult loaded{.GameState = later, .AnalyticsState = std::make_shared<AnalyticsState>(), .Revision = "the other phone's"};
    CloudService cloud(Make<BadNetwork>(_stored, _late, _dice));
    EXPECT_EQ(Finish(cloud.ResolveSave(loaded, {}, true, {})), TaskResult::Success) << "without a question";
    EXPECT_EQ(Game().PlayerState.MaxRespect, 9);
}

// Both games went on from one copy, in which the player had 10 planks.
TEST_F(CloudTest, ThePlayerIsAskedOnlyWhereEachGameHoldsSomethingThatTheOtherLacks) {
    struct Case {
        std::string_view What;
        int PlanksHere, PaidHere, PlanksThere, PaidThere;
        bool IsChosenThere; // over the game here, on the other phone
        CloudMeeting Expected;
    };

    using enum CloudMeeting;
    auto become = [](GameState& game, int planks, int paid) {
        game.ResourcesState.SetResource(ResourceType::Plank, planks);
        game.ConstructStates.ConstructionStates.Add({.Id = "site"}).ResourcesEntered.Add({ResourceType::Plank, paid});
    };
    for (const Case& each :
        {Case{"spent there", 10, 0, 0, 10, false, Follows}, {"a worse one was chosen there", 10, 0, 0, 0, true, Follows},
            {"nothing new there", 10, 0, 10, 0, false, GoesOn}, {"the same was chosen there", 10, 0, 10, 0, true, GoesOn},
            {"earned here, spent there", 15, 0, 0, 10, false, Asks}, {"more earned there", 15, 0, 20, 0, false, Follows},
            {"more earned here", 20, 0, 15, 0, false, GoesOn}, {"nothing earned there", 0, 10, 10, 0, false, GoesOn},
            {"earned here, a worse one was chosen there", 15, 0, 0, 0, true, Asks}}) {
        auto copy = std::make_shared<GameState>(), later = std::make_shared<GameState>();
        become(*copy, 10, 0);
        become(*later, each.PlanksThere, each.PaidThere);
        copy->CloudState.Choice = "account/earlier";
        later->CloudState.Choice = each.IsChosenThere ? "account/later" : "account/earlier";
        auto analytics = std::make_shared<AnalyticsState>();
        CloudService cloud(Make<BadNetwork>(_stored, _late, _dice));
        cloud.OverrideLocalState({.GameState = copy, .AnalyticsState = analytics, .Revision = "first"}, true);
        become(Game(), each.PlanksHere, each.PaidHere);
        Game().InventoryState.SelectedWeaponSlotIndex = 1; // nothing that matters
        EXPECT_EQ(cloud.Meet({.GameState = later, .AnalyticsState = analytics, .Revision = "second"}), each.Expected) << each.What;
    }
}

// The fight has paid nothing yet, and both games went on from one copy.
TEST_F(CloudTest, AWonFightCountsUntilItsQuestIsPassed) {
    auto win = [](GameState& game) { game.CollectablesState.PointCollectionCount["won_ba_yard"] = 1; };
    auto earn = [](GameState& game) { game.ResourcesState.AddResource(ResourceType::Dollar, 5); };
    auto pass = [](GameState& game) { game.QuestLineState.StatesByCityIndex[1].QuestIndex = 1; };
    auto nothing = [](GameState&) {};
    auto analytics = std::make_shared<AnalyticsState>();
    auto meet = [&](auto here, auto there) {
        auto copy = std::make_shared<GameState>(), later = std::make_shared<GameState>();
        for (GameState* game : {copy.get(), later.get()}) game->QuestLineState.StatesByCityIndex[1] = {};
        CloudService cloud(Make<BadNetwork>(_stored, _late, _dice));
        cloud.OverrideLocalState({.GameState = copy, .AnalyticsState = analytics, .Revision = "first"}, true);
        here(Game());
        there(*later);
        return cloud.Meet({.GameState = later, .AnalyticsState = analytics, .Revision = "second"});
    };
    EXPECT_EQ(meet(win, earn), CloudMeeting::Asks);
    EXPECT_EQ(meet(earn, win), CloudMeeting::Asks);
    EXPECT_EQ(meet(nothing, win), CloudMeeting::Follows);
    EXPECT_EQ(meet(win, pass), CloudMeeting::Follows);
}

// On a new phone the player makes a person before signing in.
TEST_F(CloudTest, AGameInWhichNothingWasDoneGivesWayWithoutAQuestion) {
    CloudService cloud(Make<BadNetwork>(_stored, _late, _dice));
    auto analytics = std::make_shared<AnalyticsState>();
    auto account = std::make_shared<GameState>();
    account->ResourcesState.SetResource(ResourceType::Dollar, 10);
    Game().PlayerState.PlayerName = "Ann";
    Game().QuestLineState.StatesByCityIndex[1].QuestIndex = 1;
    Game().InventoryState.EquippedClothes[BodyPartType::Legs] = {.VisualId = "jeans"};
    EXPECT_EQ(cloud.Meet({.GameState = account, .AnalyticsState = analytics, .Revision = "first"}), CloudMeeting::Follows);
    Game().ResourcesState.AddResource(ResourceType::Screw, 1);
    EXPECT_EQ(cloud.Meet({.GameState = account, .AnalyticsState = analytics, .Revision = "first"}), CloudMeeting::Asks);
}

// The other phone has earned more of the same, but not what was earned here.
TEST_F(CloudTest, AGameInWhichSomethingWasEarnedIsKeptWhenAnotherTakesItsPlace) {
    auto analytics = std::make_shared<AnalyticsState>();
    auto copyWith = [](int dollars) {
        auto game = std::make_shared<GameState>();
        game->ResourcesState.SetResource(ResourceType::Dollar, dollars);
        return game;
    };
    CloudService cloud(Make<BadNetwork>(_stored, _late, _dice));
    Finish(cloud.ResolveSave({.GameState = copyWith(10), .AnalyticsState = analytics, .Revision = "first"}, {}, true, {}));
    Finish(cloud.ResolveSave({.GameState = copyWith(20), .AnalyticsState = analytics, .Revision = "second"}, {}, true, {}));
    EXPECT_TRUE(PutAside().empty()) << "nothing was earned here";
    Game().ResourcesState.AddResource(ResourceType::Dollar, 15);
    Finish(cloud.ResolveSave({.GameState = copyWith(50), .AnalyticsState = analytics, .Revision = "third"}, {}, true, {}));
    EXPECT_EQ(Game().ResourcesState.GetResource(ResourceType::Dollar), 50);
    ASSERT_EQ(PutAside().size(), 1u);
    auto kept = StateFile<GameState>::Read(_folder / "save.dat.replaced1");
    EXPECT_EQ(kept->ResourcesState.GetResource(ResourceType::Dollar), 35);

    // So is the other phone's, if this one has earned more meanwhile and goes on.
    Game().ResourcesState.AddResource(ResourceType::Dollar, 40);
    Finish(cloud.ResolveSave({.GameState = copyWith(50), .AnalyticsState = analytics, .Revision = "fourth"}, {}, true, {}));
    EXPECT_EQ(PutAside().size(), 1u) << "nothing was earned there";
    Finish(cloud.ResolveSave({.GameState = copyWith(60), .AnalyticsState = analytics, .Revision = "fifth"}, {}, true, {}));
    EXPECT_EQ(Game().ResourcesState.GetResource(ResourceType::Dollar), 90);
    kept = StateFile<GameState>::Read(_folder / "save.dat.replaced2");
    ASSERT_TRUE(kept);
    EXPECT_EQ(kept->ResourcesState.GetResource(ResourceType::Dollar), 60);
}

// The other phone lies open at home, where it earns a little every few seconds.
TEST_F(CloudTest, AChoiceStandsWhileTheOtherPhonePlaysOn) {
    auto analytics = std::make_shared<AnalyticsState>(Services::Get<AnalyticsStateService>().GetAnalyticsState());
    auto copyWith = [&](int dollars, std::string revision) {
        auto game = std::make_shared<GameState>();
        game->CloudState.Choice = "account/both";
        game->ResourcesState.SetResource(ResourceType::Dollar, dollars);
        return LoadSaveResult{.GameState = game, .AnalyticsState = analytics, .Revision = std::move(revision)};
    };
    CloudService cloud(Make<BadNetwork>(_stored, _late, _dice));
    cloud.OverrideLocalState(copyWith(10, "first"), true);
    for (const std::filesystem::path& file : {_folder / "save.dat.replaced1", _folder / "analytics_save.dat.replaced1"})
        std::filesystem::remove(file);
    Game().ResourcesState.SetResource(ResourceType::Plank, 3);
    Task<TaskResult> task = cloud.ResolveSave(copyWith(15, "second"), *_view, true, {});
    App::RunFrame();
    ASSERT_TRUE(_view->IsActiveSelf());
    _view->LocalButtonClicked.Raise();
    Finish(std::move(task));

    EXPECT_EQ(Finish(cloud.ResolveSave(copyWith(21, "third"), {}, true, {})), TaskResult::Success) << "without a question";
    EXPECT_EQ(Game().ResourcesState.GetResource(ResourceType::Plank), 3);
    ASSERT_EQ(PutAside().size(), 1u) << "the same game is not kept twice";
    auto kept = StateFile<GameState>::Read(_folder / Format("save.dat.replaced{0}", *PutAside().begin()));
    EXPECT_EQ(kept->ResourcesState.GetResource(ResourceType::Dollar), 21);
    for (int i = 0; i < 31 * 60; ++i) App::RunFrame();
    EXPECT_EQ(cloud.Meet(copyWith(30, "fourth")), CloudMeeting::Asks) << "it was played on for longer";
}

// The other phone has sent less of the same game than the player had here when leaving it for a kept one.
TEST_F(CloudTest, AGameThatThePlayerHasLeftIsNotAskedAboutAgain) {
    PlayedDevice device{.Folder = _folder / "phone"};
    Take(device);
    auto analytics = std::make_shared<AnalyticsState>(Services::Get<AnalyticsStateService>().GetAnalyticsState());
    auto copy = std::make_shared<GameState>();
    copy->CloudState.Choice = "account/earlier";
    copy->ResourcesState.SetResource(ResourceType::Plank, 5);
    Game().PlayerState.MaxRespect = 3;
    device.Cloud->OverrideLocalState(
        {.GameState = std::make_shared<GameState>(*copy), .AnalyticsState = analytics, .Revision = "first"}, true);
    Game().ResourcesState.SetResource(ResourceType::Plank, 9);
    Task<TaskResult> task = device.Cloud->ChooseAgain(*_view, true, {});
    App::RunFrame();
    _view->CloudButtonClicked.Raise();
    Finish(std::move(task));
    ASSERT_EQ(Game().PlayerState.MaxRespect, 3);
    for (auto [planks, expected] : {std::pair{7, CloudMeeting::GoesOn}, {12, CloudMeeting::Asks}}) {
        copy->ResourcesState.SetResource(ResourceType::Plank, planks);
        EXPECT_EQ(device.Cloud->Meet({.GameState = copy, .AnalyticsState = analytics, .Revision = "second"}), expected) << planks;
    }
}

TEST_F(CloudTest, AKeptGameAnswersTheQuestionThatWasPutOff) {
    auto analytics = std::make_shared<AnalyticsState>(Services::Get<AnalyticsStateService>().GetAnalyticsState());
    auto gameWith = [](int respect, int jobs) {
        auto game = std::make_shared<GameState>();
        game->PlayerState.MaxRespect = respect;
        game->DailyQuestsState.QuestsCompleted = jobs;
        return game;
    };
    Services::Get<GameStateService>().OverrideState(gameWith(3, 0));
    auto network = Make<BadNetwork>(_stored, _late, _dice);
    network->LosesLoads = false;
    CloudService cloud(std::move(network));
    cloud.OverrideLocalState({.GameState = gameWith(0, 5), .AnalyticsState = analytics, .Revision = "first"}, true);
    _stored = {
        {{CloudConstants::GameStateKey, WriteJson(*gameWith(2, 2))}, {CloudConstants::AnalyticsStateKey, WriteJson(*analytics)}}, "second"};
    Task<TaskResult> question = cloud.ManualResolve(Finish(cloud.LoadSaveAsync({})), *_view, false, {});
    for (int frame = 0; !_view->IsActiveSelf() && frame < 100; ++frame) App::RunFrame();
    _view->CloseButtonClicked.Raise();
    Finish(std::move(question));
    ASSERT_TRUE(cloud.IsPutOff());

    Task<TaskResult> task = cloud.ChooseAgain(*_view, true, {});
    App::RunFrame();
    _view->CloudButtonClicked.Raise();
    Finish(std::move(task));
    EXPECT_EQ(Game().PlayerState.MaxRespect, 3);
    EXPECT_TRUE(cloud.SaveResolved());
    EXPECT_EQ(Game().CloudState.Revision, "second") << "the next write replaces the account's game";
    EXPECT_EQ(PutAside().size(), 2u) << "the game that was left, and the account's";
}

// Changes one value or name of a late save at random, a thousand times each. Whatever the change does not touch is still there.
TEST_F(CloudTest, ADamagedValueOrAnUnknownNameCostsOnlyItself) {
    const std::string whole = WriteJson(*StateFile<GameState>::Read("content/saves/late.json"));
    auto linesOf = [](const GameState& game) {
        std::stringstream text(WriteJson(game));
        std::multiset<std::string> lines;
        for (std::string line; std::getline(text, line);) lines.insert(line.ends_with(',') ? line.substr(0, line.size() - 1) : line);
        return lines;
    };
    std::vector<std::pair<size_t, size_t>> values, names; // where each begins, and its length
    for (size_t colon = whole.find(": "); colon != whole.npos; colon = whole.find(": ", colon + 1)) {
        size_t end = whole.find_first_of(",\n", colon), quote = whole.rfind('"', colon - 2);
        if (!std::string_view("{[").contains(whole[colon + 2])) values.emplace_back(colon + 2, end - colon - 2);
        names.emplace_back(quote, colon - quote);
    }
    const std::multiset<std::string> before = linesOf(*TryReadJson<GameState>(whole));
    for (const auto& [places, damage] : {std::pair{&values, "\"?\""}, {&names, "\"Unknown\""}}) {
        for (int round = 0; round < 1000; ++round) {
            auto [start, length] = places->at(_dice.Below(uint32_t(places->size())));
            int lost = 0;
            std::shared_ptr<GameState> game = SalvageJson<GameState>(std::string(whole).replace(start, length, damage), lost);
            ASSERT_TRUE(game) << whole.substr(start, length);
            std::multiset<std::string> after = linesOf(*game), missing;
            std::ranges::set_difference(before, after, std::inserter(missing, missing.end()));
            if (places == &values) EXPECT_LE(missing.size(), 1u) << whole.substr(start - 30, 60);
            AnalyticsState analytics;
            SaveRepairService::Repair(*game, analytics);
        }
    }
}

} // namespace
