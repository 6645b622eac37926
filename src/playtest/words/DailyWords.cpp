/*
 * Lets scripts unlock a skill through a first daily quest and check talents and daily quests. Each
 * fact fetches its service, button or saved state when it is queried, so nothing here holds a
 * pointer between queries. Window and badge facts reflect the live UI, while stash and slot facts
 * read the saved game.
 */
#include "playtest/words/Words.h"

#include "activities/daily_quests/DailyQuestService.h"
#include "core/persistence/StateServices.h"
#include "economy/talents/TalentsService.h"
#include "hud/buttons/UIDailyQuestsButton.h"
#include "hud/buttons/UITalentButton.h"
#include "playtest/runner/GameFacts.h"
#include "playtest/runner/ScriptRunner.h"
#include "ui/root/UISystem.h"

namespace Vantor {

void AddDailyWords() {
    ScriptRunner::AddAction("firstjob", [](const std::string& id) { // as a talent does whose skill comes with a daily quest
        Services::Get<DailyQuestService>().UnlockSkillWithFirstQuest(PlayerSkillType::BoatSteer, id);
    });
    GameFacts::Add("talents", [] { return double(Services::Get<TalentsService>().CountPurchased()); });
    GameFacts::Add("talents.isOpen", [] { return Services::Get<TalentsService>().GetPresenter().IsOpened(); });
    GameFacts::Add("talents.hasBadge", [] { return UISystem::Get<UITalentButton>().IsNotifying(); });
    GameFacts::Add("daily.isOpen", [] { return Services::Get<DailyQuestService>().GetPresenter().IsOpened(); });
    GameFacts::Add("daily.hasBadge", [] { return UISystem::Get<UIDailyQuestsButton>().IsNotifying(); });
    // Shifted by one to agree with the slot names below: tracked index 0 reads as 1, which is
    // "daily.slot1".
    GameFacts::Add("daily.tracked", [] { return double(Services::Get<DailyQuestService>().TrackedIndex() + 1); });
    GameFacts::Add("daily.isWaiting", [] { return Services::Get<DailyQuestService>().StashOnCooldown(); });
    GameFacts::Add("daily.stash", [] { return double(SavedGame().DailyQuestsState.StashProgress); });
    GameFacts::Add("daily.cycle", [] { return double(SavedGame().DailyQuestsState.StashTakenCount); });
    for (size_t index = 0; index < DailySlotCount; ++index) {
        // The index is captured by value because the lambda is called after the loop has ended.
        GameFacts::Add(Format("daily.slot{0}", index + 1), [index]() -> std::string {
            const auto& slots = SavedGame().DailyQuestsState.Slots;
            // The size is tested first, so a slot the save does not have yet reads "Empty" just
            // like one without an id.
            if (index >= slots.size() || slots[index].Id.empty()) return "Empty";
            return slots[index].RewardPending ? "Pending" : std::string(slots[index].Id);
        });
    }
}

} // namespace Vantor
