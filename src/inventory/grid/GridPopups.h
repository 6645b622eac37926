#pragma once

#include "ui/widgets/UIButton.h"

#include <vector>

namespace Vantor {

// Shown while the player chooses which equipped weapon a new one replaces.
class EquipSlotSelectionView final : public Component {
public:
    Event<> CancelButtonClick;

    Vector3 SourceItemWorldPosition() const { return _sourceItemAnchor->Position(); } // where the new weapon waits

    void OnPrepared() override;

    static void Describe(Describer<EquipSlotSelectionView>& type) {
        type.Fields<&EquipSlotSelectionView::_sourceItemAnchor, &EquipSlotSelectionView::_cancelButtons>();
    }

private:
    Ref<Object> _sourceItemAnchor;
    std::vector<Ref<Button>> _cancelButtons;
};

enum class DeletePopupResult { None, Deleted, Canceled };

// Asks before an item is deleted.
class UIDeletePopup final : public Component {
public:
    void Show() { SetActive(true); }

    void Hide() { SetActive(false); }

    RoutineOf<DeletePopupResult> WaitForClick();

    bool IsToggleOn() const { return _toggle->IsOn(); } // "don't ask again"

    void OnPrepared() override;

    static void Describe(Describer<UIDeletePopup>& type) {
        type.Fields<&UIDeletePopup::_deleteButton, &UIDeletePopup::_cancelButton, &UIDeletePopup::_toggle>();
    }

private:
    Ref<UIButton> _deleteButton, _cancelButton;
    Ref<CheckBox> _toggle;
    DeletePopupResult _result = DeletePopupResult::None;
};

} // namespace Vantor
