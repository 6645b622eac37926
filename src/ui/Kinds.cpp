#include "ui/Kinds.h"

#include "platform/data/Describe.h"
#include "ui/root/UIPreviewCameras.h"
#include "ui/root/UISystem.h"
#include "ui/tweening/TweenElements.h"
#include "ui/tweening/TweenSequenceController.h"
#include "ui/widgets/Blink.h"
#include "ui/widgets/LoadingWidgets.h"
#include "ui/widgets/UILoadingView.h"

namespace Vantor {

static void AddTweenKinds() {
    AddKinds<ITweenElement, TweenMoveTransform, TweenScaleTransform, TweenRotateTransform, TweenShakePositionTransform,
        TweenRectTransformSizeDeltaSource, TweenLayoutElementPreferredSizeSource, TweenLayoutElement, TweenColorGraphic, TweenFadeGraphic,
        TweenFadeCanvasGroup, TweenColorRichText, TweenBlink, PlayParticleSystem, TweenPunchScaleTransform, TweenGroup, TweenSequencePlay,
        TweenSequenceGroupPlay>();
    AddKinds<Content, TweenSequenceClip1>();
    AddKinds<Component, TweenSequenceController, TweenSequenceStateController, TweenSequenceGroupController, Blink>();
}

static void AddSmallWidgetKinds() {
    AddKinds<Component, UIButton, UIPopUpMessage, UIPopUpNotificator, UILoadingScreenProgress, UILoadingView, UILoadingFillSpinnerView,
        UILoadingRotateSpinnerView, UILoadingButton, UILoadingBlocker, UIManualSafeArea>();
}

void AddUiKinds() {
    AddTweenKinds();
    AddSmallWidgetKinds();
    AddKinds<Component, UISystem, UICharacterCamera, UIPortraitCharacterCamera, UIWeaponCamera>();
    AddKinds<Content, UIElementsPack>();
}

void AddUiServices(ServiceMakers&, GameplayServicesInitter&) {}

} // namespace Vantor
