/*
 * Drives the looks of a quest card: enabled, disabled, grey, failed and completed. Init records
 * the colours and the size set up on the card, and later looks start from or return to these
 * values, so it has to run before them. Instant and animated switches share BeginEnabledLook,
 * which ends a running switch first. The completion routines collapse the card and move a label
 * that other cards may use too, so both need a reset before they are shown again.
 */
#include "quests/widgets/UIQuestBranchElement.h"

#include "core/services/Delay.h"
#include "platform/base/Text.h"
#include "platform/tweens/Movement.h"
#include "platform/ui/Layout.h"
#include "world/sound/HapticManager.h"
#include "world/sound/SoundService.h"

#include <array>

namespace Vantor {

// Takes the present look as the initial one, so a second call after a change of look would record
// the changed colours and size.
void UIQuestBranchElement::Init(Label& completeText) {
    _completeText = completeText;
    _initialBackgroundColor = _background->GetColor();
    _initialTextColor = _questTitle->GetColor();
    _initialDescriptionColor = _questDescription->GetColor();
    _initialPointColor = _point->GetColor();
    _initialSize = Rectangle::Of(*_background).Size();
    _timerView->Init();
    _button->Clicked.Subscribe(*this, [this] { Clicked.Raise(); });
}

void UIQuestBranchElement::BeginEnabledLook(bool isEnabled) {
    // A switch still running would go on tinting and scaling over the new look.
    _enabledChange.Kill();
    _base->GetObject().SetLocalScale(Vector3(1));
    _point->SetEnabled(isEnabled);
    _point->SetColor(_initialPointColor);
    _questTitle->SetEnabled(true);
    _questDescription->SetActive(ShouldActivateDescription(isEnabled));
}

void UIQuestBranchElement::SetEnabledInstant(bool isEnabled) {
    BeginEnabledLook(isEnabled);
    _enabled = isEnabled;
    _background->SetColor(GetBackgroundColor(isEnabled));
    _questTitle->SetColor(GetTitleColor(isEnabled));
    _questDescription->SetColor(_initialDescriptionColor);
}

Tween UIQuestBranchElement::CreateEnabledStateChangeTween(bool isEnabled) {
    BeginEnabledLook(isEnabled);
    // The tween starts from a flash: white for an enabled card, transparent for a disabled one.
    // Title and description fade in from alpha 0.
    _background->SetColor(isEnabled ? Color{1, 1, 1, 1} : Color{0, 0, 0, 0});
    _questTitle->SetAlpha(0);
    _questDescription->SetAlpha(0);

    // The scale steps set the length: 0.2 s down to 0.8, then 0.65 s back to 1, so _enabled
    // changes after 0.85 s. The resize also reopens a background that SetGray or a completion has
    // collapsed.
    Sequence change(*this);
    change.Append(ScaleTo(*_base, 0.8f, 0.2f).With(Ease::OutQuad))
        .Append(ScaleTo(*_base, 1, 0.65f).With(Ease::OutElastic, 1, 1))
        .Insert(0, TintTo(*_questTitle, GetTitleColor(isEnabled), 0.6f))
        .Insert(0, TintTo(*_background, GetBackgroundColor(isEnabled), 0.5f).With(Ease::OutCirc))
        .Insert(0, ResizeTo(Rectangle::Of(*_background), _initialSize, 0.6f).With(Ease::OutBack));
    // BeginEnabledLook has already decided whether the description shows, so a text set after this
    // point gets no fade.
    if (_questDescription->IsActiveSelf()) change.Insert(0.3f, TintTo(*_questDescription, _initialDescriptionColor, 0.4f));
    return _enabledChange = change.Call(*this, [this, isEnabled] { _enabled = isEnabled; }).On(TimeKind::Real);
}

// Shows the disabled colours with no background width and no title, yet keeps Enabled() as it was,
// because SetEnabledInstant overwrites it. SetEnabledInstant alone does not bring the width back;
// FadeInInstant or the animated switch does.
void UIQuestBranchElement::SetGray() {
    bool wasEnabled = _enabled;
    SetEnabledInstant(false);
    _enabled = wasEnabled;
    Rectangle& back = Rectangle::Of(*_background);
    back.SetSize({0, back.Size().y});
    _questTitle->SetEnabled(false);
}

void UIQuestBranchElement::SetActive(bool isActive) {
    _active = isActive;
    _base->SetActive(isActive);
}

void UIQuestBranchElement::FadeInAnimated() {
    SetActive(true);
    // An earlier fade would otherwise keep writing the alpha.
    KillTweens(*_base);
    _base->SetAlpha(0);
    FadeTo(*_base, 1, 0.5f).On(TimeKind::Real);
}

void UIQuestBranchElement::FadeInInstant() {
    KillTweens(*_base);
    _base->SetAlpha(1);
    Rectangle::Of(*_background).SetSize(_initialSize);
}

void UIQuestBranchElement::SetDescription(std::string_view description) {
    _questDescription->SetText(description);
    _questDescription->SetActive(ShouldActivateDescription(_enabled));
}

void UIQuestBranchElement::SetCombatPower(int power) {
    if (_powerRequirement) _powerRequirement->SetText(Format("{0}{1}", _powerPreText, power));
}

void UIQuestBranchElement::SetCombatPowerHardness(CombatPowerHardnessType hardnessType) {
    if (!_powerRequirement) return;
    _powerRequirementPivot->SetActive(hardnessType != CombatPowerHardnessType::None);
    // Colours and mark keep their last values behind the hidden pivot until another hardness
    // comes.
    if (hardnessType == CombatPowerHardnessType::None) return;
    _exclamationMark->SetActive(hardnessType == CombatPowerHardnessType::Impossible);
    auto rebuildPivot = [this] { RebuildLayout(_powerRequirementPivot->Get<Rectangle>()); };
    RebuildLayout(Rectangle::Of(*this));
    rebuildPivot();
    Services::Get<Delay>().AfterFrame(*this, rebuildPivot);
    const auto* binding = FindBy(_hardnessColorBindings, hardnessType, &HardnessColorBinding::Type);
    // A hardness without a binding makes both labels transparent instead of leaving an old colour.
    for (const Ref<Label>& label : {_powerRequirement, _powerRequirementPreText})
        label->SetColor(binding ? binding->TextColor : Color{0, 0, 0, 0});
}

Routine UIQuestBranchElement::StartQuestCompletionRoutine() {
    Services::Get<SoundService>().PlayMissionCompleted();
    for (const Ref<ParticleEffect>& effect : _completionEffects) effect->Play();
    co_await Seconds(_waitTime, TimeKind::Real);

    _completeText->SetActive(true);
    _completeText->SetText(_completeTextString);
    _completeText->SetColor(_initialTextColor.WithAlpha(0));
    _completeText->GetObject().SetLocalScale(Vector3(0.6f));
    Rectangle& back = Rectangle::Of(*_background);
    // The background keeps its width and loses its height, the reverse of SetGray.
    Sequence(*this)
        .Insert(0, ResizeTo(back, {back.Size().x, 0}, 0.3f))
        .Insert(0, FadeTo(*_questTitle, 0, 0.3f))
        .Insert(0, FadeTo(*_questDescription, 0, 0.3f))
        .Insert(0, FadeTo(*_completeText, 1, 0.3f))
        .Insert(0, ScaleTo(*_completeText, 1, 0.4f).With(Ease::OutBack, 1.5f))
        .On(TimeKind::Real);
}

// The extra pause counts only together with the initial one: true and 0.5 wait 1.15 s, while false
// and 0.5 do not wait at all. The slide starts from the label's current position, so repeated
// calls add up until ResetCompleteText puts it back.
Routine UIQuestBranchElement::QuestCompleteRoutine(bool withInitialPause, float additiveDuration) {
    if (withInitialPause) co_await Seconds(0.65f, TimeKind::Real);
    if (withInitialPause && additiveDuration > 0) co_await Seconds(additiveDuration, TimeKind::Real);
    Rectangle& place = Rectangle::Of(*_completeText);
    Vector2 end = place.AnchoredPosition() - Vector2(_noPositionShift, 0);
    co_await SlideTo(place, end, 0.3f).With(Ease::InSine).On(TimeKind::Real).BoundTo(*this);
    _completeText->SetActive(false);
}

// Moves the label for 0.5 s while it fades between 0.15 and 0.45 s. QuestCompleteRoutine hides the
// label too, so a run after that one would show nothing.
Routine UIQuestBranchElement::EndQuestCompletionRoutine(Vector3 position) {
    co_await Sequence(*this)
        .Insert(0, MoveTo(*_completeText, position, 0.5f).With(Ease::OutQuad))
        .Insert(0.15f, FadeTo(*_completeText, 0, 0.3f))
        .On(TimeKind::Real);
    _completeText->SetActive(false);
}

Routine UIQuestBranchElement::ShowFailed() {
    HapticManager::ForceHaptic(Haptic::Failure);
    Services::Get<SoundService>().PlayMissionFail();
    // Tweens left on the background would disturb the shake and falsify the rest position read
    // below.
    KillTweens(*_background);
    KillTweens(_background->GetObject());

    // These follow the background's shake.
    std::array<Ref<Object>, 3> parts{_pointParent, _questTitle->GetObject(), _questDescription->GetObject()};
    std::array<Vector3, 3> rests;
    std::ranges::transform(parts, rests.begin(), [](const Ref<Object>& part) { return part->Position(); });
    // Offsets are added to the recorded rests, not to the last position, so they cannot pile up:
    // with the background 12 units off, a title resting at 300 stands at 312, and with it 5 units
    // off, at 305.
    auto shift = [parts, rests](Vector3 offset) {
        for (size_t i = 0; i < parts.size(); ++i) parts[i]->SetPosition(rests[i] + offset);
    };
    Vector3 rest = _background->GetObject().Position();
    co_await Sequence(*this)
        .Insert(0, TintTo(*_background, _failedBackgroundColor, 0.5f))
        .Insert(0, TintTo(*_point, _failedPointColor, 0.5f))
        .Insert(0, TintTo(*_questTitle, _failedNameColor, 0.5f))
        .Insert(0, TintTo(*_questDescription, _failedDescriptionColor, 0.5f))
        .Insert(0, ShakePosition(*_background, {40, 0, 0}, 1.2f, 20, 90))
        .OnUpdate(*this, [this, shift, rest] { shift(_background->GetObject().Position() - rest); })
        .On(TimeKind::Real);
    co_await Seconds(1.2f, TimeKind::Real);
    // A zero offset puts the parts back exactly at rest. The failed colours stay until the next
    // change of look.
    shift({});
}

Routine UIQuestBranchElement::ShowRestart() {
    Services::Get<SoundService>().PlayMissionFail();
    // The animated switch replaces the failed colours.
    co_await CreateEnabledStateChangeTween(true);
}

} // namespace Vantor
