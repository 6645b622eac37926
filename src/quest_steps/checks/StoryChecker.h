#pragma once

#include "core/persistence/ResourceType.h"
#include "platform/base/Text.h"
#include "platform/scene/Object.h"
#include "quest_steps/checks/StoryRules.h"
#include "quests/line/QuestConfig.h"

namespace Vantor {

class BattleAreaActivity;
struct FlowToCityIndex;

// Goes through a level's quests in the order in which they are played, and keeps track of what each step leaves behind. A new kind of
// step gets its rules in one of the Check functions.
class StoryChecker {
public:
    StoryChecker(std::span<const BuiltScene* const> parts, const LevelIds& ids, Problems& problems)
        : _parts(parts), _ids(ids), _problems(problems) {}

    void Check(const QuestLineConfig& line, int levelIndex, bool isCity);

private:
    using Step = OneOf<ISegmentConfig>;
    using StepLists = std::vector<const SegmentConfigs*>;

    static StepLists ListsOf(const QuestConfig& quest) { return {&quest.PreSegments, &quest.Segments, &quest.PostSegments}; }

    // StoryRules.cpp
    void CheckQuest(const std::string& name, const StepLists& lists, bool isRepeated);
    void CheckPlaces(const Step& step);
    void CheckHousesAndOffers(const Step& step);
    void CheckGear(const Step& step);
    void CheckCars(const Step& step);
    void CheckUnlocks(const Step& step);
    void CheckScreen(const Step& step);
    void CheckDailyQuests(const Step& step);

    // FightRules.cpp
    void BeginFlow(int levelIndex, std::span<const QuestOfLine> story);
    void CheckFight(const Step& step);
    void CheckArrival(const Step& step);
    void CheckOneTime(const Step& step);
    const BattleAreaActivity* NeedLayout(const std::string& id, int layoutIndex);
    void NeedStartedGroup(const std::string& id);
    void NeedWholeFight(const std::string& id, int layoutIndex, const std::string& chestId);
    void NeedChest(const std::string& id);
    void NeedWalls(const std::vector<std::string>& ids);
    void NeedFree(const std::string& activityId);
    void StartSegment(const std::string& id);
    void AwaitSegment(const std::string& id);

    // DeliveryRules.cpp
    void CheckDelivery(const Step& step);
    void CheckBusinesses(const StepLists& lists);
    // RescueRules.cpp
    void CheckPassengers(const Step& step);

    // ResourceRules.cpp
    void CheckFarming(const Step& step);
    void CheckWorkbench(const Step& step);
    void NeedNodes(const std::vector<std::string>& ids, bool areManual);
    void Pay(std::span<const ResourceAmount> price, int times = 1);

    void Need(bool holds, std::string_view text);
    void NeedId(std::string_view kind, const std::string& id);
    void NeedIds(std::string_view kind, const std::vector<std::string>& ids);

    template <class T> std::vector<T*> All() const {
        std::vector<T*> things;
        for (const BuiltScene* part : _parts)
            for (const Object* root : part->Roots) root->FindAllDown(things, Inactive::Include);
        return things;
    }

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
        bool IsScreenBlack = false;
    };

    std::span<const BuiltScene* const> _parts;
    const LevelIds& _ids;
    Problems& _problems;
    std::string _place; // the quest and step that the next problem is about
    QuestState _quest;

    const FlowToCityIndex* _flow = nullptr;
    OrderedMap<std::string, std::string> _activityUsers; // the one-time, repeated or daily fight that holds each activity
    OrderedSet<std::string> _addedSegments, _awaitedSegments, _usedGroups;
    OrderedSet<std::string> _cars, _speakers, _unlocked, _openDistricts;
    OrderedMap<ResourceType, int> _paid;
    int _playerLevel = 1, _batLevel = 0; // as the player sees them; 0: no bat yet
    bool _isSaving = false;
};

} // namespace Vantor
