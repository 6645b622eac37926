#pragma once

#include "construction/orders/ProduceOrderBehaviour.h"
#include "story/PlayerSkillType.h"

namespace Vantor {

// A producer of parts that the player carries to a construction, one at a time. Its order ends when that construction has enough.
class ProduceHaulingOrderBehaviour final : public IProduceOrderBehaviour {
public:
    static constexpr float DropDistance = 22; // metres from the midpoint of pile and site at which a carried part is dropped

    using IProduceOrderBehaviour::IProduceOrderBehaviour;

    void Init(Object& player, WorkbenchView& view, WorkbenchState& state) override;
    Routine RunOneCycle() override;

    // Not saved: the quest step connects again after a restart. Until then the pile is empty.
    void ConnectConstruction(const ConstructionState& construction, int requiredToEnterAmount, Vector3 constructionCenter);
    void EnableSkillBlock(PlayerSkillType skillType, std::string_view key, std::string_view title);
    void DisableSkillBlock();

private:
    int GetDeliveredAmount() const;
    int GetCarriedAmount() const;
    int GetPileAmount() const;
    Routine HaulRoutine();
    Routine MoreResourcesRoutine();
    void GoToSkill();

    void ShowCost(const OrderCost& cost, int amount) override {
        _overhead->SetProduceView(cost, amount);
        _produceOverhead->SetMoreResourcesShown(!cost.IsAffordable);
    }

    void ShowBlocked() override;

    Ref<UIProduceWorkbenchOverhead> _produceOverhead;
    const ConstructionState* _connectedConstructionState = nullptr;
    int _requiredToEnterAmount = 0;
    Vector3 _constructionCenter;
    PlayerSkillType _skillBlockSkillType{};
    std::string _skillBlockKey, _skillBlockTitle;
};

} // namespace Vantor
