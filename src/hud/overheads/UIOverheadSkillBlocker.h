/*
 * Fills an overhead with a skill's icon, its name and the level it needs, and keeps its distance
 * layers up to date. Init prepares the layers controller, SetShowTarget hands it the pivot, and
 * OnFrame updates it only while the overhead should be shown.
 */
#pragma once

#include "platform/base/Text.h"
#include "platform/ui/Graphic.h"
#include "ui/overheads/OverheadLayersController.h"
#include "ui/overheads/UIOverheadElement.h"

namespace Vantor {

// Stands over something that needs a skill which the player lacks, and names the level that brings it.
class UIOverheadSkillBlocker final : public UIOverheadElement {
public:
    void Init() override {
        UIOverheadElement::Init();
        _layersController.Init();
    }

    void SetShowTarget(const Object& pivot) { _layersController.SetShowTarget(pivot); } // call it before showing

    void SetModel(std::shared_ptr<const Sprite> skillIcon, std::string_view skillName, int level) {
        // For level 5 the far text reads "NEED" with "5 LVL" on the line below, while the near
        // text is just "5".
        _levelTextFar->SetText(Format("NEED\n{0} LVL", level));
        _levelTextNear->SetText(ToText(level));
        _skillName->SetText(skillName);
        // The icon came by value, so this function's own reference can be moved on.
        _skillIcon->SetSprite(std::move(skillIcon));
    }

    void OnFrame() override {
        if (ShouldBeShown()) _layersController.Update();
    }

    static void Describe(Describer<UIOverheadSkillBlocker>& type) {
        using View = UIOverheadSkillBlocker;
        type.Base<UIOverheadElement>()
            .Fields<&View::_layersController, &View::_skillIcon, &View::_skillName, &View::_levelTextFar, &View::_levelTextNear>();
    }

private:
    OverheadLayersController _layersController;
    Ref<Image> _skillIcon;
    Ref<Label> _skillName, _levelTextFar, _levelTextNear;
};

} // namespace Vantor
