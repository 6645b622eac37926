#pragma once

#include "core/Core.h"
#include "platform/ui/Graphic.h"
#include "platform/ui/Rectangle.h"
#include "ui/tweening/TweenSequenceController.h"

#include <vector>

namespace Vantor {

// One tile of a roll chest: a possible reward in the colors of its rarity.
class UIRollingItem final : public Component {
public:
    int Rarity = 0;

    Rectangle& Rect() const { return Rectangle::Of(*this); }

    void SetIcon(std::shared_ptr<const Sprite> icon) { _iconImage->SetSprite(std::move(icon)); }

    void SetColors(Color background, Color glow, Color stroke);

    void SetIsBestReward(bool isBestLoot) { _bestLoorRoot->SetActive(isBestLoot); }

    void Select(bool immediately) { _sequenceController->Play("Select", immediately); }

    void Deselect(bool immediately) { _sequenceController->Play("Deselect", immediately); }

    static void Describe(Describer<UIRollingItem>& type) {
        using Item = UIRollingItem;
        type.Fields<&Item::_sequenceController, &Item::_iconImage, &Item::_backgroundGraphic, &Item::_backgroundGlowGraphic,
            &Item::_strokeGraphic, &Item::_bestLoorRoot>();
    }

private:
    Ref<TweenSequenceController> _sequenceController;
    Ref<Image> _iconImage;
    Ref<Graphic> _backgroundGraphic, _backgroundGlowGraphic, _strokeGraphic;
    Ref<Object> _bestLoorRoot;
};

// A horizontal reel of tiles that wraps around. It spins to the tile that its caller has chosen.
class UIRollingSlot final : public Component {
public:
    void Initialize();
    UIRollingItem& GetInstance(); // a new tile, hidden
    void Fill(std::span<const Ref<UIRollingItem>> rollingItems); // copies them as often as the window needs
    Tween PlayTransition(); // the tiles slide from where they are into the reel
    Routine Roll(int index); // an index into the tiles given to Fill
    void Dispose(); // destroys all tiles of the reel

    void OnFrame() override;

    static void Describe(Describer<UIRollingSlot>& type) {
        using Slot = UIRollingSlot;
        type.Fields<&Slot::_prefabItem, &Slot::_duration, &Slot::_view, &Slot::_space, &Slot::_arrows, &Slot::_punchArrows,
            &Slot::_rollCurves>();
    }

private:
    struct Entry {
        Ref<UIRollingItem> Item;
        float Position = 0; // canvas units along the reel
    };

    Vector2 PlaceOf(const Entry& entry, float offset) const;
    void UpdatePosition(float position);
    Tween DoMoreSpace(float offset); // moves the other tiles away from the current one; negative: back

    Ref<UIRollingItem> _prefabItem;
    float _duration = 0; // seconds of one spin
    Ref<Rectangle> _view; // the window
    float _space = 0; // canvas units after each tile
    std::vector<Ref<Object>> _arrows;
    Curve _punchArrows; // the arrows' scale by the nearest tile's distance from the center, in tile widths
    std::vector<Curve> _rollCurves; // used in turn

    std::vector<Entry> _entries;
    float _length = 0, _position = 0; // canvas units: one turn; how far it has turned
    int _rolledCount = 0;
    Ref<UIRollingItem> _currentItem, _nearestItem;
    Tween _rollTween;
};

} // namespace Vantor
