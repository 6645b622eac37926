#pragma once

#include "core/Core.h"
#include "core/services/FrameSkipper.h"
#include "platform/view/Renderers.h"

#include <vector>

namespace Vantor {

class Car;

// The paints that a car model comes in. Cars of one paint share its material.
class CarColorChooser final : public Component {
public:
    void Init(Object& transportTransform) { _transform = transportTransform; }

    float Speed() const { return _speed; }

    void ApplyRandomMaterial();
    void ApplyMaterial(const std::shared_ptr<Material>& material);
    void SetMaterialProperties(float addAngleX, float addAngleY); // degrees

    static void Describe(Describer<CarColorChooser>& type) {
        type.Fields<&CarColorChooser::_speed, &CarColorChooser::_renderers, &CarColorChooser::_materials>();
    }

private:
    friend void Check(const CarColorChooser& chooser, Problems& problems);

    float _speed = 0; // how fast the paint's pattern rolls per metre
    std::vector<Ref<MeshRenderer>> _renderers;
    MaterialList _materials;

    Ref<Object> _transform;
    std::shared_ptr<Material> _material;
};

// Rolls the pattern of the paint while the player drives the car.
class CarColorUpdater final : public Owner {
public:
    explicit CarColorUpdater(Car& car) : _car(car) {}

    void OnUpdate(float forwardSpeed, float deltaTime);

private:
    Car& _car;
    FrameSkipper _frameSkipper;
    float _distanceTravelled = 0;
    bool _isPlayerDriver = false;
};

} // namespace Vantor
