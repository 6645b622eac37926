/*
 * Instantiates the descriptions of the three saved records and exposes each service's record
 * through its getter. It also decides which game a run begins with: the saved one is loaded, its
 * version is checked, and a shipped one may then replace it.
 */
#include "core/persistence/StateServices.h"

#include "platform/data/Describe.h"

template const Vantor::Platform::Type& Vantor::Platform::Described<Vantor::GameState>();
template const Vantor::Platform::Type& Vantor::Platform::Described<Vantor::AnalyticsState>();
template const Vantor::Platform::Type& Vantor::Platform::Described<Vantor::BootState>();

namespace Vantor {

void DescribeStateServices() {
    Described<GameStateService>();
    Described<AnalyticsStateService>();
    Described<BootStateService>();
}

// If the game ships with a "save.json", every run starts from it. An unreadable one is ignored.
void GameStateService::OnAwake() {
    StateService::OnAwake();
    // Must come before the shipped game is set: that would hide the newer record, and the next
    // save would overwrite its file.
    if (IsOfNewerVersion(GetGameState())) throw NeedsUpdate();
    if (std::shared_ptr<GameState> shipped = StateFile<GameState>::Read(Files::Shipped() / "save.json")) SetState(std::move(shipped));
}

void GameStateService::Describe(Describer<GameStateService>& type) { type.View<&GameStateService::GetGameState>(); }

void AnalyticsStateService::Describe(Describer<AnalyticsStateService>& type) { type.View<&AnalyticsStateService::GetAnalyticsState>(); }

void BootStateService::Describe(Describer<BootStateService>& type) { type.View<&BootStateService::GetBootState>(); }

} // namespace Vantor
