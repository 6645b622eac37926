#pragma once

#include "city_life/bots/BotVisualizer.h"
#include "city_life/bots/UIBotProfileView.h"

namespace Vantor {

// Opens the profile of the rival player that is tapped, unless the player is busy with a car or a fight.
class BotProfilePresenter final : public Owner {
public:
    BotProfilePresenter(const BotVisualizer& botVisualizer, const RespectConfig& respectConfig)
        : _botVisualizer(botVisualizer), _respectConfig(respectConfig) {}

    void Run();

private:
    static bool IsPlayerFree();
    std::shared_ptr<const BotProfile> TryFindBotProfileByClickScreenPoint(Vector2 screenPoint) const;
    Routine PresentProfile(std::shared_ptr<const BotProfile> profile);
    BotProfileModel CreateModel(const BotProfile& profile) const;

    const BotVisualizer& _botVisualizer;
    const RespectConfig& _respectConfig;
    RoutineHandle _presentation;
    bool _isCloseClicked = false;
};

} // namespace Vantor
