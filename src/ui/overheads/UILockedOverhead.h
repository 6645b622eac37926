#pragma once

#include "platform/ui/Graphic.h"
#include "ui/overheads/UIOverheadElement.h"

#include <string_view>

namespace Vantor {

// A lock over something that does not work yet, with a few words on what it needs.
class UILockedOverhead final : public UIOverheadElement {
public:
    void SetText(std::string_view text) { _label->SetText(text); }

    static void Describe(Describer<UILockedOverhead>& type) { type.Base<UIOverheadElement>().Fields<&UILockedOverhead::_label>(); }

private:
    Ref<Label> _label;
};

} // namespace Vantor
