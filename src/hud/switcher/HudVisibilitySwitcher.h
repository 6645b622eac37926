#pragma once

#include "core/services/Hooks.h"
#include "core/services/Services.h"
#include "hud/switcher/IFadingHudElement.h"
#include "platform/base/Tables.h"
#include "platform/tweens/Tween.h"
#include "platform/ui/Controls.h"
#include "story/HudElementType.h"

#include <span>

namespace Vantor {

struct HudVisibilitySwitchConfig;

// Shows and hides the HUD's elements, and remembers which of them are wanted. Windows and cinematics hide all of them temporarily;
// afterwards the wanted ones come back. Calls do not nest: the first `StopTemporaryInvisibility` ends the hiding. Only a film, or
// a scene such as an introduction, keeps the HUD hidden until its own end.
class HudVisibilitySwitcher final : public Owner, public IService, public IStart {
public:
    void SetVisible(HudElementType type, bool isVisible, bool animated); // throws KeyNotFound for an unknown type
    void SetVisible(IFadingHudElement& view, bool isVisible, bool animated);
    void SetAllVisibleNoQuests(bool isVisible, bool animated); // not used in this city
    // Not used in this city.
    Routine SetVisibleRoutine(Ref<IFadingHudElement> view, bool isVisible); // waits for the fade; leaves IsVisible unchanged
    void Apply(const HudVisibilitySwitchConfig& config, bool animated);

    bool IsVisible(HudElementType type) const; // whether it is wanted, also while the HUD is temporarily hidden
    bool ShowsAllWanted() const; // no wanted element is hidden or still fading in

    Undo HideForFilm(bool animated = false);

    bool IsHiddenForFilm() const { return _films.Any() || _fadingFilms.Any(); }

    void StartTemporaryInvisibility(bool animated);
    template <class T> void StartTemporaryInvisibilityExclude(bool animated); // views of that class stay as they are
    void StopTemporaryInvisibility(bool animated);

    bool IsTemporarilyInvisible() const { return _isTemporarilyInvisible; }

    void OnStart() override;

private:
    struct Element {
        Ref<IFadingHudElement> View;
        bool IsWanted = false;
    };

    template <class T> void Add(HudElementType type);
    bool IsDue(const Element& element) const; // shown, or fading in, unless a window hides the HUD
    void SetTemporarilyInvisible(bool isInvisible, bool animated);
    static void Show(const Ref<IFadingHudElement>& view, bool isVisible, bool animated);
    static Tween Fade(IFadingHudElement& view, bool isVisible);

    OrderedMap<HudElementType, Element> _elements;
    bool _isTemporarilyInvisible = false;
    Holds _films{[this](bool isFilm) { SetTemporarilyInvisible(isFilm, false); }};
    Holds _fadingFilms{[this](bool isFilm) { SetTemporarilyInvisible(isFilm, true); }};
};

template <class T> void HudVisibilitySwitcher::StartTemporaryInvisibilityExclude(bool animated) {
    _isTemporarilyInvisible = true;
    for (const auto& [type, element] : _elements)
        if (!dynamic_cast<T*>(element.View.Get())) Show(element.View, false, animated);
}

} // namespace Vantor
