/*
 * Passes a sprite or a request for native size on to a configured list of images, so that one call
 * keeps them alike.
 */
#pragma once

#include "core/Core.h"
#include "platform/ui/Graphic.h"

#include <memory>
#include <vector>

namespace Vantor {

// Images that show the same picture.
class ImageGroup final : public Component {
public:
    void SetSprite(const std::shared_ptr<const Sprite>& sprite) {
        for (const auto& image : _images) image->SetSprite(sprite);
    }

    void SetNativeSize() {
        for (const auto& image : _images) image->SetNativeSize();
    }

    static void Describe(Describer<ImageGroup>& type) { type.Fields<&ImageGroup::_images>(); }

private:
    // Set through Describe; each entry is dereferenced unchecked, and an empty list does nothing.
    std::vector<Ref<Image>> _images;
};

} // namespace Vantor
