#pragma once

#include "core/geometry/BezierSpline.h"
#include "core/services/Services.h"
#include "world/streaming/SceneReceivers.h"

namespace Vantor {

// Prepares the splines of each level part when the part is announced.
class BezierSplineInitter final : public Owner, public IService, public ISceneReceiver {
public:
    void AddScene(Scene loadedScene) override {
        for (BezierSpline* spline : loadedScene.Components<BezierSpline>(Inactive::Include)) spline->Refresh();
    }
};

} // namespace Vantor
