#pragma once

#include "core/Core.h"
#include "core/persistence/ResourceType.h"
#include "platform/base/Tables.h"
#include "platform/tweens/Tween.h"
#include "platform/ui/Graphic.h"
#include "platform/view/Renderers.h"

#include <memory>
#include <string>
#include <vector>

namespace Vantor {

// One "+5" line: an icon and a text that fade together. It has either an image and a label, or a sprite and a text in the world.
class ResourceDisplay final : public Component {
public:
    struct Line {
        std::shared_ptr<const Sprite> Icon;
        std::string Text;
        ResourceType LastType = ResourceType::Dollar;
        float Timer = 0; // seconds shown
        float Alpha = 0;
        bool Active = false; // shown and timing; a line that is not may still be fading
        bool IsEnabled = false; // false: not drawn
    };

    Line State;

    void Show(Line line); // stops its tweens
    void Pop();
    Tween Fade(float alpha, float seconds);
    void Disable();

    void OnPrepared() override;

    static void Describe(Describer<ResourceDisplay>& type) {
        type.Optional<&ResourceDisplay::_image, &ResourceDisplay::_label, &ResourceDisplay::_sprite, &ResourceDisplay::_worldText>();
    }

private:
    float Alpha() const { return State.Alpha; }

    void SetAlpha(float alpha);

    Object& IconObject() const { return _image ? _image->GetObject() : _sprite->GetObject(); }

    Ref<Image> _image;
    Ref<Label> _label;
    Ref<SpriteRenderer> _sprite;
    Ref<WorldText> _worldText;
    Vector3 _initialScale{1}; // of the icon
};

// Shows the wallet's gains as a short stack of lines, the newest first. Gains of a resource add up while its line shows.
class ResourceFeedback final : public Component {
public:
    void SetTracking(bool isTracking) { _isTracking = isTracking; }

    void SetAllowHide(bool isAllowedHide) { _isAllowedHide = isAllowedHide; }

    void SetTemporaryShown(bool isShown); // sums and timers stay

    const std::vector<Ref<ResourceDisplay>>& Displays() const { return _resourceDisplays; }

    void OnStarted() override;
    void OnFrame() override;

    static void Describe(Describer<ResourceFeedback>& type) {
        type.Fields<&ResourceFeedback::_resourceDisplays, &ResourceFeedback::_fadeTime, &ResourceFeedback::_ignoredTypes>();
    }

private:
    void OnAmountChange(ResourceType type, int delta);
    void MoveDown(const ResourceDisplay& from, ResourceDisplay& to);

    std::vector<Ref<ResourceDisplay>> _resourceDisplays;
    float _fadeTime = 0; // seconds that a line stays
    std::vector<ResourceType> _ignoredTypes;

    OrderedMap<ResourceType, int> _amounts;
    bool _isTracking = true, _isAllowedHide = true;
};

} // namespace Vantor
