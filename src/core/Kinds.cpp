#include "core/Kinds.h"

#include "app/flow/GameplayServicesInitter.h"
#include "core/geometry/BezierVisualisation.h"
#include "core/geometry/BillboardSprite.h"
#include "core/geometry/CircleSegmentDrawer.h"
#include "core/geometry/CollisionHelper.h"
#include "core/geometry/DDraw.h"
#include "core/logging/Logger.h"
#include "core/persistence/AutoSaveService.h"
#include "core/persistence/PlayerPositionPersistence.h"
#include "core/persistence/StateServices.h"
#include "core/pools/PoolSystem.h"
#include "core/pools/SceneObjectPool.h"
#include "core/pools/SceneObjectPoolService.h"
#include "core/services/CoroutineHost.h"
#include "core/services/Delay.h"
#include "core/services/PlainObjectUpdater.h"
#include "core/services/ServiceMakers.h"
#include "core/time/GameTimeService.h"
#include "core/time/SystemClock.h"
#include "core/utility/ActivationZoneAABB.h"
#include "core/utility/FogEnabler.h"
#include "core/utility/LookAtTarget.h"
#include "core/utility/Rotator.h"
#include "core/utility/SimpleAnimation.h"
#include "platform/data/Describe.h"

namespace Vantor {

void AddCoreKinds() {
    AddKinds<Component, ActivationZoneAABB, BezierPoint, BezierSpline, BezierVisualisation, BillboardSprite, CircleSegmentDrawer,
        CollisionHelper, CoroutineHost, DDraw, FogEnabler, LookAtTarget, NonPoolObject, PlainObjectUpdater, PoolSystem, Rotator,
        SimpleAnimation>();
    AddKinds<Content, ServicesPack>();
    DescribeStateServices();
}

void AddCoreServices(ServiceMakers& makers, GameplayServicesInitter& level) {
    if (level.IsDungeon())
        makers.Add<IPlayerPositionPersistence, DungeonPlayerPositionPersistence>([] { return Make<DungeonPlayerPositionPersistence>(); });
    else
        makers.Add<IPlayerPositionPersistence, CityPlayerPositionPersistence>([] { return Make<CityPlayerPositionPersistence>(); });
    makers.Add<Delay>([&] { return Make<Delay>(level); });
    makers.Add<AutoSaveService>([] { return Make<AutoSaveService>(); });
    makers.Add<SceneObjectPoolService>([] { return Make<SceneObjectPoolService>(); });
    makers.Add<SceneObjectPoolStorage>([] { return Make<SceneObjectPoolStorage>(); });
    makers.Add<BezierSplineInitter>([] { return Make<BezierSplineInitter>(); });
}

void AddCoreAppServices(ServiceMakers& makers, Component& routineHost) {
    makers.Add<LoggerFactory>([] { return Make<LoggerFactory>(); });
    makers.Add<GameTimeService>([&] { return Make<GameTimeService>(routineHost); });
    makers.Add<BootStateService>([] { return Make<BootStateService>(); });
    makers.Add<GameStateService>([] { return Make<GameStateService>(); });
    makers.Add<AnalyticsStateService>([] { return Make<AnalyticsStateService>(); });
    makers.Add<IClock, SystemClock>([] { return Make<SystemClock>(); });
}

} // namespace Vantor
