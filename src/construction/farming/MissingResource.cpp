/*
 * Finds where the player can get a resource and guides them there. ExplainMissing announces the
 * shortage first, so the text appears even if the search yields no place to lead to.
 */
#include "construction/farming/MissingResource.h"

#include "construction/farming/FarmService.h"
#include "economy/rewards/ResourceService.h"
#include "hud/announcers/UIAnnouncerPanel.h"
#include "navigation/map/MapService.h"
#include "player/hub/Player.h"
#include "player/hub/PlayerService.h"
#include "ui/root/UISystem.h"

#include <algorithm>
#include <vector>

namespace Vantor {

std::optional<Vector3> FindOrRenewSource(ResourceType type) {
    const auto& player = Services::Get<PlayerService>();
    auto& farm = Services::Get<FarmService>();
    std::vector<FarmTarget> targets;
    farm.GetNearTargets(type, targets, player.ToolLevel());
    // Renewal is a fallback: it runs when no target suits the player's tool level, and its result
    // becomes the sole candidate.
    if (targets.empty())
        if (auto renewed = farm.RenewSource(type, player.ToolLevel())) targets.push_back(*renewed);
    auto distance = [position = player.Player().Position()](const FarmTarget& target) { return Distance(target.Position, position); };
    // On an empty list min_element returns end, which becomes nullopt below.
    auto nearest = std::ranges::min_element(targets, {}, distance);
    return nearest != targets.end() ? std::optional(nearest->Position) : std::nullopt;
}

void ExplainMissing(ResourceType type) {
    UISystem::Get<UIAnnouncerPanel>().ShowText(NotEnoughText(type));
    if (auto source = FindOrRenewSource(type)) Services::Get<MapService>().LeadTo(*source);
}

} // namespace Vantor
