#include "construction/constructs/ConstructService.h"
#include "construction/home/HomeService.h"
#include "quest_steps/Kinds.h"
#include "quest_steps/LastingSteps.h"
#include "quests/steps/SegmentFactory.h"

namespace Vantor {

namespace {

// Puts constructs into the world, takes them out, or switches whether they can be used.
class AddRemoveConstructs final : public InstantSegment<AddRemoveConstructsConfig> {
public:
    using InstantSegment::InstantSegment;

private:
    void Act() override {
        using enum AddRemoveConstructsConfig::Mode;
        auto& constructs = Services::Get<ConstructService>();
        for (const std::string& id : _config.ConstructIds) {
            switch (_config.SelectedMode) {
            case None: break;
            case Add: constructs.Add(id); break;
            case Remove: constructs.Remove(id); break;
            case AddInteractable:
                constructs.Add(id);
                constructs.SetInteractable(id, true);
                break;
            case DisableInteractability: constructs.SetInteractable(id, false); break;
            }
        }
    }
};

class BuildHomeRoom final : public RoutineSegment<BuildHomeRoomConfig> {
public:
    using RoutineSegment::RoutineSegment;

private:
    Routine Run() override {
        Services::Get<HomeService>().BuildHomeRoom(_config.HomeId, _config.RoomId, true);
        co_await Seconds(0.7f);
    }
};

} // namespace

void AddHomeSteps() { AddSegments<AddRemoveConstructs, BuildHomeRoom>(); }

} // namespace Vantor
