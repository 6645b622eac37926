#pragma once

namespace Vantor {

class GameplayServicesInitter;
class ServiceMakers;

void AddInventoryKinds(); // the components and records of inventory/
void AddInventoryScreenKinds();
void AddItemInfoKinds();
void AddClothShopKinds();
void AddInventoryServices(ServiceMakers& makers, GameplayServicesInitter& level); // those that live as long as the level

} // namespace Vantor
