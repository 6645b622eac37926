/*
 * Spawns story characters at their spawn points and hangs speech bubbles over them, all keyed by
 * the point's id. Requests and loaded points may arrive in either order: a wanted id or a saved
 * text is kept until Register sees its point. At the start the finished story steps are replayed
 * into these tables first, and the points found in the scenes are registered afterwards. A
 * presentation by id enables the character, awaits the presenter and can remove the character at
 * the end.
 */
#include "quests/world/QuestNpcService.h"

#include "core/random/RandomExtensions.h"
#include "quests/world/NpcPresenter.h"
#include "quests/world/QuestNpcSpawnPoint.h"
#include "story/LastingSteps.h"
#include "story/QuestLineStateService.h"
#include "ui/root/UISystem.h"
#include "units/character/CharacterAnimator.h"
#include "world/streaming/LevelPreprocessConfig.h"

namespace Vantor {

QuestNpcService::QuestNpcService() = default;
QuestNpcService::~QuestNpcService() = default;

void QuestNpcService::OnStart() {
    const auto& line = Services::Get<QuestLineStateService>();
    // The last step for a point wins: on followed by off leaves the id out of _wantedPoints, so no
    // character appears when the point registers.
    for (const auto* step : line.FindDone<ActivateStaticNpcConfig>())
        step->IsActive ? EnablePointById(step->NpcSpawnPointId) : DisablePointById(step->NpcSpawnPointId);
    for (const auto* step : line.FindDone<QuestNpcShowTextConfig>()) {
        // Removing first lets a later step cancel an earlier one: a text that was shown and then
        // hidden leaves no entry.
        _activeOverheadText.Remove(step->PointId);
        if (step->IsShowing) _activeOverheadText[step->PointId] = {step->Text, step->OffsetY};
    }

    std::vector<QuestNpcSpawnPoint*> points;
    Scenes::FindAll(points, Inactive::Skip);
    Register(points);
    _npcPresenter = Make<NpcPresenter>(UISystem::Get<NPCPresentationViewUI>(), *Content::Only<NpcPresentationAssets>().NpcPresenter3d);
}

void QuestNpcService::AddScene(Scene scene) {
    std::vector<QuestNpcSpawnPoint*> points;
    for (QuestNpcSpawnPoint* point : scene.Components<QuestNpcSpawnPoint>(Inactive::Include)) points.push_back(point);
    Register(points);
}

void QuestNpcService::Register(std::span<QuestNpcSpawnPoint* const> points) {
    for (QuestNpcSpawnPoint* point : points) {
        const std::string& id = point->Id();
        // The same scene comes here again through SetSceneActive, so a known id is skipped and the
        // first point registered under it stays.
        if (_npcSpawnPoints.Contains(id)) continue;
        _npcSpawnPoints.Add(id, point);
        // The character must exist before the text is shown, because the bubble looks for an
        // anchor on it.
        if (_wantedPoints.Contains(id)) EnablePoint(*point);
        if (!_activeOverheadText.Contains(id)) continue;
        // Taken out by value: ShowTextOnSpawnPoint removes the id's entry from this table before
        // it uses the text.
        OverheadData data = _activeOverheadText.Take(id);
        ShowTextOnSpawnPoint(id, data.OffsetY, data.Text, true);
    }
}

// Characters

void QuestNpcService::EnablePointById(const std::string& npcSpawnPointId) {
    // Kept even if the point isn't registered yet; Register then enables it as soon as it arrives.
    _wantedPoints.Add(npcSpawnPointId);
    if (auto point = _npcSpawnPoints.ValueOr(npcSpawnPointId)) EnablePoint(*point);
}

void QuestNpcService::EnablePoint(QuestNpcSpawnPoint& point) {
    _wantedPoints.Add(point.Id());
    // One character per point: a repeated request keeps the one that already stands there.
    if (TryGetCharacter(point.Id())) return;
    Character& character = Clone(point.CharacterPrefab(), point.GetObject().GetPose());
    character.Init();
    _activeCharacters[point.Id()] = character;
    if (!point.IdleAnimationClips().empty()) character.Animator().OverrideIdleAnimation(*Next(GameRandom(), point.IdleAnimationClips()));
}

void QuestNpcService::DisablePointById(const std::string& npcSpawnPointId) {
    // Forgotten before the early return below, so a point that registers later doesn't spawn a
    // character nobody wants any more.
    _wantedPoints.Remove(npcSpawnPointId);
    Ref<Character> character = _activeCharacters.Take(npcSpawnPointId);
    if (!character) return;
    // A bubble that hangs on the character has to go before the character is destroyed. A bubble
    // with its own anchor stands over the point and stays.
    if (const Bubble* bubble = _activeOverheadTextBubbles.Find(npcSpawnPointId); bubble && !bubble->OwnAnchor)
        RemoveBubble(npcSpawnPointId);
    character->RootSceneObject().Destroy();
}

void QuestNpcService::DisablePoint(QuestNpcSpawnPoint& point) { DisablePointById(point.Id()); }

Vector3 QuestNpcService::GetPosition(std::string_view npcSpawnPointId) const {
    return Services::Get<LevelPreprocessConfig>().GetQuestNpcSpawnPosition(npcSpawnPointId);
}

Object* QuestNpcService::TryGeTransform(std::string_view id) const {
    Ref<QuestNpcSpawnPoint> point = _npcSpawnPoints.ValueOr(id);
    return point ? &point->GetObject() : nullptr;
}

const Character* QuestNpcService::TryGetPrefab(std::string_view id) const {
    Ref<QuestNpcSpawnPoint> point = _npcSpawnPoints.ValueOr(id);
    return point ? &point->CharacterPrefab() : nullptr;
}

// Speech bubbles

// A quest that is started again shows its text a second time, so an earlier bubble is replaced.
void QuestNpcService::ShowTextOnSpawnPoint(const std::string& pointId, float yOffset, std::string_view text, bool isAutoHide) {
    // Also drops a text still waiting for this point, so the old one can't replace the new one
    // when the point registers.
    HideTextOnSpawnPoint(pointId);
    Character* character = TryGetCharacter(pointId);
    auto* marker = character ? character->GetObject().FindDown<OverheadPosition>(Inactive::Include) : nullptr;
    // Used when there is no character or it has no OverheadPosition. A point at height 2 with a
    // yOffset of 1.5 gives an anchor at height 3.5. With a marker, yOffset is ignored.
    Object* ownAnchor = marker ? nullptr : &Object::Create("textRoot", Pose{GetPosition(pointId) + WorldUp * yOffset, {}});
    Bubble bubble{OverheadTextBubble(marker ? marker->GetObject() : *ownAnchor), ownAnchor};
    _activeOverheadTextBubbles.Add(pointId, bubble).Text.ShowText(text, isAutoHide);
}

void QuestNpcService::HideTextOnSpawnPoint(const std::string& pointId) {
    _activeOverheadText.Remove(pointId);
    RemoveBubble(pointId);
}

void QuestNpcService::RemoveBubble(const std::string& id) {
    Bubble* bubble = _activeOverheadTextBubbles.Find(id);
    if (!bubble) return;
    bubble->Text.HideText();
    // The marker of a character belongs to that character, so only an anchor made for this bubble
    // is destroyed here.
    if (bubble->OwnAnchor) bubble->OwnAnchor->Destroy();
    _activeOverheadTextBubbles.Remove(id);
}

// Presentations

Routine QuestNpcService::PresentNpc(
    std::string npcSpawnPointId, std::string name, std::string subTitle, float duration, bool needRemoveNpc) {
    EnablePointById(npcSpawnPointId);
    Character* character = TryGetCharacter(npcSpawnPointId);
    // There is no character while the point isn't registered; the presentation is skipped and the
    // playing flag is never set.
    if (!character) co_return;

    _isPresentationPlaying = true;
    Undo ends([this] { _isPresentationPlaying = false; });
    co_await PresentNpc(character->GetObject(), character->Animator(), name, subTitle, duration);
    // The flag is cleared before the character is removed, so IsPresentationPlaying is already
    // false while DisablePointById runs.
    ends.Now();
    if (needRemoveNpc) DisablePointById(npcSpawnPointId);
}

// Leaves _isPresentationPlaying untouched; only the overload that takes a point id sets it.
Routine QuestNpcService::PresentNpc(
    Ref<Object> target, Ref<CharacterAnimator> characterAnimator, std::string name, std::string subTitle, float duration) {
    co_await _npcPresenter->PresentCharacter(target, characterAnimator, std::move(name), std::move(subTitle), duration);
}

} // namespace Vantor
