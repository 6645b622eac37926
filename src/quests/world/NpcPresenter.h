#pragma once

#include "core/Core.h"
#include "platform/animation/Animator.h"
#include "platform/ui/Graphic.h"
#include "ui/root/UIElement.h"

#include <string>

namespace Vantor {

class CharacterAnimator;

// Activates a view and plays its animator state "Appear"; on Hide, plays "Disappear" and then deactivates it.
class AppearingView {
public:
    void Show(Component& view, Animator& animator);
    void Hide(Component& view, Animator& animator);

private:
    RoutineHandle _switchOff;
};

// The backdrop behind a presented character, and the place from which the camera looks.
class NPCPresentationView3d final : public Component {
public:
    const Object& CameraPosition() const { return *_cameraPosition; }

    void Show() { _appearance.Show(*this, *_animator); }

    void Hide() { _appearance.Hide(*this, *_animator); }

    static void Describe(Describer<NPCPresentationView3d>& type) {
        type.Fields<&NPCPresentationView3d::_animator, &NPCPresentationView3d::_cameraPosition>();
    }

private:
    Ref<Animator> _animator;
    Ref<Object> _cameraPosition;
    AppearingView _appearance;
};

// The name card of a presented character.
class NPCPresentationViewUI final : public UIElement {
public:
    void Show(std::string_view npcName, std::string_view subtitle);

    void Hide() { _appearance.Hide(*this, *_animator); }

    void OnCreated() override { SetActive(false); }

    static void Describe(Describer<NPCPresentationViewUI>& type) {
        type.Fields<&NPCPresentationViewUI::_animator, &NPCPresentationViewUI::_nameLabel, &NPCPresentationViewUI::_subtitleLabel>();
    }

private:
    Ref<Animator> _animator;
    Ref<Label> _nameLabel, _subtitleLabel;
    AppearingView _appearance;
};

struct NpcPresentationAssets {
    const NPCPresentationView3d* NpcPresenter3d = nullptr;
};

// Introduces a character: the camera flies in, the game slows down and a name card shows. Controls, camera and HUD are restored even if the
// routine is stopped.
class NpcPresenter final : public Owner {
public:
    NpcPresenter(NPCPresentationViewUI& viewUI, const NPCPresentationView3d& view3dPrefab);

    Routine PresentCharacter(
        Ref<Object> target, Ref<CharacterAnimator> characterAnimator, std::string name, std::string subtitle, float timeToPresent);

private:
    Routine ShowCardRoutine(Ref<CharacterAnimator> characterAnimator, std::string name, std::string subtitle, float timeToPresent);

    Ref<NPCPresentationViewUI> _viewUI;
    Ref<NPCPresentationView3d> _view3d;
};

} // namespace Vantor
