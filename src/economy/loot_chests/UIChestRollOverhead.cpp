/*
 * Turns button clicks into events and moves the tiles from a grid into a spinning reel. Fill has
 * to come first for each chest: it replaces the old tiles and resets the first-spin flag. Roll
 * then hands the tiles to the reel once and afterwards only spins it, and PlayClaim uses the index
 * of the last spin.
 */
#include "economy/loot_chests/UIChestRollOverhead.h"

#include "core/utility/ArrayExtensions.h"

namespace Vantor {

void UIChestRollOverhead::Init() {
    UIOverheadElement::Init();
    _claimButton->Clicked.Subscribe(*this, [this] { ClaimClicked.Raise(); });
    _rollButton->Clicked.Subscribe(*this, [this] { RollClicked.Raise(); });
    _rerollButton->Clicked.Subscribe(*this, [this] { RerollClicked.Raise(); });
    _rollingSlot->Initialize();
    for (const Ref<UIButton>& button : {_claimButton, _rollButton, _rerollButton}) ShowButton(*button, false, true);
    _contentSequenceController->PlayImmediately("Loot");
}

void UIChestRollOverhead::ShowButton(UIButton& button, bool isShown, bool immediately) {
    button.GetObject().Parent()->Get<TweenSequenceController>().Play(isShown ? "Show" : "Hide", immediately);
}

void UIChestRollOverhead::HideButtons() {
    for (const Ref<UIButton>& button : {_claimButton, _rollButton, _rerollButton}) ShowButton(*button, false);
}

// The best tiles take the first cells. Those without a cell stay hidden until the reel shows them.
void UIChestRollOverhead::Fill(std::vector<Ref<UIRollingItem>> items) {
    // Keeps the reward order, which the roll index refers to; the sort below works on the
    // parameter, a separate copy.
    _items = items;
    _contentSequenceController->PlayImmediately("Loot");
    _rollingSlot->Dispose();
    SortStably(items, std::greater(), [](const Ref<UIRollingItem>& item) { return item->Rarity; });
    for (size_t i = 0; i < items.size(); ++i) {
        // With six cells, the seventh and eighth tiles wait at the sixth cell, from where they
        // slide into the reel.
        items[i]->Rect().SetAnchoredPosition(_cells.at(std::min(i, _cells.size() - 1)));
        items[i]->SetActive(i < _cells.size());
    }
    _isReroll = false;
}

Routine UIChestRollOverhead::Roll(int rollSelectedIndex) {
    _targetRollIndex = rollSelectedIndex;
    // True only for the first spin after Fill. Filling the slot again on a reroll would append the
    // same tiles a second time.
    if (!std::exchange(_isReroll, true)) {
        _rollingSlot->Fill(_items);
        co_await _rollingSlot->PlayTransition();
        _contentSequenceController->Play("Roll");
    }
    co_await _rollingSlot->Roll(rollSelectedIndex);
}

Routine UIChestRollOverhead::PlayClaim() {
    _claimsFx.at(_items.at(_targetRollIndex)->Rarity)->Play();
    co_await Seconds(1, TimeKind::Real);
}

} // namespace Vantor
