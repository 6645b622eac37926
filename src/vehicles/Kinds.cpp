/*
 * Registers the vehicle components and content records by type, and adds the two vehicle services
 * to a level's makers. The first template argument of each registration is the family, component
 * or content, that the types after it belong to.
 */
#include "vehicles/Kinds.h"

#include "core/services/ServiceMakers.h"
#include "platform/content/Content.h"
#include "platform/data/Describe.h"
#include "vehicles/body/CarConfig.h"
#include "vehicles/body/CarOutline.h"
#include "vehicles/body/CarPaint.h"
#include "vehicles/body/CarTrunk.h"
#include "vehicles/body/Motorbike.h"
#include "vehicles/damage/BreakableParts.h"
#include "vehicles/deform/MeshDeformer.h"
#include "vehicles/drive/CarLightProviders.h"
#include "vehicles/drive/CarPlayerController.h"
#include "vehicles/drive/Wheel.h"
#include "vehicles/drive/WheelFxVisualiser.h"
#include "vehicles/props/PhysicsEventsTransmitter.h"
#include "vehicles/props/PropComponents.h"
#include "vehicles/props/PropsService.h"
#include "vehicles/sound/CarSoundConfig.h"
#include "vehicles/sound/TransportAudioSources.h"

namespace Vantor {

void AddVehicleKinds() {
    AddKinds<Component, TransportAudioSources>();
    AddKinds<Content, CarSoundConfig>();
    // `Car` takes its `CarBase` from a described field, but finds its `CarColorChooser` and
    // `CarHitRootProvider` by type during `Init`.
    AddKinds<Component, Car, CarBase, CarColorChooser, CarDoors, CarHitRootProvider, CarOutline, CarTrunk, Motorbike,
        MotorbikeAnimationsAndStabilize, MotorbikeRigPoints>();
    AddKinds<Component, BlendShapeBreakablePart, HingeBreakablePart, MeshDeformer, RootHideBreakablePart>();
    AddKinds<Component, PropSimple, PropBreakable, PlaySoundOnBreak, PlaySoundOnCollision, Bush, PhysicsEventsTransmitter>();
    // A car collects both kinds of light provider by searching its objects in `OnCreated`, while
    // its wheels come from a described field.
    AddKinds<Component, CarLightEffectProvider, CarLightRendererProvider, CarWheelEffect, Wheel>();
    AddKinds<Content, CarCollisionsConfig, CarConfig, CarExplosionConfig, CarMovementConfig, CarPlayerControllerConfig,
        CarWheelsVisualiserConfig, MeshDeformServiceConfig>();
}

// Neither service depends on the level's setup, so that parameter has no name.
void AddVehicleServices(ServiceMakers& makers, const LevelSetup&) {
    makers.Add<MeshDeformService>();
    makers.Add<PropsService>();
}

} // namespace Vantor
