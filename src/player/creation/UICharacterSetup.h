#pragma once

#include "core/persistence/CharacterGender.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/Graphic.h"
#include "ui/root/UIElement.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/UICharacterRotator.h"

#include <memory>

namespace Vantor {

// One option of character creation, with a left and a right arrow.
class UICharacterChoice final : public Component {
public:
    struct Counter {
        size_t Index = 0, Count = 0;
    };

    Event<int> Changed; // the step: 1 or -1

    void Show(Counter counter);
    void Show(Counter counter, Color color);

    void OnPrepared() override;

    static void Describe(Describer<UICharacterChoice>& type) {
        type.Fields<&UICharacterChoice::_previous, &UICharacterChoice::_next, &UICharacterChoice::_counter>();
        type.Optional<&UICharacterChoice::_swatch>();
    }

private:
    Ref<UIButton> _previous, _next;
    Ref<Label> _counter;
    Ref<Image> _swatch;
};

// The character creation window.
class UICharacterSetup final : public UIElement {
public:
    struct CharacterSetupModel {
        CharacterGender Gender = CharacterGender::Male;
        UICharacterChoice::Counter SkinColorCounter, HairColorCounter, HairCounter, BeardCounter;
        Color SkinColor, HairColor;
    };

    Event<CharacterGender> GenderChanged;
    Event<> ContinueClicked;

    UICharacterChoice& SkinColor() const { return *_skinColor; }

    UICharacterChoice& HairColor() const { return *_hairColor; }

    UICharacterChoice& Hair() const { return *_hair; }

    UICharacterChoice& Beard() const { return *_beard; }

    void Show(); // the preview camera's picture, in front of the street
    void SetModel(const CharacterSetupModel& model);
    void HideContent(); // dims and disables the controls
    void Hide();

    void OnPrepared() override;

    void OnCreated() override { Hide(); }

    static void Describe(Describer<UICharacterSetup>& type) {
        using View = UICharacterSetup;
        type.Fields<&View::_canvasGroup, &View::_maleSex, &View::_femaleSex, &View::_chosenSprite, &View::_otherSprite, &View::_skinColor,
            &View::_hairColor, &View::_hair, &View::_beard, &View::_continue, &View::_preview, &View::_uiCharacterRotator,
            &View::_streetPrefab>();
    }

private:
    Ref<AlphaGroup> _canvasGroup;
    Ref<UIButton> _maleSex, _femaleSex;
    std::shared_ptr<const Sprite> _chosenSprite, _otherSprite; // for the two gender buttons
    Ref<UICharacterChoice> _skinColor, _hairColor, _hair, _beard;
    Ref<UIButton> _continue;
    Ref<CameraImage> _preview;
    Ref<UICharacterRotator> _uiCharacterRotator;
    const Object* _streetPrefab = nullptr; // the backdrop: a stage with a camera of its own
    Ref<Object> _street; // exists only while the window is shown
};

} // namespace Vantor
