#pragma once

namespace Vantor {

class ServiceMakers;

void AddBanditBehaviourKinds(); // the configs of moves and perks
void AddBanditBehaviourServices(ServiceMakers& makers);

} // namespace Vantor
