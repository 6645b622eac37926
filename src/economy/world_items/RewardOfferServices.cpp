/*
 * Offers resources and weapons that lie in the world, either for a video or for free. Spawning
 * only queues an id; the shared Update lays the items and takes a free one when the player comes
 * close. ShowOffer lets the derived service fill its overhead with the reward and then shows it at
 * the point. The two derived services differ in their config, used list, quest steps and overhead.
 */
#include "economy/world_items/RewardOfferServices.h"

#include "combat/weapons/WeaponAssets.h"
#include "combat/weapons/WeaponConfigCollection.h"
#include "online/ads/IRewardedVideoService.h"
#include "story/LastingSteps.h"
#include "story/QuestLineStateService.h"
#include "ui/overheads/UIOverheadSystem.h"
#include "ui/root/UISystem.h"

namespace Vantor {

void Check(const RewardOfferSpawnPoint& point, Problems& problems) {
    // Rewards other than weapons pass without a check here.
    if (point.Reward.IsWeapon()) CheckGun(point.Reward.Weapon, "Reward", problems);
}

void RewardOfferService::Update() {
    // Gravity is switched off for each item, so it stays where it was laid.
    for (const std::string& id : _waitingIds) Lay(id, PointOf<RewardOfferSpawnPoint>(id).Reward).DisableGravity();
    // Without this the same items would be laid again on the next update.
    _waitingIds.clear();
    // With no point nearby there is no id to look up.
    if (NearestId().empty()) return;
    const auto& point = PointOf<RewardOfferSpawnPoint>(NearestId());
    // With a suck distance of 3, a free item at 2.9 m is taken and one at exactly 3 m is not.
    if (point.Free && DistanceTo(point) < _suckDistance) GiveForFree();
}

void RewardOfferService::ShowOffer(const Component& place) {
    // The cast holds because AddRewardPoints registers points of types derived from
    // RewardOfferSpawnPoint.
    const auto& point = static_cast<const RewardOfferSpawnPoint&>(place);
    // Each service has one overhead for all its points, so it is filled anew for the point about
    // to be shown.
    UILayeredRewardOverhead& overhead = FillOverhead(point.Reward);
    overhead.SetShowTarget(point.GetObject());
    // Both branches are needed: the overhead is reused, and a forced far view from a free point
    // would otherwise carry over to the next one.
    point.Free ? overhead.TryForceFar() : overhead.DisableForceFar();
    ShowOverhead(point, 1.2f, _maxShowDistance, point.Free);
}

bool RewardOfferService::IsOfferSeen() const {
    const auto& point = PointOf<RewardOfferSpawnPoint>(NearestId());
    // Free offers do not count as seen, since no video is involved. The others must also be within
    // the ad distance, which is set apart from the show distance.
    return ItemOfferService::IsOfferSeen() && !point.Free && DistanceTo(point) < _maxShowAd;
}

// Resources

ResourceRewardedCollectablesService::ResourceRewardedCollectablesService()
    : RewardOfferService(RewardedVideoPlacements::GetResourceOutside, &PlayerState::UsedResourceCollectables,
          Content::Only<ResourceRewardedCollectablesConfig>()) {}

void ResourceRewardedCollectablesService::OnStart() {
    // Kept with its own type as well, because FillOverhead needs the amount setter, while the base
    // gets it as a general overhead. This has to run before an offer is shown.
    _overhead = UISystem::Get<UIOverheadSystem>().Add<UIResourceCollectableOverhead>();
    SetOverhead(*_overhead);
}

void ResourceRewardedCollectablesService::SpawnPassed() {
    // Covers points that quests switched on earlier; ids already in the used list are skipped, so
    // a taken reward does not return.
    for (const auto* step : Services::Get<QuestLineStateService>().FindDone<EnableResourceRewardedCollectablesConfig>())
        for (const std::string& id : step->ResourceCollectableSpawnPointIds) TrySpawnUnused(id);
}

UILayeredRewardOverhead& ResourceRewardedCollectablesService::FillOverhead(const Reward& reward) {
    _overhead->SetAmount(reward.Amount);
    return *_overhead;
}

// Weapons

WeaponCollectablesService::WeaponCollectablesService()
    : RewardOfferService(
          RewardedVideoPlacements::GetWeaponOutside, &PlayerState::UsedWeaponCollectables, Content::Only<WeaponCollectablesConfig>()) {}

void WeaponCollectablesService::OnStart() {
    _overhead = UISystem::Get<UIOverheadSystem>().Add<UIWeaponCollectableOverhead>();
    SetOverhead(*_overhead);
}

void WeaponCollectablesService::SpawnPassed() {
    // Follows the same path as for resources, with the weapon steps and their ids.
    for (const auto* step : Services::Get<QuestLineStateService>().FindDone<EnableWeaponCollectablesConfig>())
        for (const std::string& id : step->WeaponCollectableSpawnPointIds) TrySpawnUnused(id);
}

UILayeredRewardOverhead& WeaponCollectablesService::FillOverhead(const Reward& reward) {
    // The whole model is built again for each offer, so nothing of the previous weapon remains in
    // it.
    _overhead->SetModel(GetWeaponModel(reward.Weapon));
    return *_overhead;
}

// Static and built from content alone, so a caller needs no instance of the service.
UIWeaponCollectableOverhead::Model WeaponCollectablesService::GetWeaponModel(const WeaponSpecification& weapon) {
    const auto& configs = Content::Only<WeaponConfigCollection>();
    const auto& assets = Content::Only<WeaponAssets>();
    // The rarity picks the colours, the glow and the underlay, whereas title, icon, scale and
    // shift come from the weapon's own config. The rarity colour and the small glow share one
    // source, so changing the loot background colour alters both.
    Rarity rarity = weapon.Rarity;
    return {
        .Title = configs.GetName(weapon),
        .RarityText = std::string(NameOf(rarity)),
        .RarityColor = assets.GetLootBackgroundColor(rarity),
        .Icon = configs.GetIcon(weapon),
        .IconScale = configs.GetCollectableOverheadScale(weapon),
        .IconShift = configs.GetCollectableOverheadShift(weapon),
        .StrokeColor = assets.GetInventoryStrokeColor(rarity),
        .BackgroundColor = assets.GetInventoryBackgroundColor(rarity),
        .BackgroundGlow = assets.GetInventoryBackgroundGlowColor(rarity),
        .SmallGlowColor = assets.GetLootBackgroundColor(rarity),
        .UnderlayMaterial = assets.GetUnderlayMaterial(rarity),
        .IsLegendary = rarity == Rarity::Legendary,
    };
}

} // namespace Vantor
