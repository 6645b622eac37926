#include "construction/constructs/ConstructService.h"
#include "construction/home/HomeService.h"
#include "quest_steps/Kinds.h"
#include "quest_steps/switches/SwitchSteps.h"
#include "quests/steps/SegmentFactory.h"
#include "story/LastingSteps.h"

namespace Vantor {

namespace {

// Puts constructs into the world, takes them out, or switches whether they can be used.
class AddRemoveConstructs final : public InstantSegment<AddRemoveConstructsConfig> {
public:
    using InstantSegment::InstantSegment;

private:
    void Act() override { Services::Get<ConstructService>().Apply(_config); }
};

class BuildHomeRoom final : public RoutineSegment<BuildHomeRoomConfig> {
public:
    using RoutineSegment::RoutineSegment;

private:
    Routine Run() override {
        Services::Get<HomeService>().BuildHomeRoom(_config.HomeId, _config.RoomId, true);
        co_await Seconds(HomeChangeTime);
    }
};

} // namespace

void AddHomeSteps() { AddSegments<AddRemoveConstructs, BuildHomeRoom>(); }

} // namespace Vantor
