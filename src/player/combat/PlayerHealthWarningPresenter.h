#pragma once

#include "hud/feedback/UIScreenspaceWarningPanel.h"
#include "ui/root/UISystem.h"
#include "units/model/Unit.h"

namespace Vantor {

// Shows the screen's warning while the player's health is low.
class PlayerHealthWarningPresenter final : public Owner {
public:
    void SetHealthPercentage(float percentage) {
        constexpr float little = 0.3f;
        bool isInDanger = percentage > 0 && percentage <= little; // a dead player may still pick up a health pack
        isInDanger ? _panel->Play() : _panel->Stop();
    }

    void OnHealthChanged(const HealthChangedContext& change) { SetHealthPercentage(change.NewHealthPercentage); }

    void OnDeath() { _panel->Stop(); }

private:
    Ref<UIScreenspaceWarningPanel> _panel = UISystem::Get<UIScreenspaceWarningPanel>();
};

} // namespace Vantor
