/*
 * Offers a method for each event of the game, which pairs sounds of SoundConfig with a place, a
 * volume or a pitch. These calls end in Start, which takes a source from the pool and plays the
 * sound on it. Loops also keep a reference to their source, so that they can be stopped later.
 * Music does not use the pool: each track is a MusicMixer with its own source, created in OnAwake,
 * which must run before the music methods are called.
 */
#pragma once

#include "core/persistence/ResourceType.h"
#include "core/services/Hooks.h"
#include "core/services/ServicesInitter.h"
#include "world/sound/MusicMixer.h"

#include <optional>
#include <vector>

namespace Vantor {

// Plays all sounds and music. Sounds with a position are spatial; the others are equally loud everywhere.
class SoundService final : public SceneServiceOf<SoundService>, public IAwake {
public:
    // People
    void PlayStepSound(Vector3 place) { PlayAudioClip(place, OneOf(_config.Steps), Vary(1)); }

    // Vary adds instead of multiplying, so the coefficient lies between 0.4 and 0.6. That is a
    // swing of 20 percent, against 10 percent for an ordinary step.
    void PlaySideStepSound(Vector3 place) { PlayAudioClip(place, OneOf(_config.Steps), Vary(0.5f)); }

    void PlayOnHit(Vector3 place) { PlayAudioClip(place, _config.Damage); }

    // There is just one clip for this, so the varied volume, 0.9 to 1.1 of the configured one, is
    // what tells quick hits apart.
    void PlayEnemyHit(Vector3 place) { PlayAudioClip(place, _config.EnemyBeingHit, Vary(1)); }

    // The same clip may be drawn twice in a row. Only the player's attacks remember the last one.
    void PlayEnemyDeath(Vector3 place) { PlayAudioClip(place, OneOf(_config.EnemyDeaths)); }

    void PlayPlayerDeath(Vector3 place) { PlayAudioClip(place, OneOf(_config.PlayerDeath)); }

    void PlayAggroSound(Vector3 place) { PlayAudioClip(place, OneOf(_config.Aggro)); }

    // Weapons and damage
    void PlayPlayerAttackSound(Vector3 place, WeaponSound soundType); // avoids repeating the last clip
    // The volume scales that of the drawn clip. Enemy shots leave _prevPlayerShootSound alone, so
    // they do not influence the player's next clip.
    void PlayEnemyAttackSound(Vector3 place, WeaponSound soundType, float volume);

    // Has no place, so unlike the attack sounds it is not set to stop with time.
    void PlayPlayerReload() { PlayAudioClipNonSpatial(_config.Reload, Vary(1)); }

    void PlayExplode(Vector3 place) { PlayAudioClip(place, _config.Explode); }

    // Plays nothing if the config has no entry for the type.
    void PlayMultiKillSound(Vector3 place, MultiKillType multiKillType);
    // None is accepted and plays nothing. For other types a missing entry throws InvalidOperation.
    void PlayFarmSound(Vector3 place, FarmSound soundType, float volume);
    // The id must match an entry of PropsSounds, otherwise KeyNotFound is thrown.
    void PlayBreakProps(Vector3 place, std::string_view soundId);

    // Cars and doors
    void PlayOpenCarDoor(Vector3 place) { PlayAudioClip(place, _config.OpenCarDoor); }

    void PlayCloseCarDoor(Vector3 place) { PlayAudioClip(place, _config.CloseCarDoor); }

    void PlayDropInWater(Vector3 place) { PlayAudioClip(place, _config.CarInWater); }

    // Draws from SoundCar of the entry, while PlaySimpleImpact draws from SoundImpact. Both throw
    // if the type has no entry.
    void PlayCarImpact(Vector3 place, ImpactSoundType storerType, float volume);
    void PlaySimpleImpact(Vector3 place, ImpactSoundType storerType, float volume); // not used in this city

    void PlayDoorOpen(Vector3 place) { PlayAudioClip(place, _config.GarageDoorOpen); }

    void PlayDoorClose(Vector3 place) { PlayAudioClip(place, _config.GarageDoorClose); }

    // Items and workbenches
    void PlayResourceCollected(Vector3 place) { PlayAudioClipWithPitch(place, _config.ResourceCollected, VaryPitch()); }

