#pragma once

#include "core/services/CoroutineHost.h"
#include "platform/base/Tables.h"
#include "ui/overheads/OverheadWidgets.h"
#include "ui/overheads/UIOverheadSystem.h"

#include <string_view>

namespace Vantor {

// What the player says: each text in a bubble of its own, for a few seconds.
class PlayerSpeechPresenter final : public Owner {
public:
    explicit PlayerSpeechPresenter(Object& overheadAnchor);

    void Show(std::string_view text);
    void Hide(); // all at once

    bool IsShowing() const { return !_overheads.empty(); }

private:
    Routine PresentRoutine(Ref<UICharacterSpeechOverhead> overhead);

    Ref<Object> _overheadAnchor;
    Ref<UIOverheadSystem> _overheadSystem;
    OrderedMap<Ref<UICharacterSpeechOverhead>, RoutineHandle> _overheads; // until they begin to go
};

} // namespace Vantor
