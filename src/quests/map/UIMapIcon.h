#pragma once

#include "platform/tweens/Tween.h"
#include "quests/map/MapIconSpecification.h"
#include "ui/widgets/UIButton.h"

#include <array>
#include <memory>
#include <optional>
#include <span>
#include <string_view>
#include <vector>

namespace Vantor {

// An icon on the world map, pooled by UIMapView. It shows more or less detail depending on the zoom.
class UIMapIcon final : public Component {
public:
    struct Layer {
        float MaxDistance = 1; // the largest normalized zoom at which it shows
        Ref<AlphaGroup> Group;
    };

    Event<UIMapIcon&> Click;

    void Setup(const MapIconSpecification& specification); // keeps nothing of an earlier use
    void SetSelected(bool isSelected);
    void SetTitle(std::string_view title);
    void SetPrimaryIconSprite(const std::shared_ptr<const Sprite>& sprite);
    void SetSecondaryIconSprite(const std::shared_ptr<const Sprite>& sprite);
    void ActivatePower(int power);

    Object& TapArea() const { return _buttons.at(0)->GetObject(); }

    Vector2 MapPoint() const { return Rectangle::Of(*this).AnchorMin(); }

    void SetAnchors(Vector2 anchor) { Rectangle::Of(*this).SetAnchors(anchor, anchor); }

    void UpdateDistanceLayers(float normalizedScale);
    void StartBounce();
    void StopBounce();

    void OnPrepared() override;

    static void Describe(Describer<UIMapIcon>& type) {
        using I = UIMapIcon;
        type.Optional<&I::_titleText, &I::_powerText, &I::_primaryIconImages, &I::_secondaryIconImages, &I::_buttons, &I::_selectedRoots,
            &I::_unselectedRoots, &I::_distanceLayers>();
    }

private:
    Ref<Label> _titleText, _powerText;
    std::vector<Ref<Image>> _primaryIconImages, _secondaryIconImages;
    std::vector<Ref<UIButton>> _buttons;
    std::vector<Ref<Object>> _selectedRoots, _unselectedRoots;
    std::vector<Layer> _distanceLayers; // in rising order

    Vector3 _startScale;
    Tween _bounceSequence;
    Ref<AlphaGroup> _currentLayer;
};

} // namespace Vantor
