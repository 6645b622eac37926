#include "playtest/words/Words.h"

#include "activities/daily_quests/DailyQuestService.h"
#include "construction/constructs/ConstructBehaviour.h"
#include "construction/constructs/ConstructService.h"
#include "construction/constructs/Workbench.h"
#include "core/geometry/VectorExtensions.h"
#include "core/persistence/ResourceService.h"
#include "core/persistence/StateServices.h"
#include "economy/talents/TalentsService.h"
#include "hud/buttons/UITalentButton.h"
#include "inventory/InventoryService.h"
#include "inventory/shop/ClothShopConfig.h"
#include "platform/navigation/Navigation.h"
#include "platform/time/Clock.h"
#include "playtest/player/Fighter.h"
#include "playtest/player/Gestures.h"
#include "playtest/player/Screen.h"
#include "playtest/player/TestPlayer.h"
#include "playtest/runner/GameFacts.h"
#include "playtest/runner/ScriptRunner.h"
#include "playtest/words/EndlessQuests.h"
#include "playtest/words/PlayerWords.h"
#include "transport/seats/CharacterTransportService.h"
#include "ui/root/UISystem.h"
#include "ui/widgets/TouchPlace.h"
#include "units/character/Player.h"
#include "units/model/UnitService.h"

#include <cstdio>
#include <map>
#include <set>

// "live 5": five hours in the city after the story, by a player who wants all that it offers. "work": the day's jobs alone.
namespace Vantor {

namespace {

// What has come into the wallet and left it since it was opened.
struct Ledger final : Owner {
    std::map<ResourceType, int> Made, Spent;

    void Open() {
        Services::Get<ResourceService>().AmountChanged.Subscribe(
            *this, [this](ResourceType type, int change) { (change > 0 ? Made : Spent)[type] += std::abs(change); });
    }

    void Print() {
        const auto& wallet = Services::Get<ResourceService>();
        for (auto [type, name] : MembersOf<ResourceType>())
            if (Made[type] + Spent[type] > 0)
                std::printf("  %s: made %d, spent %d, left %d\n", std::string(name).c_str(), Made[type], Spent[type], wallet.Get(type));
    }
};

Ledger& TheLedger() {
    static Ledger ledger;
    return ledger;
}

// Notes what the player meets or gets for the first time, and how long it took since the last such moment.
class News {
public:
    float LongestWait() const { return _longestWait; } // minutes, within the first hours

    void Look(float minutes) { // since the word began
        constexpr float firstHours = 180; // minutes
        if (minutes < firstHours) _longestWait = std::max(_longestWait, minutes - _last); // whether or not something new comes now
        const GameState& saved = SavedGame();
        if (std::string quest = EndlessQuestName(); !quest.empty()) Tell(quest, minutes);
        for (const WorkbenchState& construct : SavedConstructs().WorkbenchStates) Tell(Format("{0} is built", construct.Id), minutes);
        for (const DailyQuestSlotState& job : saved.DailyQuestsState.Slots)
            if (job.RewardPending) Tell(Format("the job {0}", job.Id), minutes);
        for (const auto& cloth : Content::Only<ClothShopConfig>().ClothItems)
            if (Services::Get<InventoryService>().IsClothTaken(cloth.Id)) Tell(cloth.Id, minutes);
        Tell(Format("bat {0}", saved.PlayerState.ToolLevel + 1), minutes);
        Tell(Format("talent {0}", Services::Get<TalentsService>().CountPurchased()), minutes);
    }

private:
    void Tell(const std::string& what, float minutes) {
        if (!_known.insert(what).second || minutes == 0) return; // at the start the player has seen all that is there
        std::printf("  %.0f min: %s, after %.0f min\n", minutes, what.c_str(), minutes - std::exchange(_last, minutes));
    }

