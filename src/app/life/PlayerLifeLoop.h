#pragma once

#include "app/life/RevivePopupPresenter.h"
#include "app/life/ReviveResultMonitor.h"
#include "core/services/Hooks.h"
#include "platform/scene/Object.h"

namespace Vantor {

class Player;

// Brings the player into the level, and back to life as often as he dies.
class PlayerLifeLoop final : public Owner, public IService, public IStart, public ILateUpdate {
public:
    void Init(const Pose& start); // creates him, and tells everybody who goes by him

    bool IsReviving() const { return _isReviving; } // from his death on, until he can run again

    void BlockedReviving() { _isBlockedReviving = true; } // he dies, and lies there until...

    void UnBlockedReviving() { _isBlockedReviving = false; }

    Own<ReviveResultMonitor> CreateReviveMonitor(); // is told of the next revive, once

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
};

} // namespace Vantor
