/*
 * Adds script words that work the inventory by touch, and facts that report what the saved bag
 * holds. The largest part is a random finger: it opens a window, makes gestures in it, and closes
 * it again in rounds. Meanwhile it compares the player's belongings frame by frame with those of
 * the frame before, and the open grid with the saved state. Anything that does not add up throws
 * and so fails the run.
 */
#include "playtest/words/Words.h"

#include "core/geometry/VectorExtensions.h"
#include "core/persistence/ResourceService.h"
#include "core/persistence/StateServices.h"
#include "hud/switcher/HudVisibilitySwitcher.h"
#include "inventory/InventoryService.h"
#include "inventory/grid/InventoryUtils.h"
#include "inventory/screen/UIInventoryButton.h"
#include "inventory/screen/UIInventoryView.h"
#include "platform/base/Random.h"
#include "platform/data/Enums.h"
#include "playtest/player/Gestures.h"
#include "playtest/player/Screen.h"
#include "playtest/runner/GameFacts.h"
#include "playtest/runner/ScriptRunner.h"
#include "playtest/words/PlayerWords.h"
#include "ui/root/UISystem.h"
#include "units/character/Player.h"

#include <set>

namespace Vantor {

// The text is taken by value, since a routine outlives the call and would be left with a dangling
// reference. Names are split at blanks, so a name can't contain one.
static Routine DragBetweenNamed(std::string rest) {
    std::string from, to;
    std::istringstream(rest) >> from >> to;
    auto placeOf = [](const std::string& path) {
        std::optional<Vector2> place = Screen::FindPlace(path);
        if (!place) throw InvalidData(Format("nothing on the screen is named {0}", path));
        return *place;
    };
    co_await Seconds(0.35f, TimeKind::Real); // cells may still be gliding
    // Both places are looked up after the wait and before the finger goes down, so a wrong name
    // fails without a half-done drag.
    co_await DragFinger(placeOf(from), placeOf(to));
}

static Routine FollowTheHand(std::string rest) {
    for (int taps = int(ReadNumbers<1>(rest)[0]); taps > 0; --taps) {
        // Gives the last tap time to take effect; otherwise the hand might still point at the
        // control just tapped.
        co_await Seconds(0.7f, TimeKind::Real);
        // Each tap has its own 10 seconds, in real time because an open window can stop the game's
        // clock. If 3 taps are asked for and the second finds no hand, the error says 2 to go.
        for (double end = Clock::RealTime() + 10; !Screen::PointedControl(); co_await NextFrame())
            if (Clock::RealTime() > end) throw InvalidData(Format("no hand points at anything, with {0} taps to go", taps));
        co_await TapAt(Screen::PointedControl()->GetObject());
    }
}

static const InventoryState& SavedBag() { return SavedGame().InventoryState; }

namespace {

// What the player owns at one moment.
struct Belongings {
    // The set's sorted order is needed by std::ranges::includes in Watch.
    std::set<std::string> Items; // state ids
    int64_t Resources = 0; // all kinds together

    static Belongings Count() {
        Belongings now;
        auto add = [&](const std::string& id) {
            if (!now.Items.insert(id).second) throw InvalidData(Format("the item {0} exists twice", id));
        };
        // A weapon slot stays in its list when empty, so Exists decides whether it counts. The
        // clothes below have no such flag and all count.
        for (const auto* slots : {&SavedBag().EquippedWeapons, &SavedBag().InventoryWeapons})
            for (const WeaponSlotState& slot : *slots)
                if (slot.Exists) add(slot.StateId);
        for (const ClothState& cloth : SavedBag().InventoryClothes) add(cloth.StateId);
        for (const auto& [part, cloth] : SavedBag().EquippedClothes) add(cloth.StateId);
        for (auto [type, name] : MembersOf<ResourceType>()) {
            int amount = Services::Get<ResourceService>().Get(type);
            // Checked for each kind, as the sum would hide it: 50 of one and -10 of another still
            // make 40.
            if (amount < 0) throw InvalidData(Format("the wallet holds {0} {1}", amount, name));
            now.Resources += amount;
        }
        return now;
    }
};

// Taps and drags at random in whatever window is open, now and then with two fingers, and watches the player's belongings meanwhile.
class RandomFinger final : public Owner {
public:
    explicit RandomFinger(std::string opener) : _opener(std::move(opener)) {}

