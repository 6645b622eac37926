/*
 * Adds up the respect of the districts held and passes it on to the HUD's bar and the saved
 * maximum. The current total is recalculated from the districts each time. OnAwake has to run
 * before a refresh, since it sets the pointer to the saved state; the bar exists only once a
 * player has been created.
 */
#include "economy/progression/RespectService.h"

#include "core/persistence/StateServices.h"
#include "economy/progression/RespectConfig.h"
#include "platform/content/Content.h"
#include "world/districts/DistrictConfigs.h"
#include "world/districts/DistrictService.h"

#include <algorithm>

namespace Vantor {

void RespectService::OnAwake() { _playerState = &SavedGame().PlayerState; }

void RespectService::OnPlayerCreated(Player&) {
    int respect = CalculateDistrictRespect();
    _respectRank = Content::Only<RespectConfig>().GetRank(respect);
    // The presenter fetches the HUD panel in its constructor, so the panel must be available by
    // now.
    _respectBarPresenter = Make<RespectBarPresenter>();
    RefreshRespect(respect, _respectRank);
}

int RespectService::CalculateDistrictRespect() const {
    std::vector<std::string> captured;
    Services::Get<DistrictService>().GetUnlockedDistrictIds(captured);
    int respect = 0;
    for (const std::string& id : captured) respect += Content::Only<DistrictConfigs>().GetIdBinding(id).RespectAmount;
    return respect;
}

Routine RespectService::RefreshRespectRoutine() {
    int respect = CalculateDistrictRespect();
    // Ends here if the total is the same as at the previous call, so the bar is not presented
    // again.
    if (std::exchange(_shownRespect, respect) == respect) co_return;
    int rank = Content::Only<RespectConfig>().GetRank(respect);
    // True only for a rise; the new rank is stored in either case.
    bool isNewRank = std::exchange(_respectRank, rank) < rank;
    RefreshRespect(respect, rank);
    // Has to follow RefreshRespect, because PresentGain replays the fill that was presented there.
    if (isNewRank && _respectBarPresenter) _respectBarPresenter->PresentGain();
}

void RespectService::RefreshRespect(int shownRespect, int shownRank) {
    ChangeMaxRespect(shownRespect);
    if (_respectBarPresenter)
        _respectBarPresenter->PresentChange(shownRank, Content::Only<RespectConfig>().GetNextRankPercentage(shownRespect));
}

// A falling total leaves the maximum as it is, so GetMaxRank can lie above RespectRank.
void RespectService::ChangeMaxRespect(int respect) { _playerState->MaxRespect = std::max(_playerState->MaxRespect, respect); }

int RespectService::GetMaxRespect() const { return _playerState->MaxRespect; }

int RespectService::GetMaxRank() const { return Content::Only<RespectConfig>().GetRank(GetMaxRespect()); }

} // namespace Vantor
