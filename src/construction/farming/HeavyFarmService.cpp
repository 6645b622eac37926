/*
 * Clones a view for each spawn point of an added scene and holds it in one list until it is taken.
 * Glow changes, nearest lookups and target queries work through that list, so a taken view drops
 * out of them all at once. The farmable flag outlives single calls and reaches views that are
 * spawned later.
 */
#include "construction/farming/HeavyFarmService.h"

#include "core/utility/EnumerableExtensions.h"

namespace Vantor {

void HeavyFarmView::Take() {
    for (const Ref<Object>& object : _disableOnTake) object->SetActive(false);
}

// Each public setter passes the stored value of the flag it does not change. Yellow set while the
// glow is off plays no effect, but a later SetOutlinesActive(true) plays the quest effect, not the
// normal one.
void HeavyFarmView::RefreshGlow(bool glow, bool questGlow) {
    _glowing = glow;
    _questGlow = questGlow;
    for (const Ref<MeshRenderer>& outline : _outlineRenderers) {
        outline->SetEnabled(glow);
        outline->SetMaterials({questGlow ? _yellowOutlineMaterial : _normalOutlineMaterial});
    }
    auto show = [](ParticleEffect& effect, bool isOn) { isOn ? effect.Play() : effect.Stop(); };
    show(*_collectableEffect, glow && !questGlow);
    show(*_collectableQuestEffect, glow && questGlow);
}

void HeavyFarmService::AddScene(Scene scene) {
    for (const HeavyFarmSpawnPoint* point : scene.Components<HeavyFarmSpawnPoint>(Inactive::Include)) {
        HeavyFarmView& view = Clone(*point->Config().View, point->GetObject().GetPose());
        view.Item().SetActiveAmount(view.Item().GetTotalItemsAmount());
        // A scene that arrives after SetFarmable(true) must glow without a second call.
        view.SetOutlinesActive(_farmable);
        _farmables.emplace_back(view);
    }
}

void HeavyFarmService::SetFarmable(bool farmable) {
    _farmable = farmable;
    for (const Ref<HeavyFarmView>& view : _farmables) view->SetOutlinesActive(farmable);
}

HeavyFarmView* HeavyFarmService::GetNearest(Vector3 position) const {
    if (!_farmable || _farmables.empty()) return nullptr;
    auto distance = [&](const Ref<HeavyFarmView>& view) { return Distance(view->GetObject().Position(), position); };
    return MinBy(_farmables, distance).Get();
}

void HeavyFarmService::Take(HeavyFarmView& takenView) {
    // The erase count guards against a repeat: a view that is no longer listed is left alone.
    if (std::erase(_farmables, Ref(takenView))) takenView.Take();
}

void HeavyFarmService::GetTargets(std::vector<Ref<Object>>& targets) const {
    targets.clear();
    for (const Ref<HeavyFarmView>& view : _farmables) targets.emplace_back(view->GetObject());
}

void HeavyFarmService::SetOutlinesYellow() {
    for (const Ref<HeavyFarmView>& view : _farmables) view->SetOutlinesYellow();
}

void HeavyFarmService::SetOutlinesNormal() {
    for (const Ref<HeavyFarmView>& view : _farmables) view->SetOutlinesNormal();
}

} // namespace Vantor
