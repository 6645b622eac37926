/*
 * Shows one sign at a time above an obstacle, removes it when the player moves off or the talent
 * is no longer missing, and then holds back the next one for a while. The caller asks CanShow
 * before ShowAt and keeps calling Update, which alone leads to Hide.
 */
#include "player/movement/MissingTalentSign.h"

#include "economy/talents/PlayerStats.h"
#include "economy/talents/UITalentButton.h"
#include "hud/switcher/HudVisibilitySwitcher.h"
#include "platform/base/Text.h"
#include "platform/data/Content.h"
#include "platform/time/Clock.h"
#include "platform/time/Tween.h"
#include "player/hub/PlayerSkillBlocker.h"
#include "ui/overheads/UILockedOverhead.h"
#include "ui/overheads/UIOverheadSystem.h"
#include "ui/root/UISystem.h"

namespace Vantor {

bool MissingTalentSign::CanShow() const { return !_sign && Clock::Time() - _hideTime >= Pause; }

// Needs a prior yes from CanShow: a second call would overwrite _sign, and Hide could no longer
// reach the first sign.
void MissingTalentSign::ShowAt(Vector3 place) {
    constexpr float above = 1.3f; // m
    _place = place;
    const auto* hud = Services::TryGet<HudVisibilitySwitcher>();
    bool canLearn = hud && hud->IsVisible(HudElementType::TalentsButton);
    const auto* skill = Content::Only<PlayerSkillsAssets>().GetAssetByType(PlayerSkillType::Parkour);
    auto& overheads = UISystem::Get<UIOverheadSystem>();
    _sign = overheads.Add<UILockedOverhead>(place + WorldUp * above);
    _sign->SetText(
        Format("<size=24>{0}</size>", canLearn ? Format("NEED TALENT\n{0}", UpperCased(skill->Title)) : "YOU WILL LEARN\nTO CLIMB LATER"));
    overheads.Show(*_sign);
    if (canLearn) PunchScale(UISystem::Get<UITalentButton>().Button(), Vector3(0.3f), 0.8f, 4, 0.5f); // there it is learned
}

void MissingTalentSign::Update(Vector3 player, bool isMissing) {
    constexpr float reach = 3.5f; // m
    if (_sign && (!isMissing || Distance(player, _place) > reach)) Hide();
}

void MissingTalentSign::Hide() {
    UISystem::Get<UIOverheadSystem>().HideAndRemove(*_sign);
    _sign = nullptr;
    // The pause counts from here, not from the showing: hidden at 12 s, the next sign may come at
    // 17 s.
    _hideTime = Clock::Time();
}

} // namespace Vantor
