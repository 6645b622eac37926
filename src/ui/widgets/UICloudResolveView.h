#pragma once

#include "platform/base/Event.h"
#include "platform/ui/Graphic.h"
#include "ui/root/UIElement.h"
#include "ui/widgets/UIButton.h"

namespace Vantor {

// What a card tells of a saved game.
struct SaveModel {
    int Respect = 0;
    std::string Quest; // the name of the next one; none when the story is done
    int EndlessQuest = 1; // its number, after the story
};

struct CloudResolveModel {
    SaveModel LocalSave, CloudSave;
};

// The card of one saved game.
class SaveView final : public Component {
public:
    void SetModel(const SaveModel& model);

    UIButton& Button() const { return *_button; }

    static void Describe(Describer<SaveView>& type) {
        type.Fields<&SaveView::_button, &SaveView::_respectText, &SaveView::_questText, &SaveView::_endlessQuestFormat>();
    }

private:
    Ref<UIButton> _button;
    Ref<Label> _respectText, _questText;
    std::string _endlessQuestFormat;
};

// Asks the player which game goes on: the one on this device, or the one in the cloud.
class UICloudResolveView final : public UIElement {
public:
    Event<> LocalButtonClicked, CloudButtonClicked;

    void SetModel(const CloudResolveModel& model);
    void Show();
    void Hide();

    void OnPrepared() override;

    static void Describe(Describer<UICloudResolveView>& type) {
        type.Fields<&UICloudResolveView::_root, &UICloudResolveView::_localSaveView, &UICloudResolveView::_cloudSaveView>();
    }

private:
    Ref<Object> _root;
    Ref<SaveView> _localSaveView, _cloudSaveView;
};

} // namespace Vantor
