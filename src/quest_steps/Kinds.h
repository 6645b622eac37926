#pragma once

namespace Vantor {

void AddQuestStepKinds(); // the components and records of quest_steps/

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
