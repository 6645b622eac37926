/*
 * Looks for format mistakes in texts and reports them through CheckedLevel::Need. CheckTexts first
 * walks the string fields of five kinds of records, then reads the Text fact of the level's
 * components, templates included. Both ways end in FindFormatMistake, whose empty answer means
 * that the text is in order.
 */
#include "checks/level/TextRules.h"

#include "activities/battle_areas/BattleAreaFlowConfig.h"
#include "activities/daily_quests/DailyQuestsConfig.h"
#include "checks/level/CheckedLevel.h"
#include "checks/level/FieldWalk.h"
#include "core/utility/FormatText.h"
#include "platform/base/Text.h"
#include "platform/data/Facts.h"
#include "quests/business/BusinessesConfig.h"
#include "story/QuestConfig.h"

namespace Vantor {

template <class T> static void CheckTextsOfRecords(const CheckedLevel& level) {
    for (const T* record : Content::All<T>())
        WalkFields(TypeOf<T>(), record, [&](const WalkedField& field) {
            // A field such as TitleFormat may hold {0}, since code fills it, so it is passed over.
            bool isFormat = field.Key.ends_with("Format") || field.Holder.Name().starts_with("FormatText"); // checked when it is read
            if (isFormat || &field.Of != &TypeOf<std::string>()) return;
            // Value has no type of its own. The cast holds only because the line above lets
            // nothing but std::string through.
            std::string mistake = FindFormatMistake(*static_cast<const std::string*>(field.Value), 0);
            level.Need(mistake.empty(), Format("{0}.{1}: {2}", field.Holder.KindName(), field.Key, mistake));
        });
}

void CheckTexts(const CheckedLevel& level) {
    CheckTextsOfRecords<ChapterConfig>(level);
    CheckTextsOfRecords<QuestLineLoopConfig>(level);
    CheckTextsOfRecords<BusinessesConfig>(level);
    CheckTextsOfRecords<DailyQuestsConfig>(level);
    CheckTextsOfRecords<BattleAreaFlowConfig>(level);

    for (const Component* component : level.AllWithTemplates()) {
        std::optional<Fact> text = FactOf(*component, "Text");
        // A component without a Text fact has no label to check. Where there is one it must hold a
        // string, which std::get below relies on.
        if (!text || component->GetObject().Name() == "requiredLevelText") continue; // UIShopItem fills that one, and checks it
        if (std::string mistake = FindFormatMistake(std::get<std::string>(*text), 0); !mistake.empty())
            level.Need(false, Format("{0}: {1}", PathOf(component->GetObject()), mistake));
    }
}

} // namespace Vantor
