/*
 * Turns bot snapshots into visible bodies with a name plate, a weapon and, near the player, a
 * selection marker. The first Apply for a handle gathers these parts into a context, and later
 * ones only move and refresh it. Stop takes the context apart: bodies, plates and markers go back
 * to their pools, while the weapon is destroyed. A context's SelectionMarker doubles as the record
 * that the bot is near, which both the marker animation and the tap test rely on.
 */
#include "city_life/bots/BotVisualizer.h"

#include "combat/weapons/WeaponConfigCollection.h"
#include "combat/weapons/WeaponView.h"
#include "core/pools/PopOrClone.h"
#include "core/utility/LayerMasks.h"
#include "core/utility/TransformExtensions.h"
#include "platform/physics/Physics.h"
#include "platform/physics/Solids.h"
#include "units/character/CharacterAnimator.h"
#include "units/skin/CharacterSkin.h"
#include "units/skin/CharacterSkinService.h"

namespace Vantor {

BotVisualizer::BotVisualizer(const RespectConfig& respectConfig)
    : _respectConfig(respectConfig), _poolParent(Object::Create("BotVisualizer_Pool")) {}

void BotVisualizer::Apply(
    BotHandle handle, const std::shared_ptr<const BotProfile>& profile, const BotSimulationSnapshot& snapshot, Vector3 playerPosition) {
    constexpr float selectionDistance = 10; // m
    Pose pose{snapshot.Position, snapshot.Rotation};
    if (!_visualisationContexts.Contains(handle)) _visualisationContexts.Add(handle, CreateContext(profile, pose));
    VisualisationContext& context = _visualisationContexts.Get(handle);
    context.Character->GetObject().SetPose(pose);
    context.Character->Animator().SetRunValue(snapshot.IsRunAnimationActive ? 1 : 0, false);
    // A bot at exactly 10 m still counts as near.
    RefreshSelectionMarker(context, pose.Position, Distance(pose.Position, playerPosition) <= selectionDistance);
}

BotVisualizer::VisualisationContext BotVisualizer::CreateContext(const std::shared_ptr<const BotProfile>& profile, const Pose& pose) {
    Character& character = TakeCharacter(*profile, pose);
    VisualisationContext context{profile, character, TakeStatusBar(character.HealthBarParent()), {}, {}};
    context.StatusBar->SetState(profile->TotalRespect, profile->Nickname, GetRankIcon(_respectConfig.GetRank(profile->TotalRespect)));
    if (profile->SelectedEquippedWeaponIndex < 1) { // a weapon in the first slot is not shown
        // Stop does not reset the attack mode, so a pooled body may still have the one of its last
        // bot.
        character.Animator().DisableAttackMode();
        return context;
    }
    const BotWeaponSlotSpecification& weapon = profile->WeaponSlotSpecs.at(profile->SelectedEquippedWeaponIndex);
    if (!weapon) throw InvalidOperation("The bot's selected slot holds no weapon");
    const auto& weapons = Content::Only<WeaponConfigCollection>();
    WeaponView& view = Clone(*weapons.GetWeaponViewPrefab(*weapon), &character.Skin().PistolPoint());
    view.Init(profile->SkinSpec.Gender);
    context.WeaponView = view.GetObject();
    character.Animator().SetAttackMode(weapons.GetWeaponAnimationType(*weapon));
    return context;
}

// Bodies are pooled by gender because a skin is created for one gender. A parked body keeps its
// skin and is only dressed anew.
Character& BotVisualizer::TakeCharacter(const BotProfile& profile, const Pose& pose) {
    if (Character* parked = PopSpare(_characterPools[profile.SkinSpec.Gender])) {
        parked->GetObject().SetPose(pose);
        profile.Dress(parked->Skin());
        return *parked;
    }
    Character& character = Clone(*Content::Only<BotAssets>().CharacterPrefab, pose, _poolParent.Get());
    // The prefab has no skin, so a new body gets one, dressed, before Init.
    profile.Dress(Services::Get<CharacterSkinService>().CreateGameplayCharacterSkin(character, profile.SkinSpec.Gender));
    character.Init();
    return character;
}

BotStatusBar& BotVisualizer::TakeStatusBar(Object& anchor) {
    BotStatusBar& bar = PopOrClone(_statusBarPool, *Content::Only<BotAssets>().StatusBarPrefab, anchor);
    // A pooled bar still hangs under the pool parent, where Stop put it, and has to move to the
    // new body.
    bar.GetObject().SetParent(&anchor, Keep::Local);
    // A bar may have been parked with its mark showing, so the mark is switched off at once,
    // without a tween.
    bar.SetInfoMarkActive(false, false);
    return bar;
}

void BotVisualizer::RefreshSelectionMarker(VisualisationContext& context, Vector3 position, bool isNear) {
    // This must run before the marker is taken or parked below, as it compares the new state with
    // the old one. A bot that stays near gives true against true, so the animation starts only on
    // a change and not on each call.
    if (isNear != bool(context.SelectionMarker)) context.StatusBar->SetInfoMarkActive(isNear, true);
    if (!isNear) return ParkSelectionMarker(context);
    if (!context.SelectionMarker)
        context.SelectionMarker = PopOrClone(_selectionMarkerPool, *Content::Only<BotAssets>().SelectionMarkerPrefab, *_poolParent);
    // The marker is not attached to the body, so it has to follow it on each call.
    context.SelectionMarker->SetPosition(position);
}

void BotVisualizer::ParkSelectionMarker(VisualisationContext& context) {
    if (!context.SelectionMarker) return;
    context.SelectionMarker->SetActive(false);
    // The exchange leaves null behind, which records that the bot is no longer near.
    _selectionMarkerPool.push_back(std::exchange(context.SelectionMarker, nullptr));
}

void BotVisualizer::Stop(BotHandle handle) {
    // A bot can end without ever having been shown, so an unknown handle is no error here, unlike
    // in BotSimulator::Stop.
    if (!_visualisationContexts.Contains(handle)) return;
    VisualisationContext context = _visualisationContexts.Take(handle);
    // The bar leaves the body before both are pooled, since each may next serve a different bot.
    context.StatusBar->GetObject().SetParent(_poolParent.Get(), Keep::Local);
    context.StatusBar->SetActive(false);
    _statusBarPool.push_back(context.StatusBar);
    if (context.WeaponView) context.WeaponView->Destroy();
    ParkSelectionMarker(context);
    context.Character->SetActive(false);
    context.Character->GetObject().SetPose({});
    _characterPools[context.Profile->SkinSpec.Gender].push_back(context.Character);
}

void BotVisualizer::StopAll() {
    // The handles are copied first because Stop removes entries from the map, which must not
    // happen while looping over it.
    std::vector<BotHandle> handles;
    for (const auto& [handle, context] : _visualisationContexts) handles.push_back(handle);
    for (BotHandle handle : handles) Stop(handle);
}

void BotVisualizer::GetCharacters(std::vector<Character*>& buffer) const {
    buffer.clear();
    for (const auto& [handle, context] : _visualisationContexts) buffer.push_back(context.Character.Get());
}

std::shared_ptr<const BotProfile> BotVisualizer::RaycastSelectionAllowedBot(const Ray& ray) const {
    constexpr Vector3 middle(0, 1.3f, 0);
    constexpr BoxSolid bounds{{0.325f, 1.3f, 0.325f}};
    std::shared_ptr<const BotProfile> profile;
    float nearest = INFINITY;
    for (const auto& [handle, context] : _visualisationContexts) {
        // A bot without a marker is passed over, so it neither takes the tap nor blocks one meant
        // for a bot behind it.
        if (!context.SelectionMarker) continue;
        const Object& body = context.Character->GetObject();
        Ray local = InverseTransformRay(body, ray);
        // The box is centred on the origin, so the ray is shifted instead: a start 1.6 m up in the
        // body's space becomes 0.3 m.
        std::optional<Impact> impact = bounds.CastRay(local.From - middle, local.Direction, INFINITY);
        // The hit goes back to world space, so that bots can be compared with each other and with
        // the obstacles below. A miss gives infinity, which never passes the next test.
        float distance = impact ? Distance(ray.From, body.PointToWorld(local.From + local.Direction * impact->Distance)) : INFINITY;
        if (distance >= nearest) continue;
        nearest = distance;
        profile = context.Profile;
    }
    // The obstacle ray ends at the bot: with a hit at 8 m, a wall at 9 m does not matter. Without
    // a hit, no obstacle ray is cast.
    return profile && !Physics::CastRay(ray, nearest, LayerMasks::Obstacles) ? profile : nullptr;
}

} // namespace Vantor
