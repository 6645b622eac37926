/*
 * Keeps the behaviours, the lines of the view and the selected index in step. Add starts the
 * behaviours and selects the first line; the update then compares completion with what the view
 * shows and moves the selection on when its line is done. Clear stops them all before the next
 * step's lines are added.
 */
#include "quests/hud/SubElementsController.h"

#include "navigation/guidance/NavigationLayerSwitcher.h"
#include "quests/hud/UIQuestListView.h"
#include "ui/root/UISystem.h"

namespace Vantor {

void SubElementsController::OnStart() {
    _view = UISystem::Get<UIQuestListView>().GetQuestView(QuestKind::Line);
    _view->SubElementClicked.Subscribe(*this, &SubElementsController::OnSubElementClicked);
}

void SubElementsController::Add(SubElementBehaviours behaviours) {
    for (Own<ISubElementBehaviour>& behaviour : behaviours) {
        // Taken before the push, so it is the new behaviour's position; adding without a Clear
        // continues the numbering.
        int index = int(_behaviours.size());
        _behaviours.push_back(std::move(behaviour));
        Behaviour(index).Init();
        Behaviour(index).Start();
        _view->ShowSubElement(index);
        _view->SetComplete(index, false);
    }
    if (_behaviours.empty()) return;
    Select(0);
    ReturnToSelectedNavigation(); // also when the first line is completed already
}

void SubElementsController::Clear() {
    for (const Own<ISubElementBehaviour>& behaviour : _behaviours) behaviour->Stop();
    _behaviours.clear();
    _view->ClearSubElementSelection();
    _view->HideSubElements();
    // Needed because the list is empty now, and looking up the old index would throw.
    _selectedIndex = NoLine;
}

void SubElementsController::Select(int index) {
    // Looked up first, so an index out of range throws before the selection has changed.
    ISubElementBehaviour& behaviour = Behaviour(index);
    if (_selectedIndex != NoLine) Behaviour(_selectedIndex).SetUnselected();
    _selectedIndex = index;
    _view->SelectSubElement(index);
    behaviour.SetSelected();
    if (!behaviour.IsCompleted()) ReturnToSelectedNavigation();
}

void SubElementsController::OnSubElementClicked(int index) {
    if (_isActiveButtons && index != _selectedIndex) Select(index);
}

void SubElementsController::ReturnToSelectedNavigation() {
    if (_selectedIndex != NoLine) Services::Get<NavigationLayerSwitcher>().ChooseLayer(Behaviour(_selectedIndex).GetNavigationLayer());
}

bool SubElementsController::AreAnySelected() const { return _selectedIndex != NoLine && FirstUncompleted() != NoLine; }

int SubElementsController::FirstUncompleted() const {
    for (int i = 0; i < std::ssize(_behaviours); ++i)
        if (!Behaviour(i).IsCompleted()) return i;
    return NoLine;
}

void SubElementsController::UpdateLine(int index) {
    ISubElementBehaviour& behaviour = Behaviour(index);
    if (behaviour.ShouldBeHidden() && !_view->IsElementHidden(index)) _view->HideSubElement(index);
    bool isCompleted = behaviour.IsCompleted();
    // The view remembers the last known completion, so the calls below run on a change alone. A
    // line can also fall back, for example when the resource is spent, and then its navigation
    // starts again.
    if (isCompleted == _view->IsCompleted(index)) return;
    _view->SetComplete(index, isCompleted);
    isCompleted ? behaviour.Complete() : behaviour.StartNavigation();
}

void SubElementsController::OnUpdate() {
    for (int i = 0; i < std::ssize(_behaviours); ++i) UpdateLine(i);
    if (_selectedIndex != NoLine && !Behaviour(_selectedIndex).IsCompleted()) return;
    if (int next = FirstUncompleted(); next != NoLine) {
        Select(next);
    } else if (_selectedIndex != NoLine) {
        for (const Own<ISubElementBehaviour>& behaviour : _behaviours) behaviour->StopNavigation();
        // Makes this branch run once. Should a line become uncompleted later, FirstUncompleted
        // finds it and it is selected again.
        _selectedIndex = NoLine;
        _view->SelectHeader();
    }
}

} // namespace Vantor
