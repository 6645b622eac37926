#pragma once

#include "core/persistence/BodyPartType.h"
#include "core/utility/FormatText.h"
#include "inventory/info/UIInfoPanel.h"
#include "platform/base/Tables.h"
#include "platform/ui/Graphic.h"

#include <string>
#include <vector>

namespace Vantor {

// Everything that the cloth info panel shows.
struct ClothInfoModel {
    struct SlotIcon {
        bool IsAvailable = false; // the player wears this piece of the outfit
        std::shared_ptr<const Sprite> Icon;
        Color BackgroundColor;
    };

    std::string ClothTitle;
    std::shared_ptr<const Sprite> ClothIcon;
    Color ClothBackgroundColor, ClothHeaderColor, ClothHeaderGlowColor;
    int Health = 0, Armor = 0, Respect = 0;
    std::string OutfitName;
    OrderedMap<BodyPartType, SlotIcon> OutfitSlots; // empty: the cloth belongs to no outfit
    int OutfitRespectBonus = 0;
};

// A tile for one piece of clothing.
class UIClothSlot final : public Component {
public:
    void SetIcon(std::shared_ptr<const Sprite> sprite); // null: shows the empty background

    static void Describe(Describer<UIClothSlot>& type) { type.Fields<&UIClothSlot::_icon, &UIClothSlot::_emptyBackground>(); }

private:
    Ref<Image> _icon;
    Ref<Object> _emptyBackground;
};

// The panel about one piece of clothing and its outfit. ClothInfoPresenter drives it. It has no arrows: only weapons form a chain.
class UIClothInfoView final : public UIInfoPanel {
public:
    UIClothInfoView()
        : UIInfoPanel({.OpenScale = 0.5f, .OpenSeconds = 0.3f, .CloseScale = 0.3f, .CloseSeconds = 0.6f, .FadeOutSeconds = 0.5f}) {}

    void SetUI(const ClothInfoModel& model);
    void OnFrame() override;

    static void Describe(Describer<UIClothInfoView>& type) {
        using View = UIClothInfoView;
        type.Base<UIInfoPanel>();
        type.Fields<&View::_titleText, &View::_healthText, &View::_armorText, &View::_respectText, &View::_clothIcon, &View::_panelBack,
            &View::_panelFront, &View::_panelTip, &View::_header, &View::_glow>();
        type.Fields<&View::_outfitsBase, &View::_outfitInfoFormat, &View::_outfitInfoText, &View::_findText, &View::_bonus,
            &View::_bonusText, &View::_lock, &View::_clothSlotsUI, &View::_unavailableSlotAlpha, &View::_unavailableBonusAlpha>();
    }

private:
    void SetOutfit(const ClothInfoModel& model);

    Ref<Label> _titleText, _healthText, _armorText, _respectText, _outfitInfoText, _bonusText;
    Ref<Image> _clothIcon, _panelBack, _panelFront, _panelTip, _header, _glow;
    Ref<Object> _outfitsBase, _findText, _lock;
    Ref<AlphaGroup> _bonus;
    FormatText<3> _outfitInfoFormat{"<color=#f6c01b>{0} SET <size=50>{1}</color>/{2}</size>"};
    OrderedMap<BodyPartType, Ref<UIClothSlot>> _clothSlotsUI; // each with an Image and an AlphaGroup
    float _unavailableSlotAlpha = 1, _unavailableBonusAlpha = 1;
};

} // namespace Vantor
