/*
 * Registers the core types and services with the rest of the program. The kinds are listed by
 * their common base, and the services are split into two sets of makers by how long they live, so
 * that each set is handed the component its services depend on.
 */
#include "core/Kinds.h"

#include "core/geometry/BezierVisualisation.h"
#include "core/geometry/CircleSegmentDrawer.h"
#include "core/geometry/CollisionHelper.h"
#include "core/geometry/DDraw.h"
#include "core/logging/Logger.h"
#include "core/persistence/ResourceService.h"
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
#include "core/utility/LookAtTarget.h"
#include "core/utility/Rotator.h"
#include "core/utility/SimpleAnimation.h"
#include "platform/content/Content.h"
#include "platform/data/Describe.h"

namespace Vantor {

void AddCoreKinds() {
    AddKinds<Component, BezierPoint, BezierSpline, BezierVisualisation, CircleSegmentDrawer, CollisionHelper, CoroutineHost, DDraw,
        LookAtTarget, NonPoolObject, PlainObjectUpdater, PoolSystem, Rotator, SimpleAnimation>();
    // ServicesPack has a call of its own because it is content and not a component.
    AddKinds<Content, ServicesPack>();
    DescribeStateServices();
}

void AddCoreServices(ServiceMakers& makers, Component& level) {
    // Delay takes the level in its constructor, hence the lambda. It captures by reference, so the
    // level must still exist when the maker runs.
    makers.Add<Delay>([&] { return Make<Delay>(level); });
    makers.Add<ResourceService>();
    makers.Add<SceneObjectPoolService>();
    makers.Add<SceneObjectPoolStorage>();
}

void AddCoreAppServices(ServiceMakers& makers, Component& routineHost) {
    makers.Add<LoggerFactory>();
    makers.Add<GameTimeService>([&] { return Make<GameTimeService>(routineHost); });
    makers.Add<BootStateService>();
    makers.Add<GameStateService>();
    makers.Add<AnalyticsStateService>();
    // Registered under the interface, which is what callers such as the stash's IncomeRoutine ask
    // for.
    makers.Add<IClock, SystemClock>();
}

} // namespace Vantor
