/*
 * Decides which HUD elements are on screen, keeping what is wanted apart from what is shown.
 * OnStart registers the views and replays finished quest steps; after that SetVisible changes an
 * element's wanted flag, and IsDue combines the flag with the film holds. Temporary hiding leaves
 * the flags alone, so stopping it can bring the right elements back. Changes to a view end in Show
 * or Fade, which share one tween name so that a new change replaces a running fade.
 */
#include "hud/switcher/HudVisibilitySwitcher.h"

#include "hud/buttons/UIDailyQuestsButton.h"
#include "hud/buttons/UIInventoryBat.h"
#include "hud/buttons/UISettingsButton.h"
#include "hud/buttons/UITalentButton.h"
#include "hud/controls/UIWeaponPanel.h"
#include "hud/feedback/UIPlayerProgressionPanel.h"
#include "hud/feedback/UIResourceCountersPanel.h"
#include "hud/feedback/UIResourceFeedback.h"
#include "hud/minimap/UIMinimap.h"
#include "hud/transport/TransportButtons.h"
#include "inventory/screen/UIInventoryButton.h"
#include "quests/hud/UIQuestListView.h"
#include "story/LastingSteps.h"
#include "story/QuestLineStateService.h"
#include "ui/root/UISystem.h"

#include <algorithm>
#include <utility>

namespace Vantor {

// An element starts as not wanted, and its view is left untouched until something shows or hides
// it.
template <class T> void HudVisibilitySwitcher::Add(HudElementType type) { _elements.Add(type, Element{UISystem::Get<T>()}); }

// Also replays the passed quest steps that showed or hid elements.
void HudVisibilitySwitcher::OnStart() {
    Add<UIMinimap>(HudElementType::Minimap);
    Add<UIInventoryButton>(HudElementType::InventoryButton);
    Add<UIPlayerProgressionPanel>(HudElementType::PlayerProgressionPanel);
    Add<UIQuestListView>(HudElementType::Quests);
    Add<UIWeaponPanel>(HudElementType::WeaponPanel);
    Add<UISettingsButton>(HudElementType::SettingsButton);
    Add<UIResourceCountersPanel>(HudElementType::ResourcesCounter);
    Add<UITransportEnterButton>(HudElementType::TransportEnterButton);
    Add<UITransportSpawnButton>(HudElementType::TransportSpawnButton);
    Add<UIDailyQuestsButton>(HudElementType::DailyQuests);
    Add<UIInventoryBat>(HudElementType::InventoryBat);
    Add<UITalentButton>(HudElementType::TalentsButton);
    Add<UIResourceFeedback>(HudElementType::ResourceFeedback);
    // This must follow the Add calls, because SetVisible throws for a type that is not registered.
    for (const auto* config : Services::Get<QuestLineStateService>().FindDone<HudVisibilitySwitchConfig>()) Apply(*config, false);
}

void HudVisibilitySwitcher::Apply(const HudVisibilitySwitchConfig& config, bool animated) {
    for (HudElementType type : config.Elements) SetVisible(type, config.IsVisible, animated);
    // A config without elements means the whole HUD: it hides or restores everything and changes
    // no wanted flag.
    if (!config.Elements.empty()) return;
    SetTemporarilyInvisible(!config.IsVisible, animated);
}

void HudVisibilitySwitcher::SetTemporarilyInvisible(bool isInvisible, bool animated) {
    isInvisible ? StartTemporaryInvisibility(animated) : StopTemporaryInvisibility(animated);
}

void HudVisibilitySwitcher::SetVisible(HudElementType type, bool isVisible, bool animated) {
    Element& element = _elements.Get(type);
    element.IsWanted = isVisible;
    Show(element.View, IsDue(element), animated);
}

// A registered view goes through its type, so its wanted flag is kept. For another view nothing is
// remembered, and film holds are not considered.
void HudVisibilitySwitcher::SetVisible(IFadingHudElement& view, bool isVisible, bool animated) {
    for (const auto& [type, element] : _elements)
        if (element.View.Get() == &view) return SetVisible(type, isVisible, animated);
    Show(view, isVisible, animated);
}

void HudVisibilitySwitcher::SetAllVisibleNoQuests(bool isVisible, bool animated) {
    for (const auto& [type, element] : _elements)
        if (type != HudElementType::Quests) SetVisible(type, isVisible, animated);
}

bool HudVisibilitySwitcher::IsVisible(HudElementType type) const { return _elements.ValueOr(type).IsWanted; }

bool HudVisibilitySwitcher::ShowsAllWanted() const {
    if (IsHiddenForFilm()) return false;
    // The bool from IsDue counts as 0 or 1 here. A wanted element at alpha 0.6 fails, since 0.6 <
    // 1, while an unwanted one passes at 0 and also while it is still fading out.
    for (const auto& [type, element] : _elements)
        if (element.View && element.View->Alpha() < IsDue(element)) return false;
    return true;
}

void HudVisibilitySwitcher::StartTemporaryInvisibility(bool animated) {
    _isTemporarilyInvisible = true;
    for (const auto& [type, element] : _elements) Show(element.View, false, animated);
}

void HudVisibilitySwitcher::StopTemporaryInvisibility(bool animated) {
    _isTemporarilyInvisible = false;
    // With a film hold still active IsDue is false for every element, so this call leaves the HUD
    // hidden.
    for (const auto& [type, element] : _elements) Show(element.View, IsDue(element), animated);
}

// Only film holds count, not _isTemporarilyInvisible: SetVisible with true during a window's
// hiding shows the element at once.
bool HudVisibilitySwitcher::IsDue(const Element& element) const { return element.IsWanted && !IsHiddenForFilm(); }

// There are two sets of holds because each one's callback fixes whether the HUD snaps or fades. If
// one set empties while the other is held, IsDue keeps the elements hidden.
Undo HudVisibilitySwitcher::HideForFilm(bool animated) { return (animated ? _fadingFilms : _films).Take(); }

// The Ref is taken by value, so the coroutine holds its own copy across the wait.
Routine HudVisibilitySwitcher::SetVisibleRoutine(Ref<IFadingHudElement> view, bool isVisible) { co_await Fade(*view, isVisible); }

static constexpr std::string_view FadeName = "HUD";

void HudVisibilitySwitcher::Show(const Ref<IFadingHudElement>& view, bool isVisible, bool animated) {
    if (!view) return;
    if (animated) {
        Fade(*view, isVisible);
        return;
    }
    // A fade still running would overwrite the alpha set below. The view must also be an Owner, or
    // the cast throws std::bad_cast.
    KillTweens(dynamic_cast<Owner&>(*view), FadeName);
    view->SetAlpha(isVisible ? 1 : 0);
    view->SetInteractable(isVisible);
}

// Fades in real time, because the window that hides the HUD may have frozen game time.
Tween HudVisibilitySwitcher::Fade(IFadingHudElement& view, bool isVisible) {
    constexpr float Duration = 0.3f; // s
    auto& owner = dynamic_cast<Owner&>(view);
    KillTweens(owner, FadeName);
    // Touches stop as soon as a fade-out begins but return only when a fade-in is complete, so a
    // half-visible element takes none.
    if (!isVisible) view.SetInteractable(false);
    auto get = [&view] { return view.Alpha(); };
    auto set = [&view](float alpha) { view.SetAlpha(alpha); };
    Tween fade = To<float>(owner, get, set, isVisible ? 1.0f : 0.0f, Duration).On(TimeKind::Real).Named(FadeName);
    return isVisible ? fade.OnComplete(owner, [&view] { view.SetInteractable(true); }) : fade;
}

} // namespace Vantor
