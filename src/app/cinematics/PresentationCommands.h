#pragma once

#include "cameras/scripted/IPresentationCommand.h"
#include "platform/content/Content.h"
#include "platform/view/ParticleEffect.h"

#include <string>
#include <vector>

namespace Vantor {

struct ShowBlackScreenCommand final : IPresentationCommand { // waits until the screen is black; not used in this city
    Routine Execute() const override;

    static void Describe(Describer<ShowBlackScreenCommand>&) {}
};

// The base of commands that switch something on or off. A presentation's final commands must switch it back.
template <class T> struct SwitchCommand : IPresentationCommand {
    bool IsActive = false;

    static void Describe(Describer<T>& type) { type.template Fields<&T::IsActive>(); }
};

struct ShowBlackStripesCommand final : SwitchCommand<ShowBlackStripesCommand> {
    Routine Execute() const override;
};

struct HudActivateCommand final : SwitchCommand<HudActivateCommand> { // also the stick and the phone
    Routine Execute() const override;
};

struct PlayCinematicMusicCommand final : SwitchCommand<PlayCinematicMusicCommand> { // replaces the city and combat themes
    Routine Execute() const override;
};

struct ActivateFarmResources final : SwitchCommand<ActivateFarmResources> { // shows resource nodes at any distance; not used in this city
    Routine Execute() const override;
};

struct SetEnabledBanditCullingCommand final : IPresentationCommand { // not used in this city
    std::vector<std::string> Ids; // ids of battle area activities
    bool Enabled = false;

    Routine Execute() const override;

    static void Describe(Describer<SetEnabledBanditCullingCommand>& type) {
        type.Fields<&SetEnabledBanditCullingCommand::Ids, &SetEnabledBanditCullingCommand::Enabled>();
    }
};

struct PlayParticlesPresentationCommand final : IPresentationCommand { // not used in this city
    Ref<ParticleEffect> ParticleSystem;
    bool NeedWait = false; // until it ends

    Routine Execute() const override;

    static void Describe(Describer<PlayParticlesPresentationCommand>& type) {
        type.Fields<&PlayParticlesPresentationCommand::ParticleSystem, &PlayParticlesPresentationCommand::NeedWait>();
    }
};

struct EventPresentationCommand final : IPresentationCommand {
    std::vector<Call> Calls; // each names its own target
    float Delay = 0; // seconds

    Routine Execute() const override;

    static void Describe(Describer<EventPresentationCommand>& type) {
        type.Fields<&EventPresentationCommand::Calls, &EventPresentationCommand::Delay>();
    }
};

struct DelayPresentationCommand final : IPresentationCommand { // not used in this city
    float DelayTime = 0; // seconds

    Routine Execute() const override;

    static void Describe(Describer<DelayPresentationCommand>& type) { type.Fields<&DelayPresentationCommand::DelayTime>(); }
};

void AddPresentationCommandKinds();

} // namespace Vantor
