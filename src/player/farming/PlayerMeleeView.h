#pragma once

#include "core/Core.h"
#include "platform/content/Content.h"
#include "platform/look/Material.h"
#include "platform/sound/Sound.h"
#include "platform/view/ParticleEffect.h"

namespace Vantor {

// A bat model. It pops into the hand and out of it.
class PlayerMeleeView final : public Component {
public:
    void SetVisible();
    void SetHidden();

    void SetVisibleInstantly() { _basis->SetActive(true); }

    void SetHiddenInstantly() { _basis->SetActive(false); }

    void ShowHitEffect() {
        _hitEffect->Play();
        _swingSound->Play();
    }

    static void Describe(Describer<PlayerMeleeView>& type) {
        type.Fields<&PlayerMeleeView::_hitEffect, &PlayerMeleeView::_swingSound, &PlayerMeleeView::_basis>();
    }

private:
    Ref<ParticleEffect> _hitEffect;
    Ref<SoundSource> _swingSound;
    Ref<Object> _basis;
};

// The bats: one per level, and the golden one.
struct MeleeFarmerAssets {
    struct ToolLevelAsset {
        std::shared_ptr<const Sprite> Icon;
        const PlayerMeleeView* Prefab = nullptr;
    };

    std::vector<ToolLevelAsset> ToolLevelAssets;
    const PlayerMeleeView* GoldenPrefab = nullptr;
    std::shared_ptr<const Sprite> GoldenIcon;

    int ClampLevel(int level) const { return std::clamp<int>(level, 0, std::ssize(ToolLevelAssets) - 1); }

    const std::shared_ptr<const Sprite>& GetIcon(int level) const { return ToolLevelAssets[ClampLevel(level)].Icon; }

    const PlayerMeleeView& GetPrefab(int level) const { return *ToolLevelAssets[ClampLevel(level)].Prefab; }
};

void Check(const MeleeFarmerAssets& assets, Problems& problems);

// Keeps the right bat model in the player's hand, for PlayerToolsController.
class PlayerMeleeViewUpdater {
public:
    explicit PlayerMeleeViewUpdater(Object& pistolPoint) : _pistolPoint(pistolPoint) {}

    void SetTool(int level) { SetTool(Content::Only<MeleeFarmerAssets>().GetPrefab(level)); }

    void SetGoldenTool() { SetTool(*Content::Only<MeleeFarmerAssets>().GoldenPrefab); }

    void Show();
    void Hide();
    void ShowInstantly(); // not used in this city
    void HideInstantly(); // not used in this city

    void ShowHitEffect() { _currentTool->ShowHitEffect(); }

private:
    void SetTool(const PlayerMeleeView& prefab);

    Ref<Object> _pistolPoint;
    Ref<PlayerMeleeView> _currentTool;
    bool _shown = false;
};

} // namespace Vantor
