#pragma once

#include "core/Core.h"
#include "core/utility/LayerMasks.h"
#include "platform/physics/Physics.h"

namespace Vantor {

class Car;

// What holds a car that drives against it, apart from other cars.
inline constexpr LayerMask HoldsCars = LayerMasks::Obstacles | LayerMasks::Props | MaskOf(Layer::Fences, Layer::Default);

// True if the shape touches one of those layers or another car than this one.
bool TouchesOthers(const Car& car, const Shape& shape, const Pose& place, LayerMask layers);

} // namespace Vantor
