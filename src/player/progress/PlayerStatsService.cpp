/*
 * Keeps one handler for each configured stat and passes modificators and queries on to it. OnStart
 * must run first, since until then no stat is known. The diagnostic panel reads the same handlers
 * and rewrites a stat's label whenever its value changes.
 */
#include "player/progress/PlayerStatsService.h"

#include "platform/base/Text.h"
#include "platform/data/Enums.h"
#include "ui/developer/DiagnosticService.h"

namespace Vantor {

// Lists each stat with its modificators on the diagnostic panel.
class PlayerStatsDiagnostic final : public Owner, public IDiagnostic {
public:
    int Order() const override { return 0; }

    std::string Path() const override { return "PlayerStats"; }

    std::shared_ptr<VisualElement> CreateVisualTree() override {
        auto root = std::make_shared<VisualElement>();
        for (const auto& [type, handler] : Services::Get<PlayerStatsService>().ModificatorHandlers()) {
            auto& label = root->Add(std::make_shared<VisualElement>(VisualElement::Role::Label, Summarize(*handler)));
            // The handler's pointer is copied into the lambda because the loop's own names are
            // gone when the event is raised.
            handler->ValueChanged.Subscribe(label, [&label, stat = handler.get()] { label.Text = Summarize(*stat); });
        }
        return root;
    }

private:
    static std::string Summarize(const ModificatorHandler& stat) {
        std::string text = Format("{0} | Base: {1} | Modified: {2}", stat.Stat().Type, stat.Stat().BaseValue, stat.Value());
        for (const auto& [source, modificator] : stat.Modificators()) text += Format("\nTalent: {0}", modificator.ToString());
        return text;
    }
};

void PlayerStatsService::OnStart() {
    // The handler keeps a reference to its StatConfig, so the loaded config must outlive it.
    for (const StatConfig& stat : Content::Only<PlayerStatsConfig>().Stats)
        _modificatorHandlers.Add(stat.Type, Make<ModificatorHandler>(stat));
    auto diagnostic = Make<PlayerStatsDiagnostic>();
    Services::Get<DiagnosticService>().Register(*diagnostic);
    // Registration passes only a reference; this member keeps the diagnostic alive after the
    // function ends.
    _diagnostic = std::move(diagnostic);
}

bool PlayerStatsService::AddModificator(PlayerStatType statType, const void* source, const Modificator& modificator) {
    auto* handler = _modificatorHandlers.Find(statType);
    // The handler's answer is dropped: a source that was already added changes nothing, yet the
    // result is still true because the stat exists.
    if (handler) (*handler)->TryAddModificator(source, modificator);
    return handler;
}

std::optional<float> PlayerStatsService::TryGetStatModifiedValue(PlayerStatType statType) const {
    auto* handler = _modificatorHandlers.Find(statType);
    return handler ? std::optional((*handler)->Value()) : std::nullopt;
}

float PlayerStatsService::GetFactor(PlayerStatType statType) const {
    auto* handler = _modificatorHandlers.Find(statType);
    // A base of 4 raised to 6 gives 1.5. Running and carrying multiply their own speeds by this
    // factor, so the stat's base need not match either speed.
    return handler && (*handler)->Stat().BaseValue != 0 ? (*handler)->Value() / (*handler)->Stat().BaseValue : 1;
}

} // namespace Vantor
