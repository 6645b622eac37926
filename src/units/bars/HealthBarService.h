#pragma once

#include "core/services/Services.h"
#include "platform/base/Tables.h"
#include "units/bars/BanditFeatureFlags.h"
#include "units/bars/HealthBarView.h"

namespace Vantor {

class Character;

struct HealthBarAssets {
    const HealthBarView *TransportBar = nullptr, *PlayerBar = nullptr, *BanditDefaultBar = nullptr, *BanditEliteBar = nullptr,
                        *BanditBossBar = nullptr, *TrafficNpcBar = nullptr, *FarmBar = nullptr;
};

// Creates and updates the health bars of units. Calls for a unit without a bar do nothing.
class HealthBarService final : public Owner, public IService {
public:
    HealthBarView& CreatePlayer(Character& player, float fill);
    HealthBarView& CreateBandit(
        Character& bandit, float fill, BanditFeatureFlags featureFlags, std::optional<int> level = {}, bool isAutoHide = false);
    HealthBarView& CreateTransport(IUnitView& car, Object& parent, float fill);
    HealthBarView& CreateFarm(IUnitView& farm, Object& parent, float fill);

    HealthBarView* TryGetHealthBar(const IUnitView& unit) const;
    void OnChangeHealth(const IUnitView& unit, const HealthChangedContext& change);
    void HideBarOnDeath(const IUnitView& unit, bool deleteOnDeath); // delayed, so that the last hit is visible
    void ShowBarOnRevive(const IUnitView& unit);
    void Destroy(const IUnitView& unit); // destroys the unit's bar

private:
    HealthBarView& Create(
        const HealthBarView& prefab, IUnitView& unit, Object& parent, float fill, std::optional<int> level, bool isAutoHide);

    OrderedMap<Ref<IUnitView>, Ref<HealthBarView>> _bars;
};

} // namespace Vantor
