/*
 * Opens the window in a fixed order: switch on the stages, collect a dressed preview from each one
 * that is really active, show the window, start the session with those previews, then hold the
 * player. Closing stops the session first, releases the player and switches the stages off again.
 * Both directions check the view's own open state, so repeated calls do nothing.
 */
#include "inventory/shop/ClothShopPresenter.h"

#include "core/persistence/StateServices.h"
#include "inventory/shop/ClothShopView.h"
#include "inventory/shop/UIClothShopView.h"
#include "player/hub/PlayerService.h"
#include "ui/root/UISystem.h"
#include "units/character/Player.h"
#include "units/skin/CharacterSkin.h"
#include "units/skin/CharacterSkinService.h"

namespace Vantor {

ClothShopPresenter::ClothShopPresenter(UIClothShopView& view, const ClothShopConfig& config)
    : _view(view), _sessionPresenter(Make<ClothShopSessionPresenter>(view, config)) {
    view.CloseClick.Subscribe(*this, &ClothShopPresenter::Hide);
}

bool ClothShopPresenter::IsOpened() const { return _view->IsOpened(); }

void ClothShopPresenter::AddClothPreviewSetup(ClothPreviewSetup& setup) {
    setup.SetActive(false);
    _stages.push_back({setup, nullptr});
}

static CharacterSkin& CreateShopPreview(Object& container) {
    const PlayerState& looks = SavedGame().PlayerState;
    auto& skins = Services::Get<CharacterSkinService>();
    CharacterSkin& skin = skins.CreateUICharacterSkin(&Services::Get<PlayerService>().Player(), looks.Gender, container);
    skins.UpdateLooks(skin, looks);
    return skin;
}

void ClothShopPresenter::Show() {
    if (IsOpened()) return;
    std::vector<Ref<CharacterSkin>> previews;
    for (Stage& stage : _stages) {
        stage.Setup->SetActive(true);
        // Switching the setup on is not enough when a parent is off. Such a stage gets no preview
        // in this visit, but Hide still switches it off.
        if (!stage.Setup->IsActiveInTree()) continue; // its part of the city is switched off
        // Made once and kept for later visits; the session dresses it afresh each time it starts.
        if (!stage.Preview) stage.Preview = CreateShopPreview(stage.Setup->CharacterContainer());
        previews.push_back(stage.Preview);
        _view->ShowStage(*stage.Setup);
    }
    _view->Show();
    _sessionPresenter->Start(std::move(previews));
    _heldPlayer = Services::Get<PlayerService>().Disable();
}

void ClothShopPresenter::Hide() {
    if (!IsOpened()) return;
    _sessionPresenter->Stop();
    _heldPlayer.Now();
    _view->Hide();
    for (const Stage& stage : _stages) stage.Setup->SetActive(false);
}

} // namespace Vantor
