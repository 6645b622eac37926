#pragma once

#include "city_life/bots/BotProfilePresenter.h"
#include "core/services/Hooks.h"
#include "core/services/Services.h"
#include "units/character/PlayerHooks.h"

#include <string>
#include <vector>

namespace Vantor {

// Simulated rival players: removes those that are done, shows the others while the player is in a visibility area, and creates new ones up
// to the limit. Nobody appears or vanishes before the player's eyes. Street races take their rivals' nicknames from it.
class BotsService final : public Owner, public IService, public IStart, public IUpdate, public IPlayerCreated {
public:
    void OnPlayerCreated(Player& player) override;

    void GetVisualizedCharacters(std::vector<Character*>& buffer) const { _visualizer->GetCharacters(buffer); }

    std::string GenerateNickname() { return _simulator->GenerateNickname(); }

    BotSimulator& Simulator() { return *_simulator; }

    void OnStart() override;
    void OnUpdate() override;

private:
    void CullBotsIfNeeded();
    static bool IsInSight(Vector3 place);

    const BotsConfig& _config = Content::Only<BotsConfig>();
    std::optional<BotAreaStorage> _areaStorage;
    std::optional<BotSimulator> _simulator;
    std::optional<BotVisualizer> _visualizer;
    Own<BotProfilePresenter> _profilePresenter;
    Ref<Character> _player;
};

} // namespace Vantor
