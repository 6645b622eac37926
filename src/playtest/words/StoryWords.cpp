#include "playtest/words/Words.h"

#include "core/persistence/StateServices.h"
#include "platform/base/Random.h"
#include "platform/time/Clock.h"
#include "platform/view/Environment.h"
#include "platform/view/drawing/Screen.h"
#include "player/hub/PlayerService.h"
#include "player/tools/PlayerRangedAttackerTool.h"
#include "player/tools/PlayerWeaponsManager.h"
#include "playtest/player/Fighter.h"
#include "playtest/player/Mishaps.h"
#include "playtest/player/Monkey.h"
#include "playtest/player/Screen.h"
#include "playtest/player/TestPlayer.h"
#include "playtest/player/Toll.h"
#include "playtest/runner/GameFacts.h"
#include "playtest/runner/ScriptRunner.h"
#include "playtest/words/EndlessQuests.h"
#include "playtest/words/PlayerWords.h"
#include "units/character/Player.h"
#include "world/levels/SceneService.h"

#include "core/persistence/ResourceService.h"
#include "core/utility/GameplayUtility.h"
#include "core/utility/StringExt.h"
#include "quests/line/AutoLevelProvider.h"
#include "quests/steps/SegmentFactory.h"
#include "units/model/UnitService.h"

#include <cmath>
#include <cstdio>
#include <cstdlib>
#include <deque>
#include <map>
#include <set>
#include <sstream>

namespace Vantor {

static std::string StoryFact(std::string_view name) {
    return Services::Get<SceneService>().IsChangingLevel() ? "" : TextOf(GameFacts::Find(name).value());
}

// "2.3" as chapter and number; the loop comes after all of them.
static std::pair<int, int> PlaceInStory(const std::string& quest) {
    std::pair place{0, 0};
    if (quest == "loop") return {INT_MAX, 0};
    std::sscanf(quest.c_str(), "%d.%d", &place.first, &place.second);
    return place;
}

static std::string PlayerPlaceText() { return HasPlayer() ? PlaceText(ThePlayer().Position()) : "no place"; }

// Describes the nearest bandit, which mostly explains why a fight doesn't end.
static std::string FightText() {
    if (!HasPlayer()) return "";
    const Character* bandit = NearestBandit(BanditsIn::City);
    if (!bandit) return "";
    return Format(", a bandit at {0} with {1} % health, {2}, the gun {3}", PlaceText(bandit->Position()),
        int(100 * Services::Get<UnitService>().GetHealthPercentage(*bandit)),
        HasObstacleOrCar(ThePlayer().Position(), bandit->Position()) ? "behind cover" : "in sight",
        !Services::Get<PlayerService>().RangedAttacker().IsEnabled() ? "is held back" // as while a camera tour holds the player
        : StoryFact("gun.isReloading") == "True"                     ? "is reloading"
        : StoryFact("gun.isAttacking") == "True"                     ? "is firing"
                                                                     : "is silent");
}

std::string Stuck(const TestPlayer& tester) {
    return Format("no progress in quest {0}, step {1}, at {2}, {3}{4}", StoryFact("quest"), StoryFact("quest.step"), PlayerPlaceText(),
        tester.Doing(), FightText());
}

// A restart begins with the same seed, so the number of restarts so far goes from process to process in the environment.
static constexpr const char* RestartsVariable = "VANTOR_RESTARTS";

static int Restarts() { return std::getenv(RestartsVariable) ? std::atoi(std::getenv(RestartsVariable)) : 0; }

// Notices when the player stays around one place for minutes while the quests' rows don't change: a person would give up. A timer in a row
// counts as a change, since it says that waiting is right.
class StandWatch {
public:
    bool IsTooLong(float seconds) { // since the last call
        constexpr float placeSize = 8, patience = 120; // m, s
        if (!HasPlayer()) return false;
        if (_rowsSeen.insert(Screen::AllTextIn("quest_list")).second) _stood.clear();
        Vector3 place = ThePlayer().Position() / placeSize;
        return (_stood[{int(std::floor(place.x)), int(std::floor(place.z))}] += seconds) > patience;
    }

