/*
 * Keeps a row of wallet counters in step with the resource service. Starting up clones one counter
 * per configured type, fills it from the wallet and then listens for changes: a gain moves its
 * counter to the front, and an emptied one slides out unless the open window asked for it. Sibling
 * order decides which counters fit into the row, so code that reorders or shows them limits the
 * row afterwards. Windows may replace this choice with their own list, and these lists form a
 * stack that is undone from the top.
 */
#include "hud/feedback/UIResourceCountersPanel.h"

#include "core/persistence/ResourceService.h"
#include "hud/feedback/ResourceAssets.h"
#include "hud/feedback/ResourceCounters.h"
#include "platform/content/Content.h"
#include "platform/tweens/Tween.h"

#include <algorithm>

namespace Vantor {

// Counters move in real time, because the windows that spend resources stop the game.

void UIResourceCounter::Init(std::shared_ptr<const Sprite> icon, Vector3 hideMoveDelta) {
    _iconImage->SetSprite(std::move(icon));
    // The resting place is read once, here. SetVisible builds its targets from it, so Init has to
    // run before the first SetVisible and while the root is unmoved.
    _moveRootLocalPositionBackup = _moveRoot->LocalPosition();
    _hideMoveDelta = hideMoveDelta;
}

void UIResourceCounter::SetAmount(int amount) { ShowAmount(*_counter, amount); }

void UIResourceCounter::Bounce() {
    KillTweens(*_bounceRoot);
    // A punch that was cut short leaves the scale somewhere in between, and the next one would
    // take that as its base.
    _bounceRoot->SetLocalScale(Vector3(1));
    PunchScale(*_bounceRoot, Vector3(0.5f), 0.2f, 0, 1).On(TimeKind::Real);
}

void UIResourceCounter::SetVisible(bool isVisible, bool isAnimated) {
    _isVisible = isVisible;
    // Ends a running slide too, so that a counter shown again while it is hiding isn't switched
    // off when the old slide would have finished.
    KillTweens(*_moveRoot);
    Vector3 target = _moveRootLocalPositionBackup + (isVisible ? Vector3() : _hideMoveDelta);
    // A counter that slides in must be active before it moves. One that slides out stays active
    // until its tween completes, or the slide would not be seen.
    if (isVisible || !isAnimated) SetActive(isVisible);
    if (!isAnimated) return _moveRoot->SetLocalPosition(target);

    Tween move = MoveLocalTo(*_moveRoot, target, 0.25f).With(isVisible ? Ease::OutQuad : Ease::InQuad).On(TimeKind::Real);
    if (!isVisible) move.OnComplete(*this, [this] { SetActive(false); });
}

bool UIResourceCounter::IsAnimating() const { return IsTweening(*_moveRoot); }

void UIResourceCountersPanel::OnStarted() {
    auto& wallet = Services::Get<ResourceService>();
    for (ResourceType type : _resourceTypes) {
        UIResourceCounter& counter = Clone(*(type == ResourceType::Dollar ? _dollarCounterPrefab : _counterPrefab), _countersParent.Get());
        counter.Init(Content::Only<ResourceAssets>().TypeBindings.Get(type).BlackOutlineSprite, _hideMoveDelta);
        int amount = wallet.Get(type);
        counter.SetAmount(amount);
        counter.SetVisible(amount > 0, false);
        // Each filled counter goes in front of the earlier ones: with A, B and C all filled, the
        // row reads C, B, A. Empty ones stay behind them.
        if (amount > 0) counter.GetObject().SetSiblingIndex(0);
        _counters.Add(type, counter);
    }
    LimitCounters();
    wallet.AmountSet.Subscribe(*this, &UIResourceCountersPanel::OnAmountSet);
}

void UIResourceCountersPanel::OnAmountSet(ResourceType type, int total) {
    if (!_counters.Contains(type)) return;
    SetAmountIfPossible(type, Services::Get<ResourceService>().Get(type)); // an earlier listener may have changed it again
    if (total > 0) {
        Bounce(type);
        MoveToTop(type);
    } else if (_asked.empty() || !Contains(_asked.back(), type)) { // the next price in the open window may ask for it again
        // Hiding clears the visible flag at once, although the slide still runs. The limit applied
        // by MoveToBottom therefore skips this counter already and can give its place to another.
        SetVisibleAnimatedIfPossible(type, false);
        MoveToBottom(type);
    }
}

// Hidden counters are left out: one that was switched on again would leave a gap.
void UIResourceCountersPanel::LimitCounters() {
    // Visible counters at places 0 to 4 are switched on and the sixth is switched off. Its visible
    // flag stays set, so it returns as soon as a place is free.
    constexpr int mostCounters = 5;
    int count = 0;
    for (Object* child : _countersParent->Children())
        if (auto& counter = child->Get<UIResourceCounter>(); counter.IsVisible()) counter.SetActive(count++ < mostCounters);
}

void UIResourceCountersPanel::SetAmountIfPossible(ResourceType type, int amount) {
    if (auto counter = _counters.ValueOr(type)) counter->SetAmount(amount);
}

void UIResourceCountersPanel::SetVisibleAnimatedIfPossible(ResourceType type, bool isVisible) {
    if (auto counter = _counters.ValueOr(type)) counter->SetVisible(isVisible, true);
}

void UIResourceCountersPanel::MoveToTop(ResourceType type) {
    auto counter = _counters.ValueOr(type);
    if (!counter) return;
    counter->GetObject().SetSiblingIndex(0);
    // Must come before the limit, which counts visible counters: a newcomer at place 0 then pushes
    // the last of six out.
    counter->SetVisible(true, true);
    LimitCounters();
}

void UIResourceCountersPanel::MoveToBottom(ResourceType type) {
    auto counter = _counters.ValueOr(type);
    if (!counter) return;
    counter->GetObject().SetSiblingIndex(-1);
    LimitCounters();
}

bool UIResourceCountersPanel::IsAnimating(ResourceType type) const {
    auto counter = _counters.ValueOr(type);
    return counter && counter->IsAnimating();
}

void UIResourceCountersPanel::SetVisibleOnly(std::span<const ResourceType> types) {
    // A list equal to the top one isn't pushed again. ActivateAllCounters relies on this when it
    // passes the top list itself, which must not grow the stack while it is being unwound.
    if (_asked.empty() || !std::ranges::equal(_asked.back(), types)) _asked.emplace_back(types.begin(), types.end());
    for (const auto& [type, counter] : _counters) counter->SetVisible(Contains(types, type), false);
}

void UIResourceCountersPanel::ActivateAllCounters() {
    // If one window asked for A and a second above it for B, closing the second shows A again.
    // Closing the first as well empties the stack, and the wallet decides.
    if (!_asked.empty()) _asked.pop_back();
    if (!_asked.empty()) return SetVisibleOnly(_asked.back());
    for (const auto& [type, counter] : _counters) counter->SetVisible(Services::Get<ResourceService>().Get(type) > 0, false);
    LimitCounters();
}

void UIResourceCountersPanel::HideEmptyCounters() {
    if (!_asked.empty()) return; // closing the window hides them
    for (const auto& [type, counter] : _counters)
        if (counter->IsVisible() && Services::Get<ResourceService>().Get(type) <= 0) counter->SetVisible(false, true);
    LimitCounters();
}

} // namespace Vantor
