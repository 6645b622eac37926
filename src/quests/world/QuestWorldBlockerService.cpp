/*
 * Opens barriers by id and remembers which are open, so that they can be opened again whenever a
 * level part is switched on. It also runs a single speaking character, created on first use and
 * then reused for each text. At the start both are restored from the finished story steps.
 */
#include "quests/world/QuestWorldBlockerService.h"

#include "platform/content/Content.h"
#include "quests/world/QuestWorldBlocker.h"
#include "story/LastingSteps.h"
#include "story/QuestLineStateService.h"
#include "units/character/Character.h"

namespace Vantor {

void QuestWorldBlockerService::OnStart() {
    const auto& line = Services::Get<QuestLineStateService>();
    for (const auto* step : line.FindDone<UnlockWorldBlockerConfig>()) _unlockedBlockers.Add(step->BlockerId);
    // There is only one speaker, so just the last finished step counts, and only if it shows the
    // character rather than hides it.
    auto speakers = line.FindDone<ShowCharacterWithTextConfig>();
    if (const auto* last = speakers.empty() ? nullptr : speakers.back(); last && last->IsActive)
        ShowCharacter(last->Position, last->RotationEuler, last->Text);
}

void QuestWorldBlockerService::AddScene(Scene scene) {
    for (QuestWorldBlocker* blocker : scene.Components<QuestWorldBlocker>(Inactive::Include)) {
        if (_worldBlockers.Contains(blocker->Id()))
            LogError("Two barriers have the id " + blocker->Id());
        else
            _worldBlockers.Add(blocker->Id(), blocker);
    }
}

// An animator forgets its state while its part is off.
void QuestWorldBlockerService::SetSceneActive(Scene, bool isActive) {
    if (isActive) HideBlockerInstantly();
}

void QuestWorldBlockerService::HideBlockerInstantly() {
    // Goes through all registered barriers, not just those of the scene that was switched on;
    // opening one again changes nothing about its way.
    for (const auto& [id, blocker] : _worldBlockers)
        if (_unlockedBlockers.Contains(id)) blocker->UnlockInstantly();
}

void QuestWorldBlockerService::AnimateUnblockBlocker(const std::string& blockerId) {
    // Remembered before the lookup, so a barrier that isn't loaded yet is opened without the
    // animation once its part is switched on.
    _unlockedBlockers.Add(blockerId);
    if (auto blocker = _worldBlockers.ValueOr(blockerId)) blocker->Unlock();
}

void QuestWorldBlockerService::ShowCharacter(Vector3 position, Vector3 eulerRotation, std::string_view text) {
    if (!_overheadTextBubble) {
        Object& speaker = Clone(*Content::Only<WorldBlockerAssets>().SpeakCharacter, Pose());
        // Done only for a new speaker; later calls reuse it.
        if (auto* character = speaker.Find<Character>()) character->Init();
        _overheadTextBubble.emplace(speaker);
    }
    // HideCharacter may have switched the carrier off, so it is shown again before it is placed
    // and speaks.
    _overheadTextBubble->Show();
    _overheadTextBubble->SetPosition(position, eulerRotation);
    _overheadTextBubble->ShowText(text, true);
}

void QuestWorldBlockerService::HideCharacter() {
    if (!_overheadTextBubble) return;
    _overheadTextBubble->HideText();
    // Switched off rather than destroyed, because the next ShowCharacter uses the same object.
    _overheadTextBubble->Carrier().SetActive(false);
}

} // namespace Vantor
