#pragma once

#include "core/services/ServicesInitter.h"
#include "world/levels/LevelType.h"

namespace Vantor {

// Creates the services that live as long as the level. Placed in the main part of every level.
class GameplayServicesInitter final : public ServicesInitter {
public:
    const ServiceLifetime& GetServiceLifetime() const override { return ServiceLifetime::Gameplay; }

    bool IsDungeon() const { return _levelType == LevelType::Dungeon; }

    const ServicesPack* Pack() const { return _pack; }

    static void Describe(Describer<GameplayServicesInitter>& type);

protected:
    void OnAwake() override;

private:
    void InitPlainServices();
    void RegisterSceneComponentServices();

    LevelType _levelType = LevelType::City;
    const ServicesPack* _pack = nullptr;
    Ref<Object> _pooledObjectsParent;

    // Keeps the states that the level began with alive. Services hold plain references into them, even after a cloud copy has replaced
    // them.
    std::shared_ptr<struct GameState> _gameState;
    std::shared_ptr<struct AnalyticsState> _analyticsState;
};

} // namespace Vantor
