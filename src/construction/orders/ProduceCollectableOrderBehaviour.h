#pragma once

#include "construction/constructs/TimerBehaviour.h"
#include "construction/orders/CollectablePile.h"
#include "construction/orders/ProduceOrderBehaviour.h"

namespace Vantor {

// A producer whose items pile up and fly into the wallet while the player stands in its area. A converter makes an order from
// ingredients; a generator works by itself, for ever.
class ProduceCollectableOrderBehaviour final : public IProduceOrderBehaviour {
public:
    using IProduceOrderBehaviour::IProduceOrderBehaviour;

    void Init(Object& player, WorkbenchView& view, WorkbenchState& state) override;
    Routine RunOneCycle() override;
    void Stop() override;
    void SetCharacterLocked(bool isLocked); // not used in this city

private:
    bool IsGenerator() const { return _config.MaxGenerated > 0; }

    Reward Product() const { return Reward::CreateWithResource(_config.ProduceResourceType, _config.ProduceAmountPerItem); }

    Routine WatchProductionRoutine();
    void ShowProgress(TimeData order);
    Routine HandOutRoutine();
    void RefreshPile(int produced);
    void GiveItem(int produced);
    void ShowCost(const OrderCost& cost, int amount) override;

    void ShowBlocked() override { _converterOverhead->SetNeedAssistantState(); }

    Ref<UIConverterWorkbenchOverhead> _converterOverhead;
    Ref<UIGeneratorWorkbenchOverhead> _generatorOverhead;
    CollectablePile _pile;
    Own<SpeedUpOffer> _speedUp = Make<SpeedUpOffer>();
    int _shownUnfinished = -1;
};

} // namespace Vantor
