#pragma once

#include "inventory/info/UIClothInfoView.h"

namespace Vantor {

// Fills the cloth info panel. Clothes are named by their catalogue id here, not by their state id.
class ClothInfoPresenter final : public Owner {
public:
    explicit ClothInfoPresenter(UIClothInfoView& view);

    static ClothInfoModel CreateModel(std::string_view clothId);

    void Open(std::string_view clothId);
    void OpenInstantly(std::string_view clothId);
    void CloseInstantly();

    bool IsOpened() const { return _isOpened; }

private:
    void HandleCloseRequest();

    Ref<UIClothInfoView> _view;
    bool _isOpened = false;
};

} // namespace Vantor
