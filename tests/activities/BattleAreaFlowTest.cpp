/*
 * Tests which fights begin, and when, for one-time segments and for repeated areas. The fixture is
 * also the controllers' clock, and its Begin hands them an OpenFight and notes the id, so a test
 * reads the order of starts from Begun and ends a fight through Fights. Game outlives the
 * controllers, which lets a test end a level and start another on the same saved state.
 */
#include "activities/battle_areas/OneTimeSegmentController.h"
#include "activities/battle_areas/RepeatedBattleAreaController.h"
#include "core/persistence/GameState.h"
#include "core/time/SystemClock.h"
#include "platform/frame/Frame.h"
#include "platform/time/Clock.h"

#include <gmock/gmock.h>

namespace Vantor {
namespace {

using testing::ElementsAre;

// A fight that lasts until the test ends it.
class OpenFight final : public IOneTimeController {
public:
    bool IsCompleted() const override { return _isOver; }

    Routine Run() override {
        // Ends in a later frame than Complete, which lets a test look at the time in between.
        co_await Until([this] { return _isOver; });
    }

    void SetFarNavigationEnabled(bool) override {}

    Routine Complete() override {
        _isOver = true;
        co_return;
    }

private:
    bool _isOver = false;
};

class BattleAreaFlow : public testing::Test, public IClock {
protected:
    BattleAreaFlow() {
        Game.CityLoadState.ActiveCityIndex = 1;
        // City 1 is the active one and has two entries, while city 2 must stay silent throughout.
        for (auto [city, id] : {std::pair(2, "abroad"), {1, "alley"}, {1, "second_entry"}}) {
            FlowToCityIndex& flow = Config.FlowToCityIndices.emplace_back(city);
            flow.OneTimeSegments.emplace_back(id, OneOf<IOneTimeSegmentConfig>(OneTimeBattleAreaConfig{id}));
            flow.RepeatedBattleAreas.push_back({id, "alley", {1}, 2, 3, 5});
        }
        Config.FlowToCityIndices[1].OneTimeSegments.emplace_back("dock", OneOf<IOneTimeSegmentConfig>(OneTimeBattleAreaConfig{"dock"}));
    }

    UtcTime UtcNow() const override { return TimestampToDateTimeOffset(Now); }

    void Init() override {}

    Own<IOneTimeController> Begin(const OneTimeBattleAreaConfig& config) {
        Begun.push_back(config.Id);
        auto fight = Make<OpenFight>();
        // The controller owns the fight; the test just keeps a reference to it.
        Fights.emplace_back(*fight);
        return fight;
    }

    Own<RepeatedBattleAreaController> StartLevel() {
        Begun.clear();
        Fights.clear();
        auto level = Make<RepeatedBattleAreaController>(Config, Game, *this, [this](const auto& config) { return Begin(config); });
        level->Run();
        return level;
    }

    // Moves both clocks: Now jumps ahead at once, then frames run until the frame clock has caught
    // up. The extra 0.05 s is about three frames, so even Wait(0) lets routines finish.
    void Wait(int seconds) {
        Now += seconds;
        for (double end = Clock::Time() + seconds + 0.05; Clock::Time() < end;) App::RunFrame();
    }

    BattleAreaFlowConfig Config;
    GameState Game;
    int64_t Now = 1'700'000'000;
    std::vector<std::string> Begun;
    std::vector<Ref<OpenFight>> Fights;
};

TEST_F(BattleAreaFlow, OneTimeSegmentsWaitForTheirStepAndAreSaved) {
    auto segments = Make<OneTimeSegmentController>(
        Config, Game, [this](const auto& config) { return Begin(*config.template As<OneTimeBattleAreaConfig>()); });
    segments->Ignore("dock");
    segments->Run();
    // Of the four segments, "abroad" is in the other city, "second_entry" is in the city's second
    // entry and "dock" is ignored.
    EXPECT_THAT(Begun, ElementsAre("alley"));
    // "dock" has not begun, so there is no controller to pass this on to.
    EXPECT_THROW(segments->SetFarNavigationEnabled("dock", true), KeyNotFound);

    segments->StartRoutine(segments->Complete("alley"));
    EXPECT_FALSE(segments->IsCompeted("alley")); // only when its own run has ended
    Wait(0);
    EXPECT_THAT(Game.OneTimeSegmentState.CompletedIds, ElementsAre("alley"));

    // Asking by name gets past Ignore, but not past a completed segment, another city or the
    // second entry.
    for (const char* id : {"alley", "abroad", "second_entry", "dock"}) segments->RunOneTimeSegment(id);
    EXPECT_THAT(Begun, ElementsAre("alley", "dock"));
}

TEST_F(BattleAreaFlow, RepeatedAreasCoolDownAlsoWhileTheGameIsClosed) {
    Game.OneTimeSegmentState.CompletedIds.Add("race");
    auto level = StartLevel();
    // One id goes and another comes, so the number of completed ids stays 1 and would not reveal
    // the change.
    Game.OneTimeSegmentState.CompletedIds.Remove("race"); // it can be driven again
    Game.OneTimeSegmentState.CompletedIds.Add("alley");
    level->Update();
    // A second update must neither begin an area twice nor restart its wait of 3 s, which ends
    // after the 2 + 1 s below.
    level->Update();
    Wait(2);
    EXPECT_THAT(Begun, ElementsAre());
    Wait(1);
    EXPECT_THAT(Begun, ElementsAre("alley", "second_entry"));

    level->StartRoutine(Fights[0]->Complete());
    Wait(0);
    level = nullptr;
    // Time passes without frames here, as with a closed game. These 3 s and the two waits of 1 s
    // below make up the 5 s until "alley" returns.
    Now += 3;
    level = StartLevel();
    level->Update();
    EXPECT_THAT(Begun, ElementsAre("second_entry")); // it was broken off
    Wait(1);
    EXPECT_EQ(Begun.size(), 1u);
    Wait(1);
    EXPECT_THAT(Begun, ElementsAre("second_entry", "alley"));
    // Both areas have begun twice, yet each has one saved state, and "abroad" has none.
    EXPECT_EQ(Game.RepeatedBattleAreaStates.States.size(), 2u);
}

} // namespace
} // namespace Vantor