    // The pitch shifts by up to 5 percent either way, so pickups in quick succession differ. The
    // volume stays as configured.
    void PlayWeaponCollected(Vector3 place) { PlayAudioClipWithPitch(place, _config.WeaponCollected, VaryPitch()); }

    // Dollars have their own sound at a fixed pitch. The other resources share one sound with a
    // varied pitch.
    void PlayCollectSound(ResourceType resourceType, Vector3 place);

    void PlayItemPut(Vector3 place) { PlayAudioClip(place, _config.ItemPut); }

    void PlayItemPutAlternative(Vector3 place) { PlayAudioClip(place, _config.ItemPutAlternative); }

    void PlayDropItems(Vector3 place) { PlayAudioClip(place, _config.DropItems); }

    void PlayHaulingConstructionInstall(Vector3 place) { PlayAudioClip(place, _config.ConstructionInstall); }

    // The same sound as above for callers without a place. It is not spatial and does not stop
    // with time.
    void PlayHaulingConstructionInstall() { PlayAudioClipNonSpatial(_config.ConstructionInstall); }

    void BuildingProcess(Vector3 place) { PlayAudioClip(place, _config.BuildingProcess); }

    void BuildingComplete(Vector3 place) { PlayAudioClip(place, _config.BuildingComplete); }

    // The screen
    void PlayButtonPress() { PlayAudioClipNonSpatial(_config.Screen.ButtonPress); }

    void PlayPositiveFeedback() { PlayAudioClipNonSpatial(_config.Screen.PositiveFeedback); }

    void PlayPointReach() { PlayPositiveFeedback(); }

    void PlayPlayerLevelUp() { PlayAudioClipNonSpatial(_config.Screen.PlayerLevelUp); }

    void PlayCameraFlight() { PlayAudioClipNonSpatial(_config.Screen.CameraFlight); }

    void PlayBossUnlocked() { PlayAudioClipNonSpatial(_config.Screen.BossUnlocked); }

    void PlayMissionStart() { PlayAudioClipNonSpatial(_config.Screen.MissionStart); }

    void PlayMissionFlyIn() { PlayAudioClipNonSpatial(_config.Screen.MissionFlyIn); }

    void PlayMissionCompleted() { PlayAudioClipNonSpatial(_config.Screen.MissionCompleted); }

    void PlayMissionFail() { PlayAudioClipNonSpatial(_config.Screen.MissionFailed); }

    void PlayDailyNew() { PlayAudioClipNonSpatial(_config.Screen.DailyNew); }

    void PlayDailyComplete() { PlayAudioClipNonSpatial(_config.Screen.DailyComplete); }

    void PlayChestOpen() { PlayAudioClipNonSpatial(_config.Screen.ChestOpen); }

    void PlayChestDrop() { PlayAudioClipNonSpatial(_config.Screen.ChestDrop); }

    // Shares its sound with PlayUIProgressCoinFlyOut, but is heard from a place in the world.
    void PlayCoinFly(Vector3 place) { PlayAudioClip(place, _config.Screen.UIProgressCoinFlyOut); }

    void PlayUIProgressCoinFlyOut() { PlayAudioClipNonSpatial(_config.Screen.UIProgressCoinFlyOut); }

    void PlayProgressBounce() { PlayAudioClipNonSpatial(_config.Screen.UIProgressBranchBounce); }

    void PlayMoneyFlyOut() { PlayAudioClipNonSpatial(_config.Screen.UIMoneyFlyOut); }

    void PlayMoneyFlyIn() { PlayAudioClipNonSpatial(_config.Screen.UIMoneyFlyIn); }

    void PlaySalvage() { PlayAudioClipNonSpatial(_config.Screen.UISalvage); }

    // Also played by buttons whose UISoundOnClick has the type Upgrade.
    void PlayUpgradeWeapon() { PlayAudioClipNonSpatial(_config.Screen.UIUpgrade); }

    // Loops that play until they are stopped. Each has at most one instance.
    void PlayHackingLoop(Vector3 place) { StartLoop(_hackingItem, _config.HackingCarLoop, place); }

    // Does nothing if no loop is running, so it may be called at any time.
    void StopHackingLoop() { StopLoop(_hackingItem); }

