#pragma once

#include "playtest/player/Fighter.h"
#include "playtest/player/Screen.h"
#include "playtest/player/Walker.h"

#include <map>
#include <optional>
#include <string>

namespace Vantor {

// Plays the game as a person does: it reads the screen and answers with the stick, taps and drags. It never changes the game in any
// other way, and keeps no plan, so it can take over in any state. It plays as long as it exists.
class TestPlayer final : public Owner {
public:
    // A person reads each new task, is late with the thumb, misses half of the warnings, upgrades any gun and looks for the
    // best one in half of the fights. An upgrading player also misses half of the warnings, but takes the strongest gun of the bag in hand,
    // and spends all on it. A standing player steps out of no warning.
    enum class Plays { Perfectly, Upgrading, LikeAPerson, Standing };

    static Plays WayToPlay(const std::string& words) { // "like a person", "upgrading" or "standing" in a command
        return words.contains("like a person") ? Plays::LikeAPerson
               : words.contains("upgrading")   ? Plays::Upgrading
               : words.contains("standing")    ? Plays::Standing
                                               : Plays::Perfectly;
    }

    explicit TestPlayer(Plays how = Plays::Perfectly)
        : _isPerson(how == Plays::LikeAPerson),
          _isUpgrading(how == Plays::Upgrading),
          _fighter(_walker, how == Plays::Standing    ? Fighter::Dodges::No
                            : how == Plays::Perfectly ? Fighter::Dodges::Yes
                                                      : Fighter::Dodges::HalfOfThem) {
        StartRoutine(Play());
    }

    static inline int Aims = 0; // reached on foot
    static inline double LastSteps = 0; // s on the way to them, each from 10 m on

    const std::string& Doing() const { return _doing; } // for the message of a run that is stuck

private:
    Routine Play();
    Routine ActOnce();
    bool IsNewTask();
    Routine CreateCharacter();
    Routine WorkWindow();
    Routine TakeStrongestGun();
    Routine UpgradeGun();
    Routine BuyClothes();
    Routine ChangeClothes();
    Routine MakeRoom();
    Routine Race();
    Routine StepOut();
    Routine Drive(Screen::Goal goal);
    Routine WaitForPassenger();
    Routine FreeWay();
    Routine Approach(Screen::Goal goal);
    Routine Tap(Ref<Control> control);

    Routine Rest(float seconds) { return _walker.Rest(seconds); }

    Control* ChooseButton();
    Control* ChooseGun();
    void LookForGun();
    std::optional<Screen::Goal> ChooseGoal();
    bool IsHeldUpAt(Vector3 place); // for too long
    bool MayTap(const Control& control); // false for a while after it was tapped again and again

    struct Taps {
        int Count = 0;
        double Last = 0;
    };

    const bool _isPerson, _isUpgrading;
    Walker _walker{_isPerson};
    Fighter _fighter;
    std::string _task; // the last one read
    std::string _doing;
    std::map<uint64_t, Taps> _taps; // by the control's identity
    std::optional<Screen::Goal> _lastGoal;
    Vector3 _aim; // the last place walked to
    Vector3 _heldUpAt; // the goal at which the player is
    double _heldUpSince = 0; // real time
    bool _wantsUpgrade = false, _wantsClothes = false; // what the quest's row asked for before the window opened
    bool _isOpeningBag = false; // to upgrade a gun that no quest asks for
    double _nextUpgrade = 0; // real time before which the player opens the bag for no further upgrade
    bool _wantsChange = false; // the shop had nothing left to buy
    bool _wantsRoom = false; // the game has said that the bag is full
    double _lastFight = -100; // real time
    bool _looksAtGuns = false;
    int _looksForGun = 0; // in vain, one after the other
    int _looks = 0; // at the screen, outside windows
    double _lastGuided = 0; // real time at which the screen last showed where to go or what to tap
    Screen::Goal _ledTo; // by the arrow
    double _ledUntil = 0; // real time
    int _passengerWait = 0; // s
    Vector2 _stepOutWay{5, 0}; // m
};

} // namespace Vantor