    std::set<std::string> _known;
    float _last = 0, _longestWait = 0; // minutes
};

News& TheNews() {
    static News news;
    return news;
}

Routine TapIfShown(std::string name, float patience = 1.5f) { // s, until the control is on the screen
    constexpr float pause = 0.8f; // s, until the answer is
    for (double end = Clock::RealTime() + patience; !Screen::FindControl(name) && Clock::RealTime() < end;) co_await Frames(3);
    if (Screen::FindControl(name)) co_await TapControl(name);
    co_await Seconds(pause, TimeKind::Real);
}

// A tester that has just ended may have been at work in a window, which freezes the game.
Routine CloseWindows() {
    constexpr float patience = 20, pause = 0.8f; // s
    co_await Frames(2); // the tester's finger lifts
    for (double end = Clock::RealTime() + patience; UISystem::Instance().IsWindowOpen() && Clock::RealTime() < end;) {
        if (const Control* button = Screen::WayOut()) co_await TapAt(button->GetObject());
        co_await Seconds(pause, TimeKind::Real);
    }
}

Routine LeaveCar() {
    constexpr float patience = 20; // s
    for (double end = Clock::RealTime() + patience; IsPlayerInCar() && Clock::RealTime() < end;) {
        co_await TapIfShown("transport_enter_button/button");
        co_await Seconds(2);
    }
}

// A fight that has begun meanwhile holds the player, or sends the player back to a hospital.
bool IsNear(Vector2 place) {
    constexpr float reach = 6; // m
    return Distance(ToXZ(ThePlayer().Position()), place) < reach && !NearestBandit(BanditsIn::EnteredArea);
}

// Pays for a building once the wallet holds at least a quarter of each missing part, and taps what else a construct offers.
Routine WorkAt(std::string id, Vector3 place) {
    constexpr float besideIt = 3; // m
    PutPlayer(ToXZ(Navigation::Nearest(place, besideIt).value_or(place)));
    co_await Seconds(2);
    if (!SavedConstructs().IsWorkbenchConstructed(id)) {
        std::span<const ResourceAmount> price = GetConstructConfigs().GetWorkbenchBuildCost(id);
        auto missing = [&](const ResourceAmount& part) {
            const ConstructionState* state = SavedConstructs().FindConstructionState(id);
            return part.Amount - (state ? GetEnteredAmount(*state, part.Type) : 0);
        };
        if (std::ranges::all_of(
                price, [&](const ResourceAmount& part) { return 4 * Services::Get<ResourceService>().Get(part.Type) >= missing(part); }))
            for (size_t i = 0; i < price.size(); ++i)
                if (missing(price[i]) > 0) co_await TapIfShown(Format("row{0}/addButton", i + 1));
        co_return co_await TapIfShown("completeButton");
    }
    const auto& stash = GetConstructConfigs().StashConfig;
    if (id == stash.Id) { // the van shall bring what is scarce
        auto held = [](const ResourceAmount& good) { return Services::Get<ResourceService>().Get(good.Type); };
        auto scarce = std::ranges::min_element(stash.ResourcesBrought, {}, held);
        co_await TapIfShown(Format("choice{0}", scarce - stash.ResourcesBrought.begin() + 1));
    }
    if (id == stash.Id || GetConstructConfigs().TryGetProduceWorkbenchConfig(id)) {
        Vector3 pile = Services::Get<ConstructService>().GetById(id)->PilePivot().Position();
        PutPlayer(ToXZ(Navigation::Nearest(pile, besideIt).value_or(pile)));
        co_return co_await Seconds(5); // what it has made flies to the player
    }
    bool makesTools = std::ranges::any_of(GetConstructConfigs().UpgradeWorkbenchConfigs, [&](const auto& bench) { return bench.Id == id; });
    if (!makesTools) co_return; // beside a room, the taps below would pay for its neighbours
    constexpr int mostTaps = 4; // an upgrade of the bat is two payments and an answer
    for (int i = 0; i < mostTaps; ++i) {
        std::vector<Control*> buttons = Screen::OverheadButtons();
        if (buttons.empty()) break;
        co_await TapAt(buttons[size_t(i) % buttons.size()]->GetObject());
        co_await Seconds(1, TimeKind::Real);
    }
}

// The yard with its benches, where the bat gets better, then the home with its garden, and the place where the van unloads.
Routine Build() {
    constexpr float around = 45; // m
    std::vector<std::string> ids;
    for (const auto& room : GetConstructConfigs().RoomWorkbenchConfigs) ids.push_back(room.Id);
    for (const auto& bench : GetConstructConfigs().UpgradeWorkbenchConfigs) ids.push_back(bench.Id);
    for (const auto& producer : GetConstructConfigs().ProduceWorkbenchConfigs)
        if (producer.MaxGenerated > 0) ids.push_back(producer.Id);
    ids.push_back(GetConstructConfigs().StashConfig.Id);
    for (Vector2 part : {Vector2(-62, -8), Vector2(-92, 46), Vector2(-102, -58)}) {
        PutPlayer(part);
        co_await Seconds(2);
        if (!IsNear(part)) continue;
        for (const std::string& id : ids) {
            const ConstructSpawnPoint* point = Services::Get<ConstructService>().TryGetSpawnPoint(id);
            if (point && Services::Get<ConstructService>().GetById(id) && Distance(ToXZ(point->GetObject().Position()), part) < around)
                co_await WorkAt(id, point->GetObject().Position());
        }
    }
}

Routine Learn() {
    if (!UISystem::Get<UITalentButton>().IsNotifying()) co_return;
    co_await CloseWindows();
    co_await TapIfShown("talent_button/button", 20); // a message about new work hides it for a while
    co_await Seconds(1, TimeKind::Real);
    if (!Screen::FindControl("talents_view/closeButton")) co_return; // a fight hides it
    while (UISystem::Get<UITalentButton>().IsNotifying()) {
        int before = Services::Get<TalentsService>().CountPurchased();
        co_await TapIfShown("upgradeButton");
        co_await Seconds(2, TimeKind::Real);
        if (Services::Get<TalentsService>().CountPurchased() == before) throw InvalidData("the talent on offer can't be bought");
    }
    co_await TapIfShown("talents_view/closeButton");
}

// Scrolls the shop's list by a finger that drags one card to the place of another.
Routine ScrollToCloth(std::string id) {
    constexpr int mostDrags = 10, frames = 12, finger = 3, restingFrames = 10;
    const auto& clothes = Content::Only<ClothShopConfig>().ClothItems;
    auto cardOf = [](const ClothShopConfig::ClothItem& cloth) { return Screen::FindControl(Format("{0}/focusButton", cloth.Id)); };
    for (int i = 0; i < mostDrags && !Screen::FindControl(Format("{0}/focusButton", id)); ++i) {
        auto top = std::ranges::find_if(clothes, cardOf);
        auto bottom = std::ranges::find_if(clothes.rbegin(), clothes.rend(), cardOf);
        if (top == clothes.end()) break;
        Vector2 upper = *FindTouchPlace(cardOf(*top)->GetObject()), lower = *FindTouchPlace(cardOf(*bottom)->GetObject());
        bool isAbove = Content::Only<ClothShopConfig>().TryFindItemWithId(id) < &*top;
        co_await DragFinger(isAbove ? upper : lower, isAbove ? lower : upper, frames, finger, restingFrames);
        co_await Seconds(0.5f, TimeKind::Real);
    }
}

// Takes guns apart until some places of the bag are free.
Routine MakeRoom() {
    constexpr int freed = 4;
    co_await TapIfShown("inventory_button/button");
    for (int i = 0; i < freed; ++i) {
        co_await TapIfShown("salvageModeButton");
        if (const Control* weakest = Screen::FindLastControl("InventorySlots/selectButton")) co_await TapAt(weakest->GetObject());
        co_await TapIfShown("salvageButton");
        co_await TapIfShown("backButton");
    }
    co_await CloseWindows();
}

Routine Dress() {
    static std::set<std::string> bought; // nobody buys again what was salvaged
    auto isWanted = [](const ClothShopConfig::ClothItem& cloth) {
        if (bought.contains(cloth.Id)) return false;
        bool isAffordable = std::ranges::all_of(
            cloth.Price, [](const ResourceAmount& price) { return Services::Get<ResourceService>().Get(price.Type) >= price.Amount; });
        return isAffordable && !Services::Get<InventoryService>().IsClothTaken(cloth.Id);
    };
    const auto& clothes = Content::Only<ClothShopConfig>().ClothItems;
    if (std::ranges::none_of(clothes, isWanted)) co_return;
    if (!Services::Get<InventoryService>().HasEmptyInventorySlots()) co_await MakeRoom();
    PutPlayer({-40, 11});
    co_await Seconds(2);
    if (!IsNear({-40, 11})) co_return;
    co_await GoTo({-34.3f, 13});
    co_await Seconds(2, TimeKind::Real);
    for (const auto& cloth : clothes) {
        if (!isWanted(cloth)) continue;
        co_await ScrollToCloth(cloth.Id);
        co_await TapIfShown(Format("{0}/focusButton", cloth.Id));
        co_await TapIfShown(Format("{0}/purchaseButton", cloth.Id));
        if (Services::Get<InventoryService>().IsClothTaken(cloth.Id)) bought.insert(cloth.Id);
    }
    co_await TapIfShown("cloth_shop_view/closeButton");
}

const DailyQuestSlotState& JobIn(size_t slot) { return SavedGame().DailyQuestsState.Slots[slot]; }

Routine ChooseJob(size_t slot) { // or takes its pay
    co_await TapIfShown("daily_button/button");
    co_await TapIfShown(Format("slot{0}", slot + 1));
}

// The quest line takes the arrow back whenever it has something to tell, so the job is chosen again.
Routine PlayJob(size_t slot, std::string job) {
    constexpr float patience = 600; // s
    double end = Clock::RealTime() + patience;
    auto isDone = [slot, job] { return JobIn(slot).RewardPending || JobIn(slot).Id != job; };
    auto isTracked = [slot] { return Services::Get<DailyQuestService>().TrackedIndex() == int(slot); };
    while (!isDone()) {
        co_await ChooseJob(slot);
        auto tester = Make<TestPlayer>(TestPlayer::Plays::Upgrading);
        co_await UntilWithin(5, isTracked);
        if (!co_await UntilWithin(patience, [&] { return isDone() || !isTracked() || Clock::RealTime() > end; }) || Clock::RealTime() > end)
            throw TimedOut(Format("the job {0} has no end: {1}", job, Stuck(*tester)));
        tester = nullptr;
        co_await CloseWindows();
    }
}

// Plays the jobs that wait, takes their pay, and then that of the whole round.
Routine Work() {
    co_await CloseWindows();
    co_await Seconds(3); // the last quest's end is shown
    co_await LeaveCar();
    for (size_t slot = 0; slot < DailySlotCount; ++slot) {
        if (JobIn(slot).Id.empty()) continue;
        co_await PlayJob(slot, std::string(JobIn(slot).Id));
        co_await Seconds(4);
        co_await LeaveCar();
        co_await ChooseJob(slot);
        co_await Seconds(3, TimeKind::Real);
        co_await TapIfShown("daily_view/header");
        co_await Seconds(3, TimeKind::Real);
        co_await TapIfShown("daily_view/closeButton");
    }
}

Routine Live(float hours) {
    constexpr float patience = 600, betweenErrands = 600; // s
    TheLedger().Open();
    double start = Clock::RealTime(), nextErrands = start + betweenErrands;
    auto minutes = [start] { return float(Clock::RealTime() - start) / 60; };
    TheNews().Look(0);
    for (int quests = 1; minutes() < hours * 60; ++quests) {
        auto tester = Make<TestPlayer>(TestPlayer::Plays::Upgrading);
        if (!co_await UntilWithin(
                patience, [before = EndlessQuests().CompletedQuestCount] { return EndlessQuests().CompletedQuestCount != before; }))
            throw TimedOut(Stuck(*tester));
        tester = nullptr;
        co_await Learn(); // at once: the mark at the button is hard to miss
        TheNews().Look(minutes());
        if (Clock::RealTime() < nextErrands) continue;
        std::printf("%.0f min, %d quests\n", minutes(), quests);
        co_await Work();
        TheNews().Look(minutes());
        co_await LeaveCar();
        co_await Until([] { return !Services::Get<UnitService>().IsDead(ThePlayer()); });
        co_await Dress();
        co_await Build();
        TheNews().Look(minutes());
        TheLedger().Print();
        nextErrands = Clock::RealTime() + betweenErrands;
    }
    std::printf(
        "%.0f min; the longest stretch without something new in the first three hours was %.0f min\n", minutes(), TheNews().LongestWait());
    TheLedger().Print();
}

} // namespace

void AddCityLifeWords() {
    ScriptRunner::AddCommand("live", [](std::string hours) { return Live(ReadNumbers<1>(hours)[0]); });
    ScriptRunner::AddCommand("work", [](const std::string&) { return Work(); });
    ScriptRunner::AddAction("account", [](const std::string&) { TheLedger().Open(); });
    GameFacts::Add("news.longestWait", [] { return double(TheNews().LongestWait()); });
    for (auto [type, name] : MembersOf<ResourceType>())
        GameFacts::Add(Format("made.{0}", name), [type] { return double(TheLedger().Made[type]); });
}

} // namespace Vantor
