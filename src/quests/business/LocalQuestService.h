#pragma once

#include "core/services/Hooks.h"
#include "core/services/Services.h"
#include "quests/business/LocalQuest.h"
#include "quests/hud/QuestViewModel.h"
#include "units/character/PlayerHooks.h"

#include <string>
#include <vector>

namespace Vantor {

// Runs the endless loop of every unlocked business: a job, a cooldown, the same job again. Nothing of it is saved. A job's markers are
// always visible, but only a job that the story waits for gets the guidance arrow.
class LocalQuestService final : public Owner, public IService, public IUpdate, public IDestroy, public IPlayStarted {
public:
    static constexpr int BusinessRewardLootChestLevel = 0;

    struct LocalQuestFlowContext final : Owner {
        const BusinessesConfig::BusinessBinding* Binding = nullptr;
        Vantor::NavigationLayer NavigationLayer;
        Own<QuestViewModel> Model;
        Own<LocalQuestFlow> Flow = Make<LocalQuestFlow>();
        bool IsQuestStarted = false; // stays true during the cooldown
        int CompletedCount = 0; // since the level started
    };

    bool AtQuestCompleteAnimation = false; // while true, the story starts no new quest

    void OnPlayStarted() override; // starts the businesses that passed quests have unlocked
    void RunBusinessQuestLoop(const BusinessId& businessId); // ignores a business that is unknown or already running
    LocalQuestFlowContext* TryGetContext(const BusinessId& businessId) const;
    void GetBusinessNavigationTargetPoints(const BusinessId& businessId, std::vector<Vector3>& buffer) const; // clears the buffer first

    void DebugSkipQuest();

    void OnUpdate() override;

    void Destroy() override { StopRoutines(); }

private:
    Routine FlowLoopRoutine(Ref<LocalQuestFlowContext> context);
    Routine FlowIterationRoutine(Ref<LocalQuestFlowContext> context);
    Routine ShowLocalQuestCompleteRoutine(std::string title);
    const LocalQuestFlowContext* FindCalledByStory();

    std::vector<Own<LocalQuestFlowContext>> _contexts;
    std::vector<Vector3> _targets; // kept, so that a frame needs no memory
};

} // namespace Vantor
