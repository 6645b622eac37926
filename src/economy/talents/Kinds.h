/*
 * Declares the two calls that register the talent types and services.
 */
#pragma once

namespace Vantor {

class ServiceMakers;

void AddTalentKinds();
void AddTalentServices(ServiceMakers& makers);

} // namespace Vantor
