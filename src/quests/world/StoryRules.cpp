/*
 * Plays through a story on paper and collects a text for each rule it breaks, instead of stopping
 * at the first. CheckStory feeds one StoryRules object with the quests in story order, and
 * CheckQuest passes each step to four checks. Some of them only look up ids in the level. The
 * others depend on what earlier steps did, so the object carries requested cars, opened barriers
 * and shown texts from quest to quest, and quests must not be checked out of order.
 */
#include "quests/world/StoryRules.h"

#include "platform/base/Text.h"
#include "quest_steps/LastingSteps.h"
#include "quest_steps/presentation/PresentationConfigs.h"
#include "quest_steps/switches/SwitchConfigs.h"
#include "quest_steps/travel/TravelConfigs.h"
#include "quests/line/QuestConfig.h"

namespace Vantor {

namespace {

class StoryRules {
public:
    using Step = OneOf<ISegmentConfig>;

    // Keeps a reference, so the ids must outlive this object.
    explicit StoryRules(const LevelIds& ids) : _ids(ids) {}

    std::vector<std::string> Mistakes;

    void CheckQuest(const ChapterConfig& chapter, const QuestConfig& quest) {
        // Every mistake found in this quest starts with this place. A quest without a visual name
        // is known by its chapter alone.
        _place = quest.VisualName.empty() ? chapter.Id : Format("{0}, {1}", chapter.Id, quest.VisualName);
        // Only this set starts afresh with each quest; _cars, _openBlockers and _speakers carry
        // over.
        _carsOfQuest.clear();
        // The lists are read in the order pre, main, post, because a car request counts only for
        // the steps after it.
        for (const SegmentConfigs* steps : {&quest.PreSegments, &quest.Segments, &quest.PostSegments})
            for (const Step& step : *steps) {
                CheckPlaces(step);
                CheckHousesAndOffers(step);
                CheckCars(step);
                CheckOrder(step);
            }
        // Must follow the loop, since CheckOrder sets _isSaving there. The exchange clears the
        // flag in the first quest, so later quests skip this test.
        if (std::exchange(_isFirstQuest, false) && !_isSaving) Add("the first quest must switch saving on");
    }

private:
    void Add(std::string_view text) { Mistakes.push_back(Format("{0}: {1}", _place, text)); }

    // A kind that the level lacks altogether is reported like a missing id. An empty id gets no
    // exception here, so a caller with an optional id must test for that first.
    void Need(std::string_view kind, const std::string& id) {
        const OrderedSet<std::string>* ids = _ids.Find(kind);
        if (!ids || !ids->Contains(id)) Add(Format("there is no {0} {1}", kind, id));
    }

    // As gives null for a step of another type, so a step is tested only by the branches for its
    // own config.
    void CheckPlaces(const Step& step) {
        if (auto* config = step.As<ActivateStaticNpcConfig>()) Need("QuestNpcSpawnPoint", config->NpcSpawnPointId);
        if (auto* config = step.As<QuestNpcShowTextConfig>()) Need("QuestNpcSpawnPoint", config->PointId);
        if (auto* config = step.As<NpcPresentationConfig>()) Need("QuestNpcSpawnPoint", config->NpcPoint);
        if (auto* config = step.As<CameraFlightConfig>()) Need("CameraAnchor", config->CameraAnchorId);
        if (auto* config = step.As<ShowCameraPresentationConfig>()) Need("CameraPresentationObject", config->Id);
        if (auto* config = step.As<SetOpenedDoorEntranceConfig>()) Need("DoorEntrance", config->Id);
        if (auto* config = step.As<TeleportPlayerToSpawnPointConfig>()) Need("PlayerRespawnPoint", config->PointId);
        if (auto* config = step.As<ChangeRespawnPointConfig>())
            for (const std::string& id : config->AvailableSpawnPointIds) Need("PlayerRespawnPoint", id);
        if (auto* config = step.As<ActivateTrafficSpawnPointConfig>())
            for (const std::string& id : config->SpawnPointIds) Need("TrafficTransportSpawnPoint", id);
        if (auto* config = step.As<UnlockDistrictConfig>())
            for (const DistrictState& state : config->NewDistrictStates) Need("DistrictView", state.DistrictId);
        if (auto* config = step.As<UnlockWorldBlockerConfig>()) {
            Need("QuestWorldBlocker", config->BlockerId);
            // Here the anchor is required: an empty id is looked up too, unlike the optional
            // anchor of a prop below.
            Need("CameraAnchor", config->CameraAnchorId);
        }
        if (auto* config = step.As<SetQuestSceneObjectActivityConfig>()) {
            Need("SceneObjectById", config->ActivateObjectId);
            if (!config->CameraAnchorId.empty()) Need("CameraAnchor", config->CameraAnchorId);
        }
    }

