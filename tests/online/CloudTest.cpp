/*
 * Plays one save game on two phones against a cloud that loses requests and answers, and checks
 * that nothing saved disappears unless the player gave it up in a choice. The fixture holds the
 * stored records, the late writes and the random source, and each BadNetwork refers to them, so
 * that the services of both phones meet in one cloud. Two scripted tests then settle single
 * conflicts through the resolve view. The last two leave the network out: they damage a save or
 * set a clock wrong and run the repair on the result.
 */
#include "Answers.h"

#include "app/boot/SaveRepairService.h"
#include "online/cloud/CloudService.h"
#include "platform/base/Random.h"

#include <iterator>
#include <set>
#include <sstream>

using namespace Vantor;

namespace {

// Loses requests and answers, and lets some requests arrive late.
struct BadNetwork : ICloudSave {
    // All three are held by reference and have to outlive the network.
    BadNetwork(CloudRecords& stored, std::vector<CloudWrite>& late, RandomSource& dice) : Stored(stored), Late(late), Dice(dice) {}

    Task<CloudRecords> Load(std::vector<std::string> keys) override {
        if (Dice.Below(6) == 0) throw CloudError("lost");
        // The revision is filled in even if none of the keys is stored, so an empty cloud gives
        // empty entries and no error.
        CloudRecords found{.Revision = Stored.Revision};
        for (const std::string& key : keys)
            if (Stored.Entries.contains(key)) found.Entries[key] = Stored.Entries[key];
        co_return found;
    }

    Task<> Save(CloudWrite write) override {
        // Comes before the dice, so the phone has saved to its own disk even if the request is
        // then lost.
        BeforeSave();
        // Of the eight results, 0 stores nothing, 1 keeps the write for later, 2 stores it but
        // still reports an error, and 3 to 7 go through. The caller gets a CloudError in the first
        // three cases, whether the cloud has changed, will change or stays as it was.
        uint32_t luck = Dice.Below(8);
        if (luck == 0) throw CloudError("the request is lost");
        if (luck == 1) Late.push_back(write);
        if (luck == 1) throw CloudError("the request is late");
        Store(Stored, write);
        if (luck == 2) throw CloudError("the answer is lost");
        co_return;
    }

    static void Store(CloudRecords& stored, const CloudWrite& write) {
        // A write must name the revision that it replaces. If "a" is stored and two writes both
        // replace "a", the first one goes in and the second throws. The check comes before the
        // first entry is changed, so a refused write leaves the records whole.
        if (stored.Revision != write.Replaces) throw CloudConflict("another device has written");
        for (const auto& [key, text] : write.Entries) stored.Entries[key] = text;
        stored.Revision = write.Revision;
    }

    CloudRecords& Stored;
    std::vector<CloudWrite>& Late;
    RandomSource& Dice;
    // Empty rather than null by default, so Save can call it without a check.
    std::function<void()> BeforeSave = [] {};
};

// What the player has earned, each thing under a name of its own.
using Names = std::set<std::string>;

// A set, so neither the order of the ids nor a repeated one matters when two games are compared.
Names In(const GameState& game) { return {game.OneTimeSegmentState.CompletedIds.begin(), game.OneTimeSegmentState.CompletedIds.end()}; }

void Earn(GameState& game, const std::string& name) {
    game.OneTimeSegmentState.CompletedIds.Add(name);
    game.QuestLineState.StatesByCityIndex[1].QuestIndex = 2; // the first quest is done
}

// While Cloud is set, Game is the running game; after a kill only the text in Disk is left, and
// Take starts from it.
struct Phone {
    Own<CloudService> Cloud; // none: the game is not running
    std::shared_ptr<GameState> Game;
    std::string Disk = WriteJson(GameState());
};

class CloudTest : public OnlineTest {
protected:
    // The content is loaded after the base class has set the folders and before the view is looked
    // up in it.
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

    // A cloud without an entry counts as a game in which nothing has been earned.
    Names InCloud() const {
        auto entry = _stored.Entries.find(CloudConstants::GameStateKey);
        return entry == _stored.Entries.end() ? Names() : In(*TryReadJson<GameState>(entry->second));
    }

    Names Kept() const { return In(*StateFile<GameState>::Read(_folder / "save.dat.replaced")); }

