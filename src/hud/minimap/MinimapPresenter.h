#pragma once

#include "core/services/Hooks.h"
#include "core/services/Services.h"
#include "platform/scene/Object.h"

namespace Vantor {

// Where the clothes shop's icon stands.
class ShopMinimapAnchor final : public Component {
public:
    static void Describe(Describer<ShopMinimapAnchor>&) {}
};

// Puts the clothes shop on the minimap once a quest has led there. Cities only.
class MinimapPresenter final : public Owner, public IService, public IStart {
public:
    void OnStart() override;
    void ShowShopMinimap();

private:
    Ref<Object> _shopAnchor, _shopIcon;
};

} // namespace Vantor
