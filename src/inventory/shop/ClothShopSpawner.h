#pragma once

#include "core/Core.h"
#include "platform/base/Tables.h"
#include "platform/scene/Scenes.h"

#include <string>

namespace Vantor {

class ClothShopView;
class ShopUnlockView;

// Puts a shop on every spawn point of the announced parts, and knows whether the shops are unlocked.
class ClothShopSpawner {
public:
    void AddScene(Scene scene);
    void Unlock(); // also the shops of parts that are announced later
    ShopUnlockView* FindLockedLook() const; // of the first shop; null once the shops are unlocked

    bool IsPointInShowArea(Vector3 point) const; // of an unlocked shop

private:
    OrderedMap<std::string, Ref<ClothShopView>> _shopViewsById;
    bool _areShopsUnlocked = false;
};

} // namespace Vantor
