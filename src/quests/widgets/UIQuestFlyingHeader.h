#pragma once

#include "core/Core.h"
#include "platform/ui/Graphic.h"

#include <string>

namespace Vantor {

// A copy of a quest's header that pops up with a title, and then shrinks while it flies to a target. Not used in this city.
class UIQuestFlyingHeader final : public Component {
public:
    Vector3 InitialPosition() const { return _flyingThing->Parent()->PointToWorld(_initialLocalPosition); }

    void Reset() { _flyingThing->SetLocalPosition(_initialLocalPosition); }

    Routine Appear(std::string title);
    Routine FlyIn(Vector3 flyInTarget);

    void OnCreated() override { _initialLocalPosition = _flyingThing->LocalPosition(); }

    static void Describe(Describer<UIQuestFlyingHeader>& type) {
        using Self = UIQuestFlyingHeader;
        type.Fields<&Self::_flyingThing, &Self::_baseCanvas, &Self::_titleText, &Self::_targetScale>();
    }

private:
    Ref<Object> _flyingThing;
    Ref<AlphaGroup> _baseCanvas;
    Ref<Label> _titleText;
    float _targetScale = 1;
    Vector3 _initialLocalPosition;
};

} // namespace Vantor
