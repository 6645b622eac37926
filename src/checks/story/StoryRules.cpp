/*
 * Plays through each quest line step by step, without running the game, and reports what would
 * leave the player stuck or confused. Check takes the chapters first, then in a city the daily
 * quests that are left, then the loop's quests, so that each meets the state the earlier ones left
 * behind. CheckQuest passes each step to the rule functions, which test it and then record its
 * effects. State in _quest lasts for one quest, while the other members carry on through the
 * story. Need puts _place before each problem, so _place must be set before any rule runs.
 */
#include "checks/story/StoryRules.h"

#include "activities/daily_quests/DailyQuestsConfig.h"
#include "activities/races/CompetitiveRaceTrack.h"
#include "activities/races/RaceConfigs.h"
#include "checks/story/StoryChecker.h"
#include "combat/weapons/WeaponConfigCollection.h"
#include "combat/weapons/WeaponStatsCalculator.h"
#include "construction/constructs/ConstructConfigs.h"
#include "construction/farming/FarmItemConfig.h"
#include "construction/home/HomeView.h"
#include "core/persistence/QuestStates.h"
#include "economy/progression/RespectConfig.h"
#include "economy/talents/TalentsConfig.h"
#include "player/progress/PlayerLevelUnlockService.h"
#include "quest_steps/Kinds.h"
#include "quest_steps/deliveries/DeliveryConfigs.h"
#include "quest_steps/farming/FarmConfigs.h"
#include "quest_steps/outfit/OutfitConfigs.h"
#include "quest_steps/passengers/PassengerConfigs.h"
#include "quest_steps/presentation/PresentationConfigs.h"
#include "quest_steps/talents/TalentConfigs.h"
#include "quest_steps/travel/TravelConfigs.h"
#include "story/FightConfigs.h"
#include "story/LastingSteps.h"
#include "story/LootConfigs.h"
#include "story/SwitchConfigs.h"
#include "transport/spawning/TrafficTransportSpawnPoint.h"
#include "units/skin/ClothAssets.h"
#include "world/districts/DistrictConfigs.h"
#include "world/levels/AppScenes.h"

#include <algorithm>
#include <utility>

