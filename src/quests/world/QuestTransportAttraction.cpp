#include "quests/world/QuestTransportAttraction.h"

#include "hud/announcers/UIAnnouncerPanel.h"
#include "navigation/guidance/NavigationPointerView.h"
#include "navigation/guidance/NavigationService.h"
#include "transport/seats/CharacterTransportService.h"
#include "ui/root/UISystem.h"
#include "vehicles/body/Car.h"
#include "world/streaming/LevelPreprocessConfig.h"

#include <algorithm>

namespace Vantor {

void QuestTransportAttraction::Enable(const std::string& id, Car* car, const NavigationLayer& layer, NavigationType type) {
    const auto& level = Services::Get<LevelPreprocessConfig>();
    float pointerYOffset = car ? car->QuestPointYOffset() : level.GetQuestTransportPointerYOffset(id);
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
    if (context.OutlinedCar)
        navigation.DisableOutline(context.Layer, *context.OutlinedCar);
    else if (context.Target)
        navigation.PushPooledTransform(*context.Target);
}

void QuestTransportAttraction::Move(const std::string& id, Car* car) {
    if (!_pointerContexts.Contains(id)) return;
    PointerContext old = _pointerContexts.Get(id);
    Disable(id);
    Enable(id, car, old.Layer, old.Type);
}

void QuestTransportAttraction::Update() {
    constexpr float beside = 10, standing = 2; // m, m/s
    if (_pointerContexts.empty()) return;
    const Car* driven = Services::Get<CharacterTransportService>().TryGetPlayerCar();
    if (!driven || driven->Velocity().Length() > standing) return;
    for (auto& [id, context] : _pointerContexts) {
        if (context.IsNeedTold || !context.OutlinedCar || context.OutlinedCar.Get() == driven) continue;
        if (Distance(context.OutlinedCar->GetPosition(), driven->GetPosition()) > beside) continue;
        context.IsNeedTold = true;
        UISystem::Get<UIAnnouncerPanel>().ShowNotice(GetOutText);
    }
}

} // namespace Vantor
