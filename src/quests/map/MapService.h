/*
 * Gives the rest of the game one service through which to use the world map. It creates a
 * presenter, which does the showing, and a guide, which works through that presenter, and passes
 * nearly every call straight to one of them. The engine hooks drive the guide: it is run once play
 * has started and updated in each late update.
 */
#pragma once

#include "core/services/Hooks.h"
#include "core/services/Services.h"
#include "quests/map/MapGuide.h"
#include "quests/map/MapPresenter.h"
#include "units/character/PlayerHooks.h"

#include <string>
#include <utility>

namespace Vantor {

// The game's entry point to the full-screen world map.
// Every operation but IsShowingMap needs the start hook to have run.
class MapService final : public Owner, public IService, public IStart, public ILateUpdate, public IPlayStarted {
public:
    void OnStart() override {
        // The guide gets a reference to the presenter, so the presenter must exist first.
        _presenter = Make<MapPresenter>();
        _guide = Make<MapGuide>(*_presenter);
    }

    void OnPlayStarted() override { _guide->Run(); }

    void OnLateUpdate() override { _guide->Update(); }

    bool IsOffered() const { return _guide->IsOffered(); }

    void Offer() { _guide->Offer(); } // otherwise the story does

    Routine PresentVictory(std::string district) { return _guide->PresentVictory(std::move(district)); }

    // Before the start hook there is no presenter, and the answer is simply false.
    bool IsShowingMap() const { return _presenter && _presenter->IsOpened(); }

    // The reference is good only as long as this service lives.
    MapPresenter& GetPresenter() const { return *_presenter; }

    void ShowMap(bool withFade) { _presenter->ShowMap(withFade); }

    void HideMap() { _presenter->HideMap(); }

    void SetCloseAllowed(bool isAllowed) { _presenter->SetCloseAllowed(isAllowed); }

    void CrossHead(int miniBossIndex) { _presenter->CrossHead(miniBossIndex); }

    void UnlockLastBoss() { _presenter->UnlockLastBoss(); }

    // Not used in this city.
    bool TrySetCombatPower(const BusinessId& businessId, int combatPower) { return _presenter->TrySetCombatPower(businessId, combatPower); }

    Routine ShowMapTutorial() { return _presenter->ShowMapTutorial(); }

    Routine ShowDistrictCaptured(std::string districtId, GangType gangType, float progress) {
        return _presenter->ShowDistrictCaptured(std::move(districtId), gangType, progress);
    }

    Routine ShowMapBusinessTutorial(BusinessId businessId) { return _presenter->ShowMapBusinessTutorial(std::move(businessId)); }

private:
    // Declared before the guide so that it is destroyed after it, as the guide refers to it.
    Own<MapPresenter> _presenter;
    Own<MapGuide> _guide;
};

} // namespace Vantor
