/*
 * Fills two cards with the local and the cloud save, passes on their clicks as events of the view,
 * and scales the view in and out.
 */
#include "ui/widgets/UICloudResolveView.h"

#include "platform/base/Text.h"
#include "platform/tweens/Tween.h"

namespace Vantor {

static constexpr float CloudResolveScaleTime = 0.3f; // seconds of real time: the settings window freezes the game

void SaveView::SetModel(const SaveModel& model) {
    _respectText->SetText(std::to_string(model.Respect));
    // Without a quest name the card shows the number of the endless quest, put into the format
    // text.
    _questText->SetText(model.Quest.empty() ? Format(_endlessQuestFormat, model.EndlessQuest) : model.Quest);
}

void UICloudResolveView::OnPrepared() {
    _localSaveView->Button().Clicked.Subscribe(*this, [this] { LocalButtonClicked.Raise(); });
    _cloudSaveView->Button().Clicked.Subscribe(*this, [this] { CloudButtonClicked.Raise(); });
}

void UICloudResolveView::SetModel(const CloudResolveModel& model) {
    _localSaveView->SetModel(model.LocalSave);
    _cloudSaveView->SetModel(model.CloudSave);
}

void UICloudResolveView::Show() {
    SetActive(true);
    // A hide still under way would otherwise end by deactivating the view that was just opened.
    KillTweens(*_root);
    _root->SetLocalScale(Vector3(0));
    ScaleTo(*_root, 1, CloudResolveScaleTime).With(Ease::OutBack);
}

void UICloudResolveView::Hide() {
    KillTweens(*_root);
    // Starts the shrinking from full size, even if the opening was cut short.
    _root->SetLocalScale(Vector3(1));
    ScaleTo(*_root, 0.5f, CloudResolveScaleTime).With(Ease::InBack).OnComplete(*this, [this] { SetActive(false); });
}

} // namespace Vantor
