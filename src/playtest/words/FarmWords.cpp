/*
 * Lets scripts walk up to farm nodes, break them, change the bat and drop chests. "face", "smash"
 * and "node" store an id in a static that the node lookup uses, so "node.health" concerns
 * whichever node was named last. "smash" builds on the routine behind "face" and then waits for
 * the node to count as farmed. The commands are routines that take several frames, while the
 * actions return at once.
 */
#include "activities/street_robbery/StreetRobberyService.h"
#include "construction/farming/FarmService.h"
#include "core/geometry/VectorExtensions.h"
#include "core/persistence/StateServices.h"
#include "economy/loot_chests/LootChestService.h"
#include "hud/buttons/UIInventoryBat.h"
#include "platform/scene/Scenes.h"
#include "player/farming/PlayerFarmerTool.h"
#include "player/farming/PlayerHauler.h"
#include "player/farming/ToolService.h"
#include "player/farming/UIToolLevelUpPopup.h"
#include "player/hub/PlayerService.h"
#include "playtest/runner/GameFacts.h"
#include "playtest/runner/ScriptRunner.h"
#include "playtest/words/PlayerWords.h"
#include "playtest/words/Words.h"
#include "ui/root/UISystem.h"
#include "units/character/Player.h"
#include "units/model/FarmUnitService.h"
#include "units/model/FarmUnitView.h"
#include "world/props/LootChestView.h"

namespace Vantor {

static std::string facedNodeId; // what the facts "node.*" are about

// Looked up afresh at each use, and null while the service finds no such node.
static FarmUnitView* FacedNode() { return Services::Get<FarmService>().FindNode(facedNodeId); }

// Runs up to the node and turns to it. The bat then works by itself.
static Routine FaceNode(std::string id) {
    constexpr float armsLength = 0.9f; // m
    facedNodeId = id;
    Vector3 place = Services::Get<FarmService>().GetFarmSpawnPoint(id).Position;
    Object& player = ThePlayer().GetObject();
    // From beyond 8 m, first runs to a point 4 m short of the node: at 20 m away that is a run of
    // 16 m. Nearer than that, this leg is skipped.
    if (Distance(player.Position(), place) > 8) co_await GoTo(ToXZ(MoveTowards(place, player.Position(), 4)));
    // Allows the node two seconds to appear and become active; the collider is read only after
    // that.
    if (!co_await UntilWithin(2, [] { return FacedNode() && FacedNode()->IsActive(); })) throw InvalidData(Format("{0} is not there", id));
    Vector3 side = FacedNode()->Colliders().front()->ClosestPoint(player.Position() + WorldUp * 0.3f);
    // Measured from the collider's surface, not the node's centre, so wide nodes work too. The
    // target lies 0.9 / 2 = 0.45 m out from it, on the player's side.
    co_await GoTo(ToXZ(side + Normalize(Flat(player.Position() - side)) * armsLength / 2));
    co_await Seconds(0.1f); // the run comes to rest
    // Flattened so that a node higher or lower than the player does not tilt them.
    player.SetRotation(LookRotation(Flat(place - player.Position())));
}

static Routine SmashNode(std::string id) {
    co_await FaceNode(id);
    // The lambda reads the static id that FaceNode has just set; nothing here swings the bat.
    if (!co_await UntilWithin(10, [] { return Services::Get<FarmService>().IsFarmedSpawnable(facedNodeId); }))
        throw TimedOut(Format("{0} does not break", id));
}

static void TakeBat(const std::string& level) {
    constexpr float goldenDamage = 2.5f, goldenSeconds = 30;
    auto& player = Services::Get<PlayerService>();
    auto& badge = Services::Get<ToolService>();
    // Handled before the number is read, since "golden" is not one. The player and the badge are
    // separate services, so both are switched here and both are switched back below.
    if (level == "golden") {
        player.ActivateGoldenBat(goldenDamage);
        badge.ActivateGoldenBat();
        badge.SetGoldenBatTimer(goldenSeconds, goldenSeconds);
        return;
    }
    // Scripts count levels from one: "bat 3" sets level 2.
    player.SetToolLevel(static_cast<int>(ReadNumbers<1>(level)[0]) - 1);
    player.DeactivateGoldenBat();
    badge.DeactivateGoldenBat();
}

static Routine ShowBatUpgrade(std::string) {
    auto& player = Services::Get<PlayerService>();
    const auto& bats = Content::Only<MeleeFarmerAssets>();
    // Must precede the popup, which takes the new level as current. Going from level 1 to 2 shows
    // icons 1 and 2 and the number 3.
    player.UpgradeToolLevelAndSaveState();
    auto& popup = UISystem::Get<UIToolLevelUpPopup>();
    popup.Setup(bats.GetIcon(player.ToolLevel() - 1), bats.GetIcon(player.ToolLevel()), player.ToolLevel() + 1);
    co_await popup.AnimateUpgrade(UISystem::Get<UIInventoryBat>().GetFlyInPosition());
    // Waits for the animation, so the badge moves up only once the popup has finished.
    Services::Get<ToolService>().LevelUp();
}

static void DropChest(const std::string& id) {
    const Object& player = ThePlayer().GetObject();
    auto& chests = Services::Get<LootChestService>();
    // The chest is placed 2.5 m ahead of the player and raised by WorldUp, with the reverse of the
    // player's direction passed along.
    chests.StartRoutine(
        chests.LootChestPresenter(id, "script", 0, player.Position() + player.Forward() * 2.5f + WorldUp, -player.Forward()));
}

static Fact CountChests() {
    std::vector<LootChestView*> chests = Scenes::FindAll<LootChestView>(Inactive::Skip);
    Vector3 player = ThePlayer().Position();
    // Counts active chests less than 8 m from the player, with height included in the distance.
    return static_cast<float>(
        std::ranges::count_if(chests, [&](auto* chest) { return Distance(chest->GetObject().Position(), player) < 8; }));
}

void AddFarmWords() {
    ScriptRunner::AddCommand("face", FaceNode);
    ScriptRunner::AddCommand("smash", SmashNode);
    ScriptRunner::AddCommand("forge", ShowBatUpgrade);
    ScriptRunner::AddAction("bat", TakeBat);
    ScriptRunner::AddAction("node", [](const std::string& id) { // watches it, and spawns it if its point is manual
        facedNodeId = id;
        Services::Get<FarmService>().SpawnFarmItems({&id, 1});
    });
    ScriptRunner::AddAction("chest", DropChest);
    ScriptRunner::AddAction(
        "graffiti", [](const std::string& id) { Services::Get<StreetRobberyService>().SetRobberyPointActive(id, true); });

    // Reads 0 when there is no node, so a zero alone does not tell a broken node from a missing
    // one.
    GameFacts::Add("node.health", [] { return FacedNode() ? Services::Get<FarmUnitService>().GetHealth(*FacedNode()) : 0.f; });
    GameFacts::Add("nodes.broken", [] { return static_cast<float>(SavedGame().CollectablesState.FarmCollectedIds.size()); });
    GameFacts::Add("chests.near", CountChests);
    GameFacts::Add("player.isSwinging", [] { return Services::Get<PlayerService>().Farmer().IsHitting(); });
    GameFacts::Add("player.isHauling", [] { return Services::Get<PlayerService>().Hauler().IsHauling(); });
}

} // namespace Vantor
