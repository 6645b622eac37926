#pragma once

#include "core/Core.h"

namespace Vantor {

// What the player does with his hands: at most one at a time.
class IPlayerTool : public Owner {
public:
    virtual bool ShouldBeActive() const = 0;
    virtual void SecondaryUpdate(float deltaTime) = 0; // every frame, in use or not, before the choice
    virtual void Activate(IPlayerTool* previousTool) = 0;
    virtual void Deactivate(IPlayerTool* nextTool) = 0;
    virtual void ActiveUpdate(float deltaTime) = 0; // in use
};

} // namespace Vantor
