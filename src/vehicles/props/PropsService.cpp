/*
 * Keeps one list of props for the loaded scenes and one of the active scenes. Each change of
 * either switch ends in Refresh, which works out the state anew and hands it to the props.
 */
#include "vehicles/props/PropsService.h"

namespace Vantor {

void PropsService::AddScene(Scene scene) {
    std::vector<Ref<Prop>> props;
    // Gathered before the first Init, because Init deactivates a prop and this search skips
    // inactive objects.
    for (Prop* prop : scene.Components<Prop>(Inactive::Skip)) props.emplace_back(prop);
    for (const Ref<Prop>& prop : props) prop->Init();
    _props.insert(_props.end(), props.begin(), props.end());
}

void PropsService::SetSceneActive(Scene scene, bool isActive) {
    // Removing first keeps a scene from being listed twice when it is activated again.
    std::erase(_activeScenes, scene);
    if (isActive) _activeScenes.push_back(scene);
    Refresh(scene);
}

void PropsService::SetEnabled(bool isEnabled) {
    _arePropsEnabled = isEnabled;
    for (Scene scene : _activeScenes) Refresh(scene);
}

void PropsService::Refresh(Scene scene) const {
    bool areAlive = _arePropsEnabled && Contains(_activeScenes, scene);
    for (const Ref<Prop>& prop : _props)
        if (prop->GetObject().GetScene() == scene) prop->SetAlive(areAlive);
}

} // namespace Vantor
