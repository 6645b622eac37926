#pragma once

#include "core/services/Services.h"
#include "platform/content/Content.h"
#include "quests/resource_lines/RewardPile.h"
#include "quests/steps/Segment.h"

#include <vector>

namespace Vantor {

// Lays out piles of the resources that a quest step still needs, to be taken for a video. All piles offer the same, and all vanish when
// one is taken or the player has gathered enough.
class RewardPileService final : public Owner, public IService {
public:
    // Nothing appears if too little is missing.
    void ActivatePiles(std::span<const ResourceAmount> requiredResources, std::span<const Vector3> pilePositions, QuestKind questKind,
        NavigationType navigationType, bool hasNavigation);
    void DisablePiles();
    void RemoveNavigationAndStay(bool needActivateFx);

    bool HasActiveRewardPiles() const { return _shownCount > 0; }

    bool HasNavigation() const { return _navigationLayer.has_value(); }

private:
    Routine UpdatePilesRoutine(std::vector<ResourceAmount> requiredResources);
    Routine RemoveNavigationRoutine(bool isActivateFx);
    void RemoveLayer();

    std::span<const Own<RewardPileItem>> ShownPiles() const { return std::span(_piles).first(_shownCount); }

    const RewardPileConfig& _config = Content::Only<RewardPileConfig>();
    std::vector<Own<RewardPileItem>> _piles; // the shown ones first; the rest wait to be used again
    size_t _shownCount = 0;
    std::optional<NavigationLayer> _navigationLayer;
    std::vector<RoutineHandle> _navigationRoutines; // empty once the guidance is ending
};

} // namespace Vantor
