#pragma once

#include "activities/travel/GoToPointByCarCore.h"
#include "quest_steps/rescues/RescueConfigs.h"
#include "quest_steps/rescues/RescueMemberCore.h"
#include "quest_steps/rescues/RescueStages.h"

namespace Vantor {

// Frees a member of the player's crew, presents them and has the player drive them home. It never fails: when the car is lost or the
// player dies, the member is held again, without a new fight.
class KillBanditsAndRescueShort final : public Segment<KillBanditsAndRescueShortConfig> {
public:
    using Segment::Segment;

    void Start() override { Play(Run()); }

    void Stop() override;
    QuestStatus GetStatus() const override;

private:
    Routine Run();
    RoutineOf<bool> Attempt(); // returns false if the car is lost or the player is dead
    Routine FreeMember();
    Routine PresentMember();
    RoutineOf<bool> BringMemberToCar();
    void ShowRow(const std::string& title);
    void EndAttempt();

    Own<RescueMemberCore> _memberCore;
    Own<GoToPointByQuestCarCore> _driveCore;
    bool _isBoarding = false, _wasPresented = false;
    Undo _noOwnCar;
    Undo _fadedCar; // until the car is taken away
};

} // namespace Vantor
