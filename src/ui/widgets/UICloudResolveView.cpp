#include "ui/widgets/UICloudResolveView.h"

#include "platform/base/Text.h"
#include "platform/time/Tween.h"

#include <tuple>

namespace Vantor {

static constexpr float CloudResolveScaleTime = 0.3f; // seconds of real time: the settings window freezes the game

static void ShowValue(Label& label, const std::string& value, const std::string& other) {
    label.SetText(value.empty() ? "-" : value);
    label.SetColor(value == other ? Color(1, 1, 1) : Color(1, 0.79f, 0.24f));
}

bool IsFurtherOn(const SaveModel& model, const SaveModel& other) {
    auto reached = [](const SaveModel& game) {
        return std::tuple(game.Missions, game.BatLevel + int(game.IsBatInWork), game.BuiltWith, game.GunLevels, game.Respect);
    };
    return reached(model) > reached(other);
}

static std::string BatText(const SaveModel& model) {
    return model.IsBatInWork ? Format("{0}, SOON {1}", model.BatLevel, model.BatLevel + 1) : std::to_string(model.BatLevel);
}

void SaveView::SetModel(const SaveModel& model, const SaveModel& other) {
    static constexpr const char* captions[] = {"THIS PHONE", "YOUR ACCOUNT", "PLAYING NOW", "KEPT GAME"};
    SetCaption(captions[std::to_underlying(model.Place)]);
    _button->GetObject().GetDown<Label>(Inactive::Include).SetText(model.Place == SavePlace::Running ? "KEEP PLAYING" : "PLAY THIS");
    _icon->SetSprite(model.Place == SavePlace::Cloud ? _cloudSprite : _deviceSprite);
    const std::tuple<Ref<Label>, int SaveModel::*> numbers[] = {{_respectText, &SaveModel::Respect}, {_levelText, &SaveModel::Level},
        {_chapterText, &SaveModel::Chapter}, {_dollarsText, &SaveModel::Dollars}, {_gunsText, &SaveModel::Guns},
        {_gunLevelsText, &SaveModel::GunLevels}, {_clothesText, &SaveModel::Clothes}, {_materialsText, &SaveModel::Materials},
        {_builtWithText, &SaveModel::BuiltWith}};
    for (const auto& [label, number] : numbers) ShowValue(*label, std::to_string(model.*number), std::to_string(other.*number));
    ShowValue(*_nameText, model.Name, other.Name);
    ShowValue(*_missionText, model.Mission, other.Mission);
    ShowValue(*_playedText, model.Played, other.Played);
    ShowValue(*_playTimeText, model.PlayTime, other.PlayTime);
    ShowValue(*_batText, BatText(model), BatText(other));
    _furtherText->SetActive(IsFurtherOn(model, other));
}

void UICloudResolveView::OnPrepared() {
    _localSaveView->Button().Clicked.Subscribe(*this, [this] { LocalButtonClicked.Raise(); });
    _cloudSaveView->Button().Clicked.Subscribe(*this, [this] { CloudButtonClicked.Raise(); });
    _previousButton->Clicked.Subscribe(*this, [this] { PreviousButtonClicked.Raise(); });
    _nextButton->Clicked.Subscribe(*this, [this] { NextButtonClicked.Raise(); });
    _closeButton->Clicked.Subscribe(*this, [this] { CloseButtonClicked.Raise(); });
}

void UICloudResolveView::SetModel(const CloudResolveModel& model) {
    _localSaveView->SetModel(model.LocalSave, model.CloudSave);
    _cloudSaveView->SetModel(model.CloudSave, model.LocalSave);
    for (const Ref<UIButton>& button : {_previousButton, _nextButton}) button->SetActive(model.OtherCount > 1);
    _closeButton->SetActive(model.CanClose);
    bool isKept = model.CloudSave.Place == SavePlace::Kept;
    _titleText->SetText(isKept ? "KEPT GAMES" : "WHICH GAME GOES ON?");
    _hintText->SetText(isKept                  ? "You left these on this phone. The game that you leave now is kept, too.\n"
                                                 "Your other phones follow, or ask you if they have earned more since."
                       : model.IsKeptFurtherOn ? "A game that you left earlier is further on than both!\n"
                                                 "Find it in SETTINGS, KEPT GAMES. The other one goes there, too."
                                               : "Your other phones follow, or ask you if they have earned more since.\n"
                                                 "The other game is kept on this one: SETTINGS, KEPT GAMES.");
    if (model.OtherCount > 1) _cloudSaveView->SetCaption(Format("KEPT {0} OF {1}", model.OtherIndex + 1, model.OtherCount));
}

void UICloudResolveView::Show() {
    SetActive(true);
    KillTweens(*_root);
    _root->SetLocalScale(Vector3(0));
    ScaleTo(*_root, 1, CloudResolveScaleTime).With(Ease::OutBack);
}

void UICloudResolveView::Hide() {
    KillTweens(*_root);
    _root->SetLocalScale(Vector3(1));
    ScaleTo(*_root, 0.5f, CloudResolveScaleTime).With(Ease::InBack).OnComplete(*this, [this] { SetActive(false); });
}

} // namespace Vantor