    // Starts the phone's game from its disk if it is not running, and makes it the current one.
    // Save and SignIn read the one global game state, so this has to come before them whenever the
    // phone in hand may have changed.
    void Take(Phone& phone) {
        if (!phone.Cloud) {
            auto network = Make<BadNetwork>(_stored, _late, _dice);
            // Keeps a reference to the phone, which therefore must not move while its service
            // lives.
            network->BeforeSave = [this, &phone] { Save(phone); }; // as the game does
            phone.Cloud = Make<CloudService>(std::move(network));
            phone.Game = TryReadJson<GameState>(phone.Disk);
        }
        Services::Get<GameStateService>().OverrideState(phone.Game);
    }

    // Only names that reached the disk count as saved; what was earned since may vanish when the
    // phone is killed. Merging takes no name away, so SignIn has to remove those that a choice
    // gives up.
    void Save(Phone& phone) {
        phone.Disk = WriteJson(Game());
        _saved.merge(In(Game()));
    }

    // The player may be asked, and chooses at random.
    void SignIn(Phone& phone) {
        if (phone.Cloud->SaveResolved()) return;
        bool wasAsked = false;
        Task<TaskResult> task = phone.Cloud->LoadSaveAndResolve(*_view, true, {});
        for (int frame = 0; frame < 100'000 && !task.IsDone(); ++frame) {
            App::RunFrame();
            // The exchange is reached only while the view is open and lets just the first such
            // frame through, so a sign-in makes one choice even if the view stays open longer.
            if (!_view->IsActiveSelf() || std::exchange(wasAsked, true)) continue;
            bool isLocal = _dice.Below(2) == 0;
            // Both sets are read before the click, since the answer may change the game and the
            // cloud.
            Names local = In(Game()), cloud = InCloud();
            const Names &chosen = isLocal ? local : cloud, &refused = isLocal ? cloud : local;
            // Only names that the chosen game lacks are given up. With {1, 2} chosen and {2, 3}
            // refused, 3 goes from _saved to _givenUp and 2 stays.
            for (const std::string& name : refused)
                if (!chosen.contains(name)) _saved.erase(name), _givenUp.insert(name);
            // A name given up earlier can be back in the chosen game; from now on it may not
            // vanish unseen again.
            for (const std::string& name : chosen) _givenUp.erase(name);
            ++_choices;
            isLocal ? _view->LocalButtonClicked.Raise() : _view->CloudButtonClicked.Raise();
            App::RunFrame();
            // The refused game must already lie in its file one frame after the click.
            ASSERT_EQ(Kept(), refused);
        }
        ASSERT_TRUE(task.IsDone());
        while (_view->IsActiveSelf()) App::RunFrame();
        // The choice may have put another game in place, so the phone takes hold of the one that
        // is now current.
        phone.Game = Services::Get<GameStateService>().HoldState();
    }

