#pragma once

#include "activities/street_robbery/RobberyItem.h"
#include "player/interactions/PlayerHackingPresenter.h"

namespace Vantor {

// Breaking into a cash box.
class AtmHandler final : public DefaultHackingHandler {
public:
    AtmHandler(const RobberyObjectConfig& config, RobberyItem& item) : _config(config), _item(item) {}

    void Complete() override;

private:
    const RobberyObjectConfig& _config;
    Ref<RobberyItem> _item;
};

// Spraying a wall. The player has no control meanwhile, so the stick cannot break it off.
class GraffitiHandler final : public IHackingHandler {
public:
    GraffitiHandler(const RobberyObjectConfig& config, RobberyItem& item) : _config(config), _item(item) {}

    void Start() override;
    void Stop() override;

    bool IsFailed() const override { return !_item; }

    void SetProgress(float progress) override { _item->SetProgress(progress); }

    void Complete() override;

private:
    const RobberyObjectConfig& _config;
    Ref<RobberyItem> _item;
    Ref<Object> _spawnedItem;
    Uses<PlayerService> _playerService;
    Undo _heldPlayer;
};

} // namespace Vantor
