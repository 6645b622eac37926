/*
 * Keeps at most one bar per unit in `_bars`. The public Create methods choose the prefab, the
 * parent and the auto-hide setting and meet in the private Create, which replaces an old bar with
 * a fresh clone. Later calls find the bar by its unit and pass health changes, death and revival
 * on to the view.
 */
#include "units/bars/HealthBarService.h"

#include "core/utility/Flags.h"
#include "platform/content/Content.h"
#include "platform/tweens/Tween.h"
#include "units/character/Character.h"

namespace Vantor {

static const HealthBarAssets& Bars() { return Content::Only<HealthBarAssets>(); }

// Boss is tested first, so flags 3 (elite and boss) give the boss bar and flags 1 the elite bar.
static const HealthBarView& BanditBar(BanditFeatureFlags flags) {
    return *(HasFlag(flags, BanditFeatureFlags::Boss)    ? Bars().BanditBossBar
             : HasFlag(flags, BanditFeatureFlags::Elite) ? Bars().BanditEliteBar
                                                         : Bars().BanditDefaultBar);
}

HealthBarView& HealthBarService::CreatePlayer(Character& player, float fill) {
    return Create(*Bars().PlayerBar, player, player.HealthBarParent(), fill, {}, true);
}

HealthBarView& HealthBarService::CreateBandit(
    Character& bandit, float fill, BanditFeatureFlags featureFlags, std::optional<int> level, bool isAutoHide) {
    return Create(BanditBar(featureFlags), bandit, bandit.HealthBarParent(), fill, level, isAutoHide);
}

HealthBarView& HealthBarService::CreateTransport(IUnitView& car, Object& parent, float fill) {
    return Create(*Bars().TransportBar, car, parent, fill, {}, true);
}

HealthBarView& HealthBarService::CreateFarm(IUnitView& farm, Object& parent, float fill) {
    // A farm's bar does not hide by itself, unlike those of the player and of vehicles.
    return Create(*Bars().FarmBar, farm, parent, fill, {}, false);
}

HealthBarView& HealthBarService::Create(
    const HealthBarView& prefab, IUnitView& unit, Object& parent, float fill, std::optional<int> level, bool isAutoHide) {
    // Without this, an old bar would stay under its parent with no entry leading to it.
    Destroy(unit);
    HealthBarView& bar = Clone(prefab, &parent);
    _bars[unit] = bar;
    bar.Init(fill, isAutoHide, level);
    return bar;
}

HealthBarView* HealthBarService::TryGetHealthBar(const IUnitView& unit) const { return _bars.ValueOr(unit).Get(); }

void HealthBarService::OnChangeHealth(const IUnitView& unit, const HealthChangedContext& change) {
    if (HealthBarView* bar = TryGetHealthBar(unit)) bar->UpdateHealth(change);
}

void HealthBarService::HideBarOnDeath(const IUnitView& unit, bool deleteOnDeath) {
    constexpr float Delay = 0.25f; // s
    HealthBarView* bar = TryGetHealthBar(unit);
    if (!bar) return;
    // The entry goes at once and the delayed step holds the old bar itself, so a bar created 0.1 s
    // later is left alone when the 0.25 s are over.
    if (deleteOnDeath) _bars.Remove(unit); // a pooled unit gets a new bar when it is reused
    After(*bar, Delay, [bar, deleteOnDeath] { deleteOnDeath ? bar->GetObject().Destroy() : bar->HideOnDeath(); });
}

void HealthBarService::ShowBarOnRevive(const IUnitView& unit) {
    if (HealthBarView* bar = TryGetHealthBar(unit)) bar->ShowOnRevive();
}

void HealthBarService::Destroy(const IUnitView& unit) {
    // Take also removes the entry, so no later lookup finds the destroyed bar.
    if (Ref<HealthBarView> bar = _bars.Take(unit)) bar->GetObject().Destroy();
}

} // namespace Vantor
