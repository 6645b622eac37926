#pragma once

#include "core/persistence/AnalyticsState.h"
#include "core/persistence/BootState.h"
#include "core/persistence/GameState.h"
#include "core/persistence/StateFile.h"
#include "core/services/Hooks.h"
#include "core/services/Services.h"

// Described once, in StateServices.cpp: that takes the compiler a while.
extern template const Vantor::Platform::Type& Vantor::Platform::Described<Vantor::GameState>();
extern template const Vantor::Platform::Type& Vantor::Platform::Described<Vantor::AnalyticsState>();
extern template const Vantor::Platform::Type& Vantor::Platform::Described<Vantor::BootState>();

namespace Vantor {

// Owns one saved record for the whole run: read when it wakes, written when asked. Everybody else changes the record in memory.
template <class T> class StateService : public Owner, public IService, public IAwake {
public:
    explicit StateService(std::string_view fileName) : _file(fileName) {}

    void OnAwake() override { SetState(_file.Load()); }

    void Save() { _file.Save(*_state); }

    void SaveSoon() { _file.SaveSoon(*_state); } // without holding up the frame

    // The cloud's copy, or a fresh one. Whoever keeps a reference into the old record holds that with HoldState.
    void OverrideState(std::shared_ptr<T> state) { SetState(std::move(state)); }

    std::shared_ptr<T> HoldState() const { return _state; }

protected:
    T& State() const { return *_state; }

    void SetState(std::shared_ptr<T> state) { _state = std::move(state); }

private:
    StateFile<T> _file;
    std::shared_ptr<T> _state = std::make_shared<T>();
};

void DescribeStateServices(); // so that scripted runs can ask them

class GameStateService final : public StateService<GameState> {
public:
    GameStateService() : StateService("save.dat") {}

    GameState& GetGameState() const { return State(); }

    void ResetGameState() { SetState(std::make_shared<GameState>()); }

    void OnAwake() override;

    static void Describe(Describer<GameStateService>& type);
};

class AnalyticsStateService final : public StateService<AnalyticsState> {
public:
    AnalyticsStateService() : StateService("analytics_save.dat") {}

    AnalyticsState& GetAnalyticsState() const { return State(); }

    static void Describe(Describer<AnalyticsStateService>& type);
};

class BootStateService final : public StateService<BootState> {
public:
    BootStateService() : StateService("boot_save.dat") {}

    BootState& GetBootState() const { return State(); }

    static void Describe(Describer<BootStateService>& type);
};

} // namespace Vantor
