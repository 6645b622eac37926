#pragma once

#include "app/life/RevivePopupPresenter.h"
#include "app/life/ReviveResultMonitor.h"
#include "core/services/Hooks.h"
#include "platform/scene/Object.h"

#include <vector>

namespace Vantor {

class Player;

// Spawns the player in the level, and runs the death and the revival after every death.
class PlayerLifeLoop final : public Owner, public IService, public IStart, public ILateUpdate {
public:
    void Init(const Pose& start); // creates the player, and tells the services that derive from IPlayerCreated

    bool IsReviving() const { return _isReviving; } // from the death until the player has control again

    void BlockedReviving() { _isBlockedReviving = true; } // a dead player stays down until UnBlockedReviving

    void UnBlockedReviving() { _isBlockedReviving = false; }

    Own<ReviveResultMonitor> CreateReviveMonitor(); // receives the result of the next revival only

    void OnStart() override;
    void OnLateUpdate() override;

    static void Describe(Describer<PlayerLifeLoop>& type) { type.View<&PlayerLifeLoop::IsReviving>(); }

private:
    Routine DeathAndReviveRoutine(Ref<Player> player, Vector3 impulse);
    Routine DeathRoutine(Ref<Player> player, Vector3 impulse);
    Routine ReviveRoutine(Ref<Player> player, Pose deathPlacement);

    Own<RevivePopupPresenter> _revivePopupPresenter;
    std::vector<Ref<ReviveResultMonitor>> _reviveResultMonitors;
    bool _isReviving = false, _isBlockedReviving = false;
    Undo _lyingPlayer;
};

} // namespace Vantor
