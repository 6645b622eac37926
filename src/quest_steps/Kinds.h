#pragma once

namespace Vantor {

void AddQuestStepKinds(); // the components and records of quest_steps/

// Each sub-folder tells the segment factory which living step its records become.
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
