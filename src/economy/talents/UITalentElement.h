/*
 * Shows one talent as a cell and plays the clips for its state and its upgrade button. Two clip
 * controllers work side by side: one plays the state clips and the bounce, the other the button's
 * lock, unlock and refusal clips. The state is remembered here, so the screen can search its cells
 * by it. MoveIntoLayers takes parts out of the cell's own hierarchy, and later calls still reach
 * them through the stored references.
 */
#pragma once

#include "economy/talents/TrackLayout.h"
#include "platform/ui/Controls.h"
#include "platform/ui/Graphic.h"
#include "ui/tweening/TweenSequenceController.h"
#include "ui/widgets/ImageGroup.h"

namespace Vantor {

// The cell of one talent on the talent screen.
class UITalentElement final : public Component {
public:
    // Renaming a value also changes the clip that is looked up, because the name itself is passed
    // to the controller.
    enum class State { Lock, Unlock, InProcess, Done }; // also the names of its clips

    void MoveIntoLayers(std::span<const Ref<Object>> layers);
    void SetLevel(int level);
    void SetIcon(const std::shared_ptr<const Sprite>& icon); // null shows nothing
    void SetResourceCost(std::shared_ptr<const Sprite> icon, int amount);
    void SetState(State state);
    // The new state is recorded before the clip has played, so CurrentState already reports the
    // target during the animation.
    Tween DoState(State state);

    void SetDescription(std::string_view text) { _descriptionLabel->SetText(text); }

    void SetButtonState(bool isLock) { _upgradeButtonSequenceController->PlayImmediately(isLock ? "Lock" : "Unlock"); }

    void PlayLockedFeedback() { _upgradeButtonSequenceController->Play("LockedFeedback"); }

    // Leaves the recorded state as it is, although it plays on the same controller as the state
    // clips.
    Tween Bounce() { return _sequenceController->Play("Bounce"); }

    State CurrentState() const { return _currentState; }

    Button& UpgradeButton() const { return *_upgradeButton; }

    Object& UpgradeButtonTutorialPoint() const { return *_upgradeButtonTutorialPoint; }

    static void Describe(Describer<UITalentElement>& type) {
        using Cell = UITalentElement;
        type.Fields<&Cell::_iconImageGroup, &Cell::_levelLabel, &Cell::_descriptionLabel, &Cell::_targetLayerHandler, &Cell::_upgradeButton,
            &Cell::_upgradeButtonTutorialPoint, &Cell::_upgradeButtonSequenceController, &Cell::_sequenceController,
            &Cell::_resourceCostLabel, &Cell::_resourceIconImage>();
    }

private:
    Ref<ImageGroup> _iconImageGroup;
    Ref<Label> _levelLabel, _descriptionLabel, _resourceCostLabel;
    TargetLayerHandler _targetLayerHandler;
    Ref<Button> _upgradeButton;
    Ref<Object> _upgradeButtonTutorialPoint;
    Ref<TweenSequenceController> _upgradeButtonSequenceController, _sequenceController;
    Ref<Image> _resourceIconImage;
    State _currentState = State::Lock;
};

} // namespace Vantor
