#pragma once

#include "core/services/Hooks.h"
#include "story/QuestLineProvider.h"

namespace Vantor {

// The level of bandits and chests in the loop of random quests. It rises with every fight that the player finishes there.
class AutoLevelProvider final : public Owner, public IService, public IStart {
public:
    int GetBanditLoopedQuestLineLevel() const {
        return std::min(_loopDefinition->MinBanditLevel + _loopState->CompletedBattleAreaQuestCount, _loopDefinition->MaxBanditLevel);
    }

    template <class Config> int GetBanditLevel(const Config& fight) const {
        return fight.HasQuestLineLoopBasedBanditLevel ? GetBanditLoopedQuestLineLevel() : fight.BanditLevel;
    }

    int GetChestLoopedQuestLineLevel() const { return GetBanditLoopedQuestLineLevel(); } // not used in this city

    void OnStart() override {
        auto& provider = Services::Get<IQuestLineProvider>();
        _loopDefinition = &provider.GetLoopDefinition();
        _loopState = &provider.GetState().LoopState;
    }

private:
    const QuestLineLoopConfig* _loopDefinition = nullptr;
    const LevelQuestLineLoopState* _loopState = nullptr;
};

} // namespace Vantor
