/*
 * Gives test scripts a way to carry a passenger without spelling out each move, and facts about
 * passengers, guidance and the HUD. The "ferry" command lets a TestPlayer play and watches one
 * fact from GameFacts until it holds or the time is up. Most facts about passengers go through
 * LivingPassengers, so a dying one no longer counts as riding or tied, though its body is still
 * counted apart.
 */
#include "playtest/words/Words.h"

#include "city_life/passengers/CaptiveTies.h"
#include "hud/controls/UIJoystick.h"
#include "hud/switcher/HudVisibilitySwitcher.h"
#include "navigation/guidance/NavigationPointerView.h"
#include "navigation/zones/NavigationCircle.h"
#include "platform/scene/Scenes.h"
#include "playtest/player/Screen.h"
#include "playtest/player/TestPlayer.h"
#include "playtest/runner/GameFacts.h"
#include "playtest/runner/ScriptRunner.h"
#include "transport/seats/CharacterTransportService.h"
#include "ui/root/UISystem.h"
#include "units/character/Humanoids.h"
#include "units/model/CharacterUnitService.h"

namespace Vantor {

static std::vector<Passenger*> LivingPassengers() {
    std::vector<Passenger*> people = Scenes::FindAll<Passenger>(Inactive::Skip);
    // Dead passengers can still be in the scene while they die, hence the question to the unit
    // service.
    std::erase_if(people, [](const Passenger* person) { return !Services::Get<CharacterUnitService>().IsAlive(person); });
    return people;
}

// The pointers in the guidance layers of the quest line and of scripted steps.
static double CountGuidancePointers() {
    return double(std::ranges::count_if(Scenes::FindAll<NavigationPointerView>(Inactive::Skip), [](const NavigationPointerView* pointer) {
        const Object* parent = pointer->GetObject().Parent();
        // Pointers are told apart by the name of their parent object. A layer named "Script_race",
        // as the one-time race makes, is counted too; renaming such layers would break this fact.
        return pointer->IsShown() && parent && (parent->Name().contains("QuestLineService") || parent->Name().contains("Script_"));
    }));
}

// "ferry passenger.inCar = true": the test player plays until the fact holds.
static Routine Ferry(std::string rest) {
    float patience = 180; // s, unless "within SECONDS" follows
    std::string name, comparison, wanted, within;
    // If the text ends after the wanted value, the stream has already failed and patience keeps
    // its 180. "passenger.inCar = true within 60" sets it to 60.
    std::istringstream(rest) >> name >> comparison >> wanted >> within >> patience;
    // Checked first because the condition below dereferences the result of Find each time it is
    // asked.
    if (!GameFacts::Find(name)) throw InvalidData(name + " is no fact");
    auto tester = Make<TestPlayer>();
    if (!co_await UntilWithin(patience, [&] { return IsMet(*GameFacts::Find(name), comparison, wanted); }))
        throw TimedOut("the test player is still " + tester->Doing());
    // The test player has to go before the two frames pass, or it would play on and keep its
    // finger down into the next command.
    tester = nullptr;
    co_await Frames(2); // its finger lifts
}

void AddPassengerWords() {
    ScriptRunner::AddCommand("ferry", Ferry);
    ScriptRunner::AddAction("killpassenger", [](const std::string&) {
        // With no living passenger, at(0) throws and the script fails here instead of hurting
        // nobody.
        Services::Get<CharacterUnitService>().TakeDamage({nullptr, *LivingPassengers().at(0), 10000, DamageType::Indirect, {}});
    });
    GameFacts::Add("passengers", [] { return double(LivingPassengers().size()); });
    GameFacts::Add("passenger.bodies", [] { return double(Scenes::FindAll<Passenger>(Inactive::Skip).size()); }); // the dying too
    GameFacts::Add("passenger.inCar", [] {
        return std::ranges::any_of(
            LivingPassengers(), [](const Passenger* person) { return Services::Get<CharacterTransportService>().HasTransport(*person); });
    });
    GameFacts::Add("passenger.isTied", [] {
        // A passenger without the CaptiveTies component counts as not tied.
        return std::ranges::any_of(
            LivingPassengers(), [](const Passenger* person) { return person->Get<CaptiveTies>() && person->Get<CaptiveTies>()->IsTied(); });
    });
    GameFacts::Add("passenger.circles", [] { return double(Scenes::FindAll<NavigationCircle>(Inactive::Skip).size()); });
    GameFacts::Add("arrow.isShown", [] { return Screen::ArrowGoal().has_value(); });
    GameFacts::Add("guidance.pointers", CountGuidancePointers);
    GameFacts::Add("hud.isComplete", [] { return Services::Get<HudVisibilitySwitcher>().ShowsAllWanted(); });
    GameFacts::Add("stick.isShown", [] { return UISystem::Get<UIJoystick>().GetObject().FindChild("background")->IsActiveInTree(); });
}

} // namespace Vantor
