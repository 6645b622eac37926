/*
 * Checks that UI templates hold what the code asks of them by name or by kind. CheckViews first
 * compares a fixed table of clip names with the animation controllers in the templates, then
 * compares the pack of views with all view templates in the content. Each rule passes its
 * condition to CheckedLevel::Need, together with the text that describes the failure.
 */
#include "world/checks/ViewRules.h"

#include "platform/base/Tables.h"
#include "platform/base/Text.h"
#include "platform/data/Facts.h"
#include "platform/data/RecordForm.h"
#include "ui/overheads/UIOverheadElement.h"
#include "ui/root/UIElementsPack.h"
#include "world/checks/CheckedLevel.h"

#include <algorithm>

namespace Vantor {

namespace {

struct PlayedClips {
    // Both are plain text that is looked up among the types when the check runs, so the compiler
    // does not notice a renamed component or field; CheckClips does.
    std::string_view Kind, Field; // a component, and its reference to a TweenSequenceController
    std::vector<std::string_view> Names;
};

// Keep this in step with the code that plays the clips: a name that is not listed here is not
// checked. A component with two controllers has one row for each.
const PlayedClips ClipsPlayedByName[] = {
    {"UIOverheadScaleFadeElementsAnimation", "tweenSequenceController", {"Show", "Hide"}},
    {"UIMotorbikeRewardedOverhead", "sequenceController", {"Show", "Hide"}},
    {"UIGoldBatOverhead", "sequenceController", {"Show", "Hide"}},
    {"UIInventoryBat", "tweenSequenceController", {"Show", "Hide", "FirstShow", "LevelUp"}},
    {"UIInventoryButton", "sequenceController", {"Normal", "Notify"}},
    {"UITalentButton", "sequenceController", {"Normal", "Notify"}},
    {"UIDailyQuestsButton", "sequenceController", {"Normal", "Notify"}},
    {"UIRollingItem", "sequenceController", {"Select", "Deselect"}},
    {"UIChestRollOverhead", "contentSequenceController", {"Loot", "Roll"}},
    {"UITalentElement", "upgradeButtonSequenceController", {"Lock", "Unlock", "LockedFeedback"}},
    {"UITalentElement", "sequenceController", {"Bounce"}},
    {"WorkbenchView", "tweenSequenceController", {"Show", "Hide"}},
    {"UIRewardedVideoButtonHandler", "tweenSequenceController", {"Ready", "NotReady"}},
    {"UIDailyQuestHeader", "claimFx", {"Claim"}},
    {"UIDailyQuestElement", "clips", {"Select", "Deselect", "Claim"}},
    {"UIDailyQuestElement", "notification", {"Show", "Hide"}},
};

bool HasClip(const Owner& controller, std::string_view name) {
    // Reads clipPairs.0.Name, clipPairs.1.Name and so on; the first index without a fact ends the
    // list. A controller without clips therefore gives false at once.
    for (int i = 0; std::optional<Fact> clip = FactOf(controller, Format("clipPairs.{0}.Name", i)); ++i)
        if (std::get<std::string>(*clip) == name) return true;
    return false;
}

void CheckClips(const CheckedLevel& level) {
    for (const PlayedClips& played : ClipsPlayedByName) {
        const Type* kind = FindKind(KindsOf<Component>, played.Kind);
        // An unknown kind gives an empty list, so an unknown kind and an unknown field end in the
        // same single problem below.
        std::vector<const TypeField*> fields = kind ? kind->ThingFields() : std::vector<const TypeField*>();
        const TypeField** field = FindBy(fields, played.Field, &TypeField::Key);
        level.Need(field, Format("the checker's list of clips names {0}.{1}, which does not exist", played.Kind, played.Field));
        if (!field) continue;
        for (const Object* top : Content::All<Object>()) {
            std::vector<Component*> components;
            top->FindAllDown(components, Inactive::Include);
            // Compares the exact type, so components of a derived type are dropped; they would
            // need a row of their own.
            std::erase_if(components, [&](const Component* component) { return &TypeOf(*component) != kind; });
            for (const Component* component : components)
                for (const Owner* controller : (*field)->Things(dynamic_cast<const void*>(component)))
                    for (std::string_view name : played.Names)
                        level.Need(HasClip(*controller, name),
                            Format("the template {0}: {1}.{2} has no clip {3}", top->Name(), played.Kind, played.Field, name));
        }
    }
}

// Views are fetched by their kind. Widgets over the world are cloned when they are needed, and are in no pack.
void CheckPack(const CheckedLevel& level, const UIElementsPack& pack) {
    constexpr std::string_view neverFetched[] = {"UISkipButton", "UIPlayButton", "UIGameMenuPanel", "ExperienceBar", "UIQuestView"};
    OrderedSet<const Type*> kinds;
    for (const UIElementsPack::Pack& canvas : pack.ElementPacks)
        for (const UIElement* view : canvas.Elements)
            level.Need(kinds.Add(&TypeOf(*view)), Format("the UIElementsPack {0} has a second {1}", pack.Id, TypeOf(*view).KindName()));
    // Goes the other way, from the content to the pack. A template passes if its kind is in the
    // pack, if it is an overhead, or if its kind is listed above; a new view that is none of these
    // is reported.
    for (const UIElement* view : Content::All<UIElement>())
        level.Need(kinds.Contains(&TypeOf(*view)) || dynamic_cast<const UIOverheadElement*>(view) ||
                       Contains(neverFetched, TypeOf(*view).KindName()),
            Format("the UIElementsPack {0} lacks the view {1}", pack.Id, view->GetObject().Name()));
}

} // namespace

void CheckViews(const CheckedLevel& level) {
    CheckClips(level);
    // Content without a pack of this id skips the check of the pack, but not that of the clips.
    if (const auto* pack = Content::Find<UIElementsPack>("views")) CheckPack(level, *pack);
}

} // namespace Vantor
