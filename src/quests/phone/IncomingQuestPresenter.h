#pragma once

#include "quests/hud/UIQuestView.h"
#include "quests/phone/UIPhoneMessageView.h"

#include <string>

namespace Vantor {

// Plays an incoming message: the HUD fades out, the phone rings and types the text, and the message flies into a quest's row.
// The quest line and the daily quests own one each. Messages wait for each other, since there is only one phone.
class IncomingQuestPresenter final : public Owner {
public:
    IncomingQuestPresenter(UIQuestView& questView, UIPhoneMessageView& phoneMessageView, QuestKind questKind)
        : _questView(questView), _phoneMessageView(phoneMessageView), _questKind(questKind) {}

    Routine PresentRoutine(std::string phoneText, bool showsRow = true);

    void DebugSkipAnimation() const { _phoneMessageView->DebugSkipAnimation(); }

private:
    Routine MessageRoutine(std::string phoneText);

    Ref<UIQuestView> _questView;
    Ref<UIPhoneMessageView> _phoneMessageView;
    QuestKind _questKind;
};

} // namespace Vantor
