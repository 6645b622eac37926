/*
 * Lets test scripts pause, resume and skip the quest line, and read where it stands and what the
 * player sees of it. Names such as "2.3" count from one, while the code behind them counts from
 * zero; SkipToQuest and CurrentQuestName convert in opposite directions and must stay in step.
 * Facts added through AddLineFact answer "none" until the quest line is initialized, so a script
 * may ask for them at any time, even between levels.
 */
#include "playtest/words/Words.h"

#include "devtools/pages/DebugSkipQuest.h"
#include "playtest/runner/GameFacts.h"
#include "playtest/runner/ScriptRunner.h"
#include "quests/hud/QuestViewPresenter.h"
#include "quests/hud/UIQuestListView.h"
#include "quests/line/QuestLineService.h"
#include "quests/phone/UIPhoneMessageView.h"
#include "story/QuestLineProvider.h"
#include "ui/root/UISystem.h"
#include "ui/widgets/TouchPlace.h"

namespace Vantor {

static Routine SkipToQuest(std::string name) {
    // Without the dot, "2.3" is read as the two numbers 2 and 3 and not as one fraction. It leads
    // to GoToQuest(1, 2).
    std::ranges::replace(name, '.', ' ');
    auto [chapter, quest] = ReadNumbers<2>(name);
    co_await Until([] { return Services::TryGet<QuestLineService>() && Services::Get<QuestLineService>().IsInitialized(); });
    // The skip needs a level that stands. It is waited for again afterwards, so that the script's
    // next line finds the level of the new quest.
    co_await UntilLevelStands();
    DebugSkipQuest::GoToQuest(int(chapter) - 1, int(quest) - 1);
    co_await UntilLevelStands();
}

// "2.3" is the third visible quest of the second chapter. Pre-quests are "2.0".
static std::string CurrentQuestName() {
    auto* line = Services::TryGet<IQuestLineProvider>();
    if (!line) return "none";
    const LevelQuestLineState& state = line->GetState();
    // A negative chapter index is taken as the first chapter. An index past the last chapter means
    // that the story is over, and the name is "loop".
    int chapter = std::max(state.ChapterIndex, 0);
    if (chapter >= std::ssize(line->GetChapters())) return "loop";
    int preQuests = int(line->GetChapters()[size_t(chapter)]->PreQuests.size());
    // Pre-quests come first in the index. With two of them, index 4 is visible quest 3, while
    // indices 0 and 1 both give 0.
    return Format("{0}.{1}", chapter + 1, std::max(state.QuestIndex - preQuests + 1, 0));
}

static void AddLineFact(std::string name, Fact (*read)(const QuestLineService& line)) {
    // The service is looked up at each reading and not captured, since it can go and come back
    // with a level.
    GameFacts::Add(std::move(name), [read] {
        const auto* line = Services::TryGet<QuestLineService>();
        return line && line->IsInitialized() ? read(*line) : Fact(std::string("none"));
    });
}

static std::string OrNone(std::string_view text) { return std::string(text.empty() ? "none" : text); }

static UIQuestView& MainQuestRow() { return UISystem::Get<UIQuestListView>().GetQuestView(QuestKind::Line); }

void AddQuestWords() {
    // The pause is a static flag, so it can be set before the service exists. "story" clears it,
    // either before the start or in the middle of a script.
    ScriptRunner::AddPreparation("paused", [](const std::string&, bool) { QuestLineService::IsPaused = true; });
    ScriptRunner::AddPreparation("story", [](const std::string&, bool) { QuestLineService::IsPaused = false; });
    ScriptRunner::AddAction("story", [](const std::string&) { QuestLineService::IsPaused = false; });
    ScriptRunner::AddCommand("skip", SkipToQuest);
    ScriptRunner::AddAction("cheat", [](const std::string&) { Services::Get<QuestLineService>().DebugSkipQuest(); });

    using Line = const QuestLineService&;
    GameFacts::Add("quest", CurrentQuestName);
    AddLineFact("quest.step", [](Line line) -> Fact { return OrNone(line.RunningStepKind()); });
    AddLineFact("quest.text", [](Line line) -> Fact {
        const QuestViewModel* model = line.RowPresenter().Observed();
        return OrNone(model ? model->QuestText : "");
    });
    AddLineFact("quest.title", [](Line) -> Fact { return OrNone(MainQuestRow().Header().Title()); });
    AddLineFact("quest.isShown", [](Line) -> Fact { return MainQuestRow().Alpha() > 0; });
    AddLineFact("phone.isOn", [](Line) -> Fact { return UISystem::Get<UIPhoneMessageView>().InUse.Any(); });
    AddLineFact(
        "phone.isSeen", [](Line) -> Fact { return FindTouchPlace(UISystem::Get<UIPhoneMessageView>().Button().GetObject()).has_value(); });
}

} // namespace Vantor
