/*
 * Builds one cell for each talent in track order, so a talent's index is also its cell's index,
 * and derives the cell states from the saved count. Initialize has to run first, because it
 * fetches the view that the other methods use. A tap gives feedback here and is then raised as
 * ClickedUpgrade; the listener makes the purchase and answers with UpgradeTo and
 * SetNextUpgradeElement.
 */
#include "economy/talents/TalentsScreenPresenter.h"

#include "core/persistence/GameState.h"
#include "core/persistence/ResourceService.h"
#include "core/time/GameTimeService.h"
#include "hud/buttons/UITalentButton.h"
#include "hud/feedback/ResourceAssets.h"
#include "hud/feedback/UIResourceCountersPanel.h"
#include "ui/root/UISystem.h"
#include "world/sound/SoundService.h"

namespace Vantor {

// The talent must have a cost, since the button state and the price are both read from it.
void ResourceConditionPresenter::Setup(UITalentElement& element, const Talent& talent) {
    _talentElement = element;
    _resourceCondition = talent.Cost();
    element.SetButtonState(IsShort());
    element.SetResourceCost(
        Content::Only<ResourceAssets>().TypeBindings.Get(_resourceCondition->Type).SmallBlackOutlineSprite, _resourceCondition->Amount);
}

void ResourceConditionPresenter::OnClickedUpgrade() const {
    // Until the first Setup there is no condition, and a tap does nothing here.
    if (_resourceCondition && IsShort()) _talentElement->PlayLockedFeedback();
}

// An exact amount is enough: 50 in the wallet for a price of 50 is not short.
// ResourceConditionHandler::IsAvailable draws the same line.
bool ResourceConditionPresenter::IsShort() const { return _resourceService->Get(_resourceCondition->Type) < _resourceCondition->Amount; }

void TalentsScreenPresenter::Initialize(std::span<const Talent> talents) {
    // This is a span, not a copy, so the list must outlive the presenter and stay in place.
    _talents = talents;
    _view = UISystem::Get<UITalentsScreenView>();
    UISystem::Get<UITalentButton>().Clicked.Subscribe(*this, &TalentsScreenPresenter::OnOpen);
    _view->Initialize();
    Fill();
    _view->ClickedUpgrade.Subscribe(*this, &TalentsScreenPresenter::OnClickedUpgrade);
    _view->ClickedClose.Subscribe(*this, &TalentsScreenPresenter::Close);
}

void TalentsScreenPresenter::Fill() {
    for (int i = 0; const Talent& talent : _talents) {
        UITalentElement& element = _view->CreateElement(talent.Type);
        element.SetState(GetState(i));
        // The state above needs the index from 0, while the shown level counts from 1, hence the
        // increment between the two.
        element.SetLevel(++i);
        // The lambda runs for the first talent of a feature class; later ones of that class reuse
        // its presenter.
        _talentPresenters.GetOrCreateFor(talent.Feature.Kind(), [&] { return talent.Feature->CreatePresenter(); }).Setup(element, talent);
    }
    // SetFill takes an index: with 3 bought it gets 2, with none -1.
    _view->SetFill(_state.CountPurchased - 1, true);
}

UITalentElement::State TalentsScreenPresenter::GetState(int index) const {
    using enum UITalentElement::State;
    // With 2 bought, cells 0 and 1 are Done, cell 2 is Unlock and the later ones are Lock.
    return index < _state.CountPurchased ? Done : index == _state.CountPurchased ? Unlock : Lock;
}

// A type appears once for each cost that uses it, so the result can hold duplicates.
std::vector<ResourceType> TalentsScreenPresenter::GetResourceTypes() const {
    std::vector<ResourceType> types;
    for (const Talent& talent : _talents)
        for (const auto& condition : talent.Conditions)
            if (auto* cost = condition.As<ResourceCondition>()) types.push_back(cost->Type);
    return types;
}

void TalentsScreenPresenter::OnClickedUpgrade() {
    _resourceConditionPresenter.OnClickedUpgrade(); // before the purchase empties the wallet
    ClickedUpgrade.Raise();
}

void TalentsScreenPresenter::SetNextUpgradeElement(int index, const Talent& talent) {
    _resourceConditionPresenter.Setup(*_view->Elements().at(size_t(index)), talent);
}

void TalentsScreenPresenter::OnOpen() {
    int next = _state.CountPurchased;
    // Once the whole track is bought, next equals the size and there is no cell to price.
    if (next < std::ssize(_talents)) SetNextUpgradeElement(next, _talents[size_t(next)]);
    _pause = Services::Get<GameTimeService>().Pause();
    UISystem::Get<UIResourceCountersPanel>().SetVisibleOnly(GetResourceTypes());
    // PreviewTalent holds an entry in _previews while it runs, which makes this flag false. That
    // is why it has to start before the screen opens.
    _view->SetFill(next - 1, !_previews.Any());
    _view->Show(false);
}

void TalentsScreenPresenter::Close() {
    UISystem::Get<UIResourceCountersPanel>().ActivateAllCounters();
    // Gives back the pause that OnOpen took.
    _pause.Now();
    _view->Hide(false);
}

// The index is that of the talent being bought, so the caller passes the count from before the
// purchase.
void TalentsScreenPresenter::UpgradeTo(int index) {
    constexpr float Duration = 0.6f; // s
    using enum UITalentElement::State;
    const auto& elements = _view->Elements();
    // The last cell has no successor to unlock.
    if (index + 1 < std::ssize(elements)) elements[size_t(index) + 1]->DoState(Unlock);
    Ref bought = elements.at(size_t(index));
    bought->DoState(InProcess);
    _view->DoFill(index, Duration);
    // Waits as long as the fill takes. It must run on real time, because the game is paused while
    // the screen is open.
    After(*this, Duration, [bought] {
        bought->DoState(Done);
        Services::Get<SoundService>().PlayUpgradeWeapon();
    }).On(TimeKind::Real);
}

Routine TalentsScreenPresenter::PreviewTalent(int index) {
    constexpr float Speed = 0.15f; // of the scroll range a second
    Undo preview = _previews.Take();
    _view->ScrollImmediately(index);
    co_await Until([this] { return _view->IsShowed() || _view->IsHideProcess(); }); // it may be closed while it opens
    co_await _view->Bounce(index);
    co_await Seconds(0.5f, TimeKind::Real);
    // Distance divided by speed gives the seconds: 0.3 of the range at 0.15 a second takes 2 s.
    // The scroll ends at the next talent to buy.
    co_await _view->DoScroll(_state.CountPurchased, _view->GetScrollDistance(_state.CountPurchased) / Speed);
}

} // namespace Vantor
