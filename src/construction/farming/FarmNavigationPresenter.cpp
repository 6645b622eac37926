/*
 * Shows and hides node views by distance and camera angle, and gathers the places where glows
 * belong. FillContext takes a new list of living nodes and restarts the cycle; Update then works
 * through it slice by slice. The glow targets pile up during the cycle and reach the two pools
 * together at its end, so the glows on screen stay as they were until then.
 */
#include "construction/farming/FarmNavigationPresenter.h"

#include "core/utility/ArrayExtensions.h"
#include "platform/view/Environment.h"
#include "units/model/FarmUnitService.h"
#include "world/rendering/CameraSceneSetup.h"

namespace Vantor {

namespace {

struct NodeRanges { // m
    float Visible, Glow, Outline;
};

// Indexed by the quality setting. An outline range of 0 means no outline, since no distance is
// below 0.
constexpr NodeRanges NodeRangesByQuality[] = {{19, 12, 0}, {22, 14, 0}, {34, 17, 10}};
constexpr int PreparedGlows = 30;
constexpr size_t MostGlows = 200;

} // namespace

FarmNavigationPresenter::FarmNavigationPresenter()
    : _normalPool(*Content::Only<FarmGlowAssets>().Normal, PreparedGlows),
      _questPool(*Content::Only<FarmGlowAssets>().Quest, PreparedGlows) {}

void FarmNavigationPresenter::FillContext(std::span<const FarmNode> nodes) {
    _nodes.clear();
    for (const FarmNode& node : nodes)
        if (node.View && !Services::Get<FarmUnitService>().IsDead(*node.View)) _nodes.push_back(node);
    // Nodes with the same main resource keep their order from the spawner.
    SortStably(_nodes, {}, [](const FarmNode& node) { return node.Point->Config().MainResource(); });
    _maxObjects = std::ssize(_nodes);
    StartCycle();
}

void FarmNavigationPresenter::OnDeath(const FarmSpawnPoint& point) {
    std::erase_if(_nodes, [&](const FarmNode& node) { return node.Point.Get() == &point; });
}

void FarmNavigationPresenter::StartCycle() {
    _currentStep = 0;
    _targetsNormal.clear();
    _targetsQuest.clear();
}

void FarmNavigationPresenter::Update(Vector3 playerPosition, bool farmable) {
    int first = 0, last = _maxObjects; // counted from 1, both included
    // With 0 frames per cycle, one call covers the whole list and also places the glows, because
    // the step test below fails at once.
    if (_framesPerCycle >= 1) {
        int perFrame = _maxObjects / _framesPerCycle;
        first = _currentStep * perFrame;
        // The last slice also takes the remainder: 100 nodes over 30 frames give 3 per frame, and
        // step 29 runs from 87 to 100.
        if (_currentStep + 1 != _framesPerCycle) last = first + perFrame;
    }
    // OnDeath can shorten the list in mid-cycle while _maxObjects keeps the old count, so the
    // present size also limits the slice.
    for (int number = std::max(first, 1); number <= std::min<int>(last, std::ssize(_nodes)); ++number)
        RefreshVisibility(_nodes[number - 1], playerPosition, farmable);

    if (_currentStep++ < _framesPerCycle) return;
    _questPool.SetToPlacements(_targetsQuest);
    _normalPool.SetToPlacements(_targetsNormal);
    StartCycle();
}

void FarmNavigationPresenter::RefreshVisibility(const FarmNode& node, Vector3 playerPosition, bool farmable) {
    constexpr float widestView = 100; // degrees from the camera's forward direction
    FarmUnitView* view = node.View.Get();
    if (!view || !view->IsSceneEnabled()) return;
    const NodeRanges& ranges = NodeRangesByQuality[Environment::Quality];
    const Object& camera = Services::Get<CameraSceneSetup>().CameraFollowerTransform();
    float distance = Distance(view->Position(), playerPosition);
    // Both exceptions lift the distance limit alone; a node outside the camera angle is still
    // hidden.
    bool isTooFar = distance > ranges.Visible && !_ignoreDistance && !_disableCullingIds.Contains(node.Point->Id());
    bool wasActive = view->IsActive();
    view->TrySetActive(!isTooFar && Angle(Flat(camera.Forward()), Flat(view->Position() - camera.Position())) <= widestView);
    if (!view->IsActive()) return;
    constexpr float edge = 3; // m: nearer ones come into view from the side
    // With a range of 19 m, a node that becomes active beyond 16 m fades in.
    if (!wasActive && distance > ranges.Visible - edge) view->FadeIn();

    bool isOutlined = farmable && distance < ranges.Outline;
    view->SetOutline(isOutlined);
    // The outline is already off here, and without new targets the glows go at the end of the
    // cycle.
    if (!farmable) return;
    const FarmItemConfig& config = node.Point->Config();
    const int* yellowLevel = _yellowLevels.Find(config.MainResource());
    // Tool level 1 turns nodes of item levels 0 and 1 yellow; a resource without an entry stays
    // normal.
    bool isYellow = yellowLevel && *yellowLevel >= config.ItemLevel();
    if (isOutlined) isYellow ? view->SetQuestOutline() : view->SetNormalOutline();
    auto& targets = isYellow ? _targetsQuest : _targetsNormal;
    if (distance < ranges.Glow && targets.size() < MostGlows) targets.emplace_back(view->GlowPivot());
}

} // namespace Vantor
