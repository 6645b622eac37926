#pragma once

#include "hud/announcers/UIAnnouncers.h"

namespace Vantor {

// Fades in, stays for two seconds of game time and fades out. Not used in this city.
class UIQuestCompleteAnnouncer : public UIAnnouncer {
public:
    Routine ShowRoutine() override;

    static void Describe(Describer<UIQuestCompleteAnnouncer>& type) { type.Fields<&UIQuestCompleteAnnouncer::_canvasGroup>(); }

private:
    Ref<AlphaGroup> _canvasGroup;
};

// The same announcer, showing a new quest's description. Not used in this city.
class UIQuestAnnouncer final : public UIQuestCompleteAnnouncer {
public:
    void Init(std::string_view description) { _description->SetText(description); }

    static void Describe(Describer<UIQuestAnnouncer>& type) {
        type.Base<UIQuestCompleteAnnouncer>().Fields<&UIQuestAnnouncer::_description>();
    }

private:
    Ref<Label> _description;
};

// The same announcer, showing a new chapter's name. Not used in this city.
class UIChapterAnnouncer final : public UIQuestCompleteAnnouncer {
public:
    void Init(std::string_view nameText) { _name->SetText(nameText); }

    static void Describe(Describer<UIChapterAnnouncer>& type) {
        type.Base<UIQuestCompleteAnnouncer>().Fields<&UIChapterAnnouncer::_name>();
    }

private:
    Ref<Label> _name;
};

} // namespace Vantor
