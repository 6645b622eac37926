#pragma once

#include "platform/base/Event.h"
#include "platform/ui/Graphic.h"
#include "ui/root/UIElement.h"
#include "ui/widgets/UIButton.h"

namespace Vantor {

enum class SavePlace { Device, Cloud, Running, Kept }; // Kept: on the device, beside the running game that the player has preferred

// What a saved game holds.
struct SaveModel {
    SavePlace Place = SavePlace::Device;
    int Respect = 0, Level = 0, Chapter = 0, Dollars = 0;
    int Guns = 0, GunLevels = 0, Clothes = 0, Materials = 0; // GunLevels: of all guns together
    int BuiltWith = 0; // materials
    int Missions = 0; // done
    int BatLevel = 1;
    bool IsBatInWork = false; // a better one is paid
    std::string Name; // the character's
    std::string Mission; // the name of the quest that comes next
    std::string Played; // when
    std::string PlayTime; // how long
};

bool IsFurtherOn(const SaveModel& model, const SaveModel& other); // by what the player can't lose or spend

struct CloudResolveModel {
    SaveModel LocalSave, CloudSave;
    int OtherIndex = 0, OtherCount = 1; // CloudSave is one of several that the player can look through
    bool CanClose = false; // without a choice
    bool IsKeptFurtherOn = false; // a game that the player left earlier has reached more than both
};

// The card of one saved game.
class SaveView final : public Component {
public:
    void SetModel(const SaveModel& model, const SaveModel& other); // what differs from the other game stands out

    void SetCaption(std::string_view caption) { _captionText->SetText(caption); }

    UIButton& Button() const { return *_button; }

    static void Describe(Describer<SaveView>& type) {
        type.Fields<&SaveView::_captionText, &SaveView::_icon, &SaveView::_deviceSprite, &SaveView::_cloudSprite>();
        type.Fields<&SaveView::_button, &SaveView::_respectText, &SaveView::_levelText, &SaveView::_chapterText, &SaveView::_dollarsText,
            &SaveView::_playedText, &SaveView::_nameText, &SaveView::_missionText, &SaveView::_gunsText, &SaveView::_gunLevelsText,
            &SaveView::_materialsText, &SaveView::_builtWithText, &SaveView::_batText, &SaveView::_playTimeText, &SaveView::_furtherText,
            &SaveView::_clothesText>();
    }

private:
    Ref<UIButton> _button;
    Ref<Image> _icon;
    std::shared_ptr<const Sprite> _deviceSprite, _cloudSprite;
    Ref<Label> _captionText, _respectText, _levelText, _chapterText, _dollarsText, _playedText, _nameText, _missionText, _gunsText,
        _gunLevelsText, _clothesText, _materialsText, _builtWithText, _batText, _playTimeText;
    Ref<Label> _furtherText; // marks the game in which more has been reached
};

// Asks the player which game goes on: the one on this device, or another one. It says what becomes of both.
class UICloudResolveView final : public UIElement {
public:
    Event<> LocalButtonClicked, CloudButtonClicked, PreviousButtonClicked, NextButtonClicked, CloseButtonClicked;

    void SetModel(const CloudResolveModel& model);
    void Show();
    void Hide();

    void OnPrepared() override;

    static void Describe(Describer<UICloudResolveView>& type) {
        type.Fields<&UICloudResolveView::_root, &UICloudResolveView::_localSaveView, &UICloudResolveView::_cloudSaveView,
            &UICloudResolveView::_previousButton, &UICloudResolveView::_nextButton, &UICloudResolveView::_closeButton,
            &UICloudResolveView::_titleText, &UICloudResolveView::_hintText>();
    }

private:
    Ref<Object> _root;
    Ref<SaveView> _localSaveView, _cloudSaveView;
    Ref<UIButton> _previousButton, _nextButton; // look through several other games
    Ref<UIButton> _closeButton;
    Ref<Label> _titleText, _hintText;
};

} // namespace Vantor
