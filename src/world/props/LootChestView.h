#pragma once

#include "core/Core.h"
#include "platform/tweens/Tween.h"
#include "platform/view/ParticleEffect.h"
#include "platform/view/Renderers.h"
#include "world/buildings/AreaChecker.h"
#include "world/buildings/EntranceAreaView.h"

namespace Vantor {

// A chest with its lid, effects and unlock area. It only animates; the presenters decide when it opens and what it gives.
class LootChestView final : public Component {
public:
    Object& DropPivot() const { return *_dropPivot; } // rewards are thrown from here

    Object& RequirementPivot() const { return *_requirementPivot; } // widgets hang here

    Object& TargetFlightInPivot() const { return *_targetFlightInPivot; } // a price flies in here

    EntranceAreaView& EntranceView() const { return *_entranceView; }

    void Init() { _initialScale = _chest->LocalScale(); } // before any animation, while the chest is at rest

    void Appear(); // drops to the ground
    void AppearEffects();

    void PlayIdleEffect() { _idleEffect->Play(); }

    void ShowEntranceArea() { _entranceView->FadeIn(1); }

    void HideEntranceArea() { _entranceView->FadeOut(0.5f); }

    bool IsInside(Vector3 position) const { return _areaChecker->Contains(position); }

    void OpenLid(); // does not wait for the animation
    Routine CloseLid();

    bool IsOpen() const { return _isOpen; } // until the lid has closed

    Routine AnimateLootPrepare();
    Routine AnimateLootDrop();

    Pose GetUnlockAreaCheckerPlacement() const { return _unlockAreaCheckerAnchor->GetPose(); }

    Box CalculateLocalBounds() const;

    static void Describe(Describer<LootChestView>& type) {
        using View = LootChestView;
        type.Fields<&View::_areaChecker, &View::_entranceView, &View::_chestLid, &View::_dropPivot, &View::_requirementPivot,
            &View::_targetFlightInPivot, &View::_chest, &View::_unlockAreaCheckerAnchor, &View::_landEffect, &View::_glowEffect,
            &View::_idleEffect, &View::_meshRenderers>();
    }

private:
    Ref<AreaChecker> _areaChecker;
    Ref<EntranceAreaView> _entranceView;
    Ref<Object> _chestLid, _dropPivot, _requirementPivot, _targetFlightInPivot, _chest, _unlockAreaCheckerAnchor;
    Ref<ParticleEffect> _landEffect, _glowEffect, _idleEffect;
    std::vector<Ref<MeshRenderer>> _meshRenderers; // CalculateLocalBounds measures these

    Vector3 _initialScale{1};
    Tween _lidTurn;
    bool _isOpen = false;
};

// Spawns and destroys chests.
struct LootChestViewFactory {
    static LootChestView& Create(const LootChestView& prefab, const Pose& pose);

    static void Destroy(LootChestView& view) { view.GetObject().Destroy(); }
};

} // namespace Vantor
