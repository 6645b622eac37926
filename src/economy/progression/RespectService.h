#pragma once

#include "core/Core.h"
#include "core/services/Hooks.h"
#include "core/services/Services.h"
#include "economy/progression/RespectBarPresenter.h"
#include "platform/time/Routine.h"
#include "units/character/PlayerHooks.h"

namespace Vantor {

struct PlayerState;

// The player's standing in the city. Respect is the sum of what the captured districts grant; only its highest value is saved.
class RespectService final : public Owner, public IService, public IAwake, public IPlayerCreated {
public:
    void OnPlayerCreated(Player& player) override;

    int RespectRank() const { return _respectRank; }

    int CalculateDistrictRespect() const;

    int CalculateTotalRespect() const { return CalculateDistrictRespect(); } // not used in this city

    Routine RefreshRespectRoutine(); // after a capture; it never waits
    void RefreshRespect(int shownRespect, int shownRank);

    void ChangeMaxRespect(int respect); // never lowers it
    int GetMaxRespect() const;
    int GetMaxRank() const;

    void OnAwake() override;

private:
    PlayerState* _playerState = nullptr;
    Own<RespectBarPresenter> _respectBarPresenter;
    int _shownRespect = 0, _respectRank = 0;
};

} // namespace Vantor
