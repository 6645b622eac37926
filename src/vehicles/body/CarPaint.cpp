/*
 * Paints a car and rolls the pattern of its paint as it drives. The chooser puts one material on
 * its renderers and remembers it; the updater adds up the distance and passes it on as an angle.
 * Init and ApplyMaterial must come before SetMaterialProperties, which uses the transform and the
 * material without a test.
 */
#include "vehicles/body/CarPaint.h"

#include "core/utility/ArrayExtensions.h"
#include "platform/content/Content.h"
#include "vehicles/body/Car.h"
#include "vehicles/drive/CarDriver.h"
#include "world/rendering/ShaderProperties.h"

namespace Vantor {

void CarColorChooser::ApplyRandomMaterial() { ApplyMaterial(GetRandom(_materials)); }

void CarColorChooser::ApplyMaterial(const std::shared_ptr<Material>& material) {
    _material = material;
    MaterialList paint{material};
    for (const Ref<MeshRenderer>& renderer : _renderers) renderer->SetMaterials(paint);
}

void CarColorChooser::SetMaterialProperties(float addAngleX, float addAngleY) {
    auto [angle, axis] = ToAngleAxis(AngleAxis(addAngleY, -WorldUp) * AngleAxis(addAngleX, _transform->Right()));
    _material->Set(ShaderProperties::CarAddAngleId, angle);
    _material->Set(ShaderProperties::CarAngleAxisId, axis);
}

void CarColorUpdater::OnUpdate(float forwardSpeed, float deltaTime) {
    // The answer is kept between lookups, so the pattern may start or stop a little late.
    if (_frameSkipper.IncrementAndCheck(5)) _isPlayerDriver = IsDrivenByPlayer(_car);
    if (!_isPlayerDriver) return;
    CarColorChooser* chooser = _car.TryGetColorChooser();
    if (!chooser) return;
    // Negative speed rolls the pattern back. At 10 m/s, 0.02 s and a Speed of 2 this adds 0.4.
    _distanceTravelled += forwardSpeed * deltaTime * chooser->Speed();
    // The heading turns the pattern only slightly.
    chooser->SetMaterialProperties(_distanceTravelled * 3, _car.GetEulerAngles().y * ToRadians);
}

void Check(const CarColorChooser& chooser, Problems& problems) {
    if (chooser._materials.empty()) problems.Add("materials", "a car needs a paint");
}

} // namespace Vantor
