/*
 * Offers the player a pile of missing resources for a watched video. The calculator turns a price
 * into a reward, ShowPile lays out a model for each resource and starts the claim, and the claim
 * pays out and ends in DisablePile. The guidance to the pile is a separate routine; it shares
 * _pointer and _targetLayer with DisablePile, which can therefore take it down midway.
 */
#include "quests/resource_lines/RewardPile.h"

#include "construction/constructs/UIRewardPileOverhead.h"
#include "core/persistence/ResourceService.h"
#include "core/utility/CollectionExtensions.h"
#include "economy/collectables/CollectablesService.h"
#include "hud/feedback/ResourceAssets.h"
#include "navigation/guidance/NavigationPointerView.h"
#include "navigation/guidance/NavigationService.h"
#include "online/ads/OverheadWithNoInternetContainer.h"
#include "online/ads/RewardedVideo.h"
#include "platform/content/Content.h"
#include "platform/time/Clock.h"
#include "ui/overheads/UIOverheadSystem.h"
#include "ui/root/UISystem.h"
#include "units/character/Player.h"
#include "world/sound/SoundService.h"

namespace Vantor {

void Check(const RewardPileConfig& config, Problems& problems) {
    if (config.RoundToAmount < 1) problems.Add("RoundToAmount", "must be 1 or more");
}

void Check(const RewardPileAssets& assets, Problems& problems) {
    // ShowPile looks up a model by type, so each collectable needs one.
    for (ResourceType type : ResourcesCollectable::All)
        if (!assets.PileResources.Contains(type)) problems.Add("PileResources", Format("{0} has no model", NameOf(type)));
}

// What a pile offers

// Once one shortfall is large enough, the smaller ones are offered too.
std::vector<ResourceAmount> RewardPileCalculator::GetPileReward(std::span<const ResourceAmount> requiredPrice) const {
    std::vector<ResourceAmount> reward;
    bool isWorthAPile = false;
    for (const auto& [type, required] : requiredPrice) {
        int has = Services::Get<ResourceService>().Get(type);
        if (has >= required) continue;
        // With a minimum of 20, shortfalls of 25 and 3 are both offered, while 15 and 3 give no
        // pile at all.
        isWorthAPile |= required - has >= MinResourcesToReward;
        reward.push_back({type, GetRoundValue(has, required)});
    }
    if (!isWorthAPile) reward.clear();
    return reward;
}

int RewardPileCalculator::GetRoundValue(int hasAmount, int requiredAmount) const {
    // With rounding to 5, a shortfall of 13 has the remainder 3 and becomes 13 + 5 - 3 = 15, while
    // 10 stays 10. RewardRoundTo must not be 0.
    int shortfall = requiredAmount - hasAmount, remainder = shortfall % RewardRoundTo;
    return remainder > 0 ? shortfall + RewardRoundTo - remainder : shortfall;
}

bool RewardPileCalculator::HasAllResources(std::span<const ResourceAmount> requiredPrice) {
    const auto& wallet = Services::Get<ResourceService>();
    return std::ranges::all_of(requiredPrice, [&](const ResourceAmount& price) { return wallet.Get(price.Type) >= price.Amount; });
}

// Showing

void RewardPileView::SetPilePrefabs(std::span<Object* const> models) {
    // The set of places must match the number of models exactly; a larger set is not used for
    // fewer models.
    auto places = std::ranges::find(_pilePlaces, int(models.size()), &PilePlaces::Amount);
    if (places == _pilePlaces.end()) throw InvalidOperation(Format("A reward pile has no places for {0} resources", int(models.size())));
    for (size_t i = 0; i < models.size(); ++i) {
        models[i]->SetPose(places->Transforms.at(i)->GetPose());
        models[i]->SetActive(true);
    }
}

// The view, the effect and the overhead are made once and reused for later piles, so the view
// starts hidden. Models are added on demand in ShowPile.
RewardPileItem::RewardPileItem(const RewardPileConfig& config) : _config(config) {
    constexpr Vector3 overheadShift{0, 1.4f, 0};
    const auto& assets = Content::Only<RewardPileAssets>();
    _view = Clone(*assets.RewardPileView);
    _view->SetActive(false);
    _collectFx = Clone(*assets.CollectFx);
    _overhead = UISystem::Get<UIOverheadSystem>().Add<UIRewardPileOverhead>();
    _overhead->GetReward.Subscribe(*this, [this] { _isRewardClicked = true; });
    _overheadContainer = Make<OverheadWithNoInternetContainer<UIRewardPileOverhead>>(*_overhead);
    _overheadContainer->SetShiftedPivot(_view->GetObject(), overheadShift);
}

RewardPileItem::~RewardPileItem() = default;

void RewardPileItem::ShowPile(const std::vector<ResourceAmount>& rewardResources, Vector3 pilePosition, const std::string& videoId) {
    _isActive = true;
    _view->GetObject().SetPosition(pilePosition);
    _view->SetActive(true);
    _view->HideParticle();
    _collectFx->GetObject().SetPosition(pilePosition);

    std::vector<Object*> models;
    std::vector<UIRewardPileOverhead::RewardRow> rows;
    for (const auto& [type, amount] : rewardResources) {
        // A model is cloned the first time its type is offered and kept under the view.
        // DisablePile must hide it between piles, or it would still stand in a later one that
        // lacks the type.
        Ref<Object>& model = _models[type];
        if (!model) model = Clone(*Content::Only<RewardPileAssets>().PileResources.Get(type), &_view->GetObject());
        models.push_back(model.Get());
        rows.push_back({Content::Only<ResourceAssets>().TypeBindings.Get(type).BlackOutlineSprite, amount});
    }
    _view->SetPilePrefabs(models);
    _overhead->InitOverhead(rows);
    _overheadContainer->ShowWithAutoHide(_config.OverheadMaxDistance);
    _claim = StartRoutine(ClaimRoutine(rewardResources, videoId));
}

void RewardPileItem::DisablePile() {
    // Takes effect once per shown pile, so a call after the claim has finished does nothing.
    if (!std::exchange(_isActive, false)) return;
    _view->SetActive(false);
    for (const auto& [type, model] : _models)
        if (model) model->SetActive(false);
    _overheadContainer->Hide();
    RemoveTarget();
    if (_pointer) _pointer->GetObject().Destroy();
    // Comes last, because ClaimRoutine calls this method too, and then it is the running routine
    // that is stopped.
    _claim.Stop();
}

// The claim

// If no video is available, or it is cancelled, the player must press again.
Routine RewardPileItem::ClaimRoutine(std::vector<ResourceAmount> rewardResources, std::string videoId) {
    for (bool isWatched = false; !isWatched;) {
        // Drops a press made before this round, such as during the last video, so that only a new
        // one counts.
        _isRewardClicked = false;
        co_await Until([this] { return _isRewardClicked; });
        if (Services::Get<IRewardedVideoService>().IsVideoAvailable())
            isWatched = co_await WatchRewardedVideo(RewardedVideoPlacements::RewardPile, videoId);
    }
    Vector3 from = _view->GetObject().Position() + WorldUp * 0.5f; // clear of the ground
    for (const auto& [type, amount] : rewardResources)
        Services::Get<CollectablesService>().CreateFarmFlightReward(
            from, Reward::CreateWithResource(type, amount), _config.FlyingRewardItems);
    // The effect is not cloned under the view, so it can go on after DisablePile switches the view
    // off.
    _collectFx->Play();
    Services::Get<SoundService>().PlayDropItems(from);
    DisablePile();
}

// The guidance

Routine RewardPileItem::ActivateNavigationRoutine(
    NavigationLayer layer, NavigationType type, std::vector<ResourceAmount> requiredResources) {
    auto& navigation = Services::Get<NavigationService>();
    // Noted before the first wait, so DisablePile can undo the guidance while the pointer is still
    // appearing.
    _targetLayer = layer;
    _pointer = navigation.InstantiateWalkAreaPointer(layer, type, _view->GetObject().Position());
    navigation.AddTarget(layer, _view->GetObject(), type, NavigationPointConfig::CreateVisible(true), false, true);
    co_await _pointer->ShowRoutine();
    co_await UpdateNavigationRoutine(std::move(requiredResources));
    co_await RemoveNavigation();
    ActivateResourceFx();
}

// Ends when the price can be paid, when the player leaves the far radius after having been inside,
// or after enough time close by. With radii of 10 and 3 and a delay of 2 s, a player coming from
// 15 m is guided until he goes beyond 10 m again or has spent 2 s within 3 m. Time close by adds
// up over several visits, as closeTime is not reset.
Routine RewardPileItem::UpdateNavigationRoutine(std::vector<ResourceAmount> requiredResources) {
    bool wasInsideFarRadius = false;
    for (float closeTime = 0; !RewardPileCalculator::HasAllResources(requiredResources); co_await NextFrame()) {
        float distance = Distance(_view->GetObject().Position(), Services::Get<Player>().Position());
        wasInsideFarRadius |= distance < _config.NavigationFarRadius;
        if (!wasInsideFarRadius) continue;
        if (distance > _config.NavigationFarRadius) break;
        if (distance >= _config.NavigationCloseRadiusWithDelay) continue;
        if (closeTime >= _config.NavigationSwitchDelay) break;
        closeTime += Clock::Delta();
    }
}

Routine RewardPileItem::RemoveNavigation() {
    RemoveTarget();
    if (_pointer) co_await _pointer->HideRoutine();
    // Checked again, as DisablePile may have destroyed the pointer during the hide animation.
    if (_pointer) _pointer->GetObject().Destroy();
}

void RewardPileItem::RemoveTarget() {
    // Emptying _targetLayer makes a second call do nothing, since both RemoveNavigation and
    // DisablePile come here.
    if (auto layer = std::exchange(_targetLayer, std::nullopt)) Services::Get<NavigationService>().RemoveTarget(*layer, _view->GetObject());
}

} // namespace Vantor