    Ref<UICloudResolveView> _view;
    RandomSource _dice{uint32_t(testing::UnitTest::GetInstance()->random_seed())}; // --gtest_random_seed=N plays another thousand rounds
    CloudRecords _stored;
    std::vector<CloudWrite> _late;
    Names _saved, _givenUp; // what the player saw saved, but for what a choice has given up since
    int _choices = 0;
};

// Each round takes one random step on the phone in hand and then checks two rules: a name that has
// left the cloud was given up, and each saved name is still in the cloud or on one of the phones.
TEST_F(CloudTest, TwoPhonesAndABadNetworkLoseNothingThatThePlayerDidNotGiveUp) {
    Phone phones[2];
    int inHand = 0, sent = 0;
    for (int round = 0; round < 1000; ++round) {
        if (_dice.Below(10) == 0) inHand = 1 - inHand;
        Phone& phone = phones[inHand];
        Take(phone);
        const Names inCloud = InCloud();
        switch (_dice.Below(7)) {
        case 0:
        // The round number gives each earned thing a name that no other round uses.
        case 1: Earn(Game(), std::to_string(round)); break;
        case 2: Save(phone); break;
        case 3:
            if (phone.Cloud->SaveResolved()) sent += Finish(phone.Cloud->WriteSaveAsync({})) == TaskResult::Success;
            break;
        case 4: SignIn(phone); break;
        case 5: phone = {.Disk = phone.Disk}; break; // killed
        case 6:
            // The list is emptied first and its writes arrive in the order they were sent. One
            // whose revision has been replaced meanwhile ends in a conflict, which is expected
            // here and changes nothing.
            for (const CloudWrite& write : std::exchange(_late, {})) {
                try {
                    BadNetwork::Store(_stored, write);
                } catch (const CloudConflict&) {}
            }
        }
        // A failed ASSERT inside SignIn leaves only that method, so the loop has to stop by
        // itself.
        if (HasFatalFailure()) return;
        Names left = InCloud();
        for (const std::string& name : inCloud)
            ASSERT_TRUE(left.contains(name) || _givenUp.contains(name)) << name << " was replaced unseen in round " << round;
        for (const Phone& each : phones) left.merge(In(each.Game ? *each.Game : *TryReadJson<GameState>(each.Disk)));
        for (const std::string& name : _saved) ASSERT_TRUE(left.contains(name)) << name << " is lost in round " << round;
    }
    // Without choices, successful writes and saved names the checks in the loop would pass without
    // proving anything.
    EXPECT_GT(_choices, 5);
    EXPECT_GT(sent, 5);
    EXPECT_GT(_saved.size(), 5u);
}

TEST_F(CloudTest, ANewPhoneWithABackupDoesNotTakeALaterCopyForItsOwn) {
    std::string backup;
    auto network = Make<BadNetwork>(_stored, _late, _dice);
    // Renewed before each attempt, so after write() it holds the game as it was at the last one.
    network->BeforeSave = [&] { backup = WriteJson(Game()); };
    CloudService cloud(std::move(network));
    auto write = [&] {
        for (int i = 0; i < 50 && Finish(cloud.WriteSaveAsync({})) != TaskResult::Success; ++i) {}
    };
    Earn(Game(), "first");
    write();
    // A copy, because the next write() replaces the backup.
    const std::string earlier = backup;
    // Makes the given text the local game, offers the stored copy against it and tells whether
    // that was settled within one frame. An unfinished task means that the answer of the player is
    // awaited.
    auto resolve = [&](const std::string& game) {
        Services::Get<GameStateService>().OverrideState(TryReadJson<GameState>(game));
        std::string entry = _stored.Entries[CloudConstants::GameStateKey];
        Task<TaskResult> task = cloud.ResolveSave({.GameState = TryReadJson<GameState>(entry),
                                                      .AnalyticsState = std::make_shared<AnalyticsState>(),
                                                      .Revision = _stored.Revision},
            *_view, true, {});
        App::RunFrame();
        return task.IsDone();
    };
    EXPECT_TRUE(resolve(earlier)) << "it holds all of the copy";
    // The cloud will now hold "first" and "second" but the earlier backup only "first", so the two
    // can no longer pass for the same game.
    Earn(Game(), "second");
    write();
    EXPECT_FALSE(resolve(earlier)) << "the player is asked";
    _view->CloudButtonClicked.Raise();
    App::RunFrame();
    EXPECT_EQ(In(Game()), (Names{"first", "second"}));
}

// The phone was chosen, but the other one has played on meanwhile.
TEST_F(CloudTest, AChosenGameReplacesNoCopyThatThePlayerHasNotSeen) {
    GameState other;
    Earn(other, "theirs");
    // Writes to the records directly, past the dice of BadNetwork, so this write cannot get lost.
    auto writeThere = [&](std::string revision) {
        _stored = {{{CloudConstants::GameStateKey, WriteJson(other)}, {CloudConstants::AnalyticsStateKey, WriteJson(AnalyticsState())}},
            std::move(revision)};
    };
    writeThere("a");
    Earn(Game(), "ours");
    CloudService cloud(Make<BadNetwork>(_stored, _late, _dice));
    auto choose = [&](auto meanwhile) {
        Task<TaskResult> task;
        // The first pass relies on a task without work counting as done. Later passes start over
        // when a request has ended without opening the view.
        for (int i = 0; i < 50 && task.IsDone() && !_view->IsActiveSelf(); ++i) { // a request may be lost
            task = cloud.LoadSaveAndResolve(*_view, true, {});
            App::RunFrame();
        }
        // Runs between what the player was shown and the click that answers it.
        meanwhile();
        _view->LocalButtonClicked.Raise();
        for (int frame = 0; frame < 10'000 && !task.IsDone(); ++frame) App::RunFrame();
        while (_view->IsActiveSelf()) App::RunFrame();
    };
    // The view was opened for revision "a", but "b" is stored when the click comes, so the cloud
    // must keep "theirs". The second choice is made against "b", which then stays, and may replace
    // it.
    choose([&] { writeThere("b"); });
    EXPECT_FALSE(cloud.SaveResolved());
    EXPECT_EQ(InCloud(), Names{"theirs"});
    choose([] {});
    EXPECT_TRUE(cloud.SaveResolved());
    EXPECT_EQ(InCloud(), Names{"ours"});
    EXPECT_EQ(Kept(), Names{"theirs"});
}

// Changes one value or name of a late save at random, a thousand times each. Whatever the change does not touch is still there.
TEST_F(CloudTest, ADamagedValueOrAnUnknownNameCostsOnlyItself) {
    const std::string whole = WriteJson(*StateFile<GameState>::Read("content/saves/late.json"));
    // Two games are compared by the lines of their JSON. A multiset keeps equal lines apart, so
    // losing one of several is noticed too.
    auto linesOf = [](const GameState& game) {
        std::stringstream text(WriteJson(game));
        std::multiset<std::string> lines;
        // The comma at the end depends on whether another line follows, not on the value, so it is
        // cut off.
        for (std::string line; std::getline(text, line);) lines.insert(line.ends_with(',') ? line.substr(0, line.size() - 1) : line);
        return lines;
    };
    std::vector<std::pair<size_t, size_t>> values, names; // where each begins, and its length
    // In "Id": 5, with the first quote at 0, the colon is at 4. The value then begins at 6 with
    // length 1, and the name begins at 0 with length 4, its quotes included. Values that open an
    // object or a list are left out, but their names are not.
    for (size_t colon = whole.find(": "); colon != whole.npos; colon = whole.find(": ", colon + 1)) {
        size_t end = whole.find_first_of(",\n", colon), quote = whole.rfind('"', colon - 2);
        if (!std::string_view("{[").contains(whole[colon + 2])) values.emplace_back(colon + 2, end - colon - 2);
        names.emplace_back(quote, colon - quote);
    }
    const std::multiset<std::string> before = linesOf(*TryReadJson<GameState>(whole));
    // Both replacements bring their own quotes, so the text remains valid JSON.
    for (const auto& [places, damage] : {std::pair{&values, "\"?\""}, {&names, "\"Unknown\""}}) {
        for (int round = 0; round < 1000; ++round) {
            auto [start, length] = places->at(_dice.Below(uint32_t(places->size())));
            int lost = 0;
            // Each round damages a fresh copy of the text, so the damage does not add up.
            std::shared_ptr<GameState> game = SalvageJson<GameState>(std::string(whole).replace(start, length, damage), lost);
            ASSERT_TRUE(game) << whole.substr(start, length);
            std::multiset<std::string> after = linesOf(*game), missing;
            std::ranges::set_difference(before, after, std::inserter(missing, missing.end()));
            // A damaged value may cost its own line at most. Names are not held to this, since a
            // whole block can hang on one.
            if (places == &values) EXPECT_LE(missing.size(), 1u) << whole.substr(start - 30, 60);
            AnalyticsState analytics;
            // Nothing is compared afterwards: the repair only has to get through the salvaged game
            // without throwing.
            SaveRepairService::Repair(*game, analytics);
        }
    }
}

// The phone's clock was a year ahead when the fight was unlocked.
TEST_F(CloudTest, AStreetFightDoesNotWaitUntilTheClockHasCaughtUp) {
    int64_t now = DateTimeOffsetToTimestamp(Clock::DeviceUtc()), year = 365 * 86'400;
    GameState game;
    game.RepeatedBattleAreaStates.States.Add({"ba_alley", TimerState{true, now + year}, TimerState()});
    AnalyticsState analytics;
    SaveRepairService::Repair(game, analytics);
    // The minute leaves room for the time that passes between reading the clock above and the
    // repair.
    EXPECT_LT(game.RepeatedBattleAreaStates.States[0].StartDelay->StartedTimeStamp, now + 60);
}

} // namespace
