#pragma once

#include "core/services/Hooks.h"
#include "core/services/Services.h"
#include "navigation/guidance/NavigationLayer.h"
#include "player/hub/PlayerSkillType.h"
#include "core/Core.h"

#include <span>
#include <string>

namespace Vantor {

struct DailyQuestsConfig;
struct DailyQuestsState;
struct IWindowPresenter;
class NavigationLayerSwitcher;

// Runs the daily quests: refills three slots from their pools, tracks one of them on the HUD, and pays the rewards that the player claims.
// Nothing happens before `Run`.
class DailyQuestService final : public Owner, public IService, public IStart, public IUpdate {
public:
    DailyQuestService();
    ~DailyQuestService() override;

    void Init(); // once a level, after the quest line
    void Run() { Run(false); }

    void UnlockIds(std::span<const std::string> unlockedDailyIds);
    void UnlockSkill(PlayerSkillType type);
    void UnlockSkillWithFirstQuest(PlayerSkillType type, std::string firstQuestId); // once the talent screen has closed

    bool TryTrackQuest(int index); // -1 is the quest line; false: it is tracked already
    void DisableAutoSwitching(); // returns to the quest line
    void StartAutoSwitchingTapHint();
    void StopAutoSwitchingTapHint();
    void ForceRefreshButton();

    bool IsOneTimeCompleted(std::string_view id) const;
    bool AnimationInProgress() const; // the phone message or a completion is being shown
    bool StashOnCooldown() const;
    bool HasAnyActive() const;
    bool HasAnyPendingReward() const;
    int TrackedIndex() const { return _trackedIndex; }
    IWindowPresenter& GetPresenter() const;

    void OnStart() override;
    void OnUpdate() override;

private:
    void Run(bool onLoad);
    int _trackedIndex = -1;
};

} // namespace Vantor
