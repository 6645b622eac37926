/*
 * Exercises the developer menu from scripts and counts what is active in the scenes. The "widgets"
 * command runs as a routine over the controls of the open page, pausing between them, while the
 * other words and facts finish at once. It needs a page to be open beforehand and throws
 * otherwise.
 */
#include "playtest/words/Words.h"

#include "devtools/test_scene/UIDebugSpawnWindow.h"
#include "platform/physics/Collider.h"
#include "platform/scene/Scenes.h"
#include "platform/view/Renderers.h"
#include "playtest/runner/GameFacts.h"
#include "playtest/runner/ScriptRunner.h"
#include "ui/developer/UIDebugMenu.h"
#include "ui/developer/UIDebugValueWidgets.h"
#include "ui/developer/UIFpsCounter.h"
#include "ui/root/UISystem.h"

namespace Vantor {

// Presses each button of the open page, moves each slider and types into each number field. A toggle is pressed twice, which puts it back.
static Routine WorkWidgets(std::string exceptions) {
    // Cuts through the first space, so "except Reset, Kill" leaves "Reset, Kill".
    if (exceptions.starts_with("except ")) exceptions.erase(0, exceptions.find(' ') + 1);
    std::vector<Ref<Control>> controls;
    UISystem::Get<UIDebugMenu>().GroupParent().FindAllDown(controls, Inactive::Skip);
    if (controls.empty()) throw InvalidOperation("no page of the developer menu is open");
    for (const Ref<Control>& control : controls) {
        if (!control) continue; // a selection has replaced its entries
        Object& object = control->GetObject();
        // Separators on both sides make whole names match: ", Kill," is found in ", Reset, Kill,",
        // but ", Kil," is not. The list therefore needs a comma and one space between names.
        if ((", " + exceptions + ",").contains(", " + object.Name() + ",")) continue;
        if (auto* slider = object.Find<Slider>()) {
            // Sixty percent of the range: a slider from 0 to 10 goes to 6.
            slider->SetValue(Lerp(slider->Min, slider->Max, 0.6f));
        } else if (auto* field = object.Find<TextField>()) {
            // Kept so that the field ends with the text it had before the "1" was typed.
            std::string shown = field->Text();
            field->SetText("1");
            field->SetText(shown);
        } else if (Ref<Button> button = object.Find<Button>()) {
            bool isToggle = object.Find<UIDebugToggleWidget>();
            button->Click();
            if (isToggle) {
                // The switched state lasts two frames before the second press reverts it.
                co_await Frames(2);
                button->Click();
            }
        }
        co_await Frames(2);
    }
}

template <class T> static Fact CountActive() {
    // The search skips inactive objects, and the filter then drops disabled components on active
    // ones.
    return double(std::ranges::count_if(Scenes::FindAll<T>(Inactive::Skip), &Component::IsEnabled));
}

void AddDeveloperWords() {
    ScriptRunner::AddCommand("widgets", WorkWidgets);
    ScriptRunner::AddAction("complain", [](const std::string& text) { LogError(text); });
    GameFacts::Add("spawnWindow.isOpen", [] { return UISystem::Get<UIDebugSpawnWindow>().IsActiveSelf(); });
    GameFacts::Add("renderers", CountActive<MeshRenderer>);
    GameFacts::Add("colliders", CountActive<Collider>);
    GameFacts::Add("fps.text", []() -> Fact {
        auto counters = Scenes::FindAll<UIFpsCounter>(Inactive::Skip); // not through the UI root, which the kill switch removes
        return std::string(counters.empty() ? "none" : counters.front()->GetObject().GetDown<Label>(Inactive::Skip).Text());
    });
}

} // namespace Vantor
