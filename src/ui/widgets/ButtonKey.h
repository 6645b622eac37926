#pragma once

#include "core/Core.h"
#include "platform/data/Enums.h"
#include "platform/device/Input.h"
#include "platform/scene/Object.h"

template <> inline constexpr std::array Vantor::Platform::EnumStarts<Vantor::Platform::Key>{0, 64, 256};

namespace Vantor {

// Presses the button on its object with a key, if a finger could press it and no text field has the focus.
class ButtonKey final : public Component {
public:
    void OnFrame() override;

    void OnDisabled() override { _isHeld = false; }

    static void Describe(Describer<ButtonKey>& type) { type.Fields<&ButtonKey::_key>(); }

private:
    Key _key = Key::Enter;
    bool _isHeld = false;
};

} // namespace Vantor
