#pragma once

#include "core/Core.h"
#include "inventory/shop/ShopUnlockView.h"
#include "ui/root/UIPreviewCameras.h"
#include "world/buildings/AreaChecker.h"

#include <string>
#include <vector>

namespace Vantor {

// A clothes shop in the world. The player steps into its show area to open the window.
class ClothShopView final : public Component {
public:
    void SetUnlocked(bool isUnlocked) {
        for (const auto& root : _unlockedRoots) root->SetActive(isUnlocked);
        if (auto* look = GetObject().Find<ShopUnlockView>()) look->SetUnlocked(isUnlocked);
    }

    bool IsPointInShowArea(Vector3 point) const { return _showAreaChecker->Contains(point); }

    Vector3 GetShowAreaPosition() const { return _showAreaChecker->GetObject().Position(); } // not used in this city

    static void Describe(Describer<ClothShopView>& type) {
        type.Fields<&ClothShopView::_showAreaChecker, &ClothShopView::_unlockedRoots>();
    }

private:
    Ref<AreaChecker> _showAreaChecker;
    std::vector<Ref<Object>> _unlockedRoots;
};

// Where a shop stands: the middle of its show area, looking away from the shop.
class ClothShopSpawnPoint final : public Component {
public:
    const std::string& Id() const { return _id; }

    static void Describe(Describer<ClothShopSpawnPoint>& type) { type.Fields<&ClothShopSpawnPoint::_id>(); }

private:
    std::string _id;
};

// The stage that the shop's window shows, with the camera that films it. It is switched on only while the window is open.
class ClothPreviewSetup final : public UIPreviewCamera {
public:
    Object& CharacterContainer() const { return *_characterContainer; }

    static void Describe(Describer<ClothPreviewSetup>& type) {
        type.Base<UIPreviewCamera>().Fields<&ClothPreviewSetup::_characterContainer>();
    }

private:
    Ref<Object> _characterContainer;
};

} // namespace Vantor
