/*
 * Holds UI texts as compile-time constants, with a few helpers that fill in numbers. The constants
 * are views of string literals, so they stay valid for the whole run and can be passed around
 * without copying. Patterns keep their {0} until Format fills it, also when they come from Find.
 * Find knows just the constants listed in its definition, so a new text has to be entered there as
 * well.
 */
#pragma once

#include "platform/base/Text.h"

#include <array>
#include <string>
#include <string_view>

namespace Vantor {

// Texts of the UI that several places share. Those with {0} in them are patterns for Format.
struct StringConstants {
    static constexpr std::string_view Smuggle = "SMUGGLE";
    static constexpr std::string_view TransferGoods = "TRANSFER GOODS";
    static constexpr std::string_view Completed = "COMPLETED";
    static constexpr std::string_view Skip = "SKIP";
    // The colour covers the number alone: 12 gives LVL in the label's own colour and 12 in white.
    static constexpr std::string_view Lvl = "LVL  <color=#ffffff>{0}</color>";
    static constexpr std::string_view LvlSized = "LVL <size=30>{0}</size>";
    // The percent sign belongs to the pattern, so pass 35 and not 0.35 to show 35%.
    static constexpr std::string_view ChanceSized = "CHANCE: <size=30>{0}%</size>";
    static constexpr std::string_view ChanceGreenSized = "CHANCE: <color=#35f25d><size=30>{0}%</color></size>";
    static constexpr std::string_view Level = "LEVEL {0}";
    static constexpr std::string_view MoreMoney = "MORE MONEY";
    static constexpr std::string_view MoreTokens = "MORE TOKENS";
    static constexpr std::string_view MoreClips = "MORE CLIPS";
    static constexpr std::string_view CollectWeapon = "COLLECT WEAPON";
    static constexpr std::string_view BuyNewClothes = "BUY NEW CLOTHES";
    static constexpr std::string_view UnlockRespect = "RESPECT UNLOCKED";
    static constexpr std::string_view ReachRespect = "REACH RESPECT";
    static constexpr std::string_view GainRespect = "GAIN RESPECT";
    // Takes the count so far and then the total, as in "3/10". GetCounterText spells the same
    // pattern out for itself.
    static constexpr std::string_view ItemsLooted = "{0}/{1}";
    static constexpr std::string_view WelcomeTo = "WELCOME TO";
    static constexpr std::string_view KickOut = "KICK OUT";
    static constexpr std::string_view RedGang = "RED GANG";
    static constexpr std::string_view BuildUp = "BUILD UP";
    static constexpr std::string_view YourBusiness = "YOUR BUSINESS";
    static constexpr std::string_view YourHome = "YOUR HOME";
    static constexpr std::string_view New = "NEW";
    static constexpr std::string_view BecomeCityBoss = "BECOME CITY BOSS";
    static constexpr std::string_view EquipNewWeapon = "EQUIP NEW WEAPON";
    static constexpr std::string_view GoHome = "GO HOME";
    static constexpr std::string_view JobEventFailed = "JOB EVENT <color=#ff3000>FAILED</color>";
    static constexpr std::string_view UnlockNewHomeRoom = "UNLOCK NEW HOME ROOM";
    static constexpr std::string_view Reloading = "RELOADING";
    static constexpr std::string_view INeed = "I NEED";
    static constexpr std::string_view Respect = "RESPECT";
    static constexpr std::string_view Boss = "BOSS";
    // A tag in square brackets, not a {0} pattern: Format does not fill it, so it has to be
    // replaced as text.
    static constexpr std::string_view PlayerNameTag = "[playername]";
    static constexpr std::string_view PlayerName = "Player";
    static constexpr std::string_view RobAtm = "HACK THE ATM";
    static constexpr std::string_view PlayerId = "ID: {0}";
    static constexpr std::string_view SelectBusiness = "SELECT A BUSINESS TO GET UPGRADE";
    static constexpr std::string_view SelectBusinessTutorial = "HI I'M LISA! I'LL HELP YOU TO GATHER";
    // The order of the arguments matters: 2 and then 5 give "SPRAY 2/5 GRAFFITI".
    static constexpr std::string_view SprayStuff = "SPRAY {0}/{1} GRAFFITI";
    static constexpr std::string_view NotEnoughResource = "NOT ENOUGH {0}";
    static constexpr std::string_view AdIn = "AD IN {0}";
    static constexpr std::string_view Free = "FREE";
    static constexpr std::string_view GetTheChest = "GET THE CHEST!";
    // Ends in a blank, so that a number can be appended directly: "CHAPTER " and "3" make "CHAPTER
    // 3".
    static constexpr std::string_view ChapterPreText = "CHAPTER ";
    static constexpr std::string_view FailHitMessageFormat = "NEED LEVEL   <size=47>{0}</size>";
    static constexpr std::string_view BonusHitFormat = "BONUS x{0}";
    // Spelled like an identifier rather than a caption, so treat it as a key and do not reword it.
    static constexpr std::string_view RewardPileNavigationLayer = "RewardPileNavigationLayer";
    static constexpr std::string_view InventoryIsFull = "INVENTORY IS FULL";
    // The order has to follow the values of QualityLevel, and an index above 2 is out of range.
    // Being an array, it cannot be looked up with Find.
    static constexpr std::array<std::string_view, 3> QualityNames{"LOW", "MEDIUM", "HIGH"}; // by QualityLevel

    static std::string_view Find(std::string_view name); // looks a text up by its constant's name; empty if unknown

    // Neither number is clamped: 12 of 10 is shown as "12/10".
    static std::string GetCounterText(int val1, int val2) { return Platform::Format("{0}/{1}", val1, val2); }

    static std::string GetRespectRankText(int rank) { // not used in this city
        // Rank 0 gives "GET 1 RESPECT RANK".
        return Platform::Format("GET {0} RESPECT RANK", rank + 1);
    } // ranks are shown counting from 1
};

} // namespace Vantor
