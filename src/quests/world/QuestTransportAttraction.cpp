/*
 * Keeps one guidance entry per id, made of a navigation target, a pointer and, if there is a car,
 * its outline. Without a car the target is a pooled marker at the spawn point. Disable uses the
 * stored entry to undo what Enable set up, and Move runs the two in turn with the same layer and
 * type.
 */
#include "quests/world/QuestTransportAttraction.h"

#include "navigation/guidance/NavigationPointerView.h"
#include "navigation/guidance/NavigationService.h"
#include "vehicles/body/Car.h"
#include "world/streaming/LevelPreprocessConfig.h"

namespace Vantor {

void QuestTransportAttraction::Enable(const std::string& id, Car* car, const NavigationLayer& layer, NavigationType type) {
    const auto& level = Services::Get<LevelPreprocessConfig>();
    float pointerYOffset = car ? car->QuestPointYOffset() : level.GetQuestTransportPointerYOffset(id);
    // Added before anything is shown, so a duplicate id throws without leaving a stray outline or
    // target.
    PointerContext& context = _pointerContexts.Add(id, PointerContext{layer, type, nullptr, nullptr, car});

    NavigationService& navigation = *_navigationService;
    if (car) navigation.EnableOutline(layer, *car, type);
    context.Target = car ? car->CenterBottomPivot() : navigation.PopPooledTransform(level.GetQuestTransportSpawnPosition(id));
    navigation.AddTarget(layer, *context.Target, type, NavigationPointConfig::CreateVisible(true), false, true);
    context.View = navigation.InstantiateObjectPointer(layer, type, *context.Target, pointerYOffset);
}

void QuestTransportAttraction::Disable(const std::string& id) {
    if (!_pointerContexts.Contains(id)) return;
    PointerContext context = _pointerContexts.Take(id);
    NavigationService& navigation = *_navigationService;
    navigation.RemoveTarget(context.Layer, context.Target);
    if (context.View) navigation.HideAndDestroyPointer(*context.View);
    // The stored car tells the two kinds of target apart: a car's pivot belongs to the car, and
    // only a marker goes back to the pool.
    if (context.OutlinedCar)
        navigation.DisableOutline(context.Layer, *context.OutlinedCar);
    else if (context.Target)
        navigation.PushPooledTransform(*context.Target);
}

void QuestTransportAttraction::Move(const std::string& id, Car* car) {
    if (!_pointerContexts.Contains(id)) return;
    // A copy, because Disable removes the entry whose layer and type are needed again.
    PointerContext old = _pointerContexts.Get(id);
    Disable(id);
    Enable(id, car, old.Layer, old.Type);
}

} // namespace Vantor
