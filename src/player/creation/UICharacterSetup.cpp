/*
 * Turns clicks in the character creation window into events and draws the model it is given,
 * without keeping the choices itself. An arrow click raises a step through its UICharacterChoice,
 * and the display follows when SetModel is called with the new state. Show and Hide also create
 * and destroy the street behind the preview.
 */
#include "player/creation/UICharacterSetup.h"

#include "platform/base/Text.h"
#include "ui/root/UISystem.h"

namespace Vantor {

void UICharacterChoice::OnPrepared() {
    _previous->Clicked.Subscribe(*this, [this] { Changed.Raise(-1); });
    _next->Clicked.Subscribe(*this, [this] { Changed.Raise(1); });
}

// Index counts from 0 and the display from 1, so index 0 of 5 reads 1/5.
void UICharacterChoice::Show(Counter counter) { _counter->SetText(Format("{0}/{1}", counter.Index + 1, counter.Count)); }

void UICharacterChoice::Show(Counter counter, Color color) {
    Show(counter);
    _swatch->SetColor(color);
}

void UICharacterSetup::OnPrepared() {
    _maleSex->Clicked.Subscribe(*this, [this] { GenderChanged.Raise(CharacterGender::Male); });
    _femaleSex->Clicked.Subscribe(*this, [this] { GenderChanged.Raise(CharacterGender::Female); });
    _continue->Clicked.Subscribe(*this, [this] { ContinueClicked.Raise(); });
}

void UICharacterSetup::Show() {
    UICharacterCamera& camera = UISystem::GetCharacterCamera();
    _preview->SetImage(camera.Picture());
    _uiCharacterRotator->SetTransform(camera.RotateContainer());
    _uiCharacterRotator->ResetRotation();
    // Reuses an existing street, so a repeated Show does not add a second one.
    if (!_street) _street = Clone(*_streetPrefab);
    SetActive(true);
}

void UICharacterSetup::Hide() {
    // OnCreated calls Hide before a street exists.
    if (_street) _street->Destroy();
    SetActive(false);
}

void UICharacterSetup::SetModel(const CharacterSetupModel& model) {
    auto showSex = [&](const UIButton& button, CharacterGender gender) {
        button.GetObject().Get<Image>().SetSprite(model.Gender == gender ? _chosenSprite : _otherSprite);
    };
    showSex(*_maleSex, CharacterGender::Male);
    showSex(*_femaleSex, CharacterGender::Female);
    _skinColor->Show(model.SkinColorCounter, model.SkinColor);
    _hairColor->Show(model.HairColorCounter, model.HairColor);
    _hair->Show(model.HairCounter);
    _beard->Show(model.BeardCounter);
    _beard->SetActive(model.Gender == CharacterGender::Male);
}

void UICharacterSetup::HideContent() {
    _canvasGroup->SetAlpha(0.5f);
    _canvasGroup->SetInteractable(false);
}

} // namespace Vantor
