#pragma once

#include "core/services/CoroutineHost.h"
#include "platform/base/Tables.h"
#include "ui/overheads/OverheadWidgets.h"
#include "ui/overheads/UIOverheadSystem.h"

#include <string_view>

namespace Vantor {

// Shows the player's speech, each text in its own bubble for a few seconds.
class PlayerSpeechPresenter final : public Owner {
public:
    explicit PlayerSpeechPresenter(Object& overheadAnchor);

    void Show(std::string_view text);
    void Hide(); // hides all bubbles

    bool IsShowing() const { return !_overheads.empty(); }

private:
    Routine PresentRoutine(Ref<UICharacterSpeechOverhead> overhead);

    Ref<Object> _overheadAnchor;
    Ref<UIOverheadSystem> _overheadSystem;
    OrderedMap<Ref<UICharacterSpeechOverhead>, RoutineHandle> _overheads; // removed when they start to hide
};

} // namespace Vantor
