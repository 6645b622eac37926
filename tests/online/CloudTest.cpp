#include "Answers.h"

#include "app/boot/SaveRepairService.h"
#include "core/persistence/Progress.h"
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
        if (Dice.Below(6) == 0) throw CloudError("lost");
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
};

using Earnings = std::set<std::string>; // each is one thing that the player has earned, under a name of its own

Earnings In(const GameState& game) { return {game.PlayerState.UsedGoldenBats.begin(), game.PlayerState.UsedGoldenBats.end()}; }

struct PlayedDevice {
    Own<CloudService> Cloud; // none: the game is not running
    std::shared_ptr<GameState> Game;
    std::string Disk = WriteJson(GameState());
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
        if (!device.Cloud) {
            auto network = Make<BadNetwork>(_stored, _late, _dice);
            network->BeforeSave = [this, &device] { SaveOnDevice(device); }; // as the game does
            device.Cloud = Make<CloudService>(std::move(network));
            device.Game = TryReadJson<GameState>(device.Disk);
        }
        Services::Get<GameStateService>().OverrideState(device.Game);
    }

    void SaveOnDevice(PlayedDevice& device) {
        device.Disk = WriteJson(Game());
        for (const std::string& earned : In(Game()))
            if (!_givenUp.contains(earned)) _saved.insert(earned);
    }

    // The player chooses at random, and gives up what only the other game holds.
    void SignIn(PlayedDevice& device) {
        Earnings before = In(Game());
        int choices = _choices;
        std::set<int> kept = PutAside();
        Task<TaskResult> task = device.Cloud->LoadSaveAndResolve(*_view, true, {});
        for (int frame = 0; frame < 100'000 && !task.IsDone(); ++frame) {
            App::RunFrame();
            if (!_view->IsActiveSelf()) continue;
            bool keepsLocal = _dice.Below(2) == 0;
            Earnings local = In(Game()), cloud = In(*TryReadJson<GameState>(_stored.Entries[CloudConstants::GameStateKey]));
            const Earnings &chosen = keepsLocal ? local : cloud, &refused = keepsLocal ? cloud : local;
            for (const std::string& lost : refused)
                if (!chosen.contains(lost)) _givenUp.insert(lost), _saved.erase(lost);
            ++_choices;
            keepsLocal ? _view->LocalButtonClicked.Raise() : _view->CloudButtonClicked.Raise();
            App::RunFrame();
            ASSERT_EQ(In(*StateFile<GameState>::Read(_folder / "save.dat")), chosen) << "the phone may go off at any moment";
            ASSERT_EQ(In(*StateFile<GameState>::Read(_folder / Format("save.dat.replaced{0}", *PutAside().rbegin()))), refused);
            for (int i = 0; i < 30; ++i) App::RunFrame(); // until it has gone
        }
        ASSERT_TRUE(task.IsDone());
        for (const std::string& earned : before)
            if (_choices == choices && !_givenUp.contains(earned)) ASSERT_TRUE(In(Game()).contains(earned)) << "replaced unasked";
        if (_choices == choices && PutAside() != kept) GiveUpWhatFollowedAChoice();
        device.Game = Services::Get<GameStateService>().HoldState();
    }

    // A choice also holds against what the other device has earned right after it. That is kept, too.
    void GiveUpWhatFollowedAChoice() {
        for (const std::string& lost : In(*StateFile<GameState>::Read(_folder / Format("save.dat.replaced{0}", *PutAside().rbegin()))))
            if (!In(Game()).contains(lost)) _givenUp.insert(lost), _saved.erase(lost);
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
    Earnings _saved, _givenUp; // what the player saw saved, without what a choice has given up since
    int _choices = 0;
};