namespace Vantor {

void CheckStory(const CheckedLevel& level, const LevelIds& ids) {
    // Each pairing of line and price set gets a checker of its own, since payments, bat level and
    // unlocks pile up in it and would spoil the next run.
    for (const QuestLineConfig* line : Content::All<QuestLineConfig>())
        for (const ConstructConfigs* prices : Content::All<ConstructConfigs>()) StoryChecker(level, ids, *prices).Check(*line);
}

// What a quest's row on the HUD says.
static void AddWords(std::string_view name, const SegmentConfigs& steps, std::vector<std::string_view>& words) {
    // The views point into the configs, so the list must not outlive them.
    words.push_back(name);
    for (const auto& step : steps) {
        if (const auto* delivery = step.As<TransportDeliveryConfig>()) words.push_back(delivery->Description);
        if (const auto* ambush = step.As<TransportDeliveryWithCombatConfig>())
            words.insert(words.end(), {ambush->Title, ambush->Description});
        if (const auto* fight = step.As<KillBattleAreaActivityBanditsConfig>()) words.push_back(fight->Title);
    }
}

void StoryChecker::Check(const QuestLineConfig& line) {
    int levelIndex = _level.Index();
    bool isDungeon = AppScenes::TryGetLevelType(SceneNameOf(*_level.Parts().front())) == LevelType::Dungeon;
    bool isCity = !isDungeon && !AppScenes::IsIslandScene(levelIndex);
    constexpr size_t leastLoopQuests = 3; // with fewer, one would follow itself too soon
    // A dungeon has its own chapters, while cities and islands share the other list.
    std::vector<QuestOfLine> story = ListQuests(isDungeon ? line.GetDungeonChapters(levelIndex) : line.GetCityChapters(levelIndex), {});
    BeginFlow(levelIndex, story);
    for (const QuestOfLine& entry : story) {
        CheckQuest(entry.Quest.VisualName, entry.Quest.StepLists(), false);
        // The loop variable is a reference into story, so comparing addresses finds the first
        // entry. The demand comes after that quest was checked, as one of its steps is what sets
        // _isSaving.
        if (isCity && &entry == &story.front()) Need(_isSaving, "must switch saving on, as the first one");
    }

    _place = "the quest line of this level";
    // An island's board tells the power that its fight always takes, and a vault follows its city.
    Need(!isCity || !_hasFight || _isDifficultyUnlocked, "has fights, so it needs UnlockBanditDifficulty");
    // What follows, daily quests and the loop, is not asked of a dungeon.
    if (isDungeon) return;

    // Those that no step unlocks come with a talent.
    for (const DailyQuestsConfig* dailies : Content::All<DailyQuestsConfig>())
        for (const auto& slot : dailies->DailyConfigsBySlots)
            for (const DailyQuestConfig& daily : slot.Configs)
                if (isCity && !story.empty()) UnlockDailyQuest(daily.Id);

    const QuestLineLoopConfig& loop = line.GetLoopDefinition(levelIndex);
    _place = "the loop " + loop.Id;
    bool hasLoop = isCity ? !loop.Id.empty() : !loop.RandomQuestsPool.empty(); // an island's record only gives its bandits' level
    // Two quests in a pool are too few, and so is an empty pool in a city whose loop has an id.
    Need(!hasLoop || loop.RandomQuestsPool.size() >= leastLoopQuests, "needs three quests or more");
    // These are checked after the chapters because they count on what the story has unlocked by
    // then. The flag makes CheckQuest refuse lasting steps and ask for a payment.
    for (const QuestConfig& quest : loop.RandomQuestsPool) CheckQuest(quest.VisualName, quest.StepLists(), true);
    if (isCity) CheckWording(story, loop);
}

// Day work stands below the story's task, and must not look like the same one.
void StoryChecker::CheckWording(std::span<const QuestOfLine> story, const QuestLineLoopConfig& loop) {
    // Holds the words of the story and the loop only, so two daily quests may say the same thing
    // as each other.
    std::vector<std::string_view> words;
    for (const QuestOfLine& entry : story) AddWords(entry.Quest.VisualName, entry.Quest.Segments, words);
    for (const QuestConfig& quest : loop.RandomQuestsPool) AddWords(quest.VisualName, quest.Segments, words);
    for (const DailyQuestsConfig* dailies : Content::All<DailyQuestsConfig>())
        for (const auto& slot : dailies->DailyConfigsBySlots)
            for (const DailyQuestConfig& daily : slot.Configs) {
                _place = "the daily quest " + daily.Id;
                std::vector<std::string_view> own{daily.QuestViewDescription};
                AddWords(daily.PopupTitle, daily.Segments, own);
                // Only identical text counts as a clash, and an empty text shows nothing that
                // could be confused.
                for (std::string_view word : own)
                    Need(word.empty() || !Contains(words, word), Format("says \"{0}\", as another task does", word));
            }
}

void StoryChecker::CheckQuest(const std::string& name, StepLists lists, bool isRepeated, const std::string& sideUser) {
    std::string place = name.empty() ? "an unseen quest" : Format("the quest \"{0}\"", name);
    bool givesLevel = false;
    // Must come before the two lines below, which fill in the fresh state. Whatever the last quest
    // had requested or started is forgotten here, as it would be after a restart.
    _quest = {};
    _quest.SideUser = sideUser;
    _quest.IsRepeated = isRepeated;
    for (const SegmentConfigs* steps : lists)
        for (const Step& step : *steps) {
            // Set anew for each step, so that a problem names the step it was found in.
            _place = Format("{0} of {1}", step.Kind().KindName(), place);
            Need(!isRepeated || !IsLastingStep(step), "would be forgotten at the next start: only chapters are replayed");
            CheckPlaces(step);
            CheckHousesAndOffers(step);
            CheckGear(step);
            CheckCars(step);
            CheckRaceTraffic(step);
            CheckPassengers(step);
            CheckUnlocks(step);
            CheckScreen(step);
            CheckDailyQuests(step);
            CheckArrival(step);
            CheckFight(step);
            CheckOneTime(step);
            CheckFarming(step);
            CheckDelivery(step);
            CheckWorkbench(step);
            CheckPay(step);
            // Only noted here, and added after the last step: the quest's own steps are still held
            // to the old level, and several such steps in one quest raise it by one.
            givesLevel |= step.As<NewLevelConfig>() != nullptr;
            // Comes after the checks, so that they see the step before this one. It carries over
            // from one list of the quest to the next.
            _quest.Previous = &step;
        }
    _playerLevel += givesLevel;
    _place = place;
    // Looked at only after the last list, since a fight may be started in one step and stopped in
    // a much later one.
    Need(_quest.StartedLayouts.empty(), "starts a fight and never stops it");
    Need(!_quest.IsScreenBlack, "leaves the screen black");
    Need(!isRepeated || !sideUser.empty() || _quest.IsPaid, "gives the player nothing for it"); // a business or job pays by itself
    // The exchange empties the set while its ids are reported, so they are neither blamed on a
    // later quest nor taken as switched off for the next race.
    if (_quest.HasRace)
        for (const std::string& id : std::exchange(_stoppedTraffic, {})) Need(false, Format("leaves {0} off after its race", id));
}

// Called at the step that unlocks it: from then on it may run beside any step of the story.
void StoryChecker::CheckSideQuest(const std::string& name, const std::string& user, const SegmentConfigs& steps) {
    // CheckQuest overwrites _quest, so the interrupted quest's state is put aside and brought back
    // afterwards. This also holds when a side quest unlocks another, as each call keeps its own
    // copy. Only _quest and _place are restored: cars, payments and other state of the whole story
    // keep what the side quest did to them.
    QuestState story = std::move(_quest);
    std::string place = _place;
    CheckQuest(name, std::array{&steps}, true, user);
    _quest = std::move(story);
    _place = place;
    // These fights are under way at the very step that unlocks the side quest. If one of their
    // activities is now held by the side quest, both could want it at the same time.
    for (const auto& [id, layout] : _quest.StartedLayouts)
        Need(_users.ValueOr(id) != user, Format("lets {0} use {1}, which is in use by an earlier step", name, id));
}

void StoryChecker::Need(bool holds, std::string_view text) {
    if (!holds) _level.Need(false, Format("{0} {1}", _place, text));
}

void StoryChecker::NeedWalkable(Vector3 place, std::string_view what) {
    Need(_level.CanWalkTo(place), Format("has its {0} where no way leads", what));
}

void StoryChecker::NeedId(std::string_view kind, const std::string& id) {
    const OrderedSet<std::string>* ids = _ids.Find(kind);
    // A kind that the level has no ids for fails in the same way as an unknown id.
    Need(ids && ids->Contains(id), Format("names {0}, which is no {1} of this level", id, kind));
}

void StoryChecker::NeedIds(std::string_view kind, const std::vector<std::string>& ids) {
    for (const std::string& id : ids) NeedId(kind, id);
}

void StoryChecker::CheckPlaces(const Step& step) {
    if (auto* config = step.As<GoToPointConfig>()) NeedWalkable(config->Position, "target");
    if (auto* config = step.As<ActivateStaticNpcConfig>()) NeedId("QuestNpcSpawnPoint", config->NpcSpawnPointId);
    if (auto* config = step.As<QuestNpcShowTextConfig>()) NeedId("QuestNpcSpawnPoint", config->PointId);
    if (auto* config = step.As<NpcPresentationConfig>()) NeedId("QuestNpcSpawnPoint", config->NpcPoint);
    if (auto* config = step.As<CameraFlightConfig>()) NeedId("CameraAnchor", config->CameraAnchorId);
    if (auto* config = step.As<ShowCameraPresentationConfig>()) NeedId("CameraPresentationObject", config->Id);
    if (auto* config = step.As<SetOpenedDoorEntranceConfig>()) NeedId("DoorEntrance", config->Id);
    if (auto* config = step.As<TeleportPlayerToSpawnPointConfig>()) NeedId("PlayerRespawnPoint", config->PointId);
    if (auto* config = step.As<ChangeRespawnPointConfig>()) NeedIds("PlayerRespawnPoint", config->AvailableSpawnPointIds);
    if (auto* config = step.As<ActivateTrafficSpawnPointConfig>()) NeedIds("TrafficTransportSpawnPoint", config->PointIds());
    if (auto* config = step.As<UnlockDistrictConfig>())
        for (const DistrictState& state : config->NewDistrictStates) NeedId("DistrictView", state.DistrictId);
    if (auto* config = step.As<UnlockWorldBlockerConfig>()) {
        NeedId("QuestWorldBlocker", config->BlockerId);
        // The blocker's camera anchor is required, unlike the one of a scene object below, which
        // may be left empty.
        NeedId("CameraAnchor", config->CameraAnchorId);
    }
    if (auto* config = step.As<SetQuestSceneObjectActivityConfig>()) {
        NeedId("SceneObjectById", config->ActivateObjectId);
        if (!config->CameraAnchorId.empty()) NeedId("CameraAnchor", config->CameraAnchorId);
    }
}

void StoryChecker::CheckHousesAndOffers(const Step& step) {
    if (auto* config = step.As<UnlockHomeConfig>()) NeedId("HomeView", config->HomeId);
    if (auto* config = step.As<SetHomeStateConfig>()) NeedId("HomeView", config->HomeId);
    if (auto* config = step.As<BuildHomeRoomConfig>()) {
        // NeedThing is used instead of NeedId because the rooms have to be read from the home
        // itself. If the home is not found, the room is passed over, so that one wrong id gives
        // one problem.
        const HomeView* home = NeedThing(config->HomeId, &HomeView::Id);
        auto isNamed = [&](const Ref<RoomView>& room) { return room->RoomId() == config->RoomId; };
        Need(!home || std::ranges::any_of(home->RoomViews(), isNamed), Format("names {0}, which is no room of that home", config->RoomId));
    }
    if (auto* config = step.As<SetCollectableRewardConfig>()) NeedIds("CollectableSpawnPoint", config->RewardSpawnPointIds);
    if (auto* config = step.As<ActivateHomeFxConfig>()) NeedId("HomeView", config->HomeId);
    if (auto* config = step.As<UnlockBuildingConfig>()) NeedId("Building", config->Id);
    if (auto* config = step.As<EnableGoldBatsConfig>()) NeedIds("GoldBatSpawnPoint", config->GoldenBatSpawnPointIds);
    if (auto* config = step.As<EnableMotorbikesRewardedConfig>()) NeedIds("QuestTransportSpawnPoint", config->MotorbikeSpawnPointIds);
    if (auto* config = step.As<EnableWeaponCollectablesConfig>())
        NeedIds("WeaponCollectableSpawnPoint", config->WeaponCollectableSpawnPointIds);
    if (auto* config = step.As<EnableResourceRewardedCollectablesConfig>())
        NeedIds("ResourceCollectableSpawnPoint", config->ResourceCollectableSpawnPointIds);
}

void StoryChecker::NeedGun(const WeaponSpecification& gun) {
    Need(Content::Only<WeaponConfigCollection>().IsKnown(gun), Format("names {0} {1}, which is no weapon", gun.Rarity, gun.WeaponID));
}

void StoryChecker::NeedLoot(const Reward& reward, float suckDistance) {
    if (reward.IsWeapon()) NeedGun(reward.Weapon);
    // Asked for every kind of reward, not just for weapons.
    Need(suckDistance > 0, "needs a SuckDistance above 0");
}

void StoryChecker::CheckGear(const Step& step) {
    if (auto* config = step.As<RequestBanditKillWeaponRewardConfig>()) NeedGun(config->WeaponSpecification);
    if (auto* config = step.As<SetCollectableRewardConfig>(); config && config->NewReward.IsWeapon()) NeedGun(config->NewReward.Weapon);
    if (auto* config = step.As<LootCollectableConfig>()) NeedLoot(config->Reward, config->SuckDistance);
    if (auto* config = step.As<SetPlayerWeaponConfig>()) {
        // An entry without a WeaponID stands for a slot that gets nothing. It must still be in the
        // list, because the count is compared with the number of default weapons.
        for (const WeaponSpecification& gun : config->WeaponToGive)
            if (!gun.WeaponID.empty()) NeedGun(gun);
        Need(config->WeaponToGive.size() == Content::Only<WeaponConfigCollection>().DefaultWeapons.size(), "needs one entry for each slot");
    }
    if (auto* config = step.As<UpgradeAnyWeaponConfig>()) {
        // The limit is taken from the Legendary rarity and applied whatever weapon the player may
        // pick.
        int most = WeaponStatsCalculator::GetMaxUpgrade({.Rarity = Rarity::Legendary});
        Need(config->Tier <= 0 && config->Upgrade <= most, Format("asks for more than upgrades give: Tier 0, Upgrade {0}", most));
    }
    if (auto* config = step.As<IncreaseRankConfig>()) {
        // Adds up what all districts can give and turns the sum into a rank. Districts of 100, 150
        // and 250 make 500, and the rank at 500 must be at least config->Respect, which is a rank
        // here and not an amount.
        int respect = 0;
        for (const auto& district : Content::Only<DistrictConfigs>().IdBindings) respect += district.RespectAmount;
        Need(Content::Only<RespectConfig>().GetRank(respect) >= config->Respect, "asks for a rank that all districts together don't give");
    }
    if (auto* config = step.As<SetPlayerClothConfig>())
        for (const auto& cloth : config->ClothToGive)
            Need(Content::Only<ClothAssets>().Clothes.Contains(cloth.ClothId), Format("names {0}, which is no cloth", cloth.ClothId));
    if (auto* config = step.As<ChangeClothesConfig>()) {
        const auto& unlocks = Content::Only<PlayerLevelUnlockConfig>().ClothUnlocks;
        // One cloth that can be worn is enough. An empty list fails, and a cloth without an entry
        // counts as unlocked from level 1.
        Need(std::ranges::any_of(config->Ids, [&](const std::string& id) { return unlocks.ValueOr(id, 1) <= _playerLevel; }),
            "needs a cloth that is unlocked at the player's level");
    }
}

void StoryChecker::CheckCars(const Step& step) {
    if (auto* config = step.As<SetEnabledTransportSpawnConfig>()) {
        NeedId("QuestTransportSpawnPoint", config->Id);
        // The car goes into two sets because they last differently: _cars stays for the whole
        // story, _quest.Cars is cleared with each quest. Disabling the spawn takes it out of both.
        for (OrderedSet<std::string>* cars : {&_cars, &_quest.Cars}) config->Enabled ? cars->Add(config->Id) : cars->Remove(config->Id);
    }
    if (auto* config = step.As<CompetitiveRaceLocalQuestConfig>()) NeedThing(config->TrackId, &CompetitiveRaceTrack::Id);
    // Stricter than driving to a point below, for which a request in an earlier quest will do.
    if (auto* config = step.As<CarTutorialConfig>()) Need(_quest.Cars.Contains(config->Id), "needs its car requested in the same quest");
    if (auto* config = step.As<GoToPointByCarConfig>()) {
        Need(_cars.Contains(config->Id), "needs its car requested before");
        NeedWalkable(config->Position, "target");
    }
}

// A race shares its streets with the lanes, so its quest switches every car on them off, and on again afterwards.
void StoryChecker::CheckRaceTraffic(const Step& step) {
    if (auto* config = step.As<ActivateTrafficSpawnPointConfig>())
        for (const std::string& id : config->PointIds()) config->IsActive ? _stoppedTraffic.Remove(id) : _stoppedTraffic.Add(id);
    // The switches above are tracked at any step, but the streets are judged only at the race
    // itself, so the lanes must be switched off in an earlier step.
    if (!step.As<WaitForRacingConfig>()) return;
    _quest.HasRace = true;
    for (const TrafficTransportSpawnPoint* point : All<TrafficTransportSpawnPoint>()) {
        const std::string* id = point->TryGetId();
        // Only points with a spline matter. One without an id fails at once, since no step could
        // name it to switch it off.
        if (point->TryGetSpline())
            Need(
                id && _stoppedTraffic.Contains(*id), Format("needs the traffic point {0} switched off before", id ? *id : "without an id"));
    }
}

void StoryChecker::CheckPay(const Step& step) {
    auto holdsMoney = [this](const std::string& id) {
        const auto* node = NeedThing(id, &FarmSpawnPoint::Id);
        // A node that is not found is reported by NeedThing and counts as holding no money.
        return node && Contains(node->Config().Rewards, ResourceType::Dollar, &Reward::ResourceType);
    };
    if (auto* config = step.As<FarmRespawnableItemsConfig>()) _quest.IsPaid |= std::ranges::any_of(config->FarmSpawnPointIds, holdsMoney);
    // Once set, the flag stays until the quest ends, where CheckQuest asks for it in repeated
    // quests that are not side quests.
    _quest.IsPaid |= step.As<OpenLootChestConfig>() || step.As<SprayGraffitiConfig>() || step.As<DriveTaxiConfig>();
}

void StoryChecker::CheckUnlocks(const Step& step) {
    auto unlockOnce = [&](const std::string& id) {
        // The kind of step is part of the key, so a building and a blocker may share an id. Adding
        // and testing are one action: the first unlock enters the key, and the second finds it
        // there.
        Need(_unlocked.Add(Format("{0} {1}", step.Kind().KindName(), id)), Format("unlocks {0} a second time", id));
    };
    // The exchange sets the flag even as the old value is tested, and Check relies on it after a
    // city's first quest.
    if (step.As<EnableGameStateAutoSaveConfig>()) Need(!std::exchange(_isSaving, true), "switches saving on a second time");
    if (auto* config = step.As<UnlockWorldBlockerConfig>()) unlockOnce(config->BlockerId);
    if (auto* config = step.As<UnlockBuildingConfig>()) unlockOnce(config->Id);
    if (auto* config = step.As<UnlockDistrictConfig>()) {
        for (const std::string& id : config->BusinessIdValues) unlockOnce(id);
        // Any state but Locked opens the district. Pay counts only nodes on the ground of open
        // districts, so locking one again also takes its nodes out of reach.
        for (const auto& [id, state] : config->NewDistrictStates)
            state == DistrictLockState::Locked ? _openDistricts.Remove(id) : _openDistricts.Add(id);
    }
}

void StoryChecker::CheckScreen(const Step& step) {
    // A speaker stays in the set from showing to hiding, even across quests, so a text left open
    // is noticed when the same speaker talks again.
    auto speak = [this](const std::string& speaker, bool isShowing) {
        if (isShowing)
            Need(_speakers.Add(speaker), "needs the earlier text hidden first");
        else
            _speakers.Remove(speaker);
    };
    if (auto* config = step.As<QuestNpcShowTextConfig>()) speak(config->PointId, config->IsShowing);
    // The empty key gives this character a single place in the set, whatever the text.
    if (auto* config = step.As<ShowCharacterWithTextConfig>()) speak({}, config->IsActive); // there is one such character
    if (auto* config = step.As<PhoneCallConfig>()) {
        Need(!config->PhoneTexts.empty(), "needs a text");
        Need(config->PhoneTexts.size() <= 1, "plays only its first text");
    }

    // This kind of step can only turn the screen black; without the flag it leaves the screen as
    // it was.
    if (auto* config = step.As<WaitHealthForBattleAreaCompletionConfig>()) _quest.IsScreenBlack |= config->NeedShowBlackScreenInEnd;
    if (auto* config = step.As<PlayTimelineCinematicConfig>()) {
        NeedId("TimelineCinematicSequence", config->Id);
        // A plain assignment, since a cinematic decides the state either way and may also clear a
        // black screen left by an earlier step.
        _quest.IsScreenBlack = !config->HideBlackScreenAfterPlay; // every cinematic ends in black
    }
    if (step.As<DisableBlackScreenOnStartConfig>()) _quest.IsScreenBlack = false;
}

void StoryChecker::UnlockDailyQuest(const std::string& id) {
    auto [slot, daily] = Content::Only<DailyQuestsConfig>().TryGetConfig(id);
    Need(daily, Format("names {0}, which is no daily quest", id));
    // The id is entered before anything is followed, so daily quests that unlock each other in a
    // circle come to an end, and each is checked once, at the first unlock.
    if (!daily || !_dailyQuests.Add(id)) return;
    // All daily quests of a slot go by the same user name. Slots count from 0 in the data and from
    // 1 in the message.
    CheckSideQuest(id, Format("daily slot {0}", slot + 1), daily->Segments);
    // Followed at once, because the next ones could turn up as soon as this one is done, beside
    // any later step of the story.
    for (const std::string& next : daily->UnlockDailiesAfter) UnlockDailyQuest(next);
}

void StoryChecker::CheckDailyQuests(const Step& step) {
    if (auto* config = step.As<UnlockDailyQuestsConfig>())
        for (const std::string& id : config->UnlockedDailyIds) UnlockDailyQuest(id);
    auto* lesson = step.As<EnableDailyQuestsWithTutorConfig>();
    if (!lesson) return;
    // Comes before the test of WaitForId, which may be among the ids unlocked here.
    for (const std::string& id : lesson->UnlockQuestsIds) UnlockDailyQuest(id);
    const DailyQuestConfig* first = Content::Only<DailyQuestsConfig>().TryGetConfig(lesson->WaitForId).Config;
    Need(first, Format("names {0}, which is no daily quest", lesson->WaitForId));
    if (!first) return;
    Need(_dailyQuests.Contains(lesson->WaitForId), Format("waits for {0}, which is not unlocked", lesson->WaitForId));
    // The test for empty Segments guards the call to back().
    Need(first->IsOneTimer && !first->Segments.empty() && first->Segments.back().As<TalentsTutorialConfig>(),
        "needs a one-time daily quest that ends with the talents' tutorial");
    const auto& talents = Content::Only<TalentsConfig>().Talents;
    const ResourceCondition* price = talents.empty() ? nullptr : talents.front().Cost();
    // No talents, or a first one without a cost, leaves nothing to pay. Otherwise the currency
    // must match and the reward must suffice: 50 covers a price of 40 but not one of 60.
    Need(!price || (price->Type == Content::Only<DailyQuestsConfig>().QuestRewardType && price->Amount <= first->RewardAmount),
        "needs a daily quest whose reward pays for the first talent");
}

} // namespace Vantor
