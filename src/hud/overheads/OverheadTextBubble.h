#pragma once

#include "core/Core.h"
#include "platform/data/Type.h"
#include "platform/scene/Object.h"

#include <string_view>

namespace Vantor {

class UICharacterSpeechOverhead;

// Marks where a character's speech bubble floats.
class OverheadPosition final : public Component {
public:
    static void Describe(Describer<OverheadPosition>&) {}
};

// Puts one line of speech at a time over a character or a place.
class OverheadTextBubble {
public:
    explicit OverheadTextBubble(Object& carrier); // over the first OverheadPosition below it; without one over the object itself

    Object& Carrier() const { return *_carrier; }

    void ShowText(std::string_view text, bool isAutoHide); // replaces the line before; an empty text only removes that
    void HideText();

    void SetPosition(Vector3 position, Vector3 eulerRotation) { _carrier->SetPose({position, FromEuler(eulerRotation)}); }

    void Show() { _carrier->SetActive(true); }

private:
    Ref<Object> _carrier, _bubbleTransform;
    Ref<UICharacterSpeechOverhead> _overhead;
};

} // namespace Vantor
