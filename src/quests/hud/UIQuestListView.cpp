/*
 * Keeps at most one quest row expanded and passes clicks on the rows on as one event that carries
 * the quest's kind. A click only raises the event; the expanded row changes when Select is called.
 */
#include "quests/hud/UIQuestListView.h"

#include "platform/base/Text.h"
#include "platform/data/Enums.h"

namespace Vantor {

void UIQuestListView::Initialize() {
    for (const QuestViewPair& pair : _questViews) {
        pair.View->Initialize();
        pair.View->Collapse(true);
        pair.View->Button().Clicked.Subscribe(*this, [this, type = pair.Type] { ClickQuest(type); });
    }
}

void UIQuestListView::Select(QuestKind type, bool immediately) {
    // Looked up first, so a kind without a row throws before any state has changed.
    UIQuestView& view = GetQuestView(type);
    if (_selectedType == type) return;
    // Nothing is selected until the first call, so that call expands even the Line row, which
    // SelectedType already reports.
    if (_selectedType) GetQuestView(*_selectedType).Collapse(immediately);
    _selectedType = type;
    view.Expand(immediately);
}

UIQuestView& UIQuestListView::GetQuestView(QuestKind type) const {
    const QuestViewPair* pair = FindBy(_questViews, type, &QuestViewPair::Type);
    if (!pair) throw KeyNotFound(Format("The quest list has no row for {0}", NameOf(type)));
    return *pair->View;
}

void Check(const UIQuestListView& list, Problems& problems) {
    for (auto [kind, name] : MembersOf<QuestKind>())
        if (std::ranges::count(list._questViews, kind, &UIQuestListView::QuestViewPair::Type) != 1)
            problems.Add("questViews", Format("needs exactly one row for {0}", name));
}

} // namespace Vantor
