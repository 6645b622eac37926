#pragma once

#include "activities/robbery_missions/RobberyMissionBattleActivator.h"
#include "activities/robbery_missions/UIRobberyMissionReward.h"
#include "activities/robbery_missions/UIRobberyMissions.h"
#include "app/life/RevivePopupPresenter.h"
#include "core/persistence/StateServices.h"
#include "core/services/Hooks.h"
#include "platform/content/Content.h"
#include "units/character/PlayerHooks.h"
#include "world/streaming/SceneReceivers.h"

#include <vector>

namespace Vantor {

class Player;

// In the city it offers missions at the board and sends the player to their island. There it starts the fights, holds back everything the
// player gains, and pays that out at the exit. What must outlast the change of level is in RobberyMissionsState.
class RobberyMissionsService final : public Owner,
                                     public IService,
                                     public IStart,
                                     public IUpdate,
                                     public ISceneReceiver,
                                     public IPlayerCreated {
public:
    void OnPlayerCreated(Player& player) override;

    void Unlock();

    bool IsBattleAreaCompleted(std::string_view battleAreaId) const;
    void SetFarNavigationEnabled(std::string_view battleAreaId, const NavigationLayer& layer, bool isActive);
    bool IsOnMissionScene() const; // this and GetHomeCityIndex work before OnStart
    int GetHomeCityIndex() const;

    int GetHeldAmount(ResourceType type) const { return _rewardsOnMission.ValueOr(type, 0); } // gained here, and paid at the exit

    void DebugResetTimer() { _missionGenerator->DebugResetTimer(); }

    void OnStart() override;
    void OnUpdate() override;
    void AddScene(Scene scene) override;

private:
    GameState& Game() const { return _gameStateService->GetGameState(); }

    void InitOnMissionLevel();
    void MarkPoints() const; // only while they do something
    void SetMissionRules(bool isOnMission);
    Routine StartMissionIntroRoutine();
    void ShowHaulInFights();
    void UpdatePresenter(bool isPlayerOnPoint, bool isMissionsUpdated);
    Routine EnterInToMissionFromHome();
    Routine ReviveRoutine();
    Routine ExitRoutine();
    void ExitFromMission(bool isMultipliedReward);

    const RobberyMissionsConfig& _config = Content::Only<RobberyMissionsConfig>();
    Uses<GameStateService> _gameStateService;
    std::optional<RobberyMissionGenerator> _missionGenerator;
    Own<RobberyMissionBattleActivator> _battleActivator; // only on an island
    Own<RobberyMissionPresenter> _missionPresenter;
    Own<RobberyMissionRewardPresenter> _rewardPresenter;
    Own<RevivePopupPresenter> _revivePopupPresenter;
    std::vector<Ref<RobberyMissionPoint>> _points;
    std::vector<Ref<BattleAreaActivity>> _battleAreaActivities;
    OrderedMap<ResourceType, int> _rewardsOnMission;
    Ref<Player> _player;
    bool _isUnlocked = false, _isOnMission = false, _isFirstTimeOnMission = false;
    bool _isLoadingScene = false, _isExiting = false, _isPlayerDead = false;
};

} // namespace Vantor
