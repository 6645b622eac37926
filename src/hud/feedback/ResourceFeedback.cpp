/*
 * Turns wallet gains into a stack of fading lines. A gain is added to its type's running sum, the
 * lines above the freed place move down one, and the first line shows the sum. OnFrame times the
 * active lines and fades out those that are due. A sum lives only as long as its line, so _amounts
 * and the lines' states must change together.
 */
#include "hud/feedback/ResourceFeedback.h"

#include "core/persistence/ResourceService.h"
#include "hud/feedback/ResourceAssets.h"
#include "platform/base/Text.h"
#include "platform/content/Content.h"
#include "platform/time/Clock.h"

namespace Vantor {

static constexpr float LineFadeDuration = 0.6f; // seconds

void ResourceDisplay::OnPrepared() {
    _initialScale = IconObject().LocalScale();
    Show({});
}

// Takes the line by value, so the state of another display can be passed in and stays intact
// there. Tweens are killed first, or a running fade would overwrite the new alpha.
void ResourceDisplay::Show(Line line) {
    KillTweens(*this);
    State = std::move(line);
    if (_image) _image->SetSprite(State.Icon);
    if (_label) _label->SetText(State.Text);
    if (_sprite) _sprite->Shown = State.Icon;
    if (_worldText) _worldText->Text = State.Text;
    SetAlpha(State.Alpha);
    for (Object* part : GetObject().Children()) part->SetActive(State.IsEnabled);
}

void ResourceDisplay::SetAlpha(float alpha) {
    State.Alpha = alpha;
    if (_image) _image->SetAlpha(alpha);
    if (_label) _label->SetAlpha(alpha);
    if (_sprite) _sprite->Tint.a = alpha;
    if (_worldText) _worldText->Tint.a = alpha;
}

void ResourceDisplay::Disable() {
    State.IsEnabled = false;
    for (Object* part : GetObject().Children()) part->SetActive(false);
}

Tween ResourceDisplay::Fade(float alpha, float seconds) {
    // Only one fade may drive the alpha at a time.
    KillTweens(*this);
    return To(*this, &ResourceDisplay::Alpha, &ResourceDisplay::SetAlpha, alpha, seconds);
}

void ResourceDisplay::Pop() {
    Fade(1, 0.35f);
    Object& icon = IconObject();
    KillTweens(icon);
    // Starts from the stored scale, not the current one, so quick gains in a row do not make the
    // icon grow.
    icon.SetLocalScale(_initialScale * 1.3f);
    ScaleTo(icon, _initialScale, 0.33f).With(Ease::OutCirc);
}

void ResourceFeedback::OnStarted() { Services::Get<ResourceService>().AmountChanged.Subscribe(*this, &ResourceFeedback::OnAmountChange); }

void ResourceFeedback::OnAmountChange(ResourceType type, int delta) {
    if (delta < 0 || !_isTracking || Contains(_ignoredTypes, type)) return;
    // A missing entry starts at 0: gains of 5 and then 3 show +5 and then +8. The list must hold
    // at least one display, because the last index is its size less one.
    int sum = _amounts[type] += delta;

    // Free the line that already shows this type, or else the last line.
    size_t freed = 0, last = _resourceDisplays.size() - 1;
    while (freed < last && _resourceDisplays[freed]->State.LastType != type) ++freed;
    // The line pushed out takes its sum with it, so that type counts from 0 next time. A line
    // never used still names Dollar as its type, and the IsEnabled test keeps it from deleting the
    // dollars' sum.
    if (const auto& line = _resourceDisplays[freed]->State; line.LastType != type && line.IsEnabled) _amounts.Remove(line.LastType);
    // Goes from the freed place upwards, so each state is copied before it is overwritten. With
    // lines A, B, C and a gain of B, A moves to the second place, C stays, and B goes first.
    for (; freed > 0; --freed) MoveDown(*_resourceDisplays[freed - 1], *_resourceDisplays[freed]);

    ResourceDisplay& first = *_resourceDisplays.front();
    // Timer is left out and so starts at 0: each gain gives the line its full time again. Alpha
    // carries on from what this place showed, and Pop raises it to 1 without a jump.
    first.Show({.Icon = Content::Only<ResourceAssets>().TypeBindings.Get(type).WhiteOutlineSprite,
        .Text = Format("+{0}", sum),
        .LastType = type,
        .Alpha = first.State.Alpha,
        .Active = true,
        .IsEnabled = true});
    first.Pop();
}

// A line that was fading in or out goes on doing so in its new place.
void ResourceFeedback::MoveDown(const ResourceDisplay& from, ResourceDisplay& to) {
    constexpr float FadeTime = 0.4f; // seconds, at full alpha
    to.Show(from.State);
    if (to.State.Active) {
        to.Fade(1, 0.35f);
    } else if (to.State.Alpha > 0.01f) {
        to.Fade(0, FadeTime / to.State.Alpha).OnComplete(*this, [this, &to] {
            to.Disable();
            _amounts.Remove(to.State.LastType);
        });
    }
}

void ResourceFeedback::OnFrame() {
    if (!_isAllowedHide) return;
    for (const auto& display : _resourceDisplays) {
        ResourceDisplay::Line& line = display->State;
        // The timer advances only for active lines, and not at all while hiding is disallowed.
        if (!line.Active || (line.Timer += Clock::Delta()) < _fadeTime) continue;
        line.Active = false;
        // Dropped when the fade begins, so a gain during the fade starts a new sum.
        _amounts.Remove(line.LastType);
        display->Fade(0, LineFadeDuration).OnComplete(*this, [display] { display->Disable(); });
    }
}

// Lines that have timed out or were never used stay hidden.
void ResourceFeedback::SetTemporaryShown(bool isShown) {
    // The exchange stores the new flag and reports a change, so a repeated call starts no second
    // fade. Hidden lines are inactive, which also halts their timers.
    for (const auto& display : _resourceDisplays)
        if (display->State.IsEnabled && std::exchange(display->State.Active, isShown) != isShown)
            display->Fade(isShown ? 1 : 0, LineFadeDuration);
}

} // namespace Vantor
