/*
 * Checks that views can play the clips and states which code asks for by name, and that the
 * UIElementsPack holds the views it should. CheckViews sends every component through CheckClips,
 * and the pack through CheckPack. CheckClips walks the fields of a view, looks up those that refer
 * to a component in NamesPlayedByCode, and asks CanPlay about each name in the row. The table has
 * to follow the views: a filled controller field without a row is itself reported.
 */
#include "checks/level/ViewRules.h"

#include "checks/level/CheckedLevel.h"
#include "checks/level/FieldWalk.h"
#include "platform/animation/Animator.h"
#include "platform/base/Tables.h"
#include "platform/base/Text.h"
#include "platform/data/Form.h"
#include "ui/overheads/UIOverheadElement.h"
#include "ui/root/UIElementsPack.h"
#include "ui/tweening/TweenSequenceController.h"

#include <algorithm>

namespace Vantor {

namespace {

// The clips or states that the code plays through one field of a view.
struct PlayedNames {
    // Kind is compared with the type that holds the field, which need not be the view's own type.
    // Both strings must match letter for letter, including spellings such as amountStateContoller.
    std::string_view Kind, Field;
    std::vector<std::string_view> Names;
};

// Each pair of kind and field may have one row only: the search stops at the first match, so names
// in a second row would never be checked. Names that belong to the same field go into the same
// row.
const PlayedNames NamesPlayedByCode[] = {
    // Clips of a TweenSequenceController.
    {"ShowHideController", "sequenceController", {"Show", "Hide"}},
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
    {"UITalentElement", "sequenceController", {"Bounce", "Lock", "Unlock", "InProcess", "Done"}},
    {"WorkbenchView", "tweenSequenceController", {"Show", "Hide"}},
    {"UIConstructionTimer", "rootSequenceController", {"Progress", "Complete", "Hide"}},
    {"UIRewardedVideoButtonHandler", "tweenSequenceController", {"Ready", "NotReady"}},
    {"UIQuestView", "tweenSequenceController", {"Expand", "Collapse"}},
    {"UIDailyQuestHeader", "claimFx", {"Claim"}},
    {"UIDailyQuestElement", "clips", {"Select", "Deselect", "Claim", "Locked", "Active", "Pending", "Cooldown"}},
    {"UIDailyQuestElement", "notification", {"Show", "Hide"}},

    // Buttons whose parent has the controller.
    {"UIChestRollOverhead", "claimButton", {"Show", "Hide"}},
    {"UIChestRollOverhead", "rollButton", {"Show", "Hide"}},
    {"UIChestRollOverhead", "rerollButton", {"Show", "Hide"}},

    // States of a TweenSequenceStateController. A state that shows nothing may be left out of it, and is not listed here.
    {"UIResourceCollectableOverhead", "sequenceStateController", {"Hide"}},
    {"UIWeaponCollectableOverhead", "sequenceStateController", {"Hide"}},
    {"UIRewardPileOverhead", "sequenceStateController", {"Hide", "Near", "Far"}},
    {"UIConstructionOverhead", "sequenceStateController", {"Hide", "Regular", "Timer"}},
    {"UIUpgradeWorkbenchOverhead", "sequenceStateController", {"Hide", "Regular", "Timer"}},
    {"UIConverterWorkbenchOverhead", "sequenceStateController", {"Hide", "Regular", "Timer", "NeedAssistant"}},
    {"UIProduceWorkbenchOverhead", "sequenceStateController", {"Hide", "Regular", "Timer", "RequiredSkill"}},
    {"UIConstructionTimer", "buttonSequenceStateController", {"NoButton", "SkipButton", "ReduceTimeButton", "Complete"}},
    {"UIConstructionResourcePutView", "amountStateContoller", {"Normal", "Complete"}},
    {"UIConstructionResourcePutView", "buttonAddStateContoller", {"Normal", "Complete"}},
    {"UIDailyQuestHeader", "states", {"InProgress", "ReadyForLoot", "WaitForReset"}},

    // States of an Animator.
    {"NPCPresentationView3d", "animator", {"Appear", "Disappear"}},
    {"NPCPresentationViewUI", "animator", {"Appear", "Disappear"}},
    {"UITapTutorial", "thumbAnimator", {"UITapTutorial"}},
};

// Calls see for each field whose type is exactly T. The cast to const void* gives the address of
// the whole object, not of its Component part, so that it fits the type passed beside it.
template <class T, class F> void ForEachRecordIn(const Component& component, F see) {
    WalkFields(TypeOf(component), dynamic_cast<const void*>(&component), [&](const WalkedField& field) {
        if (&field.Of == &TypeOf<T>()) see(*static_cast<const T*>(field.Value));
    });
}

// Tells whether a player has a clip or state of this name; where to look depends on the player's
// kind. A component that is no player itself, such as a button, is judged by the
// TweenSequenceController on its parent.
bool CanPlay(const Component& player, std::string_view name) {
    bool isFound = false;
    // Generic, because clips and states are different types that share only a Name.
    auto compare = [&](const auto& named) { isFound |= named.Name == name; };
    if (dynamic_cast<const TweenSequenceController*>(&player)) {
        ForEachRecordIn<TweenSequenceController::ClipPair>(player, compare);
    } else if (dynamic_cast<const TweenSequenceStateController*>(&player)) {
        ForEachRecordIn<TweenSequenceStateController::State>(player, compare);
    } else if (const auto* animator = dynamic_cast<const Animator*>(&player)) {
        // Only the first layer counts, so a state on another layer is not found. An animator
        // without a controller or layers can play nothing.
        if (animator->Controller() && !animator->Controller()->Layers.empty())
            for (const AnimationState& state : animator->Controller()->Layers.front().States) isFound |= state.Name.Text == name;
    } else if (const auto* above = player.GetObject().Parent()->Find<TweenSequenceController>()) {
        // Goes one step up at most: the controller found there is handled by the first branch.
        return CanPlay(*above, name);
    }
    return isFound;
}

void CheckClips(const CheckedLevel& level, const Component& view) {
    // Returning here also keeps the walk below from asking for a table row for the controllers
    // that the states refer to.
    if (dynamic_cast<const TweenSequenceStateController*>(&view)) // its states name their clips in content
        return ForEachRecordIn<TweenSequenceStateController::State>(view, [&](const TweenSequenceStateController::State& state) {
            // Both clips are looked up in the state's own controller; a state without a controller
            // fails for each of them.
            for (const std::string& clip : {state.EnterClipName, state.ExitClipName})
                level.Need(state.Controller && CanPlay(*state.Controller, clip),
                    Format(
                        "{0}: the state {1} names the clip {2}, which its controller lacks", PathOf(view.GetObject()), state.Name, clip));
        });

    WalkFields(TypeOf(view), dynamic_cast<const void*>(&view), [&](const WalkedField& field) {
        // FindForm may give null or the form of a plain value, and the cast turns both into null.
        // An empty reference, or one to something other than a component, also leaves player null,
        // so unset fields are passed over and not reported.
        const auto* reference = dynamic_cast<const ThingForm*>(field.Of.FindForm());
        const auto* player = reference ? dynamic_cast<const Component*>(reference->Get(field.Value)) : nullptr;
        if (!player) return;
        std::string_view kind = field.Holder.KindName();
        const PlayedNames* played =
            std::ranges::find_if(NamesPlayedByCode, [&](const PlayedNames& row) { return row.Kind == kind && row.Field == field.Key; });
        if (played != std::end(NamesPlayedByCode)) {
            // Each missing name gets its own message. For UIQuestView with only an Expand clip,
            // Expand passes and Collapse is reported.
            for (std::string_view name : played->Names)
                level.Need(CanPlay(*player, name),
                    Format("{0}: {1}.{2} has no clip or state {3}", PathOf(view.GetObject()), kind, field.Key, name));
        } else if (&reference->Thing == &TypeOf<TweenSequenceController>() ||
                   &reference->Thing == &TypeOf<TweenSequenceStateController>()) {
            // Reached only for the two controller types. An Animator or a button without a row
            // passes silently, so a new one has to be added to the table by hand.
            level.Need(false, Format("list what {0}.{1} plays in ViewRules.cpp", kind, field.Key));
        }
    });
}

// Views are fetched by their kind. Widgets over the world are cloned when they are needed, and are in no pack.
void CheckPack(const CheckedLevel& level, const UIElementsPack& pack) {
    // These kinds are excused from being in the pack. The test for duplicates above still applies
    // to them.
    constexpr std::string_view neverFetched[] = {"UISkipButton", "UIPlayButton", "UIGameMenuPanel", "ExperienceBar", "UIQuestView"};
    // Filled by the first loop and read by the second, so the order of the loops matters. It spans
    // all canvases: Add gives false for a kind that is already known, so the same kind on two
    // canvases is reported at its second place.
    OrderedSet<const Type*> kinds;
    for (const UIElementsPack::Pack& canvas : pack.ElementPacks)
        for (const UIElement* view : canvas.Elements)
            level.Need(kinds.Add(&TypeOf(*view)), Format("the UIElementsPack {0} has a second {1}", pack.Id, TypeOf(*view).KindName()));
    for (const UIElement* view : Content::All<UIElement>())
        level.Need(kinds.Contains(&TypeOf(*view)) || dynamic_cast<const UIOverheadElement*>(view) ||
                       Contains(neverFetched, TypeOf(*view).KindName()),
            Format("the UIElementsPack {0} lacks the view {1}", pack.Id, view->GetObject().Name()));
}

} // namespace

void CheckViews(const CheckedLevel& level) {
    for (const Component* view : level.AllWithTemplates()) CheckClips(level, *view);
    // Without a pack of this id the rules for packs are skipped, and only the clips are checked.
    if (const auto* pack = Content::Find<UIElementsPack>("views")) CheckPack(level, *pack);
}

} // namespace Vantor
