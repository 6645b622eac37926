#pragma once

#include "core/persistence/Rarity.h"
#include "core/utility/FormatText.h"
#include "platform/ui/Graphic.h"
#include "ui/overheads/OverheadLayersController.h"
#include "ui/overheads/UIOverheadElement.h"
#include "ui/tweening/TweenSequenceController.h"
#include "ui/widgets/UIButton.h"

#include <memory>
#include <string>
#include <vector>

namespace Vantor {

// Buttons over rewards that lie in the world. The rewards' controllers place them and listen to `Clicked`.

// Replaces an offer's overhead while the device is offline.
class UINoInternetOverhead final : public UIOverheadElement {};

// The base of the reward overheads. They show and hide with their own tween clips instead of an overhead animation.
class UIRewardOverhead : public UIOverheadElement {
public:
    Event<> Clicked;

    void Init() override;
    void Show() override;
    void Hide() override;

    static void Describe(Describer<UIRewardOverhead>& type) { type.Base<UIOverheadElement>().Fields<&UIRewardOverhead::_button>(); }

protected:
    virtual void JumpToHidden() = 0;
    virtual Tween PlayShow() = 0;
    virtual Tween PlayHide() = 0;
    void Follow(Tween clip); // sets IsShown to ShouldBeShown when the clip ends

private:
    Ref<UIButton> _button;
};

// A reward overhead with the clips "Show" and "Hide".
class UIClipRewardOverhead : public UIRewardOverhead {
public:
    static void Describe(Describer<UIClipRewardOverhead>& type) {
        type.Base<UIRewardOverhead>().Fields<&UIClipRewardOverhead::_sequenceController>();
    }

private:
    void JumpToHidden() override { _sequenceController->PlayImmediately("Hide"); }

    Tween PlayShow() override { return _sequenceController->Play("Show"); }

    Tween PlayHide() override { return _sequenceController->Play("Hide"); }

    Ref<TweenSequenceController> _sequenceController;
};

class UIMotorbikeRewardedOverhead final : public UIClipRewardOverhead {};

class UIGoldBatOverhead final : public UIClipRewardOverhead {
public:
    using UIClipRewardOverhead::Init;
    void Init(int multiplier); // of the bat's damage

    static void Describe(Describer<UIGoldBatOverhead>& type) {
        type.Base<UIClipRewardOverhead>().Fields<&UIGoldBatOverhead::_multiplierFormat, &UIGoldBatOverhead::_multiplierText>();
    }

private:
    FormatText<1> _multiplierFormat;
    Ref<Label> _multiplierText;
};

// A reward overhead that is small from afar and opens when the player comes near. It has a state for each layer, and "Hide".
class UILayeredRewardOverhead : public UIRewardOverhead {
public:
    void SetShowTarget(const Object& pivot) { _layersController.SetShowTarget(pivot); } // call it before showing

    void TryForceFar() { _layersController.SetPriorityLayer(_smallLayerIndex); }

    void DisableForceFar() { _layersController.SetPriorityLayer(-1); }

    void OnFrame() override;

    static void Describe(Describer<UILayeredRewardOverhead>& type) {
        using View = UILayeredRewardOverhead;
        type.Base<UIRewardOverhead>().Fields<&View::_layersController, &View::_smallLayerIndex, &View::_sequenceStateController>();
    }

private:
    static constexpr std::string_view HideAnim = "Hide";

    void JumpToHidden() override;
    Tween PlayShow() override;
    Tween PlayHide() override;

    OverheadLayersController _layersController;
    int _smallLayerIndex = 0;
    Ref<TweenSequenceStateController> _sequenceStateController;
    int _prevActiveLayer = 0;
};

class UIResourceCollectableOverhead final : public UILayeredRewardOverhead {
public:
    void SetAmount(int amount);

    static void Describe(Describer<UIResourceCollectableOverhead>& type) {
        type.Base<UILayeredRewardOverhead>().Fields<&UIResourceCollectableOverhead::_amountText>();
    }

private:
    Ref<Label> _amountText;
};

class UIWeaponCollectableOverhead final : public UILayeredRewardOverhead {
public:
    struct Model {
        std::string Title, RarityText;
        Color RarityColor;
        std::shared_ptr<const Sprite> Icon;
        float IconScale = 1;
        Vector2 IconShift; // canvas units
        Color StrokeColor, BackgroundColor, BackgroundGlow, SmallGlowColor;
        std::shared_ptr<Material> UnderlayMaterial; // of the small title
        bool IsLegendary = false;
    };

    // An image that has a color for each rarity.
    struct ImageRarityColorPack {
        struct RarityColor {
            Vantor::Rarity Rarity{};
            Platform::Color Color;
        };

        Ref<Platform::Image> Image;
        std::vector<RarityColor> Colors;

        void SetColorFromRarity(Rarity rarity) const; // ignores a rarity that is not listed; not used in this city
    };

    void SetModel(const Model& model);

    static void Describe(Describer<UIWeaponCollectableOverhead>& type) {
        using View = UIWeaponCollectableOverhead;
        type.Base<UILayeredRewardOverhead>()
            .Fields<&View::_legendaryTextColor, &View::_titleBig, &View::_titleSmall, &View::_rarity, &View::_frontStroke,
                &View::_backgroundColor, &View::_backgroundGlows, &View::_fronts, &View::_iconImage, &View::_gradientImage,
                &View::_imageRarityColorPacks>();
    }

private:
    Color _legendaryTextColor;
    Ref<Label> _titleBig, _titleSmall, _rarity;
    Ref<Image> _frontStroke, _backgroundColor, _iconImage, _gradientImage;
    std::vector<Ref<Image>> _backgroundGlows, _fronts;
    std::vector<ImageRarityColorPack> _imageRarityColorPacks;
};

} // namespace Vantor
