#pragma once

#include "core/Core.h"
#include "platform/ui/Graphic.h"
#include "platform/view/ParticleEffect.h"

namespace Vantor {

// A dot that stands for one quest of a chapter: still ahead, current or completed. Not used in this city.
class UIQuestItemView final : public Component {
public:
    Rectangle& Center() const { return Rectangle::Of(*_emptyImage); }

    void SetEmpty() { ShowOnly(_emptyImage); }

    void SetCompleted() { ShowOnly(_completedImage); }

    Routine AnimateToCompleted();
    Routine AnimateToCurrent();

    static void Describe(Describer<UIQuestItemView>& type) {
        using Self = UIQuestItemView;
        type.Fields<&Self::_emptyImage, &Self::_completedImage, &Self::_currentImage, &Self::_toCompletedFx, &Self::_toCurrentFx>();
    }

private:
    void ShowOnly(const Ref<Image>& shown);

    Ref<Image> _emptyImage, _completedImage, _currentImage;
    Ref<ParticleEffect> _toCompletedFx, _toCurrentFx;
};

} // namespace Vantor
