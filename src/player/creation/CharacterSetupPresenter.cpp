/*
 * Lets the player pick gender, looks and a name while a preview character shows the result. A
 * click in the window arrives as an event, changes an id in the saved state, and UpdateAssets then
 * redraws both the preview and the window from that state. CreatePreview has to run before
 * UpdateAssets, which dereferences the preview skin. Confirming the name fills PlayerName, and
 * this ends the wait in InitCustomizationWindowAndShow and leads to the saves.
 */
#include "player/creation/CharacterSetupPresenter.h"

#include "core/persistence/StateServices.h"
#include "core/utility/DateTimeIdGenerator.h"
#include "core/utility/StringExt.h"
#include "platform/base/Random.h"
#include "ui/root/UISystem.h"
#include "units/skin/CharacterSkinAssets.h"
#include "units/skin/CharacterSkinService.h"
#include "units/skin/ClothAssets.h"
#include "world/rendering/CameraSceneSetup.h"
#include "world/sound/SoundService.h"

#include <algorithm>

namespace Vantor {

using Assets = CharacterSkinAssets;

static PlayerState& State() { return SavedGame().PlayerState; }

// Looked up again at each call, so the click handlers follow a change of gender without a new
// subscription.
static const Assets::GenderBinding& Choices() { return Assets::ChoicesOf(State().Gender); }

// Taken from the male list whatever the gender, so BeardId stays valid and keeps its value while a
// female character is shown.
static const std::vector<Assets::MeshChoice>& Beards() { return Assets::ChoicesOf(CharacterGender::Male).Beards; }

bool CharacterSetupPresenter::NeedShowCustomization() { return State().PlayerName.empty(); }

// The suggested name can be too long: Player12345 has 11 characters and the limit is 10, hence the
// trim.
CharacterSetupPresenter::CharacterSetupPresenter()
    : _uiCharacterSetup(UISystem::Get<UICharacterSetup>()),
      _playerInputNamePopup(UISystem::Get<UIPlayerInputNamePopup>()),
      _playerName(TrimLength(Format("Player{0:#}", GameRandom().Below(99999)), UIPlayerInputNamePopup::MostCharacters)) {
    UICharacterSetup& window = *_uiCharacterSetup;
    window.GenderChanged.Subscribe(*this, &CharacterSetupPresenter::OnGenderChanged);
    window.SkinColor().Changed.Subscribe(*this, [this](int step) { Choose(State().SkinColorId, Choices().SkinColors, step); });
    window.HairColor().Changed.Subscribe(*this, [this](int step) { Choose(State().HairColorId, Choices().HairColors, step); });
    window.Hair().Changed.Subscribe(*this, [this](int step) { Choose(State().HairId, Choices().Hairs, step); });
    window.Beard().Changed.Subscribe(*this, [this](int step) { Choose(State().BeardId, Beards(), step); });
    window.ContinueClicked.Subscribe(*this, &CharacterSetupPresenter::OnContinueClicked);
    _playerInputNamePopup->OkClicked.Subscribe(*this, &CharacterSetupPresenter::OnNamePopupOkClicked);
    // Closing leaves PlayerName empty, so creation goes on and Continue can open the popup again.
    _playerInputNamePopup->CloseClicked.Subscribe(*this, [this] { _playerInputNamePopup->Hide(); });
}

Routine CharacterSetupPresenter::InitCustomizationWindowAndShow() {
    UISystem::GetCharacterCamera().SetActive(true);
    CreatePreview();
    _uiCharacterSetup->Show();
    Services::Get<CameraSceneSetup>().SetMainCameraEnabled(false); // the window's backdrop has its own camera
    Services::Get<SoundService>().PlayCutsceneMusic();
    // OnNamePopupOkClicked ends this wait. The window and its camera stay on afterwards, until
    // Hide is called.
    co_await Until([] { return !NeedShowCustomization(); });
    Services::Get<GameStateService>().SaveSoon();
    Services::Get<AnalyticsStateService>().SaveSoon();
}

// Undoes the camera, window and music changes of InitCustomizationWindowAndShow, which does not do
// so itself when it ends.
void CharacterSetupPresenter::Hide() {
    UISystem::GetCharacterCamera().SetActive(false);
    _uiCharacterSetup->Hide();
    Services::Get<CameraSceneSetup>().SetMainCameraEnabled(true);
    Services::Get<SoundService>().StopCutsceneMusic();
}

// The genders have different choices, so invalid ids are reset first.
void CharacterSetupPresenter::CreatePreview() {
    // Writes back the id found at the index, so a known id keeps its value. This relies on IndexOf
    // giving a usable index for an unknown id too, and on lists that are not empty.
    auto ensureValid = [](SavedText& id, const auto& choices) { id = choices[Assets::IndexOf(choices, id)].Id; };
    ensureValid(State().HairColorId, Choices().HairColors);
    ensureValid(State().SkinColorId, Choices().SkinColors);
    ensureValid(State().HairId, Choices().Hairs);
    ensureValid(State().BeardId, Beards());

    auto& skins = Services::Get<CharacterSkinService>();
    _uiCharacterSkin = skins.CreateUICharacterSkin(nullptr, State().Gender, UISystem::GetCharacterCamera());
    // The same default set that SetDefaultClothesEquippedIfNeeded puts into the inventory on
    // confirmation.
    skins.SetClothes(*_uiCharacterSkin, State().Gender, Content::Only<ClothAssets>().GetPlayerDefaultClothIds());
    UpdateAssets();
}

void CharacterSetupPresenter::UpdateAssets() {
    const PlayerState& state = State();
    Services::Get<CharacterSkinService>().UpdateLooks(*_uiCharacterSkin, state);

    auto count = [](const auto& choices, std::string_view id) {
        return UICharacterChoice::Counter{Assets::IndexOf(choices, id), choices.size()};
    };
    UICharacterSetup::CharacterSetupModel model{
        .Gender = state.Gender,
        .SkinColorCounter = count(Choices().SkinColors, state.SkinColorId),
        .HairColorCounter = count(Choices().HairColors, state.HairColorId),
        .HairCounter = count(Choices().Hairs, state.HairId),
        .BeardCounter = count(Beards(), state.BeardId),
    };
    // Reuses the counter's index, so the swatch and the number beside it show the same choice.
    model.SkinColor = Choices().SkinColors[model.SkinColorCounter.Index].Color;
    model.HairColor = Choices().HairColors[model.HairColorCounter.Index].Color;
    _uiCharacterSetup->SetModel(model);
}

template <class Choice> void CharacterSetupPresenter::Choose(SavedText& id, const std::vector<Choice>& choices, int step) {
    int count = int(choices.size()), index = int(Assets::IndexOf(choices, id));
    // Adding count keeps the sum from going negative, as the remainder of a negative int is
    // negative in C++. With 5 choices, a step of -1 from index 0 gives (0 - 1 + 5) % 5 = 4, and a
    // step of 1 from index 4 gives 10 % 5 = 0.
    id = choices[size_t((index + step + count) % count)].Id; // wraps around
    UpdateAssets();
}

void CharacterSetupPresenter::OnGenderChanged(CharacterGender gender) {
    if (gender == State().Gender) return;
    State().Gender = gender;
    // UpdateAssets alone would not do, since the skin is created for one gender and the ids may be
    // missing from the other one's lists.
    CreatePreview();
}

void CharacterSetupPresenter::OnContinueClicked() { _playerInputNamePopup->Show(_playerName); }

static void SetDefaultClothesEquippedIfNeeded() {
    auto& equipped = SavedGame().InventoryState.EquippedClothes;
    // Clothes that are already equipped are left alone.
    if (!equipped.empty()) return;
    for (const auto& [part, id] : Content::Only<ClothAssets>().GetPlayerDefaultClothIds())
        equipped.Add(part, ClothState{DateTimeIdGenerator::Generate(), id});
}

void CharacterSetupPresenter::OnNamePopupOkClicked() {
    _playerInputNamePopup->Hide();
    const std::string& name = _playerInputNamePopup->NameInput();
    size_t first = name.find_first_not_of(' ');
    // The npos test comes first because substr throws on such a start. For two spaces, "Al" and a
    // space, first is 2 and the length 3 + 1 - 2 = 2. The trimmed text serves this test alone.
    bool isBlank = first == std::string::npos || CleanZWSP(name.substr(first, name.find_last_not_of(' ') + 1 - first)).empty();
    SetDefaultClothesEquippedIfNeeded();
    // Set after the clothes, because a filled name ends the wait that precedes the saves.
    State().PlayerName = isBlank ? _playerName : name;
    _uiCharacterSetup->HideContent();
}

} // namespace Vantor
