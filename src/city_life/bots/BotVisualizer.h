#pragma once

#include "city_life/bots/BotSimulator.h"
#include "city_life/bots/BotStatusBar.h"
#include "economy/progression/RespectConfig.h"
#include "units/character/Character.h"

#include <vector>

namespace Vantor {

// The body of a rival player. It has no unit, so nothing can hurt it.
class BotCharacter final : public Character {
public:
    static void Describe(Describer<BotCharacter>& type) { type.Base<Character>(); }
};

// Shows the snapshots of rival players as pooled characters, and finds the one under a tap.
class BotVisualizer {
public:
    explicit BotVisualizer(const RespectConfig& respectConfig);

    void Apply(
        BotHandle handle, const std::shared_ptr<const BotProfile>& profile, const BotSimulationSnapshot& snapshot, Vector3 playerPosition);

    bool IsShown(BotHandle handle) const { return _visualisationContexts.Contains(handle); }

    void Stop(BotHandle handle);
    void StopAll();
    void GetCharacters(std::vector<Character*>& buffer) const; // clears it first

    // The nearest bot on the ray that has a selection marker, unless an obstacle hides it.
    std::shared_ptr<const BotProfile> RaycastSelectionAllowedBot(const Ray& ray) const;

private:
    struct VisualisationContext {
        std::shared_ptr<const BotProfile> Profile;
        Ref<Vantor::Character> Character;
        Ref<BotStatusBar> StatusBar;
        Ref<Object> WeaponView, SelectionMarker; // optional
    };

    VisualisationContext CreateContext(const std::shared_ptr<const BotProfile>& profile, const Pose& pose);
    Character& TakeCharacter(const BotProfile& profile, const Pose& pose);
    BotStatusBar& TakeStatusBar(Object& anchor);
    void RefreshSelectionMarker(VisualisationContext& context, Vector3 position, bool isNear);
    void ParkSelectionMarker(VisualisationContext& context);

    const RespectConfig& _respectConfig;
    Ref<Object> _poolParent;
    OrderedMap<BotHandle, VisualisationContext> _visualisationContexts;
    OrderedMap<CharacterGender, std::vector<Ref<Character>>> _characterPools;
    std::vector<Ref<BotStatusBar>> _statusBarPool;
    std::vector<Ref<Object>> _selectionMarkerPool;
};

} // namespace Vantor
