#pragma once

namespace Vantor {

struct LevelSetup;
class ServiceMakers;

void AddInventoryKinds(); // the components and records of inventory/
void AddInventoryScreenKinds();
void AddItemInfoKinds();
void AddClothShopKinds();
void AddInventoryServices(ServiceMakers& makers, const LevelSetup& level); // services with the level's lifetime

} // namespace Vantor
