#pragma once

#include "activities/travel/GoToPointCore.h"
#include "quest_steps/travel/TravelConfigs.h"
#include "quests/steps/Segment.h"

namespace Vantor {

// Sends the player to a place. A player who arrives by car is stopped and gets out first.
class GoToPoint final : public RoutineSegment<GoToPointConfig>, public IQuestsViewHandler {
public:
    using RoutineSegment::RoutineSegment;

    void Stop() override;
    std::string_view GetQuestAnnouncerText() const override;

private:
    Routine Run() override;

    GoToPointCore _core{_context.Layer, _context.Type, _config.Position};
};

} // namespace Vantor
