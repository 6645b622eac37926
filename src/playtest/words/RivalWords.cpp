/*
 * Lets test scripts run competitive races, set and count bots, and read the results. A one-time
 * race lives in a service of its own that keeps its settings, its navigation layer and its
 * controller together, and starting another race reuses that service. The race facts ask
 * CompetitiveRaceService for the current race each time and have an answer for when there is none.
 */
#include "activities/races/CompetitiveRaceCore.h"
#include "activities/races/CompetitiveRaceService.h"
#include "activities/races/OneTimeCompetitiveRaceController.h"
#include "city_life/bots/BotsService.h"
#include "navigation/guidance/NavigationLayerSwitcher.h"
#include "playtest/player/Monkey.h"
#include "playtest/runner/GameFacts.h"
#include "playtest/runner/ScriptRunner.h"
#include "playtest/words/PlayerWords.h"
#include "playtest/words/Words.h"
#include "ui/root/UISystem.h"
#include "units/character/Player.h"

namespace Vantor {

namespace {

// Runs a race as a one-time segment does. It keeps the finished race, unlike a step, so that its result can be read.
struct OneTimeRace final : Owner, IService {
    CompetitiveRaceLocalQuestConfig Config;
    NavigationLayer Layer = Services::Get<NavigationLayerSwitcher>().CreateLayer("Script_race", QuestKind::Line, false);
    // Declared last and so destroyed first, before the settings and the layer that it was made
    // with.
    Own<OneTimeCompetitiveRaceController> Controller;
};

bool IsRaceWon() {
    const CompetitiveRaceCore* race = Services::Get<CompetitiveRaceService>().CurrentRace();
    // A completed race isn't enough, as the player may have come in second. Without a race the
    // answer is false.
    return race && race->Status() == QuestStatus::Completed && race->PlayerPlace() == 1;
}

Routine RepeatUntilWon(Ref<OneTimeCompetitiveRaceController> controller) {
    do {
        RoutineHandle run = controller->StartRoutine(controller->Run());
        // The race is allowed again in each frame while it runs, so that nothing that forbids it
        // in between can hold up the script. When the run ends without a win, the loop starts the
        // same controller again.
        for (; run.IsRunning(); co_await NextFrame()) Services::Get<CompetitiveRaceService>().AllowRace();
    } while (!IsRaceWon());
}

void StartOneTimeRace(const std::string& rest) {
    // Registered once for the Gameplay lifetime; a later "onetimerace" finds the same service.
    if (!Services::TryGet<OneTimeRace>()) Services::Register<OneTimeRace>(Make<OneTimeRace>(), ServiceLifetime::Gameplay);
    auto& race = Services::Get<OneTimeRace>();
    // The old routine must stop before the controller is replaced below, because RepeatUntilWon
    // refers to that controller.
    race.StopRoutines();
    Services::Get<NavigationLayerSwitcher>().ChooseLayer(race.Layer);
    // Takes the text up to the first space, or the whole text if there is none: "track until won"
    // gives "track".
    race.Config.TrackId = rest.substr(0, rest.find(' '));
    race.Controller = Make<OneTimeCompetitiveRaceController>(race.Config, race.Layer);
    race.StartRoutine(rest.ends_with(" until won") ? RepeatUntilWon(*race.Controller) : race.Controller->Run());
}

void SetBotLimit(const std::string& rest) { Services::Get<BotsService>().Simulator().BotLimit = int(ReadNumbers<1>(rest)[0]); }

std::vector<Character*> ShownBots() {
    std::vector<Character*> bots;
    Services::Get<BotsService>().GetVisualizedCharacters(bots);
    return bots;
}

int CountRunningBots() {
    BotSimulator& simulator = Services::Get<BotsService>().Simulator();
    std::vector<BotHandle> handles;
    simulator.GetRunningBotHandles(handles);
    // Running is judged by the animation in each bot's snapshot, so a bot that the simulator lists
    // as running but shows standing isn't counted.
    return int(std::ranges::count_if(handles, [&](BotHandle handle) { return simulator.CreateSnapshot(handle).IsRunAnimationActive; }));
}

} // namespace

void AddRivalWords() {
    auto race = [] { return Services::Get<CompetitiveRaceService>().CurrentRace(); };
    // The race is fetched at each reading and may be null. The state is then "none", and the
    // numbers below are 0, which is no valid place.
    GameFacts::Add("race", [race] { return std::string(race() ? NameOf(race()->Status()) : "none"); });
    GameFacts::Add("race.place", [race] { return double(race() ? race()->PlayerPlace() : 0); });
    GameFacts::Add("race.isWon", IsRaceWon);
    GameFacts::Add("race.lead", [race] { return double(race() ? race()->GetLead() : 0); });
    GameFacts::Add("race.arrived", [race] { return double(race() ? race()->CountArrivedRivals() : 0); });
    ScriptRunner::AddAction("onetimerace", StartOneTimeRace);

    ScriptRunner::AddAction("bots", SetBotLimit);
    ScriptRunner::AddCommand("tapbot", [](std::string) { return MeetRival(); });
    GameFacts::Add("bots.shown", [] { return double(ShownBots().size()); });
    GameFacts::Add("bots.running", [] { return double(CountRunningBots()); });
    GameFacts::Add("profile.isOpen", [] { return UISystem::Get<UIBotProfileView>().IsOpened(); });
}

} // namespace Vantor
