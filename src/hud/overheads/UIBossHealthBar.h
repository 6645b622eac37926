#pragma once

#include "platform/ui/Canvas.h"
#include "platform/ui/Graphic.h"
#include "ui/root/UIElement.h"

#include <string_view>

namespace Vantor {

// The big bar at the top of the screen in a boss fight. BossHealthBarPresenter drives it.
class UIBossHealthBar final : public UIElement {
public:
    void Init(std::string_view bossName) { _bossTitle->SetText(bossName); }

    void ChangeActivation(bool isActive);

    void SetHealth(float healthPercent) { _health->SetFilled(healthPercent); } // 0 to 1

    void Bounce();

    Object& SkillsParent() const { return *_skillsParent; } // a row for the boss's perks

    void OnCreated() override;

    static void Describe(Describer<UIBossHealthBar>& type) {
        using Bar = UIBossHealthBar;
        type.Fields<&Bar::_canvasGroup, &Bar::_bossTitle, &Bar::_healthBar, &Bar::_health, &Bar::_skillsParent>();
    }

private:
    Ref<AlphaGroup> _canvasGroup;
    Ref<Label> _bossTitle;
    Ref<Object> _healthBar, _skillsParent;
    Ref<Image> _health;
    Vector3 _startScale{1};
};

} // namespace Vantor
