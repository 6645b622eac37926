#pragma once

namespace Vantor {

void AddQuestStepKinds(); // the components and records of quest_steps/

} // namespace Vantor
