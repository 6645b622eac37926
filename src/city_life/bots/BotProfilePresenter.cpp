/*
 * Turns a tap on the screen into a ray, asks the bot visualizer which bot it hits, and shows that
 * bot's profile with a dressed character beside it. Run subscribes to the taps and the close
 * button; a tap starts the PresentProfile routine, which waits on the flag that the button sets.
 * The handle of that routine keeps a second profile from opening until the first is hidden.
 */
#include "city_life/bots/BotProfilePresenter.h"

#include "core/utility/GameplayCameraWrapper.h"
#include "hud/controls/UIClickableZoneJoystick.h"
#include "inventory/InventoryItemFactory.h"
#include "inventory/InventoryService.h"
#include "player/combat/PlayerCombatController.h"
#include "player/hub/PlayerService.h"
#include "player/movement/PlayerMovement.h"
#include "transport/seats/CharacterTransportService.h"
#include "ui/root/UISystem.h"
#include "units/character/Player.h"
#include "units/skin/CharacterSkin.h"
#include "units/skin/CharacterSkinService.h"

namespace Vantor {

void BotProfilePresenter::Run() {
    UISystem::Get<UIBotProfileView>().CloseButtonClick.Subscribe(*this, [this] { _isCloseClicked = true; });
    UISystem::Get<UIClickableZoneJoystick>().Click.Subscribe(*this, [this](Vector2 screenPoint) {
        if (_presentation.IsRunning() || !IsPlayerFree()) return;
        if (auto profile = TryFindBotProfileByClickScreenPoint(screenPoint)) _presentation = StartRoutine(PresentProfile(profile));
    });
}

// HasPlayer comes first because the later tests ask for parts of the player.
bool BotProfilePresenter::IsPlayerFree() {
    auto& players = Services::Get<PlayerService>();
    if (!players.HasPlayer() || !players.Movement().IsEnabled()) return false;
    return !players.CombatController().IsFighting() && !IsPlayerInCar();
}

std::shared_ptr<const BotProfile> BotProfilePresenter::TryFindBotProfileByClickScreenPoint(Vector2 screenPoint) const {
    Vector2 viewportPoint = UISystem::GetUICamera().PixelToViewport(screenPoint);
    // UISystem::ViewportPointToRay undoes the bend of the far plane, and would pass metres above a bot. This near, the world hardly bends.
    const GameplayCameraWrapper& camera = UISystem::GetGameplayCamera();
    Vector3 eye = camera.CameraTransform().Position();
    // Viewport coordinates run from 0 to 1 and clip coordinates from -1 to 1: the centre (0.5,
    // 0.5) becomes (0, 0), and (1, 0) becomes (1, -1). The depth of 1 merely picks a point on the
    // ray, as only the direction from the eye is kept.
    Vector3 inCamera = camera.ProjectionMatrix().Inverse().Point({2 * viewportPoint.x - 1, 2 * viewportPoint.y - 1, 1});
    return _botVisualizer.RaycastSelectionAllowedBot({eye, Normalize(camera.CameraToWorldMatrix().Point(inCamera) - eye)});
}

// Takes the shared pointer by value, so that the profile outlives the waits below even if its bot
// goes away meanwhile.
Routine BotProfilePresenter::PresentProfile(std::shared_ptr<const BotProfile> profile) {
    auto& view = UISystem::Get<UIBotProfileView>();
    UICharacterCamera& camera = UISystem::GetCharacterCamera();
    // The character is dressed before its camera is switched on.
    profile->Dress(Services::Get<CharacterSkinService>().CreateUICharacterSkin(nullptr, profile->SkinSpec.Gender, camera));
    camera.SetActive(true);
    co_await view.ShowRoutine(CreateModel(*profile), camera);
    // Cleared after the view has appeared: a click left from an earlier profile, or made while
    // this one was opening, does not close it.
    _isCloseClicked = false;
    co_await Until([this] { return _isCloseClicked; });
    co_await view.HideRoutine();
    camera.SetActive(false);
}

BotProfileModel BotProfilePresenter::CreateModel(const BotProfile& profile) const {
    const InventoryItemFactory& items = Services::Get<InventoryService>().ItemFactory();
    BotProfileModel model;
    model.Nickname = profile.Nickname;
    model.TotalRespect = profile.TotalRespect;
    model.RespectRankIconSprite = GetRankIcon(_respectConfig.GetRank(profile.TotalRespect));
    // An empty slot gets a blank model, so that the models keep the positions of the slots.
    for (const BotWeaponSlotSpecification& weapon : profile.WeaponSlotSpecs)
        model.EquippedWeapons.push_back(weapon ? items.CreateWeaponModel("", *weapon, false, false) : WeaponItemModel());
    for (const auto& [part, id] : profile.EquippedClothIds) model.EquippedClothes.Add(part, items.CreateClothModel({"", id}));
    return model;
}

} // namespace Vantor
