#pragma once

#include "inventory/shop/ClothShopSessionPresenter.h"
#include "ui/root/WindowPresentersChecker.h"

namespace Vantor {

class ClothPreviewSetup;

// Opens and closes the shop's window with its stages, and stops the player meanwhile. ClothShopService tells it when.
class ClothShopPresenter final : public Owner, public IWindowPresenter {
public:
    ClothShopPresenter(UIClothShopView& view, const ClothShopConfig& config);

    void AddClothPreviewSetup(ClothPreviewSetup& setup);
    void Show();
    void Hide();
    bool IsOpened() const override;

    ClothShopSessionPresenter& Session() const { return *_sessionPresenter; }

private:
    struct Stage {
        Ref<ClothPreviewSetup> Setup;
        Ref<CharacterSkin> Preview; // made when the stage is first shown
    };

    Ref<UIClothShopView> _view;
    Own<ClothShopSessionPresenter> _sessionPresenter;
    std::vector<Stage> _stages;
    Undo _heldPlayer;
};

} // namespace Vantor
