/*
 * Declares the registration functions for loot chest types and services.
 */
#pragma once

namespace Vantor {

class ServiceMakers;

void AddLootChestKinds();
void AddLootChestServices(ServiceMakers& makers);

} // namespace Vantor
