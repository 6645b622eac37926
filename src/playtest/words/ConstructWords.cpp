/*
 * Gives play scripts words for workbench constructs and facts about them. The word "construct"
 * remembers an id in a static, and the "construct.*" facts look that id up again at each query, so
 * a script names its construct before asking about it. "order" takes its own id and leaves the
 * watched one alone. Some facts come from the saved constructs, others from the live service.
 */
#include "construction/constructs/ConstructBehaviour.h"
#include "construction/constructs/ConstructService.h"
#include "core/persistence/StateServices.h"
#include "playtest/runner/GameFacts.h"
#include "playtest/runner/ScriptRunner.h"
#include "playtest/words/Words.h"

namespace Vantor {

static std::string watchedConstructId; // what the facts "construct.*" are about

static void AddConstruct(const std::string& id) {
    // Checked before the assignment, so an unknown id throws and the construct watched earlier
    // stays watched.
    if (!GetConstructConfigs().IsWorkbenchConfig(id)) throw InvalidData(Format("there is no construct {0}", id));
    watchedConstructId = id;
    Services::Get<ConstructService>().AddInteractable(id);
}

// As a quest would: "order bench_smelter 3", "order bench_brewer 3 charge_gate".
static void OfferOrder(const std::string& rest) {
    std::istringstream text(rest);
    std::string id, site;
    int amount = 0;
    // Both values must parse; "order bench_smelter" alone throws before any amount is set.
    if (!(text >> id >> amount)) throw InvalidData("this takes a workbench and an amount");
    auto& constructs = Services::Get<ConstructService>();
    constructs.SetProduceAmount(id, amount);
    // The site is optional, and without one only the produce amount changes. With one, that amount
    // is already set by the time a failed delivery throws.
    if (!(text >> site)) return;
    const ConstructSpawnPoint* point = constructs.TryGetSpawnPoint(site);
    if (!point || !constructs.TryConnectOrderToConstruction(site, id, amount, point->GetObject().Position()))
        throw InvalidData(Format("{0} cannot deliver to {1}", id, site));
}

static Fact CountEntered() {
    int sum = 0;
    if (const ConstructionState* state = SavedConstructs().FindConstructionState(watchedConstructId))
        for (const ResourceAmount& entry : state->ResourcesEntered) sum += entry.Amount;
    return static_cast<double>(sum);
}

static Fact CountStashed() {
    int sum = 0;
    // Adds up all types: 3 of one and 2 of another give 5.
    for (const auto& [type, count] : SavedConstructs().StashState.StashedByType) sum += count;
    return static_cast<double>(sum);
}

static Fact ConstructTimeLeft() {
    const auto& constructs = Services::Get<ConstructService>();
    bool isBuilt = SavedConstructs().IsWorkbenchConstructed(watchedConstructId);
    // The timer follows the stage: construction time until the workbench is built, producing time
    // from then on.
    return (isBuilt ? constructs.GetProducingTime(watchedConstructId) : constructs.GetConstructionTime(watchedConstructId))
        .TimeLeft.count();
}

void AddConstructWords() {
    ScriptRunner::AddAction("construct", AddConstruct);
    ScriptRunner::AddAction("order", OfferOrder);
    GameFacts::Add("construct.isBuilt", [] { return SavedConstructs().IsWorkbenchConstructed(watchedConstructId); });
    GameFacts::Add("construct.isWorking", [] {
        const WorkbenchState* state = SavedConstructs().FindWorkbenchState(watchedConstructId);
        return state && state->TimerState && state->TimerState->Started;
    });
    GameFacts::Add("construct.hasOverhead", [] {
        const Workbench* construct = Services::Get<ConstructService>().GetById(watchedConstructId);
        return construct && construct->IsOverheadShown();
    });
    GameFacts::Add("construct.entered", CountEntered);
    GameFacts::Add("construct.timeLeft", ConstructTimeLeft);
    GameFacts::Add("stash.amount", CountStashed);
    // The saved level counts from zero and scripts count from one, so a saved 0 reads as 1.
    GameFacts::Add("bat.level", [] { return SavedGame().PlayerState.ToolLevel + 1.0; });
}

} // namespace Vantor
