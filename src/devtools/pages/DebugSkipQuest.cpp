#include "devtools/pages/DebugSkipQuest.h"

#include "platform/base/Text.h"
#include "quests/steps/SegmentFactory.h"
#include "story/QuestLineProvider.h"
#include "ui/developer/UIDebugGroup.h"
#include "world/levels/CityLoadService.h"

#include <climits>

namespace Vantor {

static void SkipQuest(const QuestConfig& quest) {
    for (const SegmentConfigs* configs : quest.StepLists()) {
        for (const auto& config : *configs) {
            Own<ISegment> step = SegmentFactory::Create(config, {.Layer = {"debug"}});
            if (auto* skippable = dynamic_cast<IDebugSkip*>(step.get())) skippable->DebugSkip();
        }
    }
}

// From one position of a chapter to another, which is left to be played. Positions count pre-quests, quests and post-quests together.
static void SkipPositions(const ChapterConfig* chapter, int from, int to) {
    std::vector<QuestOfLine> quests = ListQuests({&chapter, 1}, {});
    int count = int(quests.size());
    to = std::min(to, count);
    for (int position = std::clamp(from, 0, count); position != to; position += position < to ? 1 : -1)
        if (position < count) SkipQuest(quests[size_t(position)].Quest);
}

void DebugSkipQuest::SkipAllQuests(std::span<const ChapterConfig* const> chapters, LevelQuestLineState& state, int chapter, int quest) {
    if (chapter < 0 || chapter >= std::ssize(chapters) || quest < 0 || quest >= std::ssize(chapters[size_t(chapter)]->Quests))
        throw OutOfRange(Format("The quest line has no quest {0}.{1}", chapter + 1, quest + 1));
    auto firstVisible = [&](int index) { return int(chapters[size_t(index)]->PreQuests.size()); };

    int current = std::max(state.ChapterIndex, 0), position = state.QuestIndex;
    for (; current < chapter; ++current, position = 0) SkipPositions(chapters[size_t(current)], position, INT_MAX);
    if (current > chapter) {
        if (current < std::ssize(chapters)) {
            int lastVisible = firstVisible(current) + int(chapters[size_t(current)]->Quests.size()) - 1;
            if (int from = std::min(position, lastVisible); from > firstVisible(current))
                SkipPositions(chapters[size_t(current)], from, firstVisible(current));
        }
        position = firstVisible(chapter);
    }

    // Pre-quests that lie directly before the target are played rather than skipped.
    bool playsPreQuests = quest == 0 && position < firstVisible(chapter);
    int target = playsPreQuests ? position : firstVisible(chapter) + quest;
    SkipPositions(chapters[size_t(chapter)], position, target);
    state.ChapterIndex = chapter;
    state.QuestIndex = target;
}

void DebugSkipQuest::GoToQuest(int chapter, int quest) {
    auto& line = Services::Get<IQuestLineProvider>();
    SkipAllQuests(line.GetChapters(), line.GetState(), chapter, quest);
    Services::Get<GameStateService>().Save();
    Services::Get<CityLoadService>().ReloadAndRunActiveCity();
}

void DebugSkipQuest::AddDebugSkipQuest(UIDebugGroup& mainPage) {
    auto& line = Services::Get<IQuestLineProvider>();
    std::span<const ChapterConfig* const> chapters = line.GetChapters();
    if (chapters.empty()) return;
    int chapterCount = int(chapters.size());
    auto chapterOf = [=](double number) { return chapters[size_t(std::clamp(int(number), 1, chapterCount) - 1)]; };
    int savedChapter = line.GetState().ChapterIndex + 1;
    int savedQuest = std::max(line.GetState().QuestIndex - int(chapterOf(savedChapter)->PreQuests.size()), 0) + 1;

    UIDebugGroup& pickers = mainPage.AddHorizontalGroup("", true);
    UIDebugGroup& labels = mainPage.AddHorizontalGroup("", true);
    constexpr Color Back{0, 0, 0, 0.8f};
    Ref chapterLabel = *labels.AddLabelWithBackground(Format("CHAPTER: {0}", savedChapter), Back);
    Ref questLabel = *labels.AddLabelWithBackground(Format("QUEST: {0}", savedQuest), Back);
    int questCount = savedChapter > chapterCount ? 0 : int(chapterOf(savedChapter)->Quests.size());
    Ref chapterPicker = pickers.AddIntWidget("CHAPTER", savedChapter, 1, chapterCount, [](int) {});
    Ref questPicker = pickers.AddIntWidget("QUEST", savedQuest, 1, questCount, [](int) {});

    auto showQuest = [=](double number) {
        const auto& quests = chapterOf(chapterPicker->Data())->Quests;
        bool exists = number >= 1 && number <= double(quests.size());
        questLabel->SetText(Format("QUEST: {0}<br>{1}", int(number), exists ? quests[size_t(number) - 1].VisualName : std::string()));
    };
    questPicker->Updated.Subscribe(*questPicker, showQuest);
    chapterPicker->Updated.Subscribe(*chapterPicker, [=](double number) {
        const ChapterConfig& chapter = *chapterOf(number);
        chapterLabel->SetText(Format("CHAPTER: {0}<br>{1}", std::clamp(int(number), 1, chapterCount), chapter.ChapterName));
        showQuest(1);
        questPicker->SetMinMax(1, float(chapter.Quests.size()));
        questPicker->SetValues(0, "1");
    });
    labels.AddButtonWidget(
        "GO TO QUEST", [=] { GoToQuest(std::clamp(int(chapterPicker->Data()), 1, chapterCount) - 1, int(questPicker->Data()) - 1); });
}

} // namespace Vantor