    // A repeated call stops the old loop and begins again at the new place.
    void PlaySprayingLoop(Vector3 place) { StartLoop(_sprayingItem, _config.SprayingLoop, place); }

    void StopSprayingLoop() { StopLoop(_sprayingItem); }

    void PlayTextTyping(bool isTitle) {
        // Both kinds of typing share one reference, so starting one ends the other, and
        // StopTextTyping serves both. The empty place makes the loop non-spatial.
        StartLoop(_textTyping, isTitle ? _config.Screen.CityTitleTyping : _config.Screen.DialogTextTyping, {});
    }

    void StopTextTyping() { StopLoop(_textTyping); }

    // Music and weather. The main theme plays unless a battle, a film, a camera tour or the character's creation chooses something else.
    void SetInBattle(bool isInBattle); // may be repeated; only a change switches the music
    void ResumeMainTheme(); // from now on it plays whenever nobody pauses it

    // Several callers may hold a pause at once. The theme returns after the last Undo, provided
    // ResumeMainTheme has been called before.
    Undo PauseMainTheme() { return _mainThemePauses.Take(); } // until the Undo

    // SetInBattle calls this itself. A direct call raises only the combat track and does not pause
    // the main theme.
    void ResumeCombatTheme() { _combat->VolumeUp(6); }

    void PauseCombatTheme() { _combat->VolumeDown(2); }

    // Leaves the main theme as it is. A caller who wants it silent must hold PauseMainTheme as
    // well.
    void PlayCutsceneMusic() { _cutscene->VolumeUp(4); }

    void StopCutsceneMusic() { _cutscene->VolumeDown(4); }

    // The 3 seconds are for a rise from silence. Rain that is still at half its volume needs 1.5.
    void PlayRainSound() { _rain->VolumeUp(3); }

    void StopRainSound() { _rain->VolumeDown(1.5f); }

    void SetMuted(bool isMuted); // silences every sound, also those of cars and places

    // Sounds supplied by the caller
    void PlayAudioClip(Vector3 place, const SoundData& data, float volumeCoefficient = 1) { Start(data, place, volumeCoefficient, 1); }

    void PlayAudioClipWithPitch(Vector3 place, const SoundData& data, float pitch) { Start(data, place, 1, pitch); }

    void PlayAudioClipNonSpatial(const SoundData& data, float volumeCoefficient = 1) { Start(data, {}, volumeCoefficient, 1); }

    void OnAwake() override;
    // Refills the pool. Without it, every sound after the initial sources are used up would create
    // another one.
    void OnFrame() override;

    static void Describe(Describer<SoundService>&) {}

private:
    // Returns an element of the config's own list, so its address can serve to recognise the clip
    // later.
    static const SoundData& OneOf(const SoundList& sounds);
    static float Vary(float volume); // adds a random -0.1 to 0.1
    static float VaryPitch();
    void AddItem();
    // An empty place means non-spatial. The returned source belongs to this sound only until it
    // ends, since the pool may then give it to another.
    SoundSource& Start(const SoundData& data, std::optional<Vector3> place, float volumeCoefficient, float pitch, bool isLooped = false);
    void StartLoop(Ref<SoundSource>& item, const SoundData& data, std::optional<Vector3> place);
    void StopLoop(Ref<SoundSource>& item);
    void FadeMainTheme(bool isPaused);

    const SoundConfig& _config = Content::Only<SoundConfig>();
    std::vector<Ref<SoundSource>> _free, _playing;
    // Empty while no loop of that kind has been started. The sources themselves are also listed in
    // _playing.
    Ref<SoundSource> _hackingItem, _sprayingItem, _textTyping;
    // Points into the config and is only compared, never read through.
    const SoundData* _prevPlayerShootSound = nullptr;
    Undo _pausedForBattle; // outlives the holds: a service that ends in mid-battle has no music left to fade
    Holds _mainThemePauses{[this](bool isPaused) { FadeMainTheme(isPaused); }};
    bool _isInBattle = false, _hasMainThemeBegun = false;
    // Empty until OnAwake creates them as children of the service's object.
    std::optional<MusicMixer> _mainTheme, _ambient, _combat, _cutscene, _rain;
};

} // namespace Vantor
