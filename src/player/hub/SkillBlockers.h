/*
 * Adapters through which PlayerSkillBlocker restricts and releases features: it matches them by
 * SkillType, then calls Block or Unblock, which pass the change on to the player's movement, the
 * tools or a service.
 */
#pragma once

#include "activities/street_robbery/StreetRobberyService.h"
#include "core/services/Services.h"
#include "player/hub/PlayerSkillBlocker.h"
#include "player/movement/PlayerMovement.h"
#include "player/tools/PlayerToolsController.h"
#include "quests/world/SceneObjectActivateByIdService.h"

namespace Vantor {

class ParkourSkillBlocker final : public IBlockableSkillListener {
public:
    explicit ParkourSkillBlocker(PlayerMovement& movement) : _movement(movement) {}

    PlayerSkillType SkillType() const override { return PlayerSkillType::Parkour; }

    void Block() override { _movement.DisableClimbing(); }

    // Also runs during registration if the skill is already unlocked, so the service used here
    // must be available by then.
    void Unblock() override {
        _movement.EnableClimbing();
        // Block has no counterpart to this call: it disables climbing and leaves these objects as
        // they are.
        Services::Get<SceneObjectActivateByIdService>().SetParkourObjectActive(true);
    }

private:
    PlayerMovement& _movement;
};

class MeleeSkillBlocker final : public IBlockableSkillListener {
public:
    explicit MeleeSkillBlocker(PlayerToolsController& tools) : _tools(tools) {}

    PlayerSkillType SkillType() const override { return PlayerSkillType::BatAttack; }

    void Block() override { _tools.BlockMeleeTools(); }

    void Unblock() override { _tools.UnblockMeleeTools(); }

private:
    PlayerToolsController& _tools;
};

class GraffitiSkillBlocker final : public IBlockableSkillListener {
public:
    PlayerSkillType SkillType() const override { return PlayerSkillType::Graffiti; }

    // Locking changes nothing here; the skill takes effect only through Unblock.
    void Block() override {}

    void Unblock() override { Services::Get<StreetRobberyService>().Unlock(); }
};

} // namespace Vantor