    void Forget() { _rowsSeen.clear(); }

private:
    std::set<std::string> _rowsSeen;
    std::map<std::pair<int, int>, float> _stood; // s at each place
};

// Amounts such as "Dollar 480 Plank 46" go from process to process like the number of restarts.
static std::map<std::string, int> ReadAmounts(const char* variable) {
    std::map<std::string, int> amounts;
    const char* saved = std::getenv(variable);
    std::istringstream text(saved ? saved : "");
    std::string name;
    for (int amount; text >> name >> amount;) amounts[name] = amount;
    return amounts;
}

static std::string AmountsText(const std::map<std::string, int>& amounts) {
    std::string text;
    for (const auto& [name, amount] : amounts) text += Format("{0} {1} ", name, amount);
    return text;
}

static constexpr const char* PaidVariable = "VANTOR_PAID"; // all that was paid since the run began

static constexpr const char* LeftVariable = "VANTOR_LEFT"; // the step after whose payment the program was ended last

static std::string LeftAfterPaying() { return std::getenv(LeftVariable) ? std::getenv(LeftVariable) : ""; }

static void AddToPaid(ResourceType type, int amount) {
    std::map<std::string, int> paid = ReadAmounts(PaidVariable);
    paid[std::string(NameOf(type))] += amount;
    setenv(PaidVariable, AmountsText(paid).c_str(), true);
}

// Sees what leaves the wallet.
class Purse final : public Owner {
public:
    bool HasPaid(const std::string& quest, const std::string& step) { // since the last call
        if (auto* wallet = Services::TryGet<ResourceService>(); wallet && !_wallet) {
            _wallet = *wallet;
            wallet->AmountChanged.Subscribe(*this, [this](ResourceType type, int change) {
                if (change < 0) _payments.emplace_back(type, -change);
            });
        }
        for (auto [type, amount] : _payments) {
            std::printf("  paid %d %s in quest %s, step %s\n", amount, std::string(NameOf(type)).c_str(), quest.c_str(), step.c_str());
            AddToPaid(type, amount);
        }
        return !std::exchange(_payments, {}).empty();
    }

private:
    Ref<ResourceService> _wallet;
    std::vector<std::pair<ResourceType, int>> _payments;
};

// Notes what the player has at each moment. What the disk holds when the game is killed must be one of these moments as a whole, and no
// older than a minute of game time, which begins anew with each level. The bat's level is saved at once.
class KilledGame {
public:
    void Look() {
        constexpr double minute = 62; // s; the game may save some frames late
        if (Counts counts = Count(SavedGame()); _seen.empty() || _seen.back().second != counts) _seen.emplace_back(Clock::Time(), counts);
        double age = Clock::LevelTime() < minute ? Clock::LevelTime() + minute : minute;
        while (_seen.size() > 1 && _seen[1].first < Clock::Time() - age) _seen.pop_front();
    }

    void Leave() {
        Look();
        Files::FinishReplacing();
        std::shared_ptr<GameState> saved = StateFile<GameState>::Read(Services::Get<GameStateService>().File());
        Counts counts = Count(saved ? *saved : GameState());
        bool isMoment = counts == _seen.back().second;
        for (size_t i = 1; i < _seen.size(); ++i) isMoment |= IsBetween(counts, _seen[i - 1].second, _seen[i].second);
        if (!isMoment)
            throw InvalidData(Format("the disk holds what the player never had within the last minute: {0}", AmountsText(counts)));
        if (counts["bat"] < _seen.back().second["bat"]) throw InvalidData("the bat's level was not saved at once");
        setenv(Variable, AmountsText(counts).c_str(), true);
    }

    static void Check() {
        Counts found = Count(SavedGame());
        for (const auto& [name, amount] : ReadAmounts(Variable))
            if (found[name] < amount)
                throw InvalidData(Format("the killed game had saved {0} {1}, of which {2} are left", amount, name, found[name]));
        unsetenv(Variable);
    }

private:
    using Counts = std::map<std::string, int>;
    static constexpr const char* Variable = "VANTOR_KILLED";

    // Some frames lie between two looks.
    static bool IsBetween(Counts& counts, Counts& before, Counts& after) {
        return std::ranges::all_of(after, [&](const auto& entry) {
            auto [least, most] = std::minmax(before[entry.first], entry.second);
            return counts[entry.first] >= least && counts[entry.first] <= most;
        });
    }

    static Counts Count(const GameState& game) {
        Counts counts;
        for (const auto& [type, amount] : game.ResourcesState.Resources) counts[std::string(NameOf(type))] = amount;
        for (const auto& [city, line] : game.QuestLineState.StatesByCityIndex)
            if (city == 1) counts["quests"] = line.ChapterIndex * 100 + line.QuestIndex + line.IsQuestPassed;
        for (const auto* slots : {&game.InventoryState.EquippedWeapons, &game.InventoryState.InventoryWeapons})
            for (const WeaponSlotState& slot : *slots) counts["guns"] += slot.Exists;
        counts["bat"] = game.PlayerState.ToolLevel;
        counts["talents"] = game.TalentsState.CountPurchased;
        counts["jobs"] = game.DailyQuestsState.QuestsCompleted;
        counts["benches"] = int(game.ConstructStates.WorkbenchStates.size());
        return counts;
    }

