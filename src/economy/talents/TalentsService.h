#pragma once

#include "core/services/Hooks.h"
#include "core/services/Services.h"
#include "economy/talents/SharedModules.h"
#include "economy/talents/TalentsConfig.h"
#include "units/character/PlayerHooks.h"

namespace Vantor {

struct IWindowPresenter;
class ResourceService;
class TalentsScreenPresenter;
struct TalentsState;

// Watches whether the next talent is affordable, shows that on the HUD button, and pays for it.
class ResourceConditionHandler final : public Owner {
public:
    void Initialize();
    void Observe(const Talent* talent); // null once all are bought
    void Process();

    bool IsAvailable() const;

private:
    void OnChangeResource();

    Uses<ResourceService> _resourceService;
    const Talent* _talent = nullptr;
};

// Sells the talents one after another, and applies those that are bought in every level.
class TalentsService final : public Owner, public IService, public IStart, public IPlayStarted {
public:
    TalentsService();
    ~TalentsService() override;

    const TalentsConfig& Config() const { return _config; }

    int CountPurchased() const;

    void OnPlayStarted() override;
    void UpgradeTalent(); // buys the next one, if it is affordable
    void OpenTalentScreen();
    Routine PreviewTalent(PlayerSkillType skillType); // start it first, then open the screen
    IWindowPresenter& GetPresenter() const;

    void SetTutorialCompleted() { _tutorialCompleted = true; }

    bool IsTutorialCompleted() const { return _tutorialCompleted; } // not saved

    void OnStart() override;

private:
    void ActiveTalent(const Talent& talent, bool onStart);
    const Talent* NextTalent() const;

    const TalentsConfig& _config = Content::Only<TalentsConfig>();
    SharedModules<ITalentSharedHandler> _talentHandlers;
    Own<TalentsScreenPresenter> _screenPresenter;
    TalentsState* _talentsState = nullptr;
    Own<ResourceConditionHandler> _resourceConditionHandler = Make<ResourceConditionHandler>();
    Own<Owner> _diagnostic;
    bool _tutorialCompleted = false;
};

} // namespace Vantor
