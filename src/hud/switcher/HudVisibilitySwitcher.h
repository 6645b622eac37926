#pragma once

#include "core/services/Hooks.h"
#include "core/services/Services.h"
#include "hud/HudElementType.h"
#include "hud/switcher/IFadingHudElement.h"
#include "platform/base/Tables.h"
#include "platform/time/Tween.h"

namespace Vantor {

struct HudVisibilitySwitchConfig;

// Shows and hides what the HUD is made of. Each element remembers whether it is wanted. Windows and scenes hide all of them for a while,
// and then those come back that are wanted by now. That isn't counted: the first `StopTemporaryInvisibility` ends it.
class HudVisibilitySwitcher final : public Owner, public IService, public IStart {
public:
    void SetVisible(HudElementType type, bool isVisible, bool animated); // a type that the HUD doesn't have: KeyNotFound
    void SetVisible(IFadingHudElement& view, bool isVisible, bool animated);
    void SetAllVisibleNoQuests(bool isVisible, bool animated);
    Routine SetVisibleRoutine(Ref<IFadingHudElement> view, bool isVisible); // until it has faded; what is wanted stays as it was
    void Apply(const HudVisibilitySwitchConfig& config, bool animated);

    bool IsVisible(HudElementType type) const; // wanted, also while all are hidden
    bool ShowsAllWanted() const; // none of them is hidden or still fading in

    void StartTemporaryInvisibility(bool animated);
    template <class T> void StartTemporaryInvisibilityExclude(bool animated); // views of that class stay as they are
    void StopTemporaryInvisibility(bool animated);

    void OnStart() override;

private:
    struct Element {
        Ref<IFadingHudElement> View;
        bool IsWanted = false;
    };

    template <class T> void Add(HudElementType type);
    static void Show(const Ref<IFadingHudElement>& view, bool isVisible, bool animated);
    static Tween Fade(IFadingHudElement& view, bool isVisible);

    OrderedMap<HudElementType, Element> _elements;
};

template <class T> void HudVisibilitySwitcher::StartTemporaryInvisibilityExclude(bool animated) {
    for (const auto& [type, element] : _elements)
        if (!dynamic_cast<T*>(element.View.Get())) Show(element.View, false, animated);
}

} // namespace Vantor
