#pragma once

#include "core/Core.h"

namespace Vantor {

// A tool in the player's hands. At most one is active at a time.
class IPlayerTool : public Owner {
public:
    virtual bool ShouldBeActive() const = 0;
    virtual void SecondaryUpdate(float deltaTime) = 0; // every frame for all tools, before the active one is chosen
    virtual void Activate(IPlayerTool* previousTool) = 0;
    virtual void Deactivate(IPlayerTool* nextTool) = 0;
    virtual void ActiveUpdate(float deltaTime) = 0; // every frame for the active tool
};

} // namespace Vantor
