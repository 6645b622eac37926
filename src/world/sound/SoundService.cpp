/*
 * Plays single sounds and loops from a pool of sources and fades five separate music tracks. Start
 * moves a source from _free to _playing, and OnFrame moves it back once it no longer plays. The
 * methods that choose by type look up an entry of the config and draw one of its clips. The main
 * theme and the ambience fade together, depending on the pauses held in _mainThemePauses, one of
 * which belongs to the battle.
 */
#include "world/sound/SoundService.h"

#include "core/random/RandomExtensions.h"
#include "platform/sound/Speakers.h"

namespace Vantor {

// Finds the entry whose Type equals the argument. The element type is deduced from the list, so
// one template serves the weapon, farm and impact tables. Because a missing entry throws, callers
// can use the result without a check.
template <class List, class T> static auto& EntryOf(const List& list, T type) {
    auto* entry = FindBy(list, type, &std::ranges::range_value_t<List>::Type);
    if (!entry) throw InvalidOperation("SoundConfig has no sound for " + std::string(NameOf(type)));
    return *entry;
}

void SoundService::OnAwake() {
    Object& parent = GetObject();
    // Created at its full volume but not started. ResumeMainTheme starts it, and without a fade if
    // no pause has lowered the volume before.
    _mainTheme.emplace(parent, _config.Music.MainTheme, true);
    _ambient.emplace(parent, _config.Music.Ambient, true);
    _combat.emplace(parent, _config.Music.CombatTheme, false);
    _cutscene.emplace(parent, _config.Music.CutsceneTheme, false);
    _rain.emplace(parent, _config.Music.Rain, false);
    _ambient->StopWithTime();
    _rain->StopWithTime();
    _ambient->Play();
    while (_free.size() < 10) AddItem(); // enough for most moments
}

// One-shots and loops

const SoundData& SoundService::OneOf(const SoundList& sounds) { return Next(GameRandom(), sounds); }

float SoundService::Vary(float volume) { return volume + GameRandom().Between(-0.1f, 0.1f); }

float SoundService::VaryPitch() { return GameRandom().Between(0.95f, 1.05f); }

void SoundService::AddItem() { _free.push_back(Object::Create("sound", &GetObject()).Add<SoundSource>()); }

SoundSource& SoundService::Start(const SoundData& data, std::optional<Vector3> place, float volumeCoefficient, float pitch, bool isLooped) {
    // The pool grows when all sources are busy, so no sound is dropped.
    if (_free.empty()) AddItem();
    SoundSource& item = *_playing.emplace_back(_free.back());
    _free.pop_back();
    // Everything is set anew from here on, because a reused source still carries the settings of
    // its last sound.
    item.GetObject().SetPosition(place.value_or(Vector3()));
    item.Clip = data.Clip;
    item.Volume = data.Volume * volumeCoefficient;
    item.Pitch = pitch;
    item.Positional = place ? 1 : 0;
    item.Loops = isLooped;
    item.StopsWithTime = place.has_value();
    item.Play();
    return item;
}

void SoundService::OnFrame() {
    // The predicate hands the source over to _free as it leaves _playing, so it is never offered
    // for reuse while it still plays.
    std::erase_if(_playing, [this](const Ref<SoundSource>& item) {
        if (item->IsPlaying()) return false;
        _free.push_back(item);
        return true;
    });
}

void SoundService::StartLoop(Ref<SoundSource>& item, const SoundData& data, std::optional<Vector3> place) {
    // Without this, a repeated call would overwrite the only reference to the running loop, and
    // nothing could stop it any more.
    StopLoop(item);
    item = Start(data, place, 1, 1, true);
}

// Drops the reference at once, because the pooled source will be reused for another sound.
void SoundService::StopLoop(Ref<SoundSource>& item) {
    // The source stays in _playing until OnFrame finds it silent and returns it to the pool.
    if (item) item->Stop();
    item = {};
}

// Sounds chosen by type

void SoundService::PlayPlayerAttackSound(Vector3 place, WeaponSound soundType) {
    const SoundList& sounds = EntryOf(_config.WeaponSounds, soundType).Sounds;
    const SoundData* sound = &OneOf(sounds);
    // Draws again only once, so a list with a single clip cannot trap the call in a loop. A repeat
    // stays possible: with two equally likely clips it happens in one case of four.
    if (sound == _prevPlayerShootSound) sound = &OneOf(sounds);
    _prevPlayerShootSound = sound;
    PlayAudioClip(place, *sound);
}

void SoundService::PlayEnemyAttackSound(Vector3 place, WeaponSound soundType, float volume) {
    PlayAudioClip(place, OneOf(EntryOf(_config.WeaponSounds, soundType).Sounds), volume);
}

void SoundService::PlayMultiKillSound(Vector3 place, MultiKillType multiKillType) {
    if (auto* kills = FindBy(_config.MultiKill, multiKillType, &MultiKillData::Type)) PlayAudioClip(place, kills->Sound);
}

void SoundService::PlayFarmSound(Vector3 place, FarmSound soundType, float volume) {
    if (soundType != FarmSound::None) PlayAudioClip(place, OneOf(EntryOf(_config.FarmSounds, soundType).Sounds), volume);
}

void SoundService::PlayBreakProps(Vector3 place, std::string_view soundId) {
    auto* props = FindBy(_config.PropsSounds, soundId, &SoundDataWithId::Id);
    if (!props) throw KeyNotFound("SoundConfig has no PropsSounds " + std::string(soundId));
    PlayAudioClip(place, OneOf(props->Sounds));
}

void SoundService::PlayCarImpact(Vector3 place, ImpactSoundType storerType, float volume) {
    PlayAudioClip(place, OneOf(EntryOf(_config.CarImpact, storerType).SoundCar), volume);
}

void SoundService::PlaySimpleImpact(Vector3 place, ImpactSoundType storerType, float volume) {
    PlayAudioClip(place, OneOf(EntryOf(_config.CarImpact, storerType).SoundImpact), volume);
}

void SoundService::PlayCollectSound(ResourceType resourceType, Vector3 place) {
    if (resourceType == ResourceType::Dollar)
        PlayAudioClip(place, _config.DollarsCollected);
    else
        PlayResourceCollected(place);
}

// Music

void SoundService::ResumeMainTheme() {
    // Must be set first, because FadeMainTheme raises nothing without it. If a pause is held at
    // this moment, the theme waits for its end.
    _hasMainThemeBegun = true;
    FadeMainTheme(_mainThemePauses.Any());
}

// Also the callback of _mainThemePauses. The ambience returns together with the theme, so a pause
// that ends before the first ResumeMainTheme leaves both as they are.
void SoundService::FadeMainTheme(bool isPaused) {
    if (isPaused) {
        _ambient->VolumeDown(4);
        _mainTheme->VolumeDown(2);
    } else if (_hasMainThemeBegun) {
        _ambient->VolumeUp(3);
        _mainTheme->VolumeUp(7);
    }
}

void SoundService::SetInBattle(bool isInBattle) {
    // Stores the new state and compares the old one, so a repeated call neither takes a second
    // pause nor releases one.
    if (std::exchange(_isInBattle, isInBattle) == isInBattle) return;
    if (isInBattle) {
        _pausedForBattle = PauseMainTheme();
        ResumeCombatTheme();
    } else {
        PauseCombatTheme();
        // Gives back the battle's own pause. The theme stays down while somebody else holds
        // another.
        _pausedForBattle.Now();
    }
}

void SoundService::SetMuted(bool isMuted) { Speakers::IsMuted = isMuted; }

} // namespace Vantor
