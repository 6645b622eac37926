#pragma once

#include "checks/level/CheckedLevel.h"
#include "checks/story/StoryRules.h"
#include "core/persistence/ResourceType.h"
#include "platform/base/Text.h"
#include "platform/scene/Object.h"
#include "story/QuestConfig.h"

namespace Vantor {

class BattleAreaActivity;
class FarmSpawnPoint;
struct ConstructConfigs;
struct FlowToCityIndex;
struct Reward;
struct WeaponSpecification;

// Goes through a level's quests in the order in which they are played, and keeps track of what each step leaves behind. A new kind of
// step gets its rules in one of the Check functions.
class StoryChecker {
public:
    StoryChecker(const CheckedLevel& level, const LevelIds& ids, const ConstructConfigs& prices)
        : _level(level), _ids(ids), _prices(prices) {}

    void Check(const QuestLineConfig& line);

private:
    using Step = OneOf<ISegmentConfig>;
    using StepLists = std::span<const SegmentConfigs* const>;

    // StoryRules.cpp
    void CheckQuest(const std::string& name, StepLists lists, bool isRepeated, const std::string& sideUser = {});
    void CheckWording(std::span<const QuestOfLine> story, const QuestLineLoopConfig& loop);
    void CheckSideQuest(const std::string& name, const std::string& user, const SegmentConfigs& steps);
    void CheckPlaces(const Step& step);
    void CheckHousesAndOffers(const Step& step);
    void CheckGear(const Step& step);
    void NeedGun(const WeaponSpecification& gun);
    void NeedLoot(const Reward& reward, float suckDistance);
    void CheckCars(const Step& step);
    void CheckRaceTraffic(const Step& step);
    void CheckUnlocks(const Step& step);
    void CheckScreen(const Step& step);
    void CheckDailyQuests(const Step& step);
    void CheckPay(const Step& step);
    void UnlockDailyQuest(const std::string& id);

    // FightRules.cpp
    void BeginFlow(int levelIndex, std::span<const QuestOfLine> story);
    void CheckFight(const Step& step);
    void CheckFightFeatures(const Step& step);
    void CheckArrival(const Step& step);
    void CheckOneTime(const Step& step);
    const BattleAreaActivity* NeedLayout(const std::string& id, int layoutIndex);
    void NeedStartedGroup(const std::string& id);
    void NeedWholeFight(const std::string& id, int layoutIndex, const std::string& chestId);
    void NeedChest(const std::string& id);
    void NeedWalls(const std::vector<std::string>& ids);
    void NeedFree(const std::string& id);
    void StartSegment(const std::string& id);
    void StartRepeatedFights(const std::string& segmentId, bool inOwnActivity);
    void AwaitSegment(const std::string& id);

    // DeliveryRules.cpp
    void CheckDelivery(const Step& step);

    // RescueRules.cpp
    void CheckPassengers(const Step& step);

    // ResourceRules.cpp
    void CheckFarming(const Step& step);
    void CheckWorkbench(const Step& step);
    void NeedNodes(const std::vector<std::string>& ids, bool areManual);
    int FindFenceLevel(const FarmSpawnPoint& node);
    void Pay(std::span<const ResourceAmount> price, int times = 1);

    void Need(bool holds, std::string_view text);
    void NeedWalkable(Vector3 place, std::string_view what);
    void NeedId(std::string_view kind, const std::string& id);
    void NeedIds(std::string_view kind, const std::vector<std::string>& ids);

    template <class T> std::vector<T*> All() const { return _level.All<T>(); }

    template <class T> const T* NeedThing(const std::string& id, const std::string& (T::*getId)() const) {
        std::vector<T*> things = All<T>();
        T** found = FindBy(things, id, getId);
        Need(found, Format("names {0}, which this level does not have", id));
        return found ? *found : nullptr;
    }

    // What holds only within one quest: a quest that is taken up again after a restart begins without it.
    struct QuestState {
        const Step* Previous = nullptr;
        OrderedMap<std::string, int> StartedLayouts; // by activity
        OrderedSet<std::string> Cars, OpenedDoors;
        std::string SideUser; // not empty: a business or a daily slot, which runs beside the story for ever
        bool IsScreenBlack = false, HasRace = false;
        bool IsPaid = false; // by something that is seen: a chest, a fare, a sprayed wall or money
        bool IsRepeated = false;
        OrderedMap<ResourceType, int> Brought; // by its own nodes, which come back each time
    };

    const CheckedLevel& _level;
    const LevelIds& _ids;
    const ConstructConfigs& _prices;
    std::string _place; // the quest and step that the next problem is about
    QuestState _quest;

    const FlowToCityIndex* _flow = nullptr;
    OrderedMap<std::string, std::string> _users; // the one-time, repeated or side quest that holds each activity or node
    OrderedSet<std::string> _addedSegments, _awaitedSegments, _usedGroups;
    OrderedSet<std::string> _cars, _speakers, _unlocked, _openDistricts, _dailyQuests, _stoppedTraffic;
    OrderedMap<const FarmSpawnPoint*, int> _fenceLevels;
    OrderedMap<ResourceType, int> _paid;
    int _playerLevel = 1, _batLevel = 0; // as the player sees them; 0: no bat yet
    bool _isSaving = false, _hasFight = false, _hasWeaponPanel = false, _isDifficultyUnlocked = false;
};

} // namespace Vantor
