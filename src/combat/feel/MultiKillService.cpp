/*
 * Counts the deaths of bandits over a configured window and then announces them once, with a sound
 * and a text at the player. Who caused a death is not checked.
 */
#include "combat/feel/MultiKillService.h"

#include "platform/time/Clock.h"
#include "units/character/Humanoids.h"
#include "units/character/Player.h"
#include "units/feedback/SimpleCharacterFlyingText.h"
#include "units/model/CharacterUnitService.h"
#include "world/sound/SoundService.h"

namespace Vantor {

const MultiKillPreset* ComboAnnouncer::Update(float deltaTime) {
    // The timer stands still while no death is waiting to be announced.
    if (_accumulatedActionCount == 0) return nullptr;
    _timer += deltaTime;
    if (_timer < _config.CollectionDuration) return nullptr;
    _timer = 0;
    int count = std::exchange(_accumulatedActionCount, 0);
    // The count is matched with the preset's numeric type: 3 deaths look for the preset whose Type
    // is 3.
    return FindBy(_config.MultiKillPresets, count, [](const MultiKillPreset& preset) { return int(preset.Type); });
}

void MultiKillService::OnStart() {
    Services::Get<CharacterUnitService>().Died.Subscribe(*this, [this](Character& dead) {
        // Other characters, such as citizens, do not count.
        if (dynamic_cast<Bandit*>(&dead)) _announcer.OnAction();
    });
}

void MultiKillService::OnUpdate() {
    const MultiKillPreset* preset = _announcer.Update(Clock::Delta());
    if (!preset) return;
    Player& player = Services::Get<Player>();
    Services::Get<SoundService>().PlayMultiKillSound(player.Position(), preset->Type);
    SimpleCharacterFlyingText(FlyingType::Bonus).ShowText(player, preset->Text);
}

} // namespace Vantor