    void NeedAll(std::string_view kind, const std::vector<std::string>& ids) {
        for (const std::string& id : ids) Need(kind, id);
    }

    void CheckHousesAndOffers(const Step& step) {
        if (auto* config = step.As<UnlockHomeConfig>()) Need("HomeView", config->HomeId);
        if (auto* config = step.As<SetHomeStateConfig>()) Need("HomeView", config->HomeId);
        if (auto* config = step.As<BuildHomeRoomConfig>()) Need("HomeView", config->HomeId);
        if (auto* config = step.As<ActivateHomeFxConfig>()) Need("HomeView", config->HomeId);
        if (auto* config = step.As<UnlockBuildingConfig>()) Need("Building", config->Id);
        if (auto* config = step.As<EnableGoldBatsConfig>()) NeedAll("GoldBatSpawnPoint", config->GoldenBatSpawnPointIds);
        if (auto* config = step.As<EnableMotorbikesRewardedConfig>()) NeedAll("QuestTransportSpawnPoint", config->MotorbikeSpawnPointIds);
        if (auto* config = step.As<EnableWeaponCollectablesConfig>())
            NeedAll("WeaponCollectableSpawnPoint", config->WeaponCollectableSpawnPointIds);
        if (auto* config = step.As<EnableResourceRewardedCollectablesConfig>())
            NeedAll("ResourceCollectableSpawnPoint", config->ResourceCollectableSpawnPointIds);
    }

    // Follows which cars are requested at this point of the story. A car requested in one quest
    // and driven by GoToPointByCarConfig in the next passes, as _cars still holds it. A
    // CarTutorialConfig in that next quest is a mistake, as _carsOfQuest was cleared in between.
    void CheckCars(const Step& step) {
        if (auto* config = step.As<SetEnabledTransportSpawnConfig>()) {
            Need("QuestTransportSpawnPoint", config->Id);
            // A release takes the car out of both sets, so driving it afterwards needs a new
            // request, even if an earlier quest made the first one.
            for (OrderedSet<std::string>* cars : {&_cars, &_carsOfQuest})
                config->Enabled ? cars->Add(config->Id) : cars->Remove(config->Id);
        }
        if (auto* config = step.As<CarTutorialConfig>(); config && !_carsOfQuest.Contains(config->Id))
            Add(Format("the driving lesson needs {0} requested before it, in the same quest", config->Id));
        if (auto* config = step.As<GoToPointByCarConfig>(); config && !_cars.Contains(config->Id))
            Add(Format("{0} is driven but not requested", config->Id));
    }

    void CheckOrder(const Step& step) {
        // The exchange returns the old value: false for the first such step, which passes, and
        // true for each further one.
        if (step.As<EnableGameStateAutoSaveConfig>() && std::exchange(_isSaving, true)) Add("saving is switched on twice");
        if (auto* config = step.As<PhoneCallConfig>(); config && config->PhoneTexts.empty()) Add("a phone call has no text");
        // Add returns false when the id is already in the set. Barriers are not removed again, so
        // a second opening is found however many quests lie between.
        if (auto* config = step.As<UnlockWorldBlockerConfig>(); config && !_openBlockers.Add(config->BlockerId))
            Add(Format("{0} is opened twice", config->BlockerId));
        // Show, hide, show at one point passes, while show, show reports the second. Hiding a text
        // that is not shown is no mistake. Texts at different points do not affect each other.
        if (auto* config = step.As<QuestNpcShowTextConfig>()) {
            if (!config->IsShowing)
                _speakers.Remove(config->PointId);
            else if (!_speakers.Add(config->PointId))
                Add(Format("{0} still shows an earlier text", config->PointId));
        }
    }

    const LevelIds& _ids;
    std::string _place;
    OrderedSet<std::string> _cars, _carsOfQuest, _openBlockers, _speakers;
    bool _isFirstQuest = true, _isSaving = false;
};

} // namespace

// Uses one StoryRules for all chapters, so that its sets and flags span the whole story. Without
// chapters the result is empty, because the rule about saving is tested only when there is a first
// quest.
std::vector<std::string> CheckStory(std::span<const ChapterConfig* const> chapters, const LevelIds& ids) {
    StoryRules rules(ids);
    for (const ChapterConfig* chapter : chapters)
        for (const auto* quests : {&chapter->PreQuests, &chapter->Quests, &chapter->PostQuests})
            for (const QuestConfig& quest : *quests) rules.CheckQuest(*chapter, quest);
    // A member of a local object is not moved by a plain return, so without std::move the list
    // would be copied.
    return std::move(rules.Mistakes);
}

} // namespace Vantor