    std::deque<std::pair<double, Counts>> _seen; // each with the game time at which it began
};

// "play until 2.3": the test player plays until that quest begins, and prints how each one went. "with restarts" quits the program at
// random moments; "with kills" ends it every one to ten minutes, half of the times without a save; "with payments" ends it within ten
// seconds after each payment, and saves; "with mishaps" adds bad luck, and a player who often turns back on a threshold. "like a person"
// plays slowly, errs, follows habits and turns back, too.
class StoryRun final : public Owner {
public:
    explicit StoryRun(const std::string& words)
        : _goal(words.substr(0, words.find(' '))),
          _leavesAfterPaying(words.contains("payments")),
          _isPerson(words.contains("like a person")) {
        if (PlaceInStory(_goal).first == 0) throw InvalidData(_goal + " is no quest");
        if (words.contains("restarts")) _quitAt = Within(5, 600);
        if (words.contains("kills")) _killAt = Within(60, 600);
        if (words.contains("mishaps")) _mishapAt = Within(10, 90);
        if (_isPerson) _habitAt = Within(20, 90);
        LetPlay();
        KilledGame::Check();
    }

    Routine Play() {
        for (;; co_await Frames(5)) {
            _toll.Look();
            _killedGame.Look();
            NoteQuest();
            if (PlaceInStory(_quest) >= PlaceInStory(_goal)) break;
            NoteProgress();
            LeaveIfDue();
            if (_isPerson) co_await CheckStand();
            if (PlaceInStory(_quest).first > 0 && Services::TryGet<PlayerService>()) co_await StrayIfDue();
        }
        std::printf("%d things reached on foot, the last 10 m in %.2f s\n", TestPlayer::Aims,
            TestPlayer::LastSteps / std::max(TestPlayer::Aims, 1));
    }

private:
    double Within(float from, float to) { return Clock::RealTime() + _dice.Between(from, to); }

    void LetPlay() {
        _tester = Make<TestPlayer>(_isPerson ? TestPlayer::Plays::LikeAPerson : TestPlayer::Plays::Perfectly);
        _stoodUntil = Clock::RealTime();
    }

    void NoteQuest() {
        std::string running = StoryFact("quest");
        if (running.empty() || running == _quest) return;
        double now = Clock::RealTime();
        if (PlaceInStory(_quest).first > 0)
            std::printf("quest %s took %.0f s, done at %.0f s, lowest health %.0f %%, deaths %d\n", _quest.c_str(), now - _questStart,
                now - _start, _toll.LowestHealth, _toll.Deaths);
        _quest = running;
        _stepsSeen.clear();
        _toll = {};
        _stands.Forget();
        _questStart = _lastProgress = now;
    }

    bool NoteIfNew(const std::string& step) {
        if (Contains(_stepsSeen, step)) return false;
        _stepsSeen.push_back(step);
        _lastProgress = Clock::RealTime();
        return true;
    }

    void NoteProgress() {
        constexpr double patience = 600; // s without progress
        constexpr int mostRestarts = 100;
        _step = StoryFact("quest.step");
        if (NoteIfNew(_step) && !_step.empty())
            std::printf("  %s begins %.0f s into the quest\n", _step.c_str(), Clock::RealTime() - _questStart);
        NoteIfNew(Screen::Text("quest_list/line/stepText")); // "CARRY THE BOXES TO THE VAN 1/3"
        if (Clock::RealTime() - _lastProgress > patience || (Restarts() > mostRestarts && !_step.empty() && _step != "none"))
            throw TimedOut(Stuck(*_tester));
    }

    void LeaveIfDue() {
        // Once for each step: a quest that begins anew may ask for the same again.
        bool isFirstPayment = _purse.HasPaid(_quest, _step) && _paidAt == INFINITY && _quest + _step != LeftAfterPaying();
        if (isFirstPayment && _leavesAfterPaying) _paidAt = Within(0, 10);
        double now = Clock::RealTime();
        if (now <= std::min({_quitAt, _killAt, _paidAt})) return;
        bool isKill = now > std::min(_killAt, _paidAt) && _dice.Below(2) == 0;
        if (now > _paidAt) {
            Services::Get<GameStateService>().Save(); // the worst moment for it
            setenv(LeftVariable, (_quest + _step).c_str(), true);
        }
        std::printf("  %s in quest %s, step %s\n", isKill ? "kill" : "quit", _quest.c_str(), _step.c_str());
        setenv(RestartsVariable, std::to_string(Restarts() + 1).c_str(), true);
        if (isKill) _killedGame.Leave();
        throw ScriptRunner::Restart{isKill};
    }