    Routine Play(float seconds) {
        constexpr float Round = 30; // s: then the window must close
        // 70 seconds give rounds of 30, 30 and at most 10, since closing the window uses up time
        // too. The end is only checked between gestures, so the run can last a little longer.
        for (double end = Clock::RealTime() + seconds; Clock::RealTime() < end;) {
            for (double roundEnd = std::min(end, Clock::RealTime() + Round); Clock::RealTime() < roundEnd;) {
                if (!IsWindowOpen()) co_await OpenWindow();
                // Not waited for, so this second finger overlaps the one started next.
                if (Chance(0.15f)) StartRoutine(Gesture(4));
                for (RoutineHandle first = StartRoutine(Gesture(3)); first.IsRunning(); co_await NextFrame()) Watch();
                // The pause is usually under 2 frames and sometimes up to 29. It also lasts until
                // no finger is held, even with the count below zero, so the window is not closed
                // in the middle of a gesture.
                for (int pause = GameRandom().Below(Chance(0.3f) ? 30 : 2); pause > 0 || _fingers.Any(); --pause, co_await NextFrame())
                    Watch();
            }
            co_await CloseWindow();
        }
    }

private:
    static bool IsWindowOpen() { return UISystem::Instance().IsAnyWindowOpened(); }

    Routine Gesture(int finger) {
        // Held until this routine ends; Play reads it through _fingers.Any().
        Undo down = _fingers.Take();
        co_await RandomGesture(finger, 0.8f);
    }

    // By its button, or by stepping out to a place and back in.
    Routine OpenWindow() {
        // A blank marks the opener as a place, such as "3 -5"; without one it names a button.
        if (_opener.contains(' ')) {
            auto [x, z] = ReadNumbers<2>(_opener);
            PutPlayer({x, z});
            co_await Seconds(0.5f, TimeKind::Real);
            PutPlayer(_home);
        }
        // The button is looked up anew on each pass, so one that appears late is still found, and
        // a tap without effect is repeated.
        for (double end = Clock::RealTime() + 10; !IsWindowOpen(); co_await NextFrame()) {
            if (Clock::RealTime() > end) throw InvalidData("the window does not open again");
            if (Control* button = Screen::FindControl(_opener)) co_await TapAt(button->GetObject());
        }
    }

    Routine CloseWindow() {
        // One press may close only the topmost of several windows, so up to 12 are tried.
        for (int presses = 0; IsWindowOpen(); ++presses) {
            if (presses == 12) throw InvalidData("the window does not close");
            co_await HoldKey(Key::Escape);
            co_await Seconds(0.8f, TimeKind::Real);
        }
        // The clock gets two frames to run again before a delta of zero counts as a pause that was
        // left on.
        co_await Frames(2);
        if (Clock::Delta() == 0) throw InvalidData("the game still stands still");
        for (double end = Clock::RealTime() + 3; !Services::Get<HudVisibilitySwitcher>().ShowsAllWanted(); co_await NextFrame())
            if (Clock::RealTime() > end) throw InvalidData("a part of the HUD has not come back");
    }

    // An item may only go in the frame that pays for it, and only come in the frame that it is paid for.
    void Watch() {
        Belongings now = Belongings::Count();
        // Buying passes when the total falls from 100 to 80, and selling when it rises; an equal
        // total fails both ways. An item going and another coming in the same frame always fails,
        // since one of the two tests must hold.
        if (!std::ranges::includes(now.Items, _before.Items) && now.Resources <= _before.Resources)
            throw InvalidData("an item has vanished");
        if (!std::ranges::includes(_before.Items, now.Items) && now.Resources >= _before.Resources)
            throw InvalidData("an item has appeared");
        // The next frame is compared with this one, so a change is judged once, together with its
        // own payment.
        _before = std::move(now);
        const auto& view = UISystem::Get<UIInventoryView>();
        if (view.IsOpened() && !view.SalvageView().IsOpened()) CompareGrid(view.Controller());
    }

