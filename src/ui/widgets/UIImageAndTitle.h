#pragma once

#include "core/Core.h"
#include "platform/ui/Graphic.h"

namespace Vantor {

// An icon with a caption, such as a perk below the boss bar.
class UIImageAndTitle final : public Component {
public:
    void SetImage(std::shared_ptr<const Sprite> sprite) { _image->SetSprite(std::move(sprite)); }

    void SetTitle(std::string_view title) { _title->SetText(title); }

    static void Describe(Describer<UIImageAndTitle>& type) { type.Fields<&UIImageAndTitle::_image, &UIImageAndTitle::_title>(); }

private:
    Ref<Image> _image;
    Ref<Label> _title;
};

} // namespace Vantor
