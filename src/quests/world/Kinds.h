#pragma once

namespace Vantor {

class ServiceMakers;

void AddQuestWorldKinds(); // quest cars, characters and barriers
void AddQuestWorldServices(ServiceMakers& makers);

} // namespace Vantor
