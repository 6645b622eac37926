/*
 * Gives each line of speech an overhead of its own, added at the marker found in the constructor
 * and removed before the next line appears. At most one overhead is held at a time.
 */
#include "hud/overheads/OverheadTextBubble.h"

#include "ui/overheads/OverheadWidgets.h"
#include "ui/overheads/UIOverheadSystem.h"
#include "ui/root/UISystem.h"

namespace Vantor {

OverheadTextBubble::OverheadTextBubble(Object& carrier) : _carrier(carrier) {
    // Inactive markers count too, so a character that is still switched off finds its place.
    auto* marker = carrier.FindDown<OverheadPosition>(Inactive::Include);
    _bubbleTransform = marker ? marker->GetObject() : carrier;
}

void OverheadTextBubble::ShowText(std::string_view text, bool isAutoHide) {
    constexpr float readingDistance = 6; // metres
    HideText();
    if (text.empty()) return;
    auto& overheads = UISystem::Get<UIOverheadSystem>();
    _overhead = overheads.Add<UICharacterSpeechOverhead>(*_bubbleTransform);
    _overhead->SetText(text);
    if (isAutoHide)
        overheads.ShowWithAutoHide(*_overhead, readingDistance);
    else
        overheads.Show(*_overhead);
}

void OverheadTextBubble::HideText() {
    if (_overhead) UISystem::Get<UIOverheadSystem>().HideAndRemove(*_overhead);
    // Forgetting the overhead makes a second HideText do nothing.
    _overhead = nullptr;
}

} // namespace Vantor
