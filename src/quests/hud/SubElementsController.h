#pragma once

#include "core/services/Hooks.h"
#include "core/services/Services.h"
#include "quests/hud/SubElementBehaviour.h"
#include "quests/hud/UIQuestView.h"

#include <vector>

namespace Vantor {

using SubElementBehaviours = std::vector<Own<ISubElementBehaviour>>;

// Makes the behaviour that suits a resource, and binds it to a line of the main quest's row.
class SubElementFactory {
public:
    explicit SubElementFactory(UIQuestView& view) : _view(view) {}

    Own<ISubElementBehaviour> CreateResourceBehaviour(ResourceAmount resourceAmount, int index, const ConstructionState* state) const;

private:
    Ref<UIQuestView> _view;
};

// Owns the resource lines of the running step. It ticks off the completed ones, and keeps the guidance on one line that is not completed
// yet.
class SubElementsController final : public Owner, public IService, public IStart, public IUpdate {
public:
    SubElementFactory Factory() const { return SubElementFactory(*_view); }

    void Add(SubElementBehaviours behaviours); // a behaviour's position is the index of its line
    void Clear();
    void Select(int index);

    void SetActiveButtons(bool isActive) { _isActiveButtons = isActive; }

    void ReturnToSelectedNavigation();
    bool AreAnySelected() const; // not used in this city

    void OnStart() override;
    void OnUpdate() override;

private:
    static constexpr int NoLine = -1;

    void OnSubElementClicked(int index);
    void UpdateLine(int index);
    int FirstUncompleted() const;

    ISubElementBehaviour& Behaviour(int index) const { return *_behaviours.at(size_t(index)); }

    SubElementBehaviours _behaviours;
    Ref<UIQuestView> _view;
    int _selectedIndex = NoLine;
    bool _isActiveButtons = true;
};

} // namespace Vantor
