#pragma once

namespace Vantor {

class GameplayServicesInitter;
class ServiceMakers;

void AddInventoryKinds(); // the components and records of inventory/
void AddInventoryScreenKinds();
void AddItemInfoKinds();
void AddClothShopKinds();
void AddInventoryServices(ServiceMakers& makers, GameplayServicesInitter& level); // services with the level's lifetime

} // namespace Vantor
