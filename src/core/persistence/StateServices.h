#pragma once

#include "core/persistence/AnalyticsState.h"
#include "core/persistence/BootState.h"
#include "core/persistence/GameState.h"
#include "core/persistence/StateFile.h"
#include "core/services/Hooks.h"
#include "core/services/Services.h"

// Instantiated only in StateServices.cpp, because they are slow to compile.
extern template const Vantor::Platform::Type& Vantor::Platform::Described<Vantor::GameState>();
extern template const Vantor::Platform::Type& Vantor::Platform::Described<Vantor::AnalyticsState>();
extern template const Vantor::Platform::Type& Vantor::Platform::Described<Vantor::BootState>();

namespace Vantor {

// Owns one saved record for the whole run: loads it in OnAwake and writes it on request. Other services change it in memory.
template <class T> class StateService : public Owner, public IService, public IAwake {
public:
    explicit StateService(std::string_view fileName) : _file(fileName) {}

    void OnAwake() override { SetState(_file.Load()); }

    void Save() { _file.Save(*_state); }

    void SaveSoon() { _file.SaveSoon(*_state); } // writes in the background

    const std::filesystem::path& File() const { return _file.Path(); }

    bool CanNotSave() const { return _file.CanNotSave(); }

    // Replaces the record with the cloud's copy or a fresh one. Code that keeps references into the old record must hold it with HoldState.
    void OverrideState(std::shared_ptr<T> state) { SetState(std::move(state)); }

    std::shared_ptr<T> HoldState() const { return _state; }

protected:
    T& State() const { return *_state; }

    void SetState(std::shared_ptr<T> state) { _state = std::move(state); }

private:
    StateFile<T> _file;
    std::shared_ptr<T> _state = std::make_shared<T>();
};

void DescribeStateServices(); // lets scripted runs read their fields

struct NeedsUpdate : Error {
    NeedsUpdate() : Error("The saved game comes from a newer build") {}
};

// Owns the player's progress, "save.dat".
class GameStateService final : public StateService<GameState> {
public:
    GameStateService() : StateService("save.dat") {}

    GameState& GetGameState() const { return State(); }

    void ResetGameState() { SetState(std::make_shared<GameState>()); }

    void OnAwake() override; // throws NeedsUpdate

    static void Describe(Describer<GameStateService>& type);
};

// The saved game in memory. Signing in may replace it, so keep no reference beyond the level.
inline GameState& SavedGame() { return Services::Get<GameStateService>().GetGameState(); }

// Owns the analytics counters, "analytics_save.dat".
class AnalyticsStateService final : public StateService<AnalyticsState> {
public:
    AnalyticsStateService() : StateService("analytics_save.dat") {}

    AnalyticsState& GetAnalyticsState() const { return State(); }

    static void Describe(Describer<AnalyticsStateService>& type);
};

// Owns the settings, "boot_save.dat".
class BootStateService final : public StateService<BootState> {
public:
    BootStateService() : StateService("boot_save.dat") {}

    BootState& GetBootState() const { return State(); }

    static void Describe(Describer<BootStateService>& type);
};

} // namespace Vantor
