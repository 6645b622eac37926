/*
 * Sells the talents strictly in config order, so one saved count tells both which are owned and
 * which comes next. OnStart finds that count and builds the screen, so it must run before the
 * other methods. OnPlayStarted then applies the owned talents again and starts watching the next
 * price. A tap on the screen arrives as ClickedUpgrade in UpgradeTalent, which pays, applies the
 * effect, raises the count and moves on to the next talent.
 */
#include "economy/talents/TalentsService.h"

#include "core/persistence/ResourceService.h"
#include "core/persistence/StateServices.h"
#include "core/utility/StringExt.h"
#include "economy/talents/TalentsScreenPresenter.h"
#include "hud/buttons/UITalentButton.h"
#include "hud/feedback/UIResourceCountersPanel.h"
#include "online/analytics/AnalyticsService.h"
#include "platform/data/Enums.h"
#include "ui/developer/DiagnosticService.h"
#include "ui/root/UISystem.h"

namespace Vantor {

// Lets developers open the screen, preview a skill and set the saved count.
class TalentsDiagnostic final : public Owner, public IDiagnostic {
public:
    explicit TalentsDiagnostic(TalentsState& state) : _state(state) {}

    int Order() const override { return 0; }

    std::string Path() const override { return "Talents"; }

    std::shared_ptr<VisualElement> CreateVisualTree() override {
        using enum VisualElement::Role;
        auto root = std::make_shared<VisualElement>();
        auto add = [&](VisualElement::Role role, std::string text) -> Event<std::string_view>& {
            return root->Add(std::make_shared<VisualElement>(role, std::move(text))).Submitted;
        };
        add(Button, "Open Talent Screen").Subscribe(*this, [this] { _talents->OpenTalentScreen(); });
        add(Field, "PreviewTalentEnum").Subscribe(*this, [this](std::string_view text) {
            // A text that names no skill leaves the previous choice in place.
            _previewed = ValueOf<PlayerSkillType>(text).value_or(_previewed);
        });
        add(Button, "PreviewTalent").Subscribe(*this, [this] {
            // The preview goes first, so that OnOpen already finds it running.
            StartRoutine(_talents->PreviewTalent(_previewed));
            _talents->OpenTalentScreen();
        });
        add(Field, "CountPurchased").Subscribe(*this, [this](std::string_view text) {
            // Text that is not a number keeps the count, and "-3" gives 0. This changes the number
            // alone; talents are not applied until the next OnPlayStarted.
            _state.CountPurchased = std::max(0, TryConvert<int>(text).value_or(_state.CountPurchased));
        });
        return root;
    }

private:
    Uses<TalentsService> _talents;
    TalentsState& _state;
    PlayerSkillType _previewed = PlayerSkillType::BatAttack;
};

void ResourceConditionHandler::Initialize() {
    _resourceService->AmountChanged.Subscribe(*this, &ResourceConditionHandler::OnChangeResource);
}

// Refreshes the button at once, since the next talent can have another price although the wallet
// has not changed. Null switches the notification off.
void ResourceConditionHandler::Observe(const Talent* talent) {
    _talent = talent;
    OnChangeResource();
}

void ResourceConditionHandler::OnChangeResource() {
    auto& button = UISystem::Get<UITalentButton>();
    IsAvailable() ? button.EnableNotification() : button.DisableNotification();
}

// Without a talent or a cost the answer is no, so a talent that lacks a cost stops the track.
bool ResourceConditionHandler::IsAvailable() const {
    const ResourceCondition* cost = _talent ? _talent->Cost() : nullptr;
    return cost && _resourceService->Get(cost->Type) >= cost->Amount;
}

// Needs an observed talent, and does not test the wallet itself: UpgradeTalent asks IsAvailable
// first.
void ResourceConditionHandler::Process() {
    const ResourceCondition* cost = _talent->Cost();
    if (!cost) return;
    UISystem::Get<UIResourceCountersPanel>().Bounce(cost->Type);
    _resourceService->Spend(cost->Type, cost->Amount);
}

// Both are defined here because the header merely declares TalentsScreenPresenter, which the
// owning member must be able to destroy.
TalentsService::TalentsService() = default;
TalentsService::~TalentsService() = default;

void TalentsService::OnStart() {
    // Comes first, as the diagnostic and the screen presenter both keep a reference to this state.
    _talentsState = &SavedGame().TalentsState;
    auto diagnostic = Make<TalentsDiagnostic>(*_talentsState);
    Services::Get<DiagnosticService>().Register(*diagnostic);
    // Moved after the registration, which still needs the local pointer.
    _diagnostic = std::move(diagnostic);

    _resourceConditionHandler->Initialize();
    _screenPresenter = Make<TalentsScreenPresenter>(*_talentsState);
    _screenPresenter->Initialize(_config.Talents);
    _screenPresenter->ClickedUpgrade.Subscribe(*this, &TalentsService::UpgradeTalent);
    UISystem::Instance().AddWindowPresenter(PresenterType::Talents, *_screenPresenter);
}

int TalentsService::CountPurchased() const { return _talentsState->CountPurchased; }

const Talent* TalentsService::NextTalent() const {
    // The count doubles as the index of the next talent: with 3 bought, index 3 is the fourth. A
    // count at or beyond the end gives null.
    return CountPurchased() < std::ssize(_config.Talents) ? &_config.Talents[size_t(CountPurchased())] : nullptr;
}

void TalentsService::OnPlayStarted() {
    // Compares the index before it is raised, so with 2 bought the talents 0 and 1 are applied.
    // The flag true marks them as old purchases, which keeps UnlockTalentSkill from asking for its
    // first quest again.
    for (int i = 0; const Talent& talent : _config.Talents)
        if (i++ < CountPurchased()) ActiveTalent(talent, true);
    _resourceConditionHandler->Observe(NextTalent());
}

void TalentsService::ActiveTalent(const Talent& talent, bool onStart) {
    // Talents of one feature class share a handler, made when the first of them is applied.
    _talentHandlers.GetOrCreateFor(talent.Feature.Kind(), [&] { return talent.Feature->CreateHandler(); }).Process(talent, onStart);
}

// The order matters. Payment needs the handler to still observe this talent, and UpgradeTo needs
// the old count as the index of the bought cell. With 2 bought, cell 2 is animated, the count
// becomes 3, "id_3" is reported and cell 3 gets the next price.
void TalentsService::UpgradeTalent() {
    const Talent* talent = NextTalent();
    if (!talent || !_resourceConditionHandler->IsAvailable()) return;
    _resourceConditionHandler->Process();
    _screenPresenter->UpgradeTo(CountPurchased());
    ActiveTalent(*talent, false);
    int count = ++_talentsState->CountPurchased;
    Services::Get<AnalyticsService>().SendTalentsUpgrade(Format("id_{0}", count), count);

    const Talent* next = NextTalent();
    if (next) _screenPresenter->SetNextUpgradeElement(count, *next);
    // Also runs after the last purchase, where null turns the button's notification off.
    _resourceConditionHandler->Observe(next);
}

void TalentsService::OpenTalentScreen() { _screenPresenter->OnOpen(); }

Routine TalentsService::PreviewTalent(PlayerSkillType skillType) {
    // If no talent unlocks the skill, the routine ends without moving the screen.
    if (auto index = _config.FindSkill(skillType)) co_await _screenPresenter->PreviewTalent(*index);
}

IWindowPresenter& TalentsService::GetPresenter() const { return *_screenPresenter; }

} // namespace Vantor
