#pragma once

#include "quests/resource_lines/NavigationToConstruct.h"
#include "quests/resource_lines/ResourceSubElementBehaviour.h"

#include <optional>

namespace Vantor {

// The line of a resource that a workbench makes. It leads to that workbench's pile; without such a workbench it only counts.
class ProduceResourceSubElementBehaviour : public ResourceSubElementBehaviour {
public:
    using ResourceSubElementBehaviour::ResourceSubElementBehaviour;

protected:
    virtual int GetShownAmount() const = 0; // the line shows it against the whole required amount
    virtual bool LeadsToConstruction() const = 0;

private:
    Routine Run() final;
    void OnNavigationStarted() final;
    void OnNavigationStopping() final;

    std::optional<NavigationToConstruct> _toPile, _toConstruction;
};

// The product flies into the wallet.
class ProduceCollectableResourceSubElementBehaviour final : public ProduceResourceSubElementBehaviour {
public:
    using ProduceResourceSubElementBehaviour::ProduceResourceSubElementBehaviour;

private:
    int GetShownAmount() const override;

    bool LeadsToConstruction() const override { return false; }
};

// The product is carried by hand: the line leads back and forth between the pile and the construction.
class ProduceHaulResourceSubElementBehaviour final : public ProduceResourceSubElementBehaviour {
public:
    using ProduceResourceSubElementBehaviour::ProduceResourceSubElementBehaviour;

private:
    int GetShownAmount() const override;
    bool LeadsToConstruction() const override;
};

} // namespace Vantor