    static void CompareGrid(const InventoryViewController& grid) {
        for (size_t i = 0; i < grid.EquippedSlots().size(); ++i) {
            const Ref<UIItem>& item = grid.EquippedSlots()[i]->Item;
            const WeaponSlotState& saved = SavedBag().EquippedWeapons[i];
            // A shown item must have the saved id at the same index; an empty slot on the screen
            // needs an empty slot in the save.
            if (item ? item->Model().StateId != saved.StateId : saved.Exists)
                throw InvalidData(Format("gun slot {0} shows another gun", i));
        }
        if (InventoryUtils::CountFilled(grid.BagSlots()) != SavedBag().CountBagItems())
            throw InvalidData("the bag shows another number of items than it holds");
    }

    std::string _opener;
    // Read when the finger is made, so the player must already stand where the window opens:
    // OpenWindow returns to this point.
    Vector2 _home = ToXZ(ThePlayer().GetObject().Position());
    Belongings _before = Belongings::Count();
    Holds _fingers;
};

} // namespace

static Routine Fumble(std::string rest) {
    // Only the first blank splits: "60 3 -5" means 60 seconds and the place "3 -5".
    size_t blank = rest.find(' ');
    if (blank == rest.npos) throw InvalidData("this takes the seconds, and a button or a place");
    // This local keeps the finger alive while Play runs across many frames.
    auto finger = Make<RandomFinger>(rest.substr(blank + 1));
    co_await finger->Play(ReadNumbers<1>(rest)[0]);
}

void AddBagWords() {
    ScriptRunner::AddCommand("drag", DragBetweenNamed);
    ScriptRunner::AddCommand("obey", FollowTheHand);
    ScriptRunner::AddCommand("fumble", Fumble);
    ScriptRunner::AddAction("delete", [](const std::string& stateId) {
        InventoryViewController& grid = UISystem::Get<UIInventoryView>().Controller();
        // Only the bag's slots are searched, so an equipped gun is not found.
        UISlot* slot = InventoryUtils::FindSlotWithStateId(grid.BagSlots(), stateId);
        if (!slot) throw InvalidData(Format("the open bag shows no item {0}", stateId));
        grid.OnDelete(*slot);
    });

    auto join = [](const auto& list, auto idOf) { // "w1,-,w2": a dash is an empty place
        std::string ids;
        for (const auto& entry : list) ids += (ids.empty() ? "" : ",") + std::string(idOf(entry));
        // An empty list gives the same dash as a list with one empty slot.
        return ids.empty() ? "-" : ids;
    };
    auto gun = [](const WeaponSlotState& slot) { return slot.Exists ? std::string(slot.StateId) : "-"; };
    GameFacts::Add("bag.isOpen", [] { return Services::Get<InventoryService>().IsInventoryShown(); });
    GameFacts::Add("bag.count", [] { return double(SavedBag().CountBagItems()); });
    // The helpers are captured by copy, as the facts are read long after this function has
    // returned.
    GameFacts::Add("bag.slots", [=] { return join(SavedBag().EquippedWeapons, gun); });
    GameFacts::Add("bag.guns", [=] { return join(SavedBag().InventoryWeapons, gun); });
    GameFacts::Add(
        "bag.clothes", [=] { return join(SavedBag().InventoryClothes, [](const ClothState& cloth) { return cloth.VisualId; }); });
    // Clothes are listed by how they look, guns by their state id.
    GameFacts::Add("bag.worn", [=] { return join(SavedBag().EquippedClothes, [](const auto& worn) { return worn.Value.VisualId; }); });
}

} // namespace Vantor
