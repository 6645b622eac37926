#include "core/persistence/StateServices.h"

namespace Vantor {

// A game shipped with a saved state starts from that, every time; one that can't be read counts as not shipped.
void GameStateService::OnAwake() {
    StateService::OnAwake();
    if (std::shared_ptr<GameState> shipped = StateFile<GameState>::Read(Files::Shipped() / "save.json")) SetState(std::move(shipped));
}

void GameStateService::Describe(Describer<GameStateService>& type) { type.View<&GameStateService::GetGameState>(); }

void AnalyticsStateService::Describe(Describer<AnalyticsStateService>& type) { type.View<&AnalyticsStateService::GetAnalyticsState>(); }

void BootStateService::Describe(Describer<BootStateService>& type) { type.View<&BootStateService::GetBootState>(); }

} // namespace Vantor
