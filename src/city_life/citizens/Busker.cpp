#include "city_life/citizens/Busker.h"

#include "core/services/Services.h"
#include "player/hub/Player.h"
#include "units/skin/CharacterFace.h"
#include "world/sound/SoundService.h"

#include <utility>

namespace Vantor {

// The game's music begins anew when it returns, so a few steps to and fro must not call it.
bool Busker::IsPlayerNear() const {
    const auto* player = Services::TryGet<Player>();
    float nearby = _isHeard ? 1.5f * _nearby : _nearby;
    return player && Distance(player->Position(), GetObject().Position()) < nearby;
}

void Busker::OnFrame() {
    auto& music = GetObject().Get<SoundSource>();
    const auto* face = Host().Get<CharacterFace>(); // a ragdoll carries the instrument away from its character
    bool plays = face && face->IsAtEase();
    if (plays != music.IsPlaying()) plays ? music.Play() : music.Stop();
    SetHeard(plays && IsPlayerNear());
}

void Busker::SetHeard(bool isHeard) {
    if (std::exchange(_isHeard, isHeard) == isHeard) return;
    _quiet = isHeard ? Services::Get<SoundService>().PauseMainTheme() : Undo();
}

} // namespace Vantor
