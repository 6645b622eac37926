#pragma once

#include "quests/hud/UIQuestView.h"
#include "quests/steps/Segment.h"

namespace Vantor {

// The HUD's block of quest rows, one for each kind of quest. The selected row is expanded, the others are collapsed.
class UIQuestListView final : public FadingHudElement {
public:
    struct QuestViewPair {
        QuestKind Type = QuestKind::Line;
        Ref<UIQuestView> View;
    };

    Event<QuestKind> ClickedQuest;

    void Initialize();
    void Select(QuestKind type, bool immediately);

    QuestKind SelectedType() const { return _selectedType.value_or(QuestKind::Line); }

    UIQuestView& GetQuestView(QuestKind type) const; // throws KeyNotFound for a kind without a row

    Object& GetTapTutorialPivot(QuestKind type) const { return GetQuestView(type).TapTutorialPivot(); }

    void ClickQuest(QuestKind type) { ClickedQuest.Raise(type); }

    static void Describe(Describer<UIQuestListView>& type) { type.Base<FadingHudElement>().Fields<&UIQuestListView::_questViews>(); }

private:
    friend void Check(const UIQuestListView& list, Problems& problems);

    std::vector<QuestViewPair> _questViews;
    std::optional<QuestKind> _selectedType;
};

} // namespace Vantor
