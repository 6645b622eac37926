/*
 * Switches a construct between its empty, building and finished looks, with the matching sounds,
 * effects and pile. OnCreated gathers renderers and animations and records the scale and volume
 * that later animations return to, so it must run before them. Building goes either to the
 * scaffold component or to the tween clips, depending on _currentAnimationType. Working and
 * building share one sound source, so starting either sound replaces the other's fade.
 */
#include "construction/constructs/WorkbenchView.h"

#include "world/sound/SoundService.h"

namespace Vantor {

void WorkbenchView::OnCreated() {
    // Inactive objects are included because ShowBuilt keeps one of the two looks switched off.
    if (_disabledVisual) _disabledVisual->FindAllDown(_blinkableRenderers, Inactive::Include);
    if (_enabledVisual) {
        _enabledVisual->FindAllDown(_blinkableRenderers, Inactive::Include);
        _enabledVisual->FindAllDown(_workingAnimations, Inactive::Include);
        // Only x is kept, and AnimateEnabled applies it to all axes, so the built look should be
        // scaled uniformly.
        _initialEnabledVisualScale = _enabledVisual->LocalScale().x;
    }
    // Read before any fade, since FadeSoundIn overwrites the source's volume.
    if (_audioSource) _initialVolume = _audioSource->Volume;
    if (_currentAnimationType == AnimationType::New) _tweenSequenceController->PlayImmediately("Hide");
    if (_stashView) _stashView->Init();
    _interactionAreaView->ActivateEnterInteractable(false, true);
    StopAnimateWorking();
}

void WorkbenchView::ShowBuilt(bool isBuilt) {
    if (_disabledVisual) _disabledVisual->SetActive(!isBuilt);
    if (_enabledVisual) _enabledVisual->SetActive(isBuilt);
}

void WorkbenchView::SetInteractable(bool interactable) {
    _interactableLine->SetActive(interactable);
    _showAreaChecker->SetActive(interactable);
}

void WorkbenchView::AnimateEnabled() {
    if (_completeFx) _completeFx->Play();
    SetEnabled();
    // Without a built look there is nothing to bounce, and both sounds are left out as well.
    if (!_enabledVisual) return;
    KillTweens(*_enabledVisual);
    // With an initial scale of 2 the look starts at 1.4 and bounces up to 2. Killing older tweens
    // first keeps them from pulling the scale elsewhere.
    _enabledVisual->SetLocalScale(Vector3(0.7f * _initialEnabledVisualScale));
    ScaleTo(*_enabledVisual, _initialEnabledVisualScale, 0.33f).With(Ease::OutBounce);
    Services::Get<SoundService>().PlayHaulingConstructionInstall();
    // Comes shortly before the bounce of 0.33 seconds ends.
    After(*this, 0.3f, [this] { Services::Get<SoundService>().BuildingComplete(GetObject().Position()); });
}

void WorkbenchView::StartAnimateWorking() {
    if (_workingFx) _workingFx->Play();
    for (const auto& animation : _workingAnimations) animation->SetEnabled(true);
    if (_workWithSound) FadeSoundIn(_initialVolume, 0);
}

void WorkbenchView::StopAnimateWorking() {
    if (_workingFx) _workingFx->Stop();
    for (const auto& animation : _workingAnimations) animation->SetEnabled(false);
    if (_workWithSound) StopSound();
}

void WorkbenchView::AnimateStartBuilding() {
    if (_currentAnimationType == AnimationType::None) return;
    if (_currentAnimationType == AnimationType::Old)
        _constructAnimation->PlayForward();
    else
        _tweenSequenceController->Play("Show");
    // Building aims at twice the source's own volume, while working uses it as it is.
    FadeSoundIn(2 * _initialVolume, 0.5f);
}

void WorkbenchView::AnimateStopBuildingAnimation() {
    if (_currentAnimationType == AnimationType::Old) _constructAnimation->StopBuilding();
    if (_currentAnimationType == AnimationType::New && !_delayedStopBuildAnimation) _tweenSequenceController->Play("Hide");
    StopSound();
}

void WorkbenchView::AnimateFullStopBuilding() {
    // The blink waits for the callback, which comes once the scaffold has collapsed and is
    // switched off.
    if (_currentAnimationType == AnimationType::Old) _constructAnimation->PlayComplete([this] { Blink(); });
    if (_currentAnimationType == AnimationType::New && !_delayedStopBuildAnimation) _tweenSequenceController->Play("Hide");
    StopSound();
}

void WorkbenchView::FadeSoundIn(float volume, float delay) {
    if (!_audioSource) return;
    SoundSource& source = *_audioSource;
    // An unfinished fade would keep writing its own volume into the source.
    KillTweens(source);
    source.Volume = 0;
    To<float>(source, [&source] { return source.Volume; }, [&source](float now) { source.Volume = now; }, volume, 0.7f).Delayed(delay);
    // Playback starts at once and stays silent through the delay, because only the fade is
    // delayed.
    source.Play();
}

void WorkbenchView::StopSound() {
    if (_audioSource) _audioSource->Stop();
}

void WorkbenchView::TrySetPileAmount(int amount) {
    // With 8 slots, 12 becomes 8 and -1 becomes 0.
    amount = std::clamp(amount, 0, PileSlots());
    // Growth is animated and shrinking is immediate. An equal amount does nothing, so repeated
    // calls don't restart the animation.
    if (_pile->GetActiveAmount() < amount)
        _pile->AnimateSetActiveAmount(amount);
    else if (_pile->GetActiveAmount() > amount)
        _pile->SetActiveAmount(amount);
}

Object* WorkbenchView::PopPileItem() {
    Object* item = _pile->PopItem();
    if (!item) return nullptr;
    // The popped item leaves without its particle effects. They are collected first and destroyed
    // afterwards, so the search doesn't run over objects that are being removed.
    std::vector<Ref<ParticleEffect>> effects;
    item->FindAllDown(effects, Inactive::Include);
    for (const auto& effect : effects)
        if (effect) effect->GetObject().Destroy();
    return item;
}

} // namespace Vantor
