/*
 * Decides when the banner is shown and makes room for it in the HUD. OnStart collects the areas
 * that must move and enables banners if the quest line has already reached that step. From then on
 * OnUpdate compares the wanted state with the last one sent, and tells the banner service about
 * changes.
 */
#include "online/ads/BannerPresenter.h"

#include "hud/controls/UIWeaponPanel.h"
#include "quests/phone/UIPhoneMessageView.h"
#include "story/LastingSteps.h"
#include "story/QuestLineStateService.h"
#include "ui/developer/DiagnosticService.h"
#include "ui/developer/UIFpsCounter.h"
#include "ui/root/UISystem.h"

namespace Vantor {

// Lets developers see the HUD as it stands above a banner.
class BannerPresenterDiagnostic final : public Owner, public IDiagnostic {
public:
    int Order() const override { return 0; }

    std::string Path() const override { return "BannerPresenter"; }

    std::shared_ptr<VisualElement> CreateVisualTree() override {
        auto root = std::make_shared<VisualElement>();
        VisualElement& toggle = root->Add(std::make_shared<VisualElement>(VisualElement::Role::Button, "Enable Banner"));
        // Moves the HUD areas alone; no banner is requested from the service.
        toggle.Submitted.Subscribe(*this, [this] { Services::Get<BannerPresenter>().SetEnableDebug(_isOn = !_isOn); });
        return root;
    }

private:
    bool _isOn = false;
};

void BannerPresenter::OnStart() {
    _bannerService = Services::Get<IBannerService>();
    _bannerAreas.emplace_back(UISystem::Get<UIWeaponPanel>());
    _bannerAreas.emplace_back(UISystem::Get<UIPhoneMessageView>());
    _bannerAreas.emplace_back(UISystem::Get<UIFpsCounter>());
    auto diagnostic = Make<BannerPresenterDiagnostic>();
    // Registered while the local pointer still holds the object, as the next line moves it into
    // the member that keeps it alive.
    Services::Get<DiagnosticService>().Register(*diagnostic);
    _diagnostic = std::move(diagnostic);
    if (_isEnabled || Services::Get<QuestLineStateService>().IsAnyDone<EnableBannerConfig>()) Enable();
}

void BannerPresenter::Enable() {
    _isEnabled = true;
    // A service that needs no room leaves the HUD where it is, though banners still count as
    // enabled.
    if (_bannerService->NeedsRoom()) SetEnableDebug(true);
}

void BannerPresenter::SetEnableDebug(bool enable) {
    for (const auto& area : _bannerAreas) enable ? area->Enable(BottomYOffset) : area->Disable();
}

void BannerPresenter::OnUpdate() {
    using enum PresenterType;
    // The banner gives way while one of these screens is open; the HUD areas keep their offset.
    bool isWanted = _isEnabled && !UISystem::Instance().IsAnyOfPresenterOpen({Inventory, ClothShop, Talents});
    // Stores the new state and compares it with the old one, so the service is not called every
    // frame.
    if (std::exchange(_isBannerActive, isWanted) != isWanted) _bannerService->SetBannerActive(isWanted);
}

void BannerPresenter::Destroy() {
    if (_bannerService) _bannerService->SetBannerActive(false); // at shutdown the service may be destroyed first
}

} // namespace Vantor
