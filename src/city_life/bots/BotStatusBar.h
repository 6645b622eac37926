#pragma once

#include "cameras/rig/BillboardSprite.h"
#include "core/Core.h"
#include "platform/view/Renderers.h"

namespace Vantor {

std::shared_ptr<const Sprite> GetRankIcon(int rank); // beyond the last rank: the last icon

// The name plate over a rival player, or over a rival's car in a race. Of plates that would cover each other, the nearest one shows.
class BotStatusBar final : public Listed<BotStatusBar> {
public:
    void SetState(int respect, const std::string& nickname, std::shared_ptr<const Sprite> respectIconSprite);
    void SetInfoMarkActive(bool isActive, bool isAnimated); // the sign that the bot can be tapped

    void OnPrepared() override { _infoMarkLocalScaleBackup = _infoMarkRoot->LocalScale(); }

    void OnEnabled() override;
    void OnLateFrame() override;

    static void Describe(Describer<BotStatusBar>& type) {
        using Bar = BotStatusBar;
        type.Fields<&Bar::_respectLabel, &Bar::_nicknameLabel, &Bar::_infoMarkRoot, &Bar::_respectIconRenderer>();
    }

private:
    bool CanBeRead() const;

    Ref<WorldText> _respectLabel, _nicknameLabel;
    Ref<Object> _infoMarkRoot;
    Ref<SpriteRenderer> _respectIconRenderer;
    Vector3 _infoMarkLocalScaleBackup;
    Vector3 _inView; // from the camera; z is the distance
    bool _isReadable = false;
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
