#pragma once

#include "core/Core.h"
#include "core/persistence/ResourceType.h"
#include "navigation/guidance/NavigationLayer.h"
#include "platform/base/Tables.h"
#include "platform/data/Type.h"
#include "platform/time/Routine.h"
#include "platform/view/ParticleEffect.h"
#include "units/feedback/NavigationType.h"

#include <span>
#include <string>
#include <vector>

namespace Vantor {

class IOverheadContainer;
class NavigationPointerView;
class UIRewardPileOverhead;

struct RewardPileConfig {
    int RoundToAmount = 0; // offered amounts are rounded up to a multiple of it
    int MinResourcesToReward = 0; // the smallest shortfall of one resource that makes piles appear
    float NavigationCloseRadiusWithDelay = 0; // m; the guidance ends after some time this near
    float NavigationFarRadius = 0; // m; it also ends when the player has been this near and leaves again
    float NavigationSwitchDelay = 0; // seconds
    float OverheadMaxDistance = 0; // m
    int FlyingRewardItems = 0; // for each resource
};

void Check(const RewardPileConfig& config, Problems& problems);

// Works out what a pile offers, from the wallet.
struct RewardPileCalculator {
    int MinResourcesToReward, RewardRoundTo;

    std::vector<ResourceAmount> GetPileReward(std::span<const ResourceAmount> requiredPrice) const;
    int GetRoundValue(int hasAmount, int requiredAmount) const;
    static bool HasAllResources(std::span<const ResourceAmount> requiredPrice);
};

// A pile in the world, with one model for each offered resource. RewardPileItem drives it.
class RewardPileView final : public Component {
public:
    struct PilePlaces {
        int Amount = 0; // the number of models that these places are for
        std::vector<Ref<Object>> Transforms;
    };

    void ShowParticle() { _collectFx->Play(); }

    void HideParticle() { _collectFx->Stop(); }

    void SetPilePrefabs(std::span<Object* const> models); // throws InvalidOperation without places for that many

    static void Describe(Describer<RewardPileView>& type) { type.Fields<&RewardPileView::_pilePlaces, &RewardPileView::_collectFx>(); }

private:
    std::vector<PilePlaces> _pilePlaces;
    Ref<ParticleEffect> _collectFx; // marks the pile as ready to be taken
};

struct RewardPileAssets {
    OrderedMap<ResourceType, const Object*> PileResources;
    const Vantor::RewardPileView* RewardPileView = nullptr;
    const ParticleEffect* CollectFx = nullptr;
};

void Check(const RewardPileAssets& assets, Problems& problems);

// One pile with its overhead, its claim by video and its guidance. RewardPileService shows it, and uses it again later.
class RewardPileItem final : public Owner {
public:
    explicit RewardPileItem(const RewardPileConfig& config);
    ~RewardPileItem() override;

    void ShowPile(const std::vector<ResourceAmount>& rewardResources, Vector3 pilePosition, const std::string& videoId);
    void DisablePile(); // ends its claim and its guidance

    void ActivateResourceFx() { _view->ShowParticle(); }

    bool IsActiveRewardPile() const { return _isActive; } // false once it is claimed

    Routine ActivateNavigationRoutine(NavigationLayer layer, NavigationType type, std::vector<ResourceAmount> requiredResources);
    Routine RemoveNavigation();

    bool HasNavigation() const { return bool(_pointer); }

private:
    Routine ClaimRoutine(std::vector<ResourceAmount> rewardResources, std::string videoId);
    Routine UpdateNavigationRoutine(std::vector<ResourceAmount> requiredResources);
    void RemoveTarget();

    const RewardPileConfig& _config;
    Ref<RewardPileView> _view;
    Ref<ParticleEffect> _collectFx;
    OrderedMap<ResourceType, Ref<Object>> _models; // made when first shown
    Ref<UIRewardPileOverhead> _overhead;
    Own<IOverheadContainer> _overheadContainer;
    Ref<NavigationPointerView> _pointer;
    std::optional<NavigationLayer> _targetLayer; // while the pile is a target of the guidance
    RoutineHandle _claim;
    bool _isActive = false, _isRewardClicked = false;
};

} // namespace Vantor
