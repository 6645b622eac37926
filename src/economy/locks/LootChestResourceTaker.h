/*
 * Ties a ResourcesTaker to one chest. Run starts the payment and marks the entrance area as
 * entered, and Stop reverses both. The taker reports back through the private delegate interface:
 * a departing unit raises the paid count, and a landing one plays the sound and updates the
 * widget.
 */
#pragma once

#include "economy/locks/ResourcesTaker.h"
#include "ui/overheads/OverheadWidgets.h"
#include "world/buildings/EntranceAreaView.h"
#include "world/props/LootChestView.h"
#include "world/sound/SoundService.h"

namespace Vantor {

// Lets the player pay a chest's price: the units fly into the chest, and its widget counts them. The paid count is not saved.
// Not used in this city.
class LootChestResourceTaker final : public Owner, private IResourcesTakerDelegate {
public:
    LootChestResourceTaker(LootChestView& chestView, ResourceAmount unlockPrice, UIUnlockRequirementOverhead& unlockOverhead)
        : _chestView(chestView),
          _unlockPrice(unlockPrice),
          _unlockOverhead(unlockOverhead),
          _resourceTaker(Make<ResourcesTaker>(unlockPrice.Type, unlockPrice.Amount, static_cast<IResourcesTakerDelegate&>(*this))) {}

    // The taker goes first, so if it throws because it was not stopped, the entrance area is left
    // as it was.
    void Run() {
        _resourceTaker->Run();
        _chestView->EntranceView().SetEntered(true);
    }

    void Stop() {
        _chestView->EntranceView().SetEntered(false);
        _resourceTaker->Stop();
    }

    bool IsGiven() const { return _resourceTaker->IsGiven(); }

    bool IsUnlocked() const { return _resourceTaker->IsUnlocked(); }

private:
    Vector3 TakerTargetPoint() const override { return _chestView->TargetFlightInPivot().Position(); }

    int GetTakenAmount() const override { return _takenAmount; }

    void OnFlyStart(int spentResourceAmount) override { _takenAmount += spentResourceAmount; }

    // The amount was fixed when this unit left, so the widget follows the landings and lags behind
    // _takenAmount.
    void OnFlyEnd(int amountLeft) override {
        Services::Get<SoundService>().PlayCollectSound(_unlockPrice.Type, TakerTargetPoint());
        _unlockOverhead->SetAmount(amountLeft, _unlockPrice.Amount);
        _unlockOverhead->Bump();
    }

    Ref<LootChestView> _chestView;
    ResourceAmount _unlockPrice;
    Ref<UIUnlockRequirementOverhead> _unlockOverhead;
    Own<ResourcesTaker> _resourceTaker;
    // Survives Stop, so the next Run asks for the rest: with a price of 10 and 4 paid, it takes 6.
    int _takenAmount = 0;
};

} // namespace Vantor
