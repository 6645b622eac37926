/*
 * Names the UI's classes to `AddKinds`, sorted by the base type they go under: `ITweenElement`,
 * `Component` or `Content`. `AddUiKinds` is the one entry point; it runs the four local functions
 * and then adds the few classes that belong to none of their groups. There is no state here, and
 * each class is named in just one list.
 */
#include "ui/Kinds.h"

#include "platform/content/Content.h"
#include "platform/data/Describe.h"
#include "ui/developer/DebugConsoleVisualiserService.h"
#include "ui/developer/DebugMenuService.h"
#include "ui/developer/UIDebugMenu.h"
#include "ui/developer/UIFpsCounter.h"
#include "ui/overheads/OverheadWidgets.h"
#include "ui/overheads/UIChestUnlockOverhead.h"
#include "ui/overheads/UIOverheadScaleFadeAnimation.h"
#include "ui/overheads/UIOverheadSystem.h"
#include "ui/root/UIAssets.h"
#include "ui/root/UIPreviewCameras.h"
#include "ui/root/UISystem.h"
#include "ui/tweening/TweenElements.h"
#include "ui/tweening/TweenSequenceController.h"
#include "ui/widgets/Blink.h"
#include "ui/widgets/ButtonKey.h"
#include "ui/widgets/Fades.h"
#include "ui/widgets/ImageGroup.h"
#include "ui/widgets/LoadingWidgets.h"
#include "ui/widgets/LockView.h"
#include "ui/widgets/RarityColors.h"
#include "ui/widgets/Scrolling.h"
#include "ui/widgets/TaggedTextParser.h"
#include "ui/widgets/UICharacterRotator.h"
#include "ui/widgets/UICloudResolveView.h"
#include "ui/widgets/UIDragTooltip.h"
#include "ui/widgets/UILoadingView.h"
#include "ui/widgets/UIRectTransformFocusView.h"
#include "ui/widgets/UITimerWidget.h"

namespace Vantor {

// Elements of a tween go under `ITweenElement`, and the components that hold sequences under
// `Component`. Groups and nested sequences are elements themselves, so they stand in the first
// list beside the simple ones. `TweenBlink` is an element and `Blink` a component: they are
// separate classes and both are needed.
static void AddTweenKinds() {
    AddKinds<ITweenElement, TweenMoveTransform, TweenScaleTransform, TweenRotateTransform, TweenShakePositionTransform,
        TweenRectTransformSizeDeltaSource, TweenLayoutElementPreferredSizeSource, TweenLayoutElement, TweenColorGraphic, TweenFadeGraphic,
        TweenFadeCanvasGroup, TweenColorRichText, TweenBlink, PlayParticleSystem, TweenPunchScaleTransform, TweenGroup, TweenSequencePlay,
        TweenSequenceGroupPlay>();
    AddKinds<Content, TweenSequenceClip1>();
    AddKinds<Component, TweenSequenceController, TweenSequenceStateController, TweenSequenceGroupController, Blink>();
}

// The lists are template arguments, so a class that is renamed or deleted stops the build here. A
// new class that nobody adds does not: the compiler has no way to notice that it is missing.
static void AddOverheadKinds() {
    AddKinds<Component, UIOverheadSystem, UIOverheadScaleFadeAnimation, UIBuildingEntranceOverhead, UIHandOverhead,
        UICharacterSpeechOverhead, UIPlayerTextPopupOverhead, UIPlayerTextPopupOverheadAnimation, UIOverheadSteeringWheel,
        UIConverterOverhead, UIUnlockRequirementOverhead, UIHackOverhead, UIChestUnlockOverhead>();
}

static void AddSmallWidgetKinds() {
    AddKinds<Component, ButtonKey, UIButton, UICharacterRotator, UIRectTransformFocusView, UIPopUpMessage, UIPopUpNotificator,
        UIFadeNotificator, UIFadePanel, UIBlur, UITextBlink, UITimerWidget, UIDragTooltip, SpriteLockView, UILockView, ImageGroup,
        TweenScrollRect>();
    AddKinds<Component, UILoadingScreenProgress, UILoadingView, UICloudResolveView, SaveView, UILoadingFillSpinnerView,
        UILoadingRotateSpinnerView, UILoadingButton, UILoadingBlocker, UIManualSafeArea, UINotchMargin>();
    AddKinds<Component, UIImageAndTitle>();
    // These go under `Content`, not `Component`, so they can't join the lists above: one call
    // takes a single base for all its classes.
    AddKinds<Content, RarityColors, TextStyleConfig, UIAssets>();
}

// Called without a condition or build switch, so the developer widgets are added wherever the rest
// of the UI is.
static void AddDeveloperKinds() {
    AddKinds<Component, UIDebugAsyncButtonWidget, UIDebugButtonWidget, UIDebugCollectionSelectWidget, UIDebugEnumButtonWidget, UIDebugGroup,
        UIDebugImageWidget, UIDebugLabelWidget, UIDebugLabelWithBGWidget, UIDebugMenu, UIDebugNumberWidget, UIDebugToggleWidget,
        UISceneNameSetter>();
    AddKinds<Component, UIConsoleLogElement, UIDebugConsoleVisualiser, UIFpsCounter>();
    AddKinds<Content, UIDebugWidgetPrefabs>();
    // The two services are given to `Described` alone, without a base type, so they appear in no
    // `AddKinds` list.
    Described<DebugConsoleVisualiserService>();
    Described<DebugMenuService>(); // for scripts
}

void AddUiKinds() {
    AddDeveloperKinds();
    AddTweenKinds();
    AddSmallWidgetKinds();
    AddOverheadKinds();
    AddKinds<Component, UISystem, UICharacterCamera, UIPortraitCharacterCamera, UIWeaponCamera>();
    AddKinds<Content, UIElementsPack>();
}

} // namespace Vantor
