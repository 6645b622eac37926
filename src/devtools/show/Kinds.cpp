#include "devtools/show/Kinds.h"

#include "devtools/scripts/ScriptRunner.h"
#include "devtools/show/ShowClothes.h"
#include "devtools/show/ShowLight.h"
#include "devtools/show/ShowPerson.h"
#include "devtools/show/ShowWalk.h"
#include "platform/data/Content.h"
#include "platform/data/Describe.h"
#include "platform/scene/Scenes.h"

namespace Vantor {

static Routine ChangeLight(std::string look) {
    std::vector<ShowLight*> lights;
    Scenes::FindAll(lights, Inactive::Skip);
    if (lights.empty()) throw InvalidOperation("there is no ShowLight");
    lights.front()->Change(look);
    co_return;
}

void AddShowKinds() {
    AddKinds<Component, ShowClothes, ShowLight, ShowPerson, ShowWalk>();
    AddKinds<Content, LightLook>();
    ScriptRunner::AddCommand("light", ChangeLight);
}

} // namespace Vantor