    Routine CheckStand() {
        double now = Clock::RealTime();
        if (now <= _stoodUntil + 1 || !_stands.IsTooLong(float(now - std::exchange(_stoodUntil, now)))) co_return;
        std::string picture = Format("build/pictures/stands-{0}.png", GameRandom().Seed);
        co_await EndOfFrame();
        Drawing::SaveScreenshot(picture);
        throw TimedOut(Format("a person stands before a task for two minutes, see {0}: {1}", picture, Stuck(*_tester)));
    }

    Routine StrayIfDue() {
        if (std::min(_mishapAt, _habitAt) == INFINITY) co_return;
        bool turnsBack = _threshold.IsCrossed() && _dice.Below(3) == 0, isMishap = Clock::RealTime() > _mishapAt;
        if (!turnsBack && !isMishap && Clock::RealTime() <= _habitAt) co_return;
        _tester = nullptr;
        co_await Frames(2);
        std::printf("  %s in quest %s, step %s\n", turnsBack ? "turns back" : isMishap ? "mishap" : "habit", _quest.c_str(), _step.c_str());
        if (turnsBack) {
            co_await _threshold.TurnBack(uint32_t(_dice.Next()));
        } else if (isMishap) {
            co_await PlayMishap(uint32_t(_dice.Next()));
            _mishapAt = Within(30, 120);
        } else {
            if (const char* habit = co_await FollowHabit()) std::printf("  the player %s\n", habit);
            _habitAt = Within(40, 120);
        }
        co_await Frames(2);
        LetPlay();
    }

