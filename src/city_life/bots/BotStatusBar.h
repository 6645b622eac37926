#pragma once

#include "core/Core.h"
#include "platform/view/Renderers.h"

namespace Vantor {

std::shared_ptr<const Sprite> GetRankIcon(int rank); // beyond the last rank: the last icon

// The name plate over a rival player, or over a rival's car in a race.
class BotStatusBar final : public Component {
public:
    void SetState(int respect, const std::string& nickname, std::shared_ptr<const Sprite> respectIconSprite);
    void SetInfoMarkActive(bool isActive, bool isAnimated); // the sign that the bot can be tapped

    void OnPrepared() override { _infoMarkLocalScaleBackup = _infoMarkRoot->LocalScale(); }

    void OnLateFrame() override; // hidden in camera tours; near the camera, such as beside a car, it would cover half of the screen

    static void Describe(Describer<BotStatusBar>& type) {
        using Bar = BotStatusBar;
        type.Fields<&Bar::_respectLabel, &Bar::_nicknameLabel, &Bar::_infoMarkRoot, &Bar::_respectIconRenderer>();
    }

private:
    Ref<WorldText> _respectLabel, _nicknameLabel;
    Ref<Object> _infoMarkRoot;
    Ref<SpriteRenderer> _respectIconRenderer;
    Vector3 _infoMarkLocalScaleBackup;
};

// Pulses at the feet of a bot that is near enough to be tapped.
class BotSelectionMarker final : public Component {
public:
    void OnCreated() override;

    static void Describe(Describer<BotSelectionMarker>& type) { type.Fields<&BotSelectionMarker::_tweenRoot>(); }

private:
    Ref<Object> _tweenRoot;
};

} // namespace Vantor
