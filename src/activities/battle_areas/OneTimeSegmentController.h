#pragma once

#include "activities/battle_areas/BattleAreaFlowConfig.h"
#include "activities/battle_areas/IOneTimeController.h"
#include "platform/base/Tables.h"

#include <functional>
#include <string_view>

namespace Vantor {

struct GameState;
class QuestViewModel;

// Runs the active city's segments that are played once per saved game, and saves which are done.
class OneTimeSegmentController final : public Owner {
public:
    using Factory = Function<Own<IOneTimeController>(const OneOf<IOneTimeSegmentConfig>&)>; // null: an unknown kind

    OneTimeSegmentController(const BattleAreaFlowConfig& config, GameState& gameState, Factory factory)
        : _config(config), _gameState(gameState), _factory(std::move(factory)) {}

    void Ignore(const std::string& id) { _ignoredIds.Add(id); } // it waits for a quest step

    void Run(); // starts all that are neither done nor ignored
    void RunOneTimeSegment(std::string_view id);
    bool IsCompeted(std::string_view id) const;
    void SetBattleAreaModel(std::string_view id, QuestViewModel* model);

    // These throw KeyNotFound for a segment that was not started in this level.
    void SetFarNavigationEnabled(std::string_view id, bool isEnabled) { _controllers.Get(id)->SetFarNavigationEnabled(isEnabled); }

    Routine Complete(std::string id);

private:
    std::span<const OneTimeSegment> Segments() const;
    Routine OneTimeRoutine(const OneTimeSegment* segment);

    const BattleAreaFlowConfig& _config;
    GameState& _gameState;
    Factory _factory;
    OrderedSet<std::string> _ignoredIds;
    OrderedMap<std::string, Own<IOneTimeController>> _controllers; // also those that are done
};

} // namespace Vantor
