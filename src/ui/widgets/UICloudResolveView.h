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
    std::string Played; // when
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
        type.Fields<&SaveView::_captionText, &SaveView::_icon, &SaveView::_deviceSprite, &SaveView::_cloudSprite>();
        type.Fields<&SaveView::_button, &SaveView::_respectText, &SaveView::_levelText, &SaveView::_chapterText, &SaveView::_dollarsText,
            &SaveView::_playedText>();
    }

private:
    Ref<UIButton> _button;
    Ref<Image> _icon;
    std::shared_ptr<const Sprite> _deviceSprite, _cloudSprite;
    Ref<Label> _captionText, _respectText, _levelText, _chapterText, _dollarsText, _playedText;
};

// Asks the player which game to keep: the one on this device, or another one.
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
