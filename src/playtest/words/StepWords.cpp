#include "playtest/words/Words.h"

#include "core/persistence/QuestStates.h"
#include "core/services/CoroutineHost.h"
#include "core/utility/StringExt.h"
#include "navigation/guidance/NavigationLayerSwitcher.h"
#include "playtest/runner/GameFacts.h"
#include "playtest/runner/ScriptRunner.h"
#include "quests/hud/QuestViewPresenter.h"
#include "quests/line/QuestLineService.h"
#include "quests/steps/SegmentFactory.h"

namespace Vantor {

static constexpr int StoryCity = 1;
static QuestStatus scriptedStepStatus = QuestStatus::Standby;

// The steps of a script's line, read as content.
static const SegmentConfigs& ReadSteps(const std::string& text) {
    static int count = 0;
    std::string id = Format("script_{0}", ++count);
    Problems problems = Content::Read(id + ".txt", "Chapter {Id: " + id + ", Quests: [{Segments: [" + text + "]}]}");
    if (!problems.Texts().empty()) throw InvalidData(problems.Texts().front());
    return Content::Get<ChapterConfig>(id).Quests.front().Segments;
}

// Some gates ask whether all steps of a kind are passed, so a step without fields must not stand later in the story as well.
static void DropFromStory(std::string_view kind) {
    for (const QuestOfLine& entry : ListQuests(Content::Only<QuestLineConfig>().GetCityChapters(StoryCity), {})) {
        auto& quest = const_cast<QuestConfig&>(entry.Quest);
        for (SegmentConfigs* steps : {&quest.PreSegments, &quest.Segments, &quest.PostSegments})
            std::erase_if(*steps, [&](const auto& step) { return step.Kind().KindName() == kind; });
    }
}

// Appends the steps to the first quest of the story, which every saved game has passed. Only scripts change content.
static void CountAsPassed(const std::string& text, bool) {
    const QuestConfig& first = Content::Only<QuestLineConfig>().GetCityChapters(StoryCity).front()->PreQuests.front();
    if (!text.contains(' ')) DropFromStory(text);
    for (const auto& step : ReadSteps(text))
        const_cast<QuestConfig&>(first).PostSegments.push_back(std::move(const_cast<OneOf<ISegmentConfig>&>(step)));
}

// Plays steps beside the quest line, one after the other, until one fails.
static Routine PlaySteps(const SegmentConfigs* configs) {
    auto& layers = Services::Get<NavigationLayerSwitcher>();
    static int count = 0;
    SegmentContext context{.Layer = layers.CreateLayer(Format("Script_{0}", ++count), QuestKind::Line, false)};
    QuestViewModel model;
    model.SetTitle("SCRIPT");
    context.Model = &model;
    Services::Get<QuestLineService>().RowPresenter().Observe(&model);
    Services::Get<QuestLineService>().RowPresenter().Show();
    Segments steps = SegmentFactory::Create(*configs, context);
    for (const auto& step : steps) {
        if (!step) throw InvalidData("this kind of step can't be played");
        step->Init();
    }
    SegmentDataHandler data;
    scriptedStepStatus = QuestStatus::Running;
    for (const auto& step : steps) {
        if (auto* handler = dynamic_cast<IQuestsViewHandler*>(step.get())) model.QuestText = handler->GetQuestAnnouncerText();
        data.TrySetData(*step);
        step->Start();
        while ((scriptedStepStatus = step->GetStatus()) < QuestStatus::Completed) co_await NextFrame();
        step->Stop();
        if (scriptedStepStatus == QuestStatus::Failed) break;
        SegmentCompleted().Raise(*step);
        data.TryGetData(*step);
    }
    co_await Until([] { return false; }); // what the steps have left running needs them and their layer
}

void AddStepWords() {
    ScriptRunner::AddPreparation("passed", CountAsPassed);
    ScriptRunner::AddAction(
        "step", [](const std::string& text) { Services::Get<CoroutineHost>().StartRoutine(PlaySteps(&ReadSteps(text))); });
    GameFacts::Add("step", [] { return std::string(NameOf(scriptedStepStatus)); });
}

} // namespace Vantor
