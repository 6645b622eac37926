/*
 * Turns button clicks into results: the slot chooser merges all its cancel buttons into one event,
 * and the delete popup stores the clicked answer in a field that a routine polls.
 */
#include "inventory/grid/GridPopups.h"

namespace Vantor {

void EquipSlotSelectionView::OnPrepared() {
    for (const auto& button : _cancelButtons) button->Clicked.Subscribe(*this, [this] { CancelButtonClick.Raise(); });
}

void UIDeletePopup::OnPrepared() {
    _deleteButton->Clicked.Subscribe(*this, [this] { _result = DeletePopupResult::Deleted; });
    _cancelButton->Clicked.Subscribe(*this, [this] { _result = DeletePopupResult::Canceled; });
}

RoutineOf<DeletePopupResult> UIDeletePopup::WaitForClick() {
    // An answer left from an earlier wait would otherwise end this one at once.
    _result = DeletePopupResult::None;
    co_await Until([this] { return _result != DeletePopupResult::None; });
    co_return _result;
}

} // namespace Vantor
