#pragma once

#include "core/Core.h"
#include "platform/base/Log.h"
#include "platform/base/Text.h"

#include <array>
#include <sstream>
#include <string>

// The commands and facts of scripted runs, one file a subject.
namespace Vantor {

void AddLevelWords(); // "city 90", "reload"; screen.isBlack
void AddStepWords(); // "step GoToPoint {...}", "passed UnlockDungeon"; step
void AddQuestWords(); // "story", "skip 2.1", "cheat"; quest, quest.step, quest.text
void AddStoryWords(); // "play until 2.3", "play for 40", "film FOLDER 10"
void AddCityLifeWords(); // "live 5"; made.Plank, news.longestWait
void AddWorldWords(); // "time 21"; parts.shown, time.hour
void AddCameraWords(); // "fly cam_yard", "present tour_market"; player.building
void AddSightWords(); // "behind houses"
void AddUiWords(); // "tap closeButton", "key Enter", "type Ada"
void AddDeveloperWords(); // "widgets except NO LOGIC", "complain TEXT"; spawnWindow.isOpen, fps.text, renderers, colliders
void AddPlayerWords(); // "put player 60 40", "go 60 -70", "stick 0 1 2.5", "hold wd", "hurt 20"; player.x, player.state...
void AddTesterWords(); // "roam 3600", "cross 100", "unlock market", and the watch over the player after every frame
void AddSeatWords(); // "enter car", "enter own car", "leave car", "drive X Z", "damage car 50"; player.inCar, car.speed, car.health
void AddCarWords(); // "ride|vehicle car_van X Z HEADING", "dropcar X Z HEADING ROLL", "joyride 600"; car.tilt, car.drifts, car.dented...
void AddRivalWords(); // "bots 12", "tapbot"; race, race.place, bots.shown, profile.isOpen
void AddStreetWords(); // "observe 60", "punch 10", "pick X Z REACH", "obstacle X Z YAW", "traffic off", "trace 10"; citizens, traffic...
void AddGuidanceWords(); // "guide X Z", "mark bay X Z", "routes 500"; route.length
void AddMapWords(); // "map on", "map capture oldtown", "pan 0.3 0", "zoom 1"; map.isOpen, map.zoom, map.lines...
void AddPassengerWords(); // "ferry FACT = VALUE", "killpassenger"; passengers, passenger.inCar, passenger.isTied
void AddBattleAreaWords(); // "fight AREA LAYOUT LEVEL", "block AREA", "strike 30", "win 60 dodging"; bandits, bandits.aggressive
void AddAnnouncerWords(); // "announce level_up", "overhead weapon"
void AddDuelWords(); // "duel ba_yard razor_acid -48 60 Berserk Lava"; duel.hits, puddles, poisons
void AddFightStepWords(); // "follow"; player.hasBackpack
void AddGunWords(); // "arm weapon_smg Rare"; gun.ammo, gun.slot, gun.isReloading, gun.isAttacking, bullets
void AddIslandWords(); // "offer 91", "buttonchest free ID X Z", "lock X Z 10"; level, mission.held, dungeon.count...
void AddHomeWords(); // "piles X Z PLANKS SCREWS", "steal", "failvideo"; home.inside, heist, offer.bat, piles...
void AddOnlineWords(); // "cloud", "device tablet", "network off", "resolve", "addue"; cloud.isResolved, ad.isShowing, hud.isLifted
void AddPoliceWords(); // "policeman X Z HEADING", "patrol X Z HEADING"; heist.isAlarmed, police.isAlarmed...
void AddShopWords(); // "addon scope_1", "cloth cap_red"; shop.isOpen, worn.Body, firstGun.upgrade
void AddLootWords(); // "give Plank 10", "give weapon_pistol"; wallet.Dollar...
void AddConstructWords(); // "construct bench_tool", "order bench_smelter 3"; construct.isBuilt, stash.amount, bat.level...
void AddDailyWords(); // talents, talents.isOpen, daily.slot1, daily.tracked...
void AddDeliveryWords(); // "garage garage_1 off"; businesses, bakery, bakery.done, tuning, tuning.done
void AddBagWords(); // "drag gunSlot1 bagArea", "obey 4", "fumble 600 inventory_button/button"; bag.slots, bag.count...
void AddSaveWords(); // "corrupt 40"
void AddFarmWords(); // "smash NODE", "face NODE", "bat 2", "forge", "chest chest_big", "graffiti wall_1"; node.health, chests.near

Routine UntilLevelStands();

template <int Count> std::array<float, Count> ReadNumbers(const std::string& rest) {
    std::istringstream text(rest);
    std::array<float, Count> numbers{};
    for (float& number : numbers)
        if (!(text >> number)) throw InvalidData(Format("this takes {0} numbers", Count));
    return numbers;
}

} // namespace Vantor