TEST_F(CloudTest, TwoDevicesAndABadNetworkLoseNothingThatWasSaved) {
    PlayedDevice devices[2];
    for (int round = 0; round < 1000; ++round) {
        PlayedDevice& device = devices[_dice.Below(2)];
        Take(device);
        switch (_dice.Below(7)) {
        case 0:
        case 1: Game().PlayerState.UsedGoldenBats.Add(std::to_string(round)); break;
        case 2: SaveOnDevice(device); break;
        case 3:
            if (device.Cloud->SaveResolved()) {
                if (Finish(device.Cloud->WriteSaveAsync({})) == TaskResult::CloudConflict) SignIn(device);
            }
            break;
        case 4: SignIn(device); break;
        case 5: device = {.Disk = device.Disk}; break; // killed
        case 6:
            for (const CloudWrite& write : std::exchange(_late, {})) {
                try {
                    BadNetwork::Store(_stored, write);
                } catch (const CloudConflict&) {}
            }
        }
        Earnings kept;
        for (const PlayedDevice& each : devices) kept.merge(In(each.Game ? *each.Game : *TryReadJson<GameState>(each.Disk)));
        if (!_stored.Revision.empty()) kept.merge(In(*TryReadJson<GameState>(_stored.Entries[CloudConstants::GameStateKey])));
        for (const std::string& earned : _saved) ASSERT_TRUE(kept.contains(earned)) << earned << " is lost in round " << round;
    }
    EXPECT_GT(_choices, 5);
    EXPECT_LT(_choices, 200) << "the player is asked only where two games differ";
    EXPECT_GT(_saved.size(), 5u);
}

TEST_F(CloudTest, TheLastGamesThatWereNotChosenAreKeptAndCanBeReached) {
    GameState other;
    PlayedDevice device;
    std::vector<int> refused; // by what each game holds
    for (int round = 1; round <= 10; ++round) {
        other.PlayerState.MaxRespect = round + 100;
        _stored = {{{CloudConstants::GameStateKey, WriteJson(other)}, {CloudConstants::AnalyticsStateKey, WriteJson(AnalyticsState())}},
            "other" + std::to_string(round)};
        Game().PlayerState.MaxRespect = round;
        device.Cloud = Make<CloudService>(Make<BadNetwork>(_stored, _late, _dice));
        while (!device.Cloud->SaveResolved()) SignIn(device);
        refused.push_back(Game().PlayerState.MaxRespect == round ? round + 100 : round);
    }
    EXPECT_THAT(PutAside(), testing::ElementsAre(3, 4, 5, 6, 7, 8, 9, 10));

    // The player looks through them, and goes on with the oldest each time. None is lost on the way.
    refused.erase(refused.begin(), refused.begin() + 2);
    refused.push_back(Game().PlayerState.MaxRespect);
    for (int expected : refused) {
        Task<TaskResult> task = device.Cloud->ChooseAgain(*_view, true, {});
        App::RunFrame();
        for (int i = 0; i < 7; ++i) _view->NextButtonClicked.Raise();
        _view->CloudButtonClicked.Raise();
        Finish(std::move(task));
        EXPECT_EQ(Game().PlayerState.MaxRespect, expected);
        EXPECT_EQ(PutAside().size(), 8u);
    }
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

TEST_F(CloudTest, AChoiceOnAnotherPhoneCountsHereUnlessThisGameIsFurtherOn) {
    struct Case {
        int BatHere, BatThere;
        bool IsAsked, IsKeptFurtherOn; // of the games that the cases before have put aside
    };

    for (auto [here, there, isAsked, isKeptFurtherOn] :
        {Case{2, 3, false, false}, {3, 3, false, false}, {4, 3, true, false}, {2, 1, true, true}}) {
        Game() = {};
        Game().PlayerState.ToolLevel = here;
        Game().CloudState = {.Revision = "this phone's", .Progress = ProgressOf(WriteJson(Game())), .Choice = "account/earlier"};
        auto chosen = std::make_shared<GameState>();
        chosen->PlayerState.ToolLevel = there;
        chosen->CloudState.Choice = "account/later";
        LoadSaveResult loaded{.GameState = chosen, .AnalyticsState = std::make_shared<AnalyticsState>(), .Revision = "the other phone's"};
        CloudService cloud(Make<BadNetwork>(_stored, _late, _dice));
        Task<TaskResult> task = cloud.ResolveSave(loaded, *_view, true, {});
        EXPECT_EQ(task.IsDone(), !isAsked) << here;
        if (isAsked) {
            std::string_view hint = _view->GetObject().FindChild("root/hint")->Get<Label>().Text();
            EXPECT_EQ(hint.contains("earlier"), isKeptFurtherOn) << here;
            _view->LocalButtonClicked.Raise();
        }
        Finish(std::move(task));
        EXPECT_EQ(Game().PlayerState.ToolLevel, isAsked ? here : there);
        EXPECT_TRUE(cloud.SaveResolved());
    }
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
