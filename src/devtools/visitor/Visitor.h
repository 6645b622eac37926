#pragma once

#include "core/Core.h"
#include "platform/data/Type.h"
#include "platform/scene/Object.h"

namespace Vantor {

class Character;

// Walks about in the city as long as there is no player: by the stick, and by the lines "put player X Z" and "go X Z" of scripted runs.
class Visitor final : public Component {
public:
    static Visitor& Appear(const Pose& place); // the level's parts follow him from now on

    static Visitor& Current();

    void Put(Vector3 place);
    Routine GoTo(Vector3 target); // along the ground, like everybody

    void OnFrame() override;
    void OnLateFrame() override;

    static void Describe(Describer<Visitor>&) {}

private:
    Ref<Character> _person;
};

void AddVisitorKinds();

} // namespace Vantor
