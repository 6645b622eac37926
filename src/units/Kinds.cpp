/*
 * Registers the unit types and adds the services that work with them. AddUnitKinds hands over
 * components and content records as lists of types, while AddUnitServices fills the given
 * ServiceMakers. UnitService comes with a maker function, because it is built from three of the
 * other services; those others are added by type alone.
 */
#include "units/Kinds.h"

#include "core/services/ServiceMakers.h"
#include "platform/content/Content.h"
#include "platform/data/Describe.h"
#include "platform/look/Material.h"
#include "platform/ui/Graphic.h"
#include "platform/view/Mesh.h"
#include "units/character/CharacterAnimator.h"
#include "units/character/CharacterDeathService.h"
#include "units/character/CharacterRig.h"
#include "units/character/Humanoids.h"
#include "units/character/Player.h"
#include "units/feedback/CharacterFxService.h"
#include "units/feedback/CharacterOutline.h"
#include "units/feedback/HealthChangeFeedbacks.h"
#include "units/feedback/SimpleCharacterFlyingText.h"
#include "units/model/FarmUnitService.h"
#include "units/model/FarmUnitView.h"
#include "units/model/TransportUnitService.h"
#include "units/model/UnitService.h"
#include "units/skin/CharacterFace.h"
#include "units/skin/CharacterSkinService.h"
#include "units/skin/ClothAssets.h"
#include "units/widgets/AreaWithOverhead.h"
#include "units/widgets/TransformArranger.h"
#include "units/widgets/WidgetAssets.h"

namespace Vantor {

void AddUnitKinds() {
    // The first argument tells components from content records.
    AddKinds<Component, Bandit, Bot, CharacterAnimator, CharacterAnimatorEvents, CharacterFace, CharacterRig, CharacterSkin, Citizen,
        HeistPoliceman, Passenger>();
    AddKinds<Component, CharacterDamageAnimationFeedback, CharacterDamageBlinkFeedback, CharacterDamageBloodFeedback,
        CharacterDamageSoundFeedback, CharacterDamageTextFeedback, CharacterOutline, CharacterSilhouette>();
    AddKinds<Component, AreaWithOverhead, ArrowFloorWidget, CircleFloorWidget, CircleProgressBar, HealthBarView, LockBuildingWidget,
        TimerWidget, TransformArranger, UIHealthChangeToastPanel>();
    AddKinds<Component, Player, PlayerFx>();
    AddKinds<Component, FarmUnitView>();
    // HealthBarService reads HealthBarAssets through `Content::Only` whenever it creates a bar.
    AddKinds<Content, CharacterSkinAssets, ClothAssets, FaceConfig, FlyingTextAssets, HealthBarAssets, OutlinesPack, RagdollConfig,
        WidgetAssets>();
}

// The level setup is left unread, so the same services are added for every level.
void AddUnitServices(ServiceMakers& makers, const LevelSetup&) {
    makers.Add<CharacterDeathService>();
    makers.Add<CharacterFxService>();
    makers.Add<CharacterSkinService>();
    makers.Add<CharacterUnitService>();
    makers.Add<FarmUnitService>();
    makers.Add<HealthBarService>();
    makers.Add<HealthChangeToastService>();
    makers.Add<TransportUnitService>();
    // UnitService sees just the services in this list, and the three looked up here are added
    // above. A further kind of unit service needs an entry here besides its own Add.
    makers.Add<UnitService>([] {
        return Make<UnitService>(std::vector<IUnitService*>{
            &Services::Get<CharacterUnitService>(), &Services::Get<TransportUnitService>(), &Services::Get<FarmUnitService>()});
    });
}

} // namespace Vantor
