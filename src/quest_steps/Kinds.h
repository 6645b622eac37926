#pragma once

#include "story/QuestConfig.h"

namespace Vantor {

void AddQuestStepKinds(); // the components and records of quest_steps/
bool IsLastingStep(const OneOf<ISegmentConfig>& step); // one of LastingSteps.h

// Each sub-folder registers its step classes with SegmentFactory.
void AddSwitchSteps();
void AddPresentationSteps();
void AddTutorialSteps();
void AddTalentSteps();
void AddRaceSteps();
void AddTravelSteps();
void AddOutfitSteps();
void AddTaxiSteps();
void AddRescueSteps();
void AddFightSteps();
void AddLootSteps();
void AddDeliverySteps();
void AddFarmSteps();
void AddWorkbenchSteps();
void AddHomeSteps();

} // namespace Vantor
