#pragma once

#include "core/Core.h"
#include "platform/data/Type.h"
#include "platform/scene/Object.h"

namespace Vantor {

// The marker on the floor before an entrance or a chest. It grows while the player stands there.
class EntranceAreaView final : public Component {
public:
    void SetEntered(bool isEntered);
    void Fade(float alpha, float time); // seconds
    void FadeIn(float time); // activates it first
    void FadeOut(float time); // deactivates it afterwards

    void OnPrepared() override { _localScaleBackup = _scaleRoot->LocalScale(); }

    static void Describe(Describer<EntranceAreaView>& type) { type.Fields<&EntranceAreaView::_scaleRoot>(); }

private:
    Ref<Object> _scaleRoot;
    Vector3 _localScaleBackup;
    bool _isEntered = false;
};

// A sign on the floor that fades in when it is switched on.
class FloorTutorial final : public Component {
public:
    void Appear();
    void Disappear();

    void OnEnabled() override;

    static void Describe(Describer<FloorTutorial>&) {}
};

} // namespace Vantor
