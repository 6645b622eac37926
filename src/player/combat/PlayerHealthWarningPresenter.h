#pragma once

#include "hud/feedback/UIScreenspaceWarningPanel.h"
#include "ui/root/UISystem.h"
#include "units/model/Unit.h"

namespace Vantor {

// Warns the player when little is left of his health.
class PlayerHealthWarningPresenter final : public Owner {
public:
    void SetHealthPercentage(float percentage) {
        constexpr float little = 0.3f;
        percentage <= little ? _panel->Play() : _panel->Stop();
    }

    void OnHealthChanged(const HealthChangedContext& change) { SetHealthPercentage(change.NewHealthPercentage); }

    void OnDeath() { _panel->Stop(); }

private:
    Ref<UIScreenspaceWarningPanel> _panel = UISystem::Get<UIScreenspaceWarningPanel>();
};

} // namespace Vantor
