#include "factions/boss/BossPractice.h"

#include "app/profile/GameStateData.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/startup/SceneFlowManager.h"
#include "battle/session/BattleConnectionManager_R50.h"
#include "battle/session/BattleMessages.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Json.h"
#include "engine/core/Random.h"
#include "factions/boss/BossBreakerItem.h"
#include "factions/boss/BossData.h"
#include "factions/boss/BossItem.h"
#include "factions/boss/FBLobbyManager_R53.h"
#include "factions/boss/FBRoomData_R53.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"
#include "ui/popups/SimplePopupController.h"

DESCRIBE(BossPractice) { BUTTONS(OnClick) }

static constexpr struct {
    const char *name, *superstar;
} kCompanions[] = {{"Gerda", "SS_1021B"}, {"Horst", "SS_1171B"}};

// Nobody goes to a boss without a breaker: who has chosen none takes any that he knows.
static void TakeBreaker(WrestlerItem& superstar)
{
    if (superstar.equipedBossBreaker) return;
    List<Ptr<BossBreakerItem>> known = superstar.BossBreakerSet;
    known.RemoveIf([](const Ptr<BossBreakerItem>& one) { return !one->IsUnlocked; });
    if (!known.empty()) superstar.equipedBossBreaker = known[size_t(Random::Below(known.Count()))];
}

static Ptr<FBRoomSlotData_R53> MakeSlot(const std::string& id, const std::string& name, const WrestlerItem& superstar)
{
    const auto slot = New<FBRoomSlotData_R53>();
    slot->ID = id;
    slot->playerName = name;
    slot->isReady = true;
    slot->ssID = superstar.Form->ID;
    slot->talent = superstar.Talent();
    slot->equippedSkinVisualID = "";
    if (superstar.equipedBossBreaker) {
        slot->bossbreakerID = superstar.equipedBossBreaker->GetID();
        slot->bossbreakerLevel = superstar.equipedBossBreaker->Level;
    }
    return slot;
}

// The companions fight as the player does, with superstars of their own.
static std::string DescribeCompanion(const std::string& ownInfo, const std::string& id, const FBRoomSlotData_R53& slot)
{
    const Value info = Json::Parse(ownInfo);
    info.Set("playerID", id);
    const Value& team = info["playerWrestlersList"];
    if (team.IsList() && team.size() > 0 && team[0].IsMap()) {
        team[0].Set("ID", slot.ssID);
        team[0].Set("BBID", slot.bossbreakerID);
    }
    return Json::Write(info);
}

Ptr<FBRoomData_R53> BossPractice::MakeRoom()
{
    const List<Ptr<BossData>>& bosses = BossDataManager::Instance().GetDatabase();
    const Ptr<WrestlerItem>& fighter = PlayerInfoScript::State().PlayerWrestlers[0];
    if (bosses.empty() || !fighter) return nullptr;
    const auto room = New<FBRoomData_R53>();
    room->Id = "practice";
    room->bossItem = New<BossItem>(bosses[0]);
    TakeBreaker(*fighter);
    room->bossDifficulty = room->bossItem->Form->Diff;
    const LKPlayerData& player = PlayerInfoScript::Player();
    const Ptr<FBRoomSlotData_R53> own = MakeSlot(player.ID, player.Name, *fighter);
    own->isLeader = true;
    room->slotsData.Set(player.ID, own);
    const std::string info = BattleConnectionManager_R50::Instance()->GetBossModePlayerInfo();
    for (const auto& companion : kCompanions) {
        WrestlerItem superstar(companion.superstar, 1);
        TakeBreaker(superstar);
        const Ptr<FBRoomSlotData_R53> slot = MakeSlot(companion.name, companion.name, superstar);
        slot->battleInfo = DescribeCompanion(info, companion.name, *slot);
        room->slotsData.Set(companion.name, slot);
    }
    return room;
}

void BossPractice::OnClick()
{
    const Ref<FBLobbyManager_R53>& lobby = FBLobbyManager_R53::Instance();
    GameStateData& state = PlayerInfoScript::State();
    LKResourceData& owned = PlayerInfoScript::Resources();
    if (m_ring || !lobby) return;
    const Ptr<WrestlerItem> fighter = owned.GetCurrentWrestler();
    if (!fighter || fighter->IsInjured())
        return SimplePopupController::Instance()->ShowMessage(
            ZQXLocalization::Get("!!PRE_MATCH_WRESTLER_INJURED"), ZQXLocalization::Get("!!PRE_MATCH_WRESTLER_INJURED_DESC"), true);

    state.SetFactionBossBattleMode(true);
    state.SetActiveQuest(nullptr, nullptr); // the last quest's rules are not those of the boss
    state.PlayerWrestlers = List<Ptr<WrestlerItem>>(state.PlayerWrestlers.size());
    state.isPopulatedEndBossMatchData = false;
    owned.SetCurrentWrestler(fighter, 0, /*skipJQVSVerification=*/true);
    lobby->EnterStartedRoom(MakeRoom());
    if (!lobby->GetStartedRoomData()) return;
    SceneFlowManager::SetReturnLocation(SceneFlowManager::ReturnLocation::NotSet);
    m_ring = std::make_unique<ICWaitIndicator::Hold>();
    SendEventMessage(ServerActions::Connect, BattleConnectionManager_R50::BattleType::BossMode);
}

// ---- What the battle session says

void BossPractice::OnEnabled()
{
    AddListener<ServerActions>({{ServerActions::Connected, Bind(this, &BossPractice::OnConnected)},
        {ServerActions::Error, Bind(this, &BossPractice::OnFailed)}, {ServerActions::Close, Bind(this, &BossPractice::OnFailed)}});
}

void BossPractice::OnDisabled()
{
    RemoveAllListener();
    m_ring.reset();
}

void BossPractice::OnConnected(const BusMessage& message)
{
    if (!m_ring) return; // another battle
    m_ring.reset();
    if (message.data.Get<bool>(true)) return SceneFlowManager::LoadBattleScene();
    SendEventMessage(ServerActions::ReceiveClose, true);
    SimplePopupController::Instance()->ShowMessage(ZQXLocalization::Get("!!ERROR"), ZQXLocalization::Get("!!R53_OUT_OF_TIME"));
}

void BossPractice::OnFailed(const BusMessage&)
{
    if (!m_ring) return;
    m_ring.reset();
    SimplePopupController::Instance()->ShowMessage(ZQXLocalization::Get("!!ERROR"), "Internal Server Error");
}
