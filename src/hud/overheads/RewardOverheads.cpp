/*
 * Drives the buttons that float over rewards, from hidden to shown and back. Show and Hide record
 * what is wanted, start the clip that the derived class supplies and hand it to Follow, which
 * records the reached state when that clip ends. The layered kind also changes clips from OnFrame,
 * through the same Follow, while it should be shown. Init sets the hidden state that all of this
 * starts from.
 */
#include "hud/overheads/RewardOverheads.h"

#include "core/logging/Logger.h"
#include "platform/base/Text.h"

namespace Vantor {

void UIRewardOverhead::Init() {
    JumpToHidden();
    _shouldBeShown = _isShown = false;
    BaseRectTransform().SetActive(false);
    _button->Clicked.Unsubscribe(*this); // the golden bat's is initialised twice
    _button->Clicked.Subscribe(*this, [this] { Clicked.Raise(); });
}

void UIRewardOverhead::Show() {
    // The exchange returns the old value, so a repeated Show starts no second clip.
    if (std::exchange(_shouldBeShown, true)) return;
    BaseRectTransform().SetActive(true);
    Follow(PlayShow());
}

void UIRewardOverhead::Hide() {
    if (std::exchange(_shouldBeShown, false)) Follow(PlayHide());
}

void UIRewardOverhead::Follow(Tween clip) {
    // The wanted state is copied when the clip starts. If Hide is called during the show clip, the
    // copied true no longer equals false, and the end of that clip changes nothing.
    clip.OnComplete(*this, [this, isWanted = _shouldBeShown] {
        if (isWanted != _shouldBeShown) return; // a newer clip has taken over
        _isShown = isWanted;
        if (!isWanted) BaseRectTransform().SetActive(false);
    });
}

void UIGoldBatOverhead::Init(int multiplier) {
    // This resets the base too, so calling it on a shown overhead hides it at once.
    Init();
    _multiplierText->SetText(Format(_multiplierFormat, multiplier));
}

void UILayeredRewardOverhead::JumpToHidden() {
    _layersController.Init();
    _sequenceStateController->PlayImmediately(HideAnim);
}

Tween UILayeredRewardOverhead::PlayShow() {
    DLog::Log("Show", LogLevel::Normal, this);
    // A negative index is replaced by layer 0, so there is a clip to play. OnFrame then plays
    // another one only when a different layer becomes active.
    _prevActiveLayer = std::max(_layersController.GetActiveLayerIndex(), 0);
    return _sequenceStateController->Play(_layersController.GetLayerId(_prevActiveLayer));
}

Tween UILayeredRewardOverhead::PlayHide() {
    DLog::Log("Hide", LogLevel::Normal, this);
    return _sequenceStateController->Play(HideAnim);
}

void UILayeredRewardOverhead::OnFrame() {
    if (!ShouldBeShown()) return;
    _layersController.Update();
    int layer = _layersController.GetActiveLayerIndex();
    if (layer < 0 || layer == _prevActiveLayer) return;
    _prevActiveLayer = layer;
    Follow(_sequenceStateController->Play(_layersController.GetLayerId(layer)));
    DLog::Log("Refresh", LogLevel::Normal, this);
}

void UIResourceCollectableOverhead::SetAmount(int amount) { _amountText->SetText(ToText(amount)); }

void UIWeaponCollectableOverhead::ImageRarityColorPack::SetColorFromRarity(Rarity rarity) const {
    if (const RarityColor* found = FindBy(Colors, rarity, &RarityColor::Rarity)) Image->SetColor(found->Color);
}

void UIWeaponCollectableOverhead::SetModel(const Model& model) {
    _titleBig->SetText(model.Title);
    _rarity->SetText(model.RarityText);
    _rarity->SetColor(model.RarityColor);

    _iconImage->SetSprite(model.Icon);
    Rectangle::Of(*_iconImage).SetAnchoredPosition(model.IconShift);
    _iconImage->GetObject().SetLocalScale(Vector3(model.IconScale));

    _frontStroke->SetColor(model.StrokeColor);
    for (const Ref<Image>& front : _fronts) front->SetRgb(model.StrokeColor);
    _backgroundColor->SetRgb(model.BackgroundColor);
    for (const Ref<Image>& glow : _backgroundGlows) glow->SetRgb(model.BackgroundGlow);
    _gradientImage->SetRgb(model.SmallGlowColor);

    _titleSmall->SetText(model.Title);
    _titleSmall->SetMaterial(model.UnderlayMaterial);
    // White is set explicitly, so a view that showed a legendary weapon before does not keep its
    // color.
    _titleSmall->SetColor(model.IsLegendary ? _legendaryTextColor : Color{1, 1, 1, 1});
}

} // namespace Vantor
