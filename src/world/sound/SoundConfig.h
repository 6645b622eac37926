/*
 * Maps the events of the game to clips and volumes. SoundConfig holds single sounds, lists to draw
 * from at random, and tables whose entries pair a type or an id with sounds. The enums are the
 * keys of those tables. Check reports lists and tables that are empty.
 */
#pragma once

#include "core/Core.h"
#include "platform/content/Content.h"
#include "platform/data/Enums.h"
#include "platform/sound/Sound.h"

#include <string>
#include <vector>

namespace Vantor {

// Key of the CarImpact table. An ImpactSoundStorer on the object that is hit carries it.
enum class ImpactSoundType {
    Car = 0,
    Human = 1,
    Fence = 10,
    Streetlight = 11,
    Cones = 12,
    Plastic = 13,
    Metallic = 14,
    Trashbin = 15,
    Wood = 16
};
enum class WeaponSound {
    Fists = 1,
    Pistol = 10,
    Uzi = 20,
    Mp5 = 25,
    Mosin = 30,
    AK47 = 40,
    M4A1 = 41,
    Shotgun = 50,
    // Counts on from Shotgun, so Launcher is 51 and Throw is 52.
    Launcher,
    Throw,
    // The unnumbered values follow from 61 to 68, below GrenadeExplosion at 100.
    FlameShot = 60, // from here on: modified ammunition
    ToxicShot,
    RicochetShot,
    PiercingShot,
    HeavyShot,
    BlastShot,
    ArcShot,
    ClusterShot,
    ShockShot,
    GrenadeExplosion = 100
};
enum class FarmSound {
    // PlayFarmSound plays nothing for this value, so it needs no entry in FarmSounds.
    None = 0,
    WoodBox = 1,
    MetalBox = 2,
    ScrapCar = 3,
    Plastic = 4,
    ATM = 5,
    Fail = 6,
    WoodBoxDestroyed = 7,
    MetalBoxDestroyed = 8,
    CarDestroyed = 9
};
enum class MultiKillType { Double = 2, Triple = 3, Rampage = 4 };

struct SoundData {
    std::shared_ptr<const SoundClip> Clip;
    // For pooled sounds this is multiplied by the coefficient of the call. For music it is the
    // level to which a fade rises.
    float Volume = 1;
};

using SoundList = std::vector<SoundData>; // one is chosen at random

// PlayBreakProps finds the entry by Id and throws if there is none.
struct SoundDataWithId {
    std::string Id;
    SoundList Sounds;
};

// Both lists sit in one entry, so a type needs a single entry for hits by cars and by anything
// else.
struct SoundImpactData {
    ImpactSoundType Type = ImpactSoundType::Car;
    SoundList SoundCar; // when a car hits it
    SoundList SoundImpact; // when anything else hits it
};

struct WeaponSoundData {
    WeaponSound Type = WeaponSound::Fists;
    SoundList Sounds;
};

struct FarmSoundData {
    FarmSound Type = FarmSound::None;
    SoundList Sounds;
};

struct MultiKillData {
    MultiKillType Type = MultiKillType::Double;
    SoundData Sound;
};

struct MusicSounds {
    SoundData MainTheme, CombatTheme, CutsceneTheme, Ambient, Rain;
};

struct ScreenSounds {
    SoundData ButtonPress, PositiveFeedback, PlayerLevelUp, CameraFlight, BossUnlocked;
    SoundData MissionStart, MissionFlyIn, MissionCompleted, MissionFailed, DailyNew, DailyComplete;
    SoundData ChestOpen, ChestDrop, UIProgressCoinFlyOut, UIProgressBranchBounce, UIMoneyFlyOut, UIMoneyFlyIn, UISalvage, UIUpgrade;
    SoundData DialogTextTyping, CityTitleTyping;
};

// Every sound of the game, by purpose.
struct SoundConfig {
    MusicSounds Music;
    ScreenSounds Screen;
    SoundData Damage, EnemyBeingHit, Explode;
    SoundData ResourceCollected, DollarsCollected, WeaponCollected, ItemPut, ItemPutAlternative, DropItems;
    SoundData OpenCarDoor, CloseCarDoor, CarInWater, GarageDoorOpen, GarageDoorClose;
    SoundData Reload, HackingCarLoop, SprayingLoop;
    SoundData ConstructionInstall, BuildingProcess, BuildingComplete;
    SoundList PlayerDeath, EnemyDeaths, Steps, Aggro;
    std::vector<SoundDataWithId> PropsSounds;
    std::vector<SoundImpactData> CarImpact;
    std::vector<WeaponSoundData> WeaponSounds;
    std::vector<FarmSoundData> FarmSounds;
    // A type without an entry is simply silent here, while a lookup in the other tables throws.
    std::vector<MultiKillData> MultiKill;
    std::shared_ptr<SoundMixer> TransportMixer; // all cars go through it
};

void Check(const SoundConfig& config, Problems& problems);

} // namespace Vantor

template <> inline constexpr std::array Vantor::Platform::EnumStarts<Vantor::WeaponSound>{0, 64};