    std::string _goal, _quest, _step;
    bool _leavesAfterPaying, _isPerson;
    RandomSource _dice{GameRandom().Seed * 1000 + Restarts()};
    double _quitAt = INFINITY, _killAt = INFINITY, _paidAt = INFINITY, _mishapAt = INFINITY, _habitAt = INFINITY;
    double _start = Clock::RealTime(), _questStart = _start, _lastProgress = _start, _stoodUntil = _start;
    std::vector<std::string> _stepsSeen; // of this quest, with their texts: a step that fails and comes again is no progress
    Own<TestPlayer> _tester;
    Threshold _threshold;
    Toll _toll;
    Purse _purse;
    KilledGame _killedGame;
    StandWatch _stands;
};

static Routine PlayUntil(std::string words) {
    StoryRun run(words);
    co_await run.Play();
}

static Routine PlayFor(float seconds) {
    auto tester = Make<TestPlayer>();
    co_await Seconds(seconds, TimeKind::Real);
}

// "film build/pictures/story 10": a numbered picture every so many seconds, for the rest of the script.
static Routine Film(std::string folder, float interval) {
    for (int number = 1000;; ++number) {
        co_await Seconds(interval, TimeKind::Real);
        co_await EndOfFrame();
        Drawing::SaveScreenshot(std::string(Format("{0}/{1}.png", folder, number)));
    }
}

static int mostCalls = 0;

// "countcalls 2": draws the screen every so many seconds, for the rest of the script, and prints each new record of draw calls.
static Routine CountCalls(float interval) {
    for (;;) {
        co_await Seconds(interval, TimeKind::Real);
        co_await EndOfFrame();
        DrawScreen();
        if (Drawing::Calls() <= mostCalls || !Services::HasAny(ServiceLifetime::Gameplay)) continue;
        mostCalls = Drawing::Calls();
        std::printf("%d draw calls in quest %s at %s\n", mostCalls, StoryFact("quest").c_str(), PlayerPlaceText().c_str());
    }
}

// Adds the fact that lists the kinds of step which this run has not completed. A step's class has the name of its kind.
static void AddUnplayedStepsFact() {
    static Owner listener;
    static OrderedSet<const std::type_info*> played; // named only when asked, because the game's own frames are measured
    SegmentCompleted().Subscribe(listener, [](const ISegment& step) { played.Add(&typeid(step)); });
    GameFacts::Add("steps.unplayed", [] {
        std::set<std::string_view> names;
        for (const std::type_info* step : played) names.insert(Type::Of(*step).Name());
        std::vector<std::string> unplayed;
        for (const Type* kind : KindsOf<ISegmentConfig>)
            if (!names.contains(kind->KindName())) unplayed.emplace_back(kind->KindName());
        return unplayed.empty() ? std::string("none") : Join(unplayed, ", ");
    });
    GameFacts::Add("steps.kinds", [] { return double(KindsOf<ISegmentConfig>.size()); });
}

// The growing fights of the loop that this run has played.
static struct {
    int Count = 0, Deaths = 0;
    int Tense = 0; // the player's health fell below 70 %, and the player lived
} fights;

// "play fight", after "fight AREA LAYOUT LEVEL": until no bandit is alive, or the player is dead.
static Routine PlayFight(std::string rest) {
    constexpr float patience = 300; // s
    auto tester = Make<TestPlayer>(TestPlayer::WayToPlay(rest));
    Toll toll;
    bool isDone = co_await UntilWithin(patience, [&] {
        toll.Look();
        return toll.Deaths > 0 || !NearestBandit(BanditsIn::City);
    });
    if (!isDone) throw TimedOut(Stuck(*tester));
    std::printf("%s\n", toll.Text().c_str());
}

// "play quests 10": so many quests of the loop, which have no numbers.
static Routine PlayQuests(std::string rest) {
    constexpr float patience = 600; // s
    constexpr float tenseHealth = 70; // percent
    auto tester = Make<TestPlayer>(TestPlayer::WayToPlay(rest));
    for (int left = std::atoi(rest.c_str()); left > 0; --left) {
        Toll toll;
        auto before = EndlessQuests();
        std::string quest;
        bool isDone = co_await UntilWithin(patience, [&] {
            toll.Look();
            bool isOver = EndlessQuests().CompletedQuestCount != before.CompletedQuestCount;
            if (!isOver) quest = EndlessQuestName();
            return isOver;
        });
        if (!isDone) throw TimedOut(Stuck(*tester));
        if (EndlessQuests().CompletedBattleAreaQuestCount == before.CompletedBattleAreaQuestCount) continue;
        auto& weapons = Services::Get<PlayerService>().WeaponsManager();
        const WeaponSpecification& gun = SavedGame().InventoryState.EquippedWeapons[std::max(weapons.SelectedSlotIndex(), 0)].Specification;
        std::string text = Format("fight {0}, {1}: lowest health {2} %, deaths {3}, combat power {4}, {5} {6} {7}, rivals' level {8}",
            ++fights.Count, quest, int(toll.LowestHealth), toll.Deaths, Services::Get<PlayerService>().GetTotalCombatPower(), gun.Rarity,
            gun.WeaponID, gun.Level, Services::Get<AutoLevelProvider>().GetBanditLoopedQuestLineLevel());
        std::printf("%s\n", text.c_str());
        fights.Deaths += toll.Deaths;
        fights.Tense += toll.Deaths == 0 && toll.LowestHealth < tenseHealth;
    }
}

void AddStoryWords() {
    AddUnplayedStepsFact();
    ScriptRunner::AddCommand("play", [](std::string rest) {
        if (rest.starts_with("until ")) return PlayUntil(rest.substr(6));
        if (rest.starts_with("quests ")) return PlayQuests(rest.substr(7));
        if (rest.starts_with("fight")) return PlayFight(rest);
        if (rest.starts_with("for ")) return PlayFor(ReadNumbers<1>(rest.substr(4))[0]);
        throw InvalidData("one can play until QUEST, for SECONDS, quests COUNT or fight");
    });
    for (auto [type, name] : MembersOf<ResourceType>())
        GameFacts::Add(Format("paid.{0}", name), [name = std::string(name)] { return double(ReadAmounts(PaidVariable)[name]); });
    GameFacts::Add("fights.count", [] { return double(fights.Count); });
    GameFacts::Add("fights.deaths", [] { return 100.0 * fights.Deaths / std::max(fights.Count, 1); }); // percent of them, as the next one
    GameFacts::Add("fights.tense", [] { return 100.0 * fights.Tense / std::max(fights.Count, 1); });
    GameFacts::Add("picture.mostCalls", [] { return static_cast<double>(mostCalls); });
    ScriptRunner::AddAction("countcalls", [](const std::string& rest) {
        static Owner counter;
        counter.StartRoutine(CountCalls(ReadNumbers<1>(rest)[0]));
    });
    ScriptRunner::AddAction("film", [](const std::string& rest) {
        static Owner camera;
        size_t space = rest.find(' ');
        camera.StartRoutine(Film(rest.substr(0, space), ReadNumbers<1>(rest.substr(space + 1))[0]));
    });
}

} // namespace Vantor
